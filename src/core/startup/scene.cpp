#include "core/startup/scene.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/time/game_ticker.h"
#include "platform/login/api_manager.h"
#include "tessel/platform/input.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void Scene::init() {
    if (isInitialized_) return;
    isInitialized_ = true;
    GameContext::resolutionProvider->onResize.add(this, &Scene::onResize);
    // TODO(platform/portals): on a web page, its wheel in place of the mouse's
    GameContext::framesListener->add(this, &Scene::onFrameUpdate);
    GameTicker::instance().isActive = true;
    UIContext::instance().initHUDPanels();
    // TODO(display/world): make the world; windows and panels under the pointer disable its input
}

void Scene::showSplash(std::function<void()> onShow) {
    Log::i("showing splash");
    GameContext::apiManager->platform->showSplash(std::move(onShow));
}

void Scene::hideSplash() {
    Log::i("hiding splash");
    GameContext::apiManager->platform->hideSplash();
}

void Scene::toggleFullScreen() {
    if (!GameContext::apiManager->platform->isSupportFullscreenToggling()) return;
    GameContext::apiManager->platform->setFullScreen(!GameContext::apiManager->platform->fullScreen());
}

void Scene::onFrameUpdate() {
    const float wheel = tessel::Input::instance().wheel();
    if (wheel != 0) GameContext::eventManager->onMouseWheel.raise(wheel > 0 ? 1.0f : -1.0f);
}

void Scene::onResize() {
    WindowsManager::instance().updatePositions();
    UIContext::instance().rearrangeGuiPanel();
    // TODO(objects/model): move what hovers over objects, by GameObjectUI::updateUIItemsPositions
}

}  // namespace wrenholt
