// The commands that start, count and complete a task: how they are sent, and what they do.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/time/time_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/analytics/analytics.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// Answers true only while the queue holds no command of that name for this task, so a second tap
// can't queue a second completion. TASK_GOAL_INC_COUNTER is not on the list and would throw here;
// sendGoalIncCounter() queues it without the task as its object, so several counts may wait
// together.
bool TaskBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    static constexpr std::string_view oneAtATime[] = {Command::TASK_ACCEPT, Command::TASK_COMPLETE,
                                                      Command::TASK_UNLOCK_COUNTER, Command::TASK_TICK};
    if (std::ranges::find(oneAtATime, actionName) == std::end(oneAtATime))
        throw tessel::ArgumentError(fmt::format("Unknown command: '{}'", actionName));
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void TaskBase::track(std::string_view eventName) const {
    const std::string id = std::to_string(taskId());
    if (needAnalytics()) Analytics::trackQuest(id, eventName);
    if (isEventTask()) Analytics::trackQuestEvent(taskData_.activeOnEvent, eventName, id);
}

// ---- Starting ----

void TaskBase::processLocalAcceptTask(GameAction& action) {
    // A task that runs or was completed must not be accepted again, since start() would reset its
    // counters. onApplyTaskReward() calls start() directly and so passes by this check.
    if (hasBegun()) return action.skip();
    start(action, "accept");
}

void TaskBase::start(GameAction& action, std::string_view eventName) {
    // The new state goes into the action and model_ is left as it is. The counters are therefore
    // made from goals_: currentTaskGoals() would still give the requirements of a waiting task. An
    // order one below the smallest puts the task before all others: if that is 4, it gets 3.
    action.tasksModels.push_back({.taskId = taskId(),
                                  .taskOrder = TaskManager::instance().minTaskOrder() - 1,
                                  .taskCounters = getInitialTaskCounters(goals_),
                                  .isActiveTask = true,
                                  .isNew = true,
                                  .isNewForPanelSort = true});
    track(eventName);
    if (taskData_.startDialog > 0 && !taskData_.startDialogByClick)
        DialogManager::instance().startDialog(taskData_.startDialog);
    TutorManager& tutorial = TutorManager::instance();
    if (tutorial.canStart(taskData_.startTutorial)) tutorial.executeTutor(taskData_.startTutorial);
    SpeedrunManager::instance().start(taskData_.startSpeedrunOnStart, "task " + taskName());
}

// ---- Counting ----

void TaskBase::tryUpdateEventGoalCounter(int index, const TaskEvent& event) const {
    // The event is matched against the current goals, so for a waiting task it counts towards a
    // requirement.
    if (hasGoal(index) && goal(index)->countsEvent(event)) sendGoalIncCounter(index, event.count);
}

void TaskBase::sendGoalIncCounter(int index, int64_t increment) const {
    if (!hasGoal(index) || isUnlockedCounter(index)) return;
    const int counter = model_.taskCounters[index];
    // Once the counter has reached the count, nothing more is sent. The increment itself isn't cut
    // to what is left: at 4 of 5, an increment of 3 is sent as 3.
    if (counter >= goal(index)->count) return;
    URLVariables variables{{"task_id", taskId()}, {"counter", index}, {"expecting", counter}};
    // A count of 1 is left out, and processLocalGoalIncCounter() reads a missing one as 1.
    if (increment != 1) variables.set("count", increment);
    GameActionProcessor::actionsQueue().enqueueAction(Command::TASK_GOAL_INC_COUNTER, std::move(variables));
}

// Adds the event to the uncounted store and leaves the counters alone. From there it is taken
// either by a command, up to what countable() allows, or by countMissedEvents(). An event without
// a location passes both checks of place.
void TaskBase::rememberEvent(const TaskEvent& event, std::optional<int> location) {
    if (location && !taskData_.isAvailableForCurrentLocation(tessel::numberText(*location))) return;
    for (const TaskGoal& goal : currentTaskGoals()) {
        const bool isElsewhere =
            location && goal.hasLocationRestriction() && goal.requiredLocationId != *location;
        if (goal.hasEventType() && !isElsewhere && goal.countsEvent(event))
            model_.uncounted[goal.index] += event.count;
    }
}

void TaskBase::countMissedEvents() {
    for (const TaskGoal& goal : currentTaskGoals()) {
        // The store is emptied even if the goal is paid for or already full, so old events can't
        // turn up later. What is added stops at the goal: with a counter of 3, 4 missed and a
        // count of 5, the counter becomes 5.
        const int64_t missed = std::exchange(model_.uncounted[goal.index], 0);
        int& counter = model_.taskCounters[goal.index];
        if (missed > 0 && !isUnlockedCounter(goal.index) && counter < goal.count)
            counter = static_cast<int>(std::min<int64_t>(counter + missed, goal.count));
    }
}

// Developers may count as they like, and whatever happens only on the screen can't be known here.
int64_t TaskBase::countable(int index) const {
    // Stands for "no limit", and is still small enough that adding it to a counter can't overflow
    // 64 bits.
    constexpr int64_t any = std::numeric_limits<int>::max();
    if (GameActionProcessor::actionsQueue().enable || CheatManager::isDeveloper()) return any;
    if (!isEventGoal(index)) return 0;
    return goal(index)->countsWhatIsSeen() ? any : model_.uncounted[index];
}

// The goal may have been paid for while the command waited. One that names a task is reached by that alone.
void TaskBase::processLocalGoalIncCounter(GameAction& action) {
    // A command without a counter gives -1, which hasGoal() refuses, so the lines below may index
    // the counters.
    const int index = action.urlVars.get("counter", -1);
    if (!hasGoal(index) || isUnlockedCounter(index) || isTaskGoal(index)) return action.skip();
    // The command gets no more than was seen to happen: asking for 5 with 3 uncounted adds 3. A
    // count of zero or less ends in the skip below.
    const int64_t increment = std::min(action.urlVars.get<int64_t>("count", 1), countable(index));
    if (increment < 1) return action.skip("it hasn't happened");
    int& counter = model_.taskCounters[index];
    // The sum is made in 64 bits and then held to the largest int, so a huge count can't turn the
    // counter negative. It may pass what the goal asks for.
    counter = static_cast<int>(std::min<int64_t>(counter + increment, std::numeric_limits<int>::max()));
    // What has been counted leaves the store, or countMissedEvents() would add it again. The inner
    // minimum stops at zero, as the increment may be larger than the store where countable() sets
    // no limit.
    model_.uncounted[index] -= std::min(increment, model_.uncounted[index]);
    // Smaller steps change only model_; the record joins the action's models once the goal is
    // reached.
    if (counter >= goalRequired(index)) action.tasksModels.push_back(model_);
}

// ---- Completing ----

void TaskBase::completeQuest(DropParamsByItem dropParams) {
    // Readiness is checked here, before queueing. processLocalTaskComplete() checks only that the
    // task isn't completed yet.
    if (!canCompleteTask()) return Log::w(fmt::format("Task #{0} can't be completed now.", taskId()));
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::TASK_COMPLETE, this, {{"task_ids", taskId()}}, std::move(dropParams));
}

// Costs are asked for first, so that whoever can't pay changes nothing.
void TaskBase::processLocalTaskComplete(GameAction& action) {
    if (isTaskCompleted()) return action.skip();
    grantRewards(action);
    ClusterManager::instance().removeCluster(taskId());
    if (taskData_.isFinalDailyDeedsTask) action.events.push_back({"complete_daily_task", taskData_.name});

    // This is a copy, and the changes below are made to it, not to model_. Counters of a task that
    // never began belong to its requirements, so they are dropped rather than taken for those of
    // its goals.
    TaskBaseModel& completed = action.tasksModels.emplace_back(model_);
    if (!hasBegun()) completed.taskCounters.clear();
    completed.isActiveTask = false;
    completed.completedTaskTime = TimeManager::instance().currentServerTimeInMilliseconds();

    SpeedrunManager::instance().start(taskData_.startSpeedrunOnComplete, "task " + taskName());
    BuffManager::instance().tryTaskCompleteTrigger();
    announceCompletion();
}

// Names of groups count from one: the goal at index 0 has "complete_goal_1". A goal that was paid
// for or is skipped brings neither its reward nor its cost.
std::vector<std::string> TaskBase::earnedGoalGroups() const {
    std::vector<std::string> groups;
    for (const TaskGoal& goal : goals_) {
        std::string group = fmt::format("complete_goal_{0}", goal.index + 1);
        if (taskData_.reward.has(group) && !isUnlockedCounter(goal.index) && !isShouldBeSkipped(goal.index))
            groups.push_back(std::move(group));
    }
    return groups;
}

// Collects without an action, so nothing is granted or taken. It reads the same groups as
// grantRewards(), and the two must stay in step, or the player is shown other costs than he pays.
std::vector<RewardItem> TaskBase::completionCosts() const {
    std::vector<RewardItem> costs = rewardTaskItems().getNegativeRewardsArray();
    for (const std::string& group : earnedGoalGroups()) {
        const auto ofGoal = RewardManager::instance().collectAllRequirements(taskData_.reward, group);
        std::ranges::copy(ofGoal.getNegativeRewardsArray(), std::back_inserter(costs));
    }
    return costs;
}

void TaskBase::grantRewards(GameAction& action) const {
    const RewardManager& rewards = RewardManager::instance();
    rewards.collectAllRequirements(taskData_.reward, "complete", action);
    const ItemMeta* gold = GameContext::dynamicConfig->getItemMetaByName(ResourceNames::PREMIUM_CURRENCY);
    // One piece of premium currency on top, only while the task's own speedrun is active. If the
    // item has no definition, the bonus is dropped and the rest is still paid.
    if (gold && isSpeedRunTask() && SpeedrunManager::instance().isActive(taskData_.activeOnSpeedrun))
        action.rewards.push_back({.meta = gold,
                                  .requiredQuantity = 1,
                                  .transactionType = TransactionManager::SPEEDRUN_TASK_COMPLETE});
    if (!action.clientParams.empty())
        action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    for (const std::string& group : earnedGoalGroups())
        rewards.collectAllRequirements(taskData_.reward, group, action);
}

void TaskBase::announceCompletion() {
    track("complete");
    if (taskData_.completeDialog > 0) DialogManager::instance().startDialog(taskData_.completeDialog);

    const TaskManager& tasks = TaskManager::instance();
    // The map windows close only after the last task of the group, in the order the manager lists
    // them. The test for an empty group must come first, as back() needs an element.
    if (const auto group = tasks.getTaskIdsByGroupName(taskData_.taskGroup);
        !group.empty() && group.back() == taskId()) {
        WindowProvider::closeWindow(Windows::TaskEventMapWindow);
        WindowProvider::closeWindow(Windows::CustomTaskEventMapWindow);
    }
    // Active tasks that name this one in showIfCompleted are marked as new for the panel's sorting
    // only; their isNew stays as it was.
    for (const auto& [id, task] : tasks.activeTasks())
        if (task->isActiveTask() && task->taskData_.showIfCompleted == taskId())
            task->model_.isNewForPanelSort = true;
    if (taskData_.needShowFinalPromoWindow && !isFinalPromoActivated && isTask()) openPromoTaskWindow();
}

// ---- Its time is up ----

// What becomes of the task, the server's answer tells.
void TaskBase::processLocalTaskTick(GameAction&) {
    taskTimer_.reset();
    // For other tasks the timer is all that changes. The icon is refreshed only if there is a user
    // interface, as the command may run without one.
    if (!DailyDeedsManager::isDailyDeedsTask(*this)) return;
    DailyDeedsManager::instance().setAllDeedsAsNew();
    if (UIContext::exists()) UIContext::instance().currentTopHUD->refreshDailyIcon();
}

}  // namespace wrenholt
