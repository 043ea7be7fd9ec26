// The commands of tasks. Each finds its tasks, which do the rest.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/log.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/model/item_meta.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_ids.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// Tasks that have no use for the command are left out of it, so that they don't hold up the others.
template <class Test>
void forListedTasks(GameAction& action, Test takesPart, void (TaskBase::*processLocal)(GameAction&)) {
    // Collects the tasks that really took part, in the order in which they were listed.
    std::vector<int> played;
    for (const int id : readTaskIds(action.urlVars["task_ids"])) {
        TaskBase* task = TaskManager::instance().getTaskById(id);
        // The test runs just before each task is processed, not for the whole list beforehand. It
        // can thus see what earlier tasks have already put into the action, which isLeftFor relies
        // on.
        if (!task || !takesPart(*task)) continue;
        (task->*processLocal)(action);
        played.push_back(id);
    }
    if (played.empty()) return action.skip();
    // From here on the action names just the tasks that took part. If 4, 7 and 9 were asked for
    // and 7 doesn't qualify, 4 and 9 remain, and TaskComplete::onEndProcessAction later reads this
    // shorter list.
    action.urlVars.set("task_ids", writeTaskIds(played));
}

void forNamedTask(GameAction& action, void (TaskBase::*processLocal)(GameAction&)) {
    // A missing "task_id" is looked up as 0 and ends like an unknown task: logged and skipped.
    const int id = action.urlVars.get("task_id", 0);
    if (TaskBase* task = TaskManager::instance().getTaskById(id)) return (task->*processLocal)(action);
    Log::w(fmt::format("Task with task_id = {0} not found.", id));
    action.skip();
}

// Of those that don't start by themselves the client starts only the one that explains the pirates. The
// others are bought, or dealt by the server. A developer may try any.
bool mayBeAccepted(const TaskBase& task) {
    // This comes before the exceptions below, so not even a developer can accept a task that is
    // running or completed.
    if (task.isActiveTask() || task.isTaskCompleted()) return false;
    return task.canStartTask() || task.taskId() == ShipmentManager::config()["pirate_tutor_task"].asInt() ||
           CheatManager::isDeveloper();
}

class TaskAccept : public GameAction {
public:
    // An order that a task asks for must come from the server.
    bool needServerSyncRequest() const override {
        // One such goal in one of the tasks is enough to send the whole command to the server
        // first. Unknown ids are passed over.
        for (const int id : readTaskIds(urlVars["task_ids"]))
            if (const TaskBase* task = TaskManager::instance().getTaskById(id))
                for (const TaskGoal& goal : task->goalsTaskData())
                    if (goal.hasEventType() && goal.action == "order_complete" && !goal.orderItems.empty())
                        return true;
        return false;
    }

private:
    void processLocal() override { forListedTasks(*this, mayBeAccepted, &TaskBase::processLocalAcceptTask); }
};

// Two tasks may both be about to take the same goods.
bool isLeftFor(const TaskBase& task, const GameAction& action) {
    // Costs have negative quantities, and each is copied here so that it can be raised by what the
    // action already takes. If this task costs -3 of an item and an earlier one took -5, the check
    // is made for -8. The min with 0 ignores gains: goods that an earlier task pays out don't help
    // to afford this one.
    for (RewardItem cost : task.completionCosts()) {
        for (const RewardItem& earlier : action.rewards)
            if (earlier.meta == cost.meta) cost.requiredQuantity += std::min(earlier.requiredQuantity, 0.0);
        if (!cost.isEnoughForApply()) return false;
    }
    return true;
}

void completeTasks(GameAction& action) {
    const auto isDone = [&](const TaskBase& task) {
        // With no rewards in the action nothing has been taken yet, so canCompleteTask alone
        // decides. The lambda holds the action by reference and sees the rewards as they grow from
        // task to task.
        return task.canCompleteTask() && (action.rewards.empty() || isLeftFor(task, action));
    };
    forListedTasks(action, isDone, &TaskBase::processLocalTaskComplete);
}

class TaskComplete : public GameAction {
public:
    // The first campaign and the first deeds must come from the server.
    bool needServerSyncRequest() const override {
        // One waiting task in the list makes the whole command wait for the server.
        return std::ranges::any_of(readTaskIds(urlVars["task_ids"]), [](int id) {
            return TaskEventManager::instance().waitsForTask(id) || DailyDeedsManager::waitsForTask(id);
        });
    }

    void onEndProcessAction() override {
        GameAction::onEndProcessAction();
        // A skipped command completed nothing, so the speedrun must not hear of it. Otherwise
        // "task_ids" has by now been cut down by forListedTasks to the tasks that were completed.
        if (shouldSkipRequest()) return;
        for (const int id : readTaskIds(urlVars["task_ids"]))
            SpeedrunManager::instance().checkTaskOnComplete(TaskManager::instance().getTaskById(id));
    }
};

void incGoalCounter(GameAction& action) {
    forNamedTask(action, &TaskBase::processLocalGoalIncCounter);
}

void unlockCounter(GameAction& action) {
    // Both ways share one command; without the flag it is the ordinary unlocking.
    forNamedTask(action, action.urlVars.get("unlock_by_video", false)
                             ? &TaskBase::processLocalTaskUnlockCounterByVideo
                             : &TaskBase::processLocalTaskUnlockCounter);
}

void tickTask(GameAction& action) {
    // Works on the object that the action was queued with and not on "task_id". If that is no
    // task, nothing happens.
    if (auto* task = dynamic_cast<TaskBase*>(action.target())) task->processLocalTaskTick(action);
}

// The server hears only of the counters that it raises.
void listenToFakeEvent(GameAction& action) {
    // The event has to be in the action before the two calls below, since the action is all that
    // the managers are given.
    action.events.push_back({action.urlVars["eventName"], action.urlVars["itemName"]});
    TaskManager::instance().loadState(action);
    ClusterManager::instance().loadState(action);
    action.skip();
}

void enqueueForTasks(std::string_view command, const TaskManager::Ids& ids, URLVariables variables = {}) {
    // An empty list queues no command, and ids.front() below needs at least one id.
    if (ids.empty()) return;
    // All ids travel in one command, so the tasks are processed together and in this order. The
    // first one's task serves as the object of the action.
    variables.set("task_ids", writeTaskIds(ids));
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        command, TaskManager::instance().getTaskById(ids.front()), std::move(variables));
}

}  // namespace

void addTaskCommands(GameActions& commands) {
    commands.add<TaskAccept>(Command::TASK_ACCEPT, {.takes = {Variable::list("task_ids")}});
    // TaskAccept brings its local part as an override of processLocal, while TaskComplete has its
    // own given here as a function.
    commands.add<TaskComplete>(Command::TASK_COMPLETE,
                               {.takes = {Variable::list("task_ids"), Variable::unheard("withAdsGold")}},
                               completeTasks);
    commands.add(Command::TASK_GOAL_INC_COUNTER,
                 {.takes = {Variable::id("task_id"), Variable::id("counter"), Variable::id("count"),
                            Variable::unheard("expecting")},
                  .isAllowedOnFriendFarm = true,
                  .clearOnStop = false},
                 incGoalCounter);
    commands.add(
        Command::TASK_UNLOCK_COUNTER,
        {.takes = {Variable::id("task_id"), Variable::id("counter"), Variable::flag("unlock_by_video")}},
        unlockCounter);
    commands.add(Command::TASK_TICK,
                 {.takes = {Variable::id("task_id")},
                  .needServerSyncRequest = true,
                  .clearOnStop = false,
                  .timeoutProgress = 1500},
                 tickTask);
    commands.add(Command::TASK_FAKE_EVENT_LISTEN, {}, listenToFakeEvent);
}

void TaskManager::startTasks(const Ids& ids) const {
    enqueueForTasks(Command::TASK_ACCEPT, ids);
}

void TaskManager::finishTasks(const Ids& ids, WithAdsGold withAdsGold) const {
    enqueueForTasks(Command::TASK_COMPLETE, ids, {{"withAdsGold", withAdsGold == WithAdsGold::yes}});
}

// Nothing is counted during this call: the event waits in the queue until listenToFakeEvent takes
// both names out of the variables again.
void TaskManager::generateFakeEventAction(std::string_view eventName, std::string_view itemName) const {
    GameActionProcessor::actionsQueue().enqueueAction(Command::TASK_FAKE_EVENT_LISTEN,
                                                      {{"eventName", eventName}, {"itemName", itemName}});
}

void TaskManager::applyTaskReward(const ItemMeta& item, GameAction& action) const {
    // The item names its task by questName, and the task itself decides what the reward does. If
    // no task has that name, the action stays as it is and a line goes to the log.
    if (TaskBase* task = getTaskByName(item.questName())) return task->onApplyTaskReward(action);
    Log::w(fmt::format("{} is for the task \"{}\", which doesn't exist", item.itemName, item.questName()));
}

}  // namespace wrenholt
