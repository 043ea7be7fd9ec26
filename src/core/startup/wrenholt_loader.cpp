/*
 * Builds the services, publishes them in GameContext and passes the engine's calls on to the game.
 * The constructor provides what needs no platform; start() adds the platform and the resolution,
 * and startGame() follows when the platform reports that it is ready. Each provide() also notes
 * how to empty its place, which the destructor uses.
 */
#include "core/startup/wrenholt_loader.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/screen_helper.h"
#include "core/time/frame_sheduler.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "tessel/platform/input.h"

namespace wrenholt {

// Each may need those above it.
WrenholtLoader::WrenholtLoader() {
    provide(GameContext::logKeeper, logKeeper_);
    provide(GameContext::framesListener, onUpdate_);
    provide(GameContext::renderListener, onRender_);
    provide(GameContext::frameSheduler, FrameSheduler::instance());
    provide(GameContext::eventManager, GameEventManager::instance());
    provide(GameContext::localStorageProvider, localStorage_);
    provide(GameContext::transportProvider, transport_);
    provide(GameContext::apiManager, apiManager_);
    provide(GameContext::dynamicConfig, DynamicConfig::instance());
    provide(GameContext::text, LocalizationManager::instance());
    // Made here and not together with the members, so its constructor runs when the services above
    // are already in GameContext.
    provide(GameContext::resourceManager, resources_.emplace());
    provide(GameContext::gameObjectProvider, gameObjects_);
    provide(GameContext::animationFactory, animations_);
    provide(GameContext::sound, SoundManager::instance());
    GameContext::sound->init();
}

WrenholtLoader::~WrenholtLoader() {
    // The managers go first, while the places are still filled, since their destructors may use
    // the services. The members themselves are destroyed only after this body, when no place
    // points to them any more.
    endSingletons();
    for (const auto& leave : places_)
        leave();
}

void WrenholtLoader::start() {
    Log::i("Initializing platformWrapper", LogTag::SYSTEM);
    platform_ = std::make_unique<TesselLocalPlatformWrapper>();
    // A bare pointer; platform_ owns the wrapper and, declared before apiManager_, is destroyed
    // after it.
    apiManager_.platform = platform_.get();
    provide(GameContext::resolutionProvider, resolution_.emplace());

    // Fingers are less steady on a dense screen.
    tessel::Input& input = tessel::Input::instance();
    input.setDragThreshold(static_cast<int>(ScreenHelper::getDpiValue(input.dragThreshold())));

    // The game begins in the callback, so code placed after this call can't count on startGame()
    // having run, nor on its not having run.
    platform_->init([this] { startGame(); });
}

void WrenholtLoader::startGame() {
    // TODO(platform/analytics): make the services that StaticConfig names; then Analytics::init, firstAppOpen
    // if localStorage_ says so, and appOpen
    GameContext::eventManager->onPlatformWrapperReady.raise();
    // Comes after the event, so its listeners are told before the loading begins.
    Game::instance().loadGame();
}

void WrenholtLoader::pause(bool paused) {
    Log::i(fmt::format("The application is {}", paused ? "paused" : "back"), LogTag::SYSTEM);
    if (paused)
        Game::instance().onGamePaused();
    else
        Game::instance().onGameUnPaused();
    // TODO(platform/adverts): tell the adverts' service
}

void WrenholtLoader::focus(bool focused) {
    Log::i(fmt::format("The application has {} focus", focused ? "the" : "no"), LogTag::SYSTEM);
    // Losing the focus concerns the sound alone; the game is halted by pause().
    GameContext::sound->changeOnFocusStatus(focused);
}

void WrenholtLoader::quit() {
    Game::instance().onGameQuit();
}

}  // namespace wrenholt
