/*
 * Runs dialogs through the action queue, with one active at a time and the others waiting in
 * order. START_DIALOG makes a dialog active, or puts it behind the one that is. COMPLETE_DIALOG
 * gives the reward, records the id and clears the active dialog, after which startWaitingDialog
 * can take the next. The handlers also run where there are no windows, so they check for
 * WindowsManager before they open one. loadState and saveState carry the active, waiting and
 * completed ids as one JSON value.
 */
#include "guidance/dialogs/dialog_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/scene.h"
#include "core/time/game_ready_manager.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/dialogs/windows/dialog_stage.h"
#include "objects/model/item_meta.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;

// These keys are both written by saveState and read by loadState, so a changed key loses what was
// saved under the old one.
constexpr const char* INFO_NOT_READED_DIALOG_ATTR = "nrd";
constexpr const char* INFO_WAIT_FOR_START_DIALOGS_ATTR = "wfs";
constexpr const char* INFO_COMPLETED_DIALOGS_ATTR = "cpd";

class CompleteDialog final : public GameAction {
public:
    // Upper and lower case are alike: "True" asks for the server's answer just as "true" does.
    bool needServerSyncRequest() const override { return tessel::lowerCase(urlVars["withSync"]) == "true"; }

    // Whether the answer has come or not, what the dialog hid comes back.
    void onEndProcessAction() override {
        GameAction::onEndProcessAction();
        // Only a completion that waits for the server brings windows back here; for others there
        // is nothing to do.
        if (!needServerSyncRequest() || !WindowsManager::exists()) return;
        WindowsManager::instance().showHiddenWindows();
        Scene::instance().updateInterface();
    }
};

void readDialogIds(const Json& list, std::vector<int>& ids) {
    // A value that is no array leaves the ids as they were, while an empty array empties them.
    if (!list.isArray()) return;
    ids.clear();
    for (const Json& id : list)
        ids.push_back(id.asInt());
}

}  // namespace

// The player has read a dialog or is owed one, so nothing that stops his work drops these.
void addDialogCommands(GameActions& commands) {
    commands.add(Command::START_DIALOG, &DialogManager::processLocalStartDialog,
                 {.takes = {Variable::id("itemID")}, .clearOnStop = false, .canBeFrozen = false});
    commands.add<CompleteDialog>(
        Command::COMPLETE_DIALOG,
        {.takes = {Variable::id("itemID"), Variable::flag("withSync")},
         .isAllowedOnFriendFarm = true,
         .clearOnStop = false,
         .canBeFrozen = false,
         .timeoutProgress = 500},
        [](GameAction& action) { DialogManager::instance().processLocalCompleteDialog(action); });
}

bool DialogManager::isWaitForStart(int dialogID) const {
    return std::ranges::find(waitingDialogs_, dialogID) != waitingDialogs_.end();
}

bool DialogManager::isDialogCompleted(int dialogID) const {
    return std::ranges::find(completedDialogs_, dialogID) != completedDialogs_.end();
}

bool DialogManager::currentDialogInProgress() const {
    // After the last message is read the dialog still counts as in progress while its completion
    // waits in the queue for an answer.
    const auto waitsForAnswer = [](const GameAction& action) {
        return action.name() == Command::COMPLETE_DIALOG && action.needServerSyncRequest();
    };
    return DialogStage::exists() &&
           (DialogStage::instance().showsActiveDialog() ||
            GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(waitsForAnswer) > 0);
}

void DialogManager::setActiveDialog(std::optional<DialogBaseItem> dialog) {
    activeDialog_ = dialog;
    // The stage has to forget the old dialog whenever the active one changes, so changes should go
    // through here and not straight to the field.
    if (DialogStage::exists()) DialogStage::instance().forgetActiveDialog();
}

void DialogManager::resetActiveDialog() {
    setActiveDialog({});
    if (DialogStage::exists()) DialogStage::instance().clear();
}

// ---- It starts ----

void DialogManager::startDialog(int dialogID) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::START_DIALOG, {{"itemID", dialogID}});
}

// The server hears of it by a command of its own.
bool DialogManager::tryStartNewDialog(int dialogID) {
    // Unlike startDialog, this refuses a dialog that was read before, waits or is running. True
    // means only that the command was queued.
    if (dialogID < 1 || isDialogCompleted(dialogID) || isWaitForStart(dialogID) || isStarted(dialogID))
        return false;
    startDialog(dialogID);
    return true;
}

void DialogManager::applyDialogReward(const ItemMeta& meta) {
    if (!WindowsManager::exists()) return;
    // Such an item shows one message in a window of its own and never becomes the active dialog,
    // so it is neither queued nor recorded as completed.
    if (const std::string key = meta.vuzuvuSingleMessage(); !key.empty())
        return WindowProvider::showVuzuvuDialogWindow(GameContext::text->get(key));
    startDialog(meta.id);
}

void DialogManager::processLocalStartDialog(GameAction& action) {
    const DialogBaseItem dialog{action.urlVars.get("itemID", 0)};
    if (!dialog.meta() || isStarted(dialog.dialogID)) return action.skip();
    if (activeDialog_) {
        // Asked for twice, it still waits only once.
        if (!isWaitForStart(dialog.dialogID)) waitingDialogs_.push_back(dialog.dialogID);
        return;
    }
    // It may have been waiting itself, and would otherwise be played a second time.
    std::erase(waitingDialogs_, dialog.dialogID);
    setActiveDialog(dialog);
    if (!WindowsManager::exists()) return;
    // The dialog is active already, but its window opens only when GameReadyManager runs this
    // task.
    GameReadyManager::instance().tryProcessTask("start_dialog", 0,
                                                [] { DialogStage::instance().showActiveDialogWindow(); });
}

void DialogManager::startWaitingDialog() {
    // Ids whose item no longer exists are dropped on the way. With 7 and 9 waiting and 7 unknown,
    // both leave the list and 9 becomes active. No window is opened here.
    while (!activeDialog_ && !waitingDialogs_.empty()) {
        const DialogBaseItem next{waitingDialogs_.front()};
        waitingDialogs_.erase(waitingDialogs_.begin());
        if (next.meta()) setActiveDialog(next);
    }
}

// ---- It ends ----

void DialogManager::completeDialog(int dialogID) {
    if (!isStarted(dialogID) || !activeDialog_->meta()) return;
    const ItemMeta& meta = *activeDialog_->meta();
    // Only an answer brings the next one, and it shall not come out of the blue minutes later.
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const auto startsOne = [](const GameAction& action) { return action.name() == Command::START_DIALOG; };
    // Starts that are still in the queue count too, since they are not yet in waitingDialogs_.
    const bool anotherWaits = !waitingDialogs_.empty() || queue.countCommandsInQueueByFilter(startsOne) > 0;
    // With completeDialog at 0 and nothing waiting, the game goes on without an answer. One
    // waiting dialog is enough to make it wait.
    const bool withSync = meta.completeDialog() > 0 || anotherWaits;
    queue.enqueueAction(Command::COMPLETE_DIALOG, {{"itemID", dialogID}, {"withSync", withSync}});
    // A dialog that belongs to no known task ends here; otherwise its task's window follows, by
    // another way for event tasks.
    TaskBase* task = TaskManager::instance().getTaskById(meta.taskIdForDialog());
    if (!task) return;
    if (task->isEventTask()) return TaskEventManager::instance().openEventWindowAfterDialog(*task);
    task->openTaskWindowAfterDialog();
}

void DialogManager::processLocalCompleteDialog(GameAction& action) {
    const DialogBaseItem dialog{action.urlVars.get("itemID", 0)};
    const ItemMeta* meta = dialog.meta();
    if (!meta || !isStarted(dialog.dialogID)) return action.skip();
    // Who reads it again has had what it gives.
    if (!isDialogCompleted(dialog.dialogID)) {
        if (meta->rewards().has("complete"))
            RewardManager::instance().processActionRewards(meta, meta->rewards(), "complete", action);
        // Recorded only after the reward, and only once, so a later reading skips this whole
        // block.
        completedDialogs_.push_back(dialog.dialogID);
    }
    // The waiting dialogs are left alone here; startWaitingDialog takes the next one.
    setActiveDialog({});
    if (const int location = meta->showCompleteWindowByNextLocationId();
        location > 0 && WindowsManager::exists())
        LocationManager::instance().tryShowCompleteWindowByNextLocationId(location);
}

// ---- The server's state ----

void DialogManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("dialogs_data").get<Json>("value");
    readDialogIds(data[INFO_WAIT_FOR_START_DIALOGS_ATTR], waitingDialogs_);
    readDialogIds(data[INFO_COMPLETED_DIALOGS_ATTR], completedDialogs_);

    const DialogBaseItem named{data[INFO_NOT_READED_DIALOG_ATTR].asInt()};
    // The server reads whole states only, and of what it played before nothing may stay.
    if (!WindowsManager::exists()) activeDialog_.reset();
    // If the state names the dialog that is already running, it goes on undisturbed and its window
    // is not opened again.
    if (named.dialogID == 0 || isStarted(named.dialogID)) return;
    // An unknown dialog is logged and does not become active.
    if (!named.meta()) return Log::e(fmt::format("There is no dialog {}", named.dialogID));
    setActiveDialog(named);
    if (WindowsManager::exists()) DialogStage::instance().showActiveDialogWindow();
}

void DialogManager::saveState(XmlElement& dialogsData) const {
    Json data = Json::object({{INFO_WAIT_FOR_START_DIALOGS_ATTR, Json::array(waitingDialogs_)},
                              {INFO_COMPLETED_DIALOGS_ATTR, Json::array(completedDialogs_)}});
    // Left out when no dialog is active; loadState takes the id 0 as none.
    if (activeDialog_) data.set(INFO_NOT_READED_DIALOG_ATTR, activeDialog_->dialogID);
    dialogsData.setAttribute("value", data);
}

}  // namespace wrenholt
