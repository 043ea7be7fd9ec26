#include "core/startup/scene.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/time/game_ticker.h"
#include "platform/login/api_manager.h"
#include "tessel/platform/input.h"

namespace wrenholt {
namespace {

PlatformApiWrapper& platform() {
    return *GameContext::apiManager->platform;
}

}  // namespace

void Scene::init() {
    if (isInitialized_) return;
    isInitialized_ = true;
    GameContext::resolutionProvider->onResize.add(this, &Scene::onResize);
    // TODO(platform/portals): on a web page, its wheel in place of the mouse's
    GameContext::framesListener->add(this, &Scene::onFrameUpdate);
    GameTicker::instance().isActive = true;
    // TODO(ui/hud): UIContext::initHUDPanels
    // TODO(display/world): make the world; windows and panels under the pointer disable its input
}

void Scene::showSplash(std::function<void()> onShow) {
    Log::i("showing splash");
    platform().showSplash(std::move(onShow));
}

void Scene::hideSplash() {
    Log::i("hiding splash");
    platform().hideSplash();
}

void Scene::toggleFullScreen() {
    if (!platform().isSupportFullscreenToggling()) return;
    platform().setFullScreen(!platform().fullScreen());
}

void Scene::onFrameUpdate() {
    const float wheel = tessel::Input::instance().wheel();
    if (wheel != 0) GameContext::eventManager->onMouseWheel.raise(wheel > 0 ? 1.0f : -1.0f);
}

void Scene::onResize() {
    // TODO(ui/windows): WindowsManager::updatePositions
    // TODO(ui/hud): UIContext::rearrangeGuiPanel
    // TODO(objects/model): move what hovers over objects, by GameObjectUI::updateUIItemsPositions
}

}  // namespace wrenholt
