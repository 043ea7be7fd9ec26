#include "guidance/dialogs/windows/dialog_stage.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "guidance/dialogs/dialog_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

bool somebodySpeaks() {
    const std::vector<std::string> windows = WindowsManager::instance().openedOrOpeningWindowNames();
    return std::ranges::find(windows, Windows::AvatarMessageWindow) != windows.end();
}

}  // namespace

DialogStage::DialogStage() {
    GameContext::eventManager->OnWindowClosed.add(this, &DialogStage::nextTurn);
}

void DialogStage::takeTurn(std::function<void()> speak) {
    waiting_.push_back(std::move(speak));
    nextTurn();
}

void DialogStage::nextTurn() {
    while (!waiting_.empty() && !somebodySpeaks()) {
        const std::function<void()> speak = std::move(waiting_.front());
        waiting_.pop_front();
        speak();
    }
}

void DialogStage::show(ParametersCollection parameters) {
    takeTurn([parameters = std::move(parameters)] {
        WindowProvider::showWindow(Windows::AvatarMessageWindow, parameters);
    });
}

// ---- The active dialog ----

void DialogStage::showActiveDialogWindow() {
    if (activeTurn_ || !DialogManager::instance().activeDialog()) return;
    activeTurn_ = std::make_unique<Trackable>();
    takeTurn(whileAlive(activeTurn_.get(), [this] { showDialogWindow(); }));
}

void DialogStage::showDialogWindow() {
    const DialogBaseItem dialog = *DialogManager::instance().activeDialog();
    const std::function<void(int)> complete = whileAlive(activeTurn_.get(), [this](int dialogID) {
        showsActiveDialog_ = false;
        DialogManager::instance().completeDialog(dialogID);
    });
    showsActiveDialog_ = true;
    WindowProvider::showWindow(
        Windows::AvatarMessageWindow,
        {{"dialogID", dialog.dialogID},
         {"messages", dialog.messages()},
         {"completeCallback", complete},
         {"mode", dialog.isBig() ? DialogMode::MODE_IMPORTANT_MES : DialogMode::MODE_DIALOG}});
}

void DialogStage::forgetActiveDialog() {
    activeTurn_.reset();
    showsActiveDialog_ = false;
}

}  // namespace wrenholt
