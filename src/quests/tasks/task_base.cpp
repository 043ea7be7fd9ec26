/*
 * Builds a task's goals from its definition and keeps its record fitted to them. Reading the
 * goals, loading a record and marking the task completed all end in onRecordChanged(), which gives
 * the current goals one counter each. Which goals are current depends on the record: the
 * requirements until the task has begun, its own goals afterwards. So counters of a waiting task
 * must be cleared before they could be read as those of its goals. A loaded refresh time also sets
 * the timer, which sends a tick command when it runs out.
 */
#include "quests/tasks/task_base.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/api_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// The index is the size before the goal is added, hence its position: 0, 1, 2. The counters and
// goal() rely on this.
TaskBase::Goals mapTaskGoals(int taskId, const tessel::Json& list) {
    TaskBase::Goals goals;
    for (const tessel::Json& goal : list)
        goals.emplace_back(taskId, static_cast<int>(goals.size()), goal);
    return goals;
}

}  // namespace

// The timer's callback holds this, so the task must stay at its address while the timer lives.
TaskBase::TaskBase(const TaskMeta& taskData)
    : taskData_(taskData),
      model_{.taskId = taskData.id},
      taskTimer_([this] { onTick(); }, fmt::format("task_{0}_ticker", taskData.id)) {
    readGoals();
}

// ---- What it is ----

bool TaskBase::isAvailableForCurrentLocation() const {
    return taskData_.isAvailableForCurrentLocation(
        tessel::numberText(LocationManager::instance().currentLocation().id));
}

bool TaskBase::isAvailableForCurrentNetwork() const {
    return !taskData_.availableOnNetworks || !taskData_.disabledOnNetworks ||
           taskData_.isAvailableForCurrentNetwork(tessel::enumText(GameContext::apiManager->gamePlatform()));
}

// Gives 0 if no location is listed or the first entry isn't a number.
int TaskBase::getFirstAvailableLocationId() const {
    const std::vector<std::string> locations = taskData_.availableOnLocationsArray();
    return locations.empty() ? 0 : tessel::readNumber<int>(locations.front()).value_or(0);
}

bool TaskBase::isVideoEnable() const {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(taskData_.videoSettings,
                                                                         "video_enable");
}

ResourceRequirements TaskBase::rewardTaskItems() const {
    return RewardManager::instance().collectAllRequirements(taskData_.reward, "complete");
}

// ---- Goals ----

void TaskBase::readGoals() {
    const ABTestManager& tests = ABTestManager::instance();
    requirements_ = mapTaskGoals(taskId(), tests.taskRequires(taskData_));
    goals_ = mapTaskGoals(taskId(), tests.taskGoals(taskData_));
    onRecordChanged();
}

// Both lists are built anew, so pointers to goals handed out before are no longer valid. Counters
// are kept by position.
void TaskBase::onAbTestLoad() {
    if (taskData_.abtest.exists()) readGoals();
}

const TaskGoal* TaskBase::goal(int index) const {
    return index >= 0 && index < goalsCount() ? &currentTaskGoals()[index] : nullptr;
}

// Looks at goals_ even while the task waits, unlike goal(), which then takes the index as one of
// the requirements. An index out of range counts as hidden.
bool TaskBase::isHiddenGoal(int index) const {
    return index < 0 || index >= std::ssize(goals_) || goals_[index].hidden;
}

std::vector<const TaskGoal*> TaskBase::getVisibleTaskGoals() const {
    std::vector<const TaskGoal*> visible;
    for (const TaskGoal& goal : goals_)
        if (!goal.hidden && !isShouldBeSkipped(goal.index)) visible.push_back(&goal);
    return visible;
}

bool TaskBase::isAskableGoal(int index) const {
    return hasGoal(index) && goal(index)->itemMeta && goal(index)->itemMeta->requestable();
}

std::vector<const TaskGoal*> TaskBase::parentTaskGoalsRequired() const {
    std::vector<const TaskGoal*> parents;
    for (const TaskGoal& requirement : requirements_)
        if (requirement.hasTaskType()) parents.push_back(&requirement);
    return parents;
}

TaskBase* TaskBase::firstNotCompletedParentTask() const {
    for (const TaskGoal* requirement : parentTaskGoalsRequired()) {
        // For a requirement of this type, count is the id of the other task, not an amount. An id
        // the manager doesn't know is passed over and blocks nothing.
        TaskBase* parent = TaskManager::instance().getTaskById(requirement->count);
        if (parent && !parent->isTaskCompleted()) return parent;
    }
    return nullptr;
}

// ---- The record ----

std::vector<int> TaskBase::getInitialTaskCounters(const Goals& goals) {
    std::vector<int> counters;
    // A negative start is raised to 0, since -1 in a counter marks a goal that was paid for.
    for (const TaskGoal& goal : goals)
        counters.push_back(std::max(goal.initial, 0));
    return counters;
}

bool TaskBase::hasRecord() const {
    // Compares with the same start that getInitialTaskCounters() gives: with an initial of 2, a
    // counter of 3 is worth keeping, while 2 with nothing uncounted is not.
    return hasBegun() || std::ranges::any_of(requirements_, [&](const TaskGoal& goal) {
               return goal.hasEventType() && (model_.taskCounters[goal.index] > std::max(goal.initial, 0) ||
                                              model_.uncounted[goal.index] > 0);
           });
}

// What was counted for the requirements says nothing of the goals.
void TaskBase::load(const XmlElement& task) {
    if (!hasBegun()) {
        model_.taskCounters.clear();
        model_.uncounted.clear();
    }
    model_.loadFromXml(task);
    onRecordChanged();
    updateTick();
}

void TaskBase::load(const TaskBaseModel& model) {
    // Has to be asked before the model is loaded, while isActiveTask() still tells the old state.
    // Events stored before the start must not count for the goals of the new run.
    if (!isActiveTask() && model.isActiveTask) model_.uncounted.clear();
    model_.loadFromModel(model);
    onRecordChanged();
}

void TaskBase::setTaskCompleted(int64_t time) {
    // This comes first because the next two lines change what hasBegun() answers.
    if (!hasBegun()) model_.taskCounters.clear();
    model_.isActiveTask = false;
    model_.completedTaskTime = time;
    onRecordChanged();
}

// There is a counter for each goal, whatever the record was made for.
void TaskBase::onRecordChanged() {
    std::vector<int> counters = getInitialTaskCounters(currentTaskGoals());
    // Saved counters are laid over the initial ones by position: 4 and 1 for three goals starting
    // at 0 become 4, 1, 0. Surplus ones are cut off.
    std::copy_n(model_.taskCounters.begin(), std::min(counters.size(), model_.taskCounters.size()),
                counters.begin());
    model_.taskCounters = std::move(counters);
    model_.uncounted.resize(model_.taskCounters.size());
    for (TaskGoal& goal : goals_)
        goal.isGoalAnimationTracked = false;
}

// ---- The timer ----

int64_t TaskBase::timeForNextTick() const {
    // Zero or negative once the time has come.
    return model_.refreshTime - tessel::Clock::instance().utc();
}

// A little late, so that the time has come for the server too.
void TaskBase::updateTick() {
    constexpr int64_t margin = 1500;
    // A refresh time of 10000 sets the timer to 11500. Otherwise the timer is reset, so that one
    // set for an earlier record can't fire.
    if (taskData_.withTickTask && timeForNextTick() > 0)
        taskTimer_.updateTick(model_.refreshTime + margin);
    else
        taskTimer_.reset();
}

void TaskBase::onTick() {
    // Only queues the command; processLocalTaskTick() does the rest. With the task as its object,
    // objectActionStatus() can tell that a tick is already waiting.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::TASK_TICK, this,
                                                                {{"task_id", taskId()}});
}

}  // namespace wrenholt
