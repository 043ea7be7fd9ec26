/*
 * Runs a queue of turns for the windows that share the stage. A turn begins when no such window is
 * open or opening, and nextTurn() looks for that after each request, each closed window and each
 * frame. onMissed_ belongs to the turn begun last and is dropped when a stage window starts to
 * open; if the stage is free while it is still there, the window never came, and it is called
 * instead. Trackables cut off callbacks that have outlived their dialog or their game.
 */
#include "guidance/dialogs/windows/dialog_stage.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/scene.h"
#include "core/startup/window_event_args.h"
#include "guidance/dialogs/dialog_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

bool isRewardWindow(std::string_view name) {
    return name == Windows::VisitFriendBonusWindow || name == Windows::VisitFriendBonusSpecialWindow ||
           name == Windows::AdmobCinemaWindow;
}

bool isStageWindow(std::string_view name) {
    return name == Windows::AvatarMessageWindow || isRewardWindow(name);
}

bool isStageTaken() {
    return std::ranges::any_of(WindowsManager::instance().openedOrOpeningWindowNames(), isStageWindow);
}

// A reward window that is still opening doesn't count, nor does one with an AvatarMessageWindow
// already there or on its way.
bool showsRewardsAlone() {
    const WindowsManager& windows = WindowsManager::instance();
    const std::vector<std::string> names = windows.openedOrOpeningWindowNames();
    return std::ranges::find(names, Windows::AvatarMessageWindow) == names.end() &&
           std::ranges::any_of(windows.openedWindows(), isRewardWindow, &UIWindow::windowName);
}

}  // namespace

DialogStage::DialogStage() {
    GameEventManager& events = *GameContext::eventManager;
    events.OnWindowOpeningStarted.add(this, [this](const WindowEventArgs& window) {
        if (isStageWindow(window.windowName)) onMissed_ = nullptr;
    });
    events.OnWindowClosed.add(this, &DialogStage::nextTurn);
    // No event tells of a window that goes before it has come.
    GameContext::framesListener->add(this, [this] { nextTurn(); });
}

// ---- Turns ----

void DialogStage::takeTurn(Turn turn) {
    // The former turn is dropped without its onMissed, and the new one goes to the end of the
    // queue.
    if (!turn.replaces.empty())
        std::erase_if(waiting_, [&](const Turn& former) { return former.replaces == turn.replaces; });
    waiting_.push_back(std::move(turn));
    nextTurn();
}

void DialogStage::nextTurn() {
    while ((onMissed_ || !waiting_.empty()) && !isStageTaken()) {
        if (onMissed_) {
            // Cleared before it is called, since the callback may ask for a turn and so come back
            // into this loop. It also runs before the next turn begins, which would overwrite it.
            std::exchange(onMissed_, nullptr)();
        } else {
            Turn turn = std::move(waiting_.front());
            waiting_.pop_front();
            begin(std::move(turn));
        }
    }
}

void DialogStage::begin(Turn turn) {
    // Set before the window is asked for: should the opening start within that call, the handler
    // in the constructor must find it there to drop it. The other way round it would run once the
    // window had closed, as if that had never come.
    onMissed_ = std::move(turn.onMissed);
    turn.openWindow();
}

void DialogStage::show(ParametersCollection parameters) {
    using Action = std::function<void()>;
    // Tied to the current game_, so after clear() it does nothing. The completeCallback is left as
    // it is and still runs.
    if (const auto onClose = parameters.get<Action>("closeCallback"))
        parameters.set("closeCallback", Action(whileAlive(game_.get(), onClose)));
    Turn turn{[parameters] { WindowProvider::showWindow(Windows::AvatarMessageWindow, parameters); },
              [parameters] {
                  // The same order as in the window itself: completion, then closing.
                  if (const auto onComplete = parameters.get<std::function<void(int)>>("completeCallback"))
                      onComplete(parameters.get("dialogID", -1));
                  if (const auto onClose = parameters.get<std::function<void()>>("closeCallback")) onClose();
              }};
    showsRewardsAlone() ? begin(std::move(turn)) : takeTurn(std::move(turn));
}

void DialogStage::clear() {
    // Replaced first, so that the close callbacks of the missed turns are already cut off. The
    // queue is emptied before the calls, and a turn they ask for is put into the new one.
    game_ = std::make_unique<tessel::Trackable>();
    for (const Turn& turn : std::exchange(waiting_, {}))
        if (turn.onMissed) turn.onMissed();
}

// ---- The active dialog ----

void DialogStage::showActiveDialogWindow() {
    // activeTurn_ stays set until forgetActiveDialog(), which is why further requests for the same
    // dialog end here.
    if (activeTurn_ || !DialogManager::instance().activeDialog()) return;
    activeTurn_ = std::make_unique<Trackable>();
    takeTurn(
        {whileAlive(activeTurn_.get(), [this] { showDialogWindow(); }), whileAlive(activeTurn_.get(), [this] {
             completeActiveDialog();
             Scene::instance().updateInterface();
         })});
}

void DialogStage::showDialogWindow() {
    // There must be an active dialog here. The caller's callback ends with activeTurn_, so
    // forgetActiveDialog() has to be called whenever the dialog changes or goes.
    const DialogBaseItem dialog = *DialogManager::instance().activeDialog();
    const std::function<void(int)> complete =
        whileAlive(activeTurn_.get(), [this](int) { completeActiveDialog(); });
    showsActiveDialog_ = true;
    WindowProvider::showWindow(
        Windows::AvatarMessageWindow,
        {{"dialogID", dialog.dialogID},
         {"messages", dialog.messages()},
         {"completeCallback", complete},
         {"mode", dialog.isBig() ? DialogMode::MODE_IMPORTANT_MES : DialogMode::MODE_DIALOG}});
}

void DialogStage::completeActiveDialog() {
    showsActiveDialog_ = false;
    DialogManager& dialogs = DialogManager::instance();
    dialogs.completeDialog(dialogs.activeDialog()->dialogID);
}

void DialogStage::forgetActiveDialog() {
    activeTurn_.reset();
    showsActiveDialog_ = false;
}

}  // namespace wrenholt
