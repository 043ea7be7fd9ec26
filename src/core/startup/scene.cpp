/*
 * Builds the world and the interface at the first start and afterwards reacts to frames, window
 * events and the size of the screen. init() makes the subscriptions, with watchWindows() last
 * because its handlers use world_. The world is switched off under a name, either a window's or
 * that of the pointer being over the interface, and switched on again under the same one. Turns of
 * the wheel come from the platform's input or from the page around the game, and leave as one
 * event, onMouseWheel.
 */
#include "core/startup/scene.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/window_event_args.h"
#include "core/time/game_ticker.h"
#include "display/world/world_3d.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_actions_queue.h"
#include "platform/login/api_manager.h"
#include "platform/portals/iexternal_interface.h"
#include "tessel/base/clock.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"
#include "ui/popups/popups_controller.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Both are defined here because unique_ptr must see the whole World3D to delete it, and the header
// only declares that class.
Scene::Scene() = default;
Scene::~Scene() = default;

void Scene::init() {
    if (isInitialized_) return;
    // Set before the work, so a call from within one of the steps below returns at once.
    isInitialized_ = true;
    GameContext::resolutionProvider->onResize.add(this, &Scene::onResize);
    if (IExternalInterface* page = GameContext::apiManager->platform->externalInterface()) {
        page->addCallback("onMouseWheelFromIFrame", whileAlive(this, [this](const tessel::Json& turn) {
                              onMouseWheelFromIFrame(turn.asInt());
                          }));
        // Stamps each turn that is raised. onMouseWheelFromIFrame measures its pause from this
        // time.
        GameContext::eventManager->onMouseWheel.add(
            this, [this] { lastSceneWheelEventTime_ = tessel::Clock::instance().utc(); });
    }
    GameContext::framesListener->add(this, &Scene::onFrameUpdate);
    GameTicker::instance().isActive = true;
    UIContext::instance().initHUDPanels();
    world_ = std::make_unique<World3D>();
    GameActionProcessor::instance().initCommandsQueue(std::make_unique<AvatarActionsQueue>());
    watchWindows();
}

void Scene::watchWindows() {
    using Enabled = World3DController::Enabled;
    const auto switchWorld = [this](UIWindow& window, Enabled enabled) {
        if (window.settings().needDisableFieldOnShow)
            world_->controller.setEnabledWorld(enabled, window.windowName());
    };
    // These began to open before the handlers below were added, so their opening event is not
    // heard here.
    for (UIWindow* window : WindowsManager::instance().openedWindows())
        switchWorld(*window, Enabled::no);  // the splash
    GameEventManager& events = *GameContext::eventManager;
    events.OnWindowOpeningStarted.add(
        this, [switchWorld](const WindowEventArgs&, UIWindow& window) { switchWorld(window, Enabled::no); });
    events.OnWindowClosed.add(
        this, [switchWorld](const WindowEventArgs&, UIWindow& window) { switchWorld(window, Enabled::yes); });
    events.OnWindowOpened.add(this, &Scene::updateInterface);
    events.OnWindowClosed.add(this, &Scene::updateInterface);
}

void Scene::updateInterface() {
    UIContext& ui = UIContext::instance();
    const WindowsManager& windows = WindowsManager::instance();
    // One such window is enough to lock the panels; with no window open they are enabled.
    ui.gui->setEnable(std::ranges::none_of(windows.openedWindows(), [](const UIWindow* window) {
        return window->settings().needDisableGuiOnShow;
    }));
    const bool isHidden = windows.needHideGui();
    // These icons follow the windows during the base tutorial too. What comes after the return
    // below waits until it is completed.
    for (HUDPanel* panel : {ui.currentBottomHUD, ui.currentTopHUD})
        panel->setNonWindowIconsVisibility(!isHidden);
    // The tutorial points at the panels, and decides by itself which of them are seen.
    if (!TutorManager::instance().isCompletedBaseTutor()) return;
    PopupsController::hideActive();
    for (HUDPanel* panel :
         {ui.currentBottomHUD, &*ui.taskHelpHudPanel, ui.currentTopHUD, ui.currentRightPanel})
        panel->animateGuiOnWindowsChanges(isHidden);
    ui.tooltips->setActive(!isHidden);
}

bool Scene::hidesPanels() {
    return WindowsManager::instance().needHideGui() && TutorManager::instance().isCompletedBaseTutor();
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
    const int wheel = tessel::Input::instance().wheelSteps();
    watchInterface();
    if (tessel::Input::instance().wentUp()) LevelUpCelebration::startDue();
    // Several steps in one frame make one turn: 3 gives 1, and -2 gives -1. With a page around the
    // game the callback from init() raises the turns instead.
    if (wheel != 0 && !GameContext::apiManager->platform->externalInterface())
        GameContext::eventManager->onMouseWheel.raise(wheel > 0 ? 1.0f : -1.0f);
}

// A page tells of one turn many times.
void Scene::onMouseWheelFromIFrame(int turn) {
    // After a turn raised at 1000, those at 1040 and 1099 are dropped and one at 1100 passes.
    // Dropped turns don't move the stamp, so a long scroll still gets through at intervals.
    if (turn != 0 && tessel::Clock::instance().utc() - lastSceneWheelEventTime_ >= 100)
        GameContext::eventManager->onMouseWheel.raise(turn > 0 ? 1.0f : -1.0f);
}

// What is done to the interface isn't meant for the estate behind it.
void Scene::watchInterface() {
    using Enabled = World3DController::Enabled;
    // The frames are subscribed to before init() makes the world.
    if (!world_) return;
    World3DController& controller = world_->controller;
    // A drag that has started keeps the world enabled while the pointer crosses a panel.
    const bool isOver = tessel::Pointer::instance().isOverInterface() && !controller.isDragStarted();
    // Only a change gets past here, so the controller isn't called on every frame.
    if (std::exchange(isOverInterface_, isOver) == isOver) return;
    controller.setEnabledWorld(isOver ? Enabled::no : Enabled::yes, "GameUIScene_onMouseOver");
}

void Scene::onResize() {
    // The provider sets the new scale before it raises this event, so positions can rely on it.
    WindowsManager::instance().updatePositions();
    UIContext::instance().rearrangeGuiPanel();
}

}  // namespace wrenholt
