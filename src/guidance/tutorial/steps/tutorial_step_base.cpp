/*
 * Runs one tutorial step and clears up after it. start() makes run_, the owner of the step's waits
 * and handlers, and calls onExecute(), from where the step moves on through when() and after().
 * complete(), stop() and a new start() all go through endRun(), which drops run_ first, so what
 * still waits ends with it. complete() then queues the command that records the step, while stop()
 * releases the panels and the estate.
 */
#include "guidance/tutorial/steps/tutorial_step_base.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/startup/window_event_args.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr uint32_t SELECTION_COLOR = 0xBFBFBFCF;

}  // namespace

// ---- A run ----

void TutorialStepBase::start() {
    // On a restart the old run may still live, so its waits, lock and message go before new ones
    // are made.
    endRun();
    // It must exist before canExecute() is asked: complete() does nothing without a run, and a
    // step that can't execute would hold up the tutorial.
    run_ = std::make_unique<tessel::Trackable>();
    if (!canExecute()) return complete();
    watchTutorialWindow();
    // Lists get their icons by and by.
    everyFrame([this] {
        if (lockedRoot_) pickTool_.activate(lockedRoot_, unlockedElement_);
    });
    onExecute();
}

void TutorialStepBase::stop() {
    endRun();
    TutorScene::release();
}

// What he does for a step is held back until now, so who quits goes on at the beginning of the step he was
// in.
void TutorialStepBase::complete() {
    // A second call in the same run, say from two waits that both came true, sends no second
    // command.
    if (!run_) return;
    // The run ends before the command is queued, because the next step may start within
    // enqueueAction(). Ended later, it would close that step's message, as closeTutorWindow() goes
    // by window type.
    endRun();
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::FINISH_TUTOR_STEP, {{"stepID", std::string(id_)}, {"tutorType", tutorType}});
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

void TutorialStepBase::completeWithout(std::string_view missing) {
    Log::i(fmt::format("The step {} is left out: it finds no {}", id_, missing));
    complete();
}

void TutorialStepBase::endRun() {
    // The old Trackable dies with this condition, so its handlers are gone before the window is
    // closed below, and onTutorialWindowClosed() isn't called for that. A second call finds null
    // and returns.
    if (std::exchange(run_, nullptr) == nullptr) return;
    unlock();
    if (highlighted_) unhighlight();
    closeTutorWindow();
    onRunEnded();
}

// ---- The scene ----

// A game that is still loading shows its panels once more.
void TutorialStepBase::setScene(const TutorScene::Panels& panels, Action action) {
    TutorScene::holdCamera();
    TutorScene::acceptClicksOn(nullptr);
    when(
        [panels] {
            // Repeated in each frame until the game is ready, and done once even if it is ready
            // now.
            TutorScene::showPanels(panels);
            return TutorScene::isGameReadyToStartTutor() &&
                   !WindowsManager::instance().hasOpenedWindow(Windows::LoaderWindow);
        },
        std::move(action));
}

void TutorialStepBase::lookAt(ObjectBase& object, float seconds, const Vec2& shift) {
    TesselCameraManager& camera = GameContext::world3D->camera;
    camera.snapCameraToObject(nullptr);
    // Nothing follows if the object or the run is gone before the zoom ends.
    when([&camera] { return !camera.zooming(); }, whileAlive(&object, [=, &camera, &object] {
             camera.snapCameraToObject(&object, shift);
             camera.centerCameraOnObject(object, {.seconds = seconds,
                                                  .whenDrag = CameraDragStrategy::IgnoreDrag,
                                                  .helpZoomIndex = TesselCameraManager::FOCUS_ZOOM_INDEX});
         }));
}

// ---- Waiting ----

void TutorialStepBase::when(Condition condition, Action action) {
    if (!run_) return;
    // The action may run within this very call, so what must happen before it belongs ahead of
    // when(). Otherwise the test is put off frame by frame until it holds or the run ends.
    if (condition()) return action();
    GameContext::framesListener->addOnce(run(), [=, this] { when(condition, action); });
}

void TutorialStepBase::after(float seconds, Action action) {
    if (run_) TimerHelper::setTimeout(whileAlive(run(), std::move(action)), seconds);
}

void TutorialStepBase::everyFrame(Action action) {
    if (run_) GameContext::framesListener->add(run(), std::move(action));
}

void TutorialStepBase::whenClosed(Windows::Name name, Action action) {
    when([name] { return !openedWindow(name); }, std::move(action));
}

UIWindow* TutorialStepBase::openedWindow(Windows::Name name) {
    UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(name);
    return window && !window->isClosing() ? window : nullptr;
}

// ---- Telling ----

void TutorialStepBase::showTutorialWindow(std::string_view textKey, Align align, const Vec2& shift,
                                          const ItemMeta* character) {
    closeTutorWindow();  // so that it comes over the windows that have opened since
    WindowProvider::showWindow(
        TUTOR_WINDOW_NAME,
        {{"text", localized(textKey)},
         {"character", character ? character : CharactersHelper::instance().taskSupplier()},
         {"align", align},
         {"shiftX", shift.x},
         {"shiftY", shift.y}});
}

void TutorialStepBase::closeTutorWindow() {
    WindowsManager::instance().closeAllOfType(TUTOR_WINDOW_NAME);
}

void TutorialStepBase::watchTutorialWindow() {
    GameContext::eventManager->OnWindowOpened.add(run(), [this](const WindowEventArgs& window) {
        if (window.windowName == TUTOR_WINDOW_NAME) onTutorialWindowShown();
    });
    GameContext::eventManager->OnWindowClosed.add(run(), [this](const WindowEventArgs& window) {
        if (window.windowName == TUTOR_WINDOW_NAME) onTutorialWindowClosed();
    });
}

// ---- Pointing ----

void TutorialStepBase::pointAt(const Ref<IJXObject>& element, AlignPointArrow align, const Vec2& shift) {
    pointArrow_.emplace().showOnToDisplayElement(element, align, {.shift = shift});
}

void TutorialStepBase::lock(const Ref<IJXObject>& root, const Ref<IJXObject>& element) {
    // Kept so that the frame handler of start() can repeat the lock for elements that join the
    // root later.
    lockedRoot_ = root;
    unlockedElement_ = element;
    pickTool_.activate(root, element);
}

void TutorialStepBase::pointAndLock(const Ref<IJXObject>& root, const Ref<IJXObject>& element,
                                    AlignPointArrow align, const Vec2& shift) {
    pointAt(element, align, shift);
    lock(root, element);
}

void TutorialStepBase::unlock() {
    pointArrow_.reset();
    // A null root is enough to keep the frame handler from locking again.
    lockedRoot_ = nullptr;
    pickTool_.deactivate();
}

void TutorialStepBase::highlight(ObjectBase& object) {
    highlighted_ = object;
    TutorScene::acceptClicksOn(&object);
    object.objectUI()->showPointArrow();
    object.objectUI()->showSelection(SELECTION_COLOR);
}

void TutorialStepBase::unhighlight() {
    TutorScene::acceptClicksOn(nullptr);
    // The handle is emptied first. If the object no longer exists, there is no UI to tidy up.
    const tessel::Handle<ObjectBase> object = std::exchange(highlighted_, nullptr);
    if (GameObjectUI* ui = object ? object->objectUI() : nullptr) {
        ui->hidePointArrow();
        ui->hideSelection();
        ui->hideHandHelpTool();
    }
}

bool TutorialStepBase::canShowHandToolOnObject(ObjectBase* obj) {
    const GameObjectUI* ui = obj ? obj->objectUI() : nullptr;
    return ui && ui->isClickTooltipDisplayed() && !ui->isHandHelpToolActive();
}

}  // namespace wrenholt
