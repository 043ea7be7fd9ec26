// How far the goals of a task are, and what follows from it.

#include "display/world/world_objects_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

int playerLevel() {
    return UserManager::instance().player()->level;
}

int locationHere() {
    return LocationManager::instance().currentLocation().id;
}

// Never below 0, where it could be taken for a goal that was paid for.
int countOwned(const TaskGoal& goal) {
    if (!goal.itemMeta) return 0;
    // The amount is fetched as 64 bits and clamped before the cast, so that a holding too large
    // for an int counts as the largest int and doesn't wrap around.
    const int64_t owned = RewardManager::instance().getResourceGetter(*goal.itemMeta);
    return static_cast<int>(std::clamp<int64_t>(owned, 0, std::numeric_limits<int>::max()));
}

int countPlaced(const TaskGoal& goal) {
    using Objects = WorldObjectsManager;
    const auto isTheName = [&](const tessel::Json& tag) { return tag.asText() == goal.className; };
    // The name is counted as a type if it is no item, or if the item carries its own name as a tag
    // and so stands for a group. Otherwise the objects are counted by the id of the item, where
    // "countProduces" has its effect.
    if (!goal.itemMeta || std::ranges::any_of(goal.itemMeta->data["taskTags"], isTheName))
        return Objects::instance().getWorldObjectsCountByTypeId(goal.className);
    return Objects::instance().getTotalObjectsCountByTypeId(
        goal.itemMeta->id, Objects::Queued::ignored,
        goal.needCountProduce ? Objects::Produced::counted : Objects::Produced::ignored);
}

bool isOtherTaskAsAsked(const TaskGoal& goal) {
    // In a "task" goal `count` is the id of the other task and no quantity. If that task doesn't
    // exist, neither "completed" nor "not_completed" holds.
    const TaskBase* other = TaskManager::instance().getTaskById(goal.count);
    return other && tessel::lowerCase(tessel::trimmed(goal.action)) ==
                        (other->isTaskCompleted() ? "completed" : "not_completed");
}

std::optional<int> levelForMiniGame(std::string_view name) {
    if (name == "doubles") return DoublesGameManager::instance().requiredLevel();
    if (name == "bubbles") return BubblesGameManager::instance().requiredLevel();
    if (name == "combinations") return CombinationsGameManager::instance().requiredLevel();
    return {};
}

}  // namespace

// ---- One goal ----

// Nothing where the counter stays as it is.
std::optional<int> TaskBase::liveCount(const TaskGoal& goal) const {
    // Goods count for a restricted goal just while the player is at its location. Elsewhere this
    // gives 0 and not "nothing", so the stored counter falls back until he returns.
    if (goal.hasBarnType())
        return goal.hasLocationRestriction() && goal.requiredLocationId != locationHere() ? 0
                                                                                          : countOwned(goal);
    if (goal.hasUserType()) return countOwned(goal);
    if (goal.hasFieldType()) return countPlaced(goal);
    if (goal.hasUnlockType() && goal.action == "count_by_task_tag")
        return UnlockManager::instance().getUnlocksWithTaskTag(goal.className);
    // Being there gives the full count, which calculateCountForGoal stores. Once he has left,
    // nothing is returned and the counter stays full, so one visit is enough. The "task" goal
    // below keeps what it has reached in the same way.
    if (goal.hasLocationType() && goal.count == locationHere()) return goal.count;
    if (goal.hasTaskType() && isOtherTaskAsAsked(goal)) return goal.count;
    return {};
}

// The one place where live counts enter the record: although const, it brings the stored counter
// up to date while it answers. Asking whether a goal is ready can therefore change taskCounters.
int TaskBase::calculateCountForGoal(int index) const {
    const TaskGoal* counted = goal(index);
    if (!counted) return 0;
    // Must come before liveCount, whose result would overwrite the mark in the counter and undo
    // the unlocking. An unlocked goal reports exactly what it asks for.
    if (isUnlockedCounter(index)) return counted->count;
    // Compared with the level from goalRequiredMechanicLevel; the stored counter isn't used.
    if (counted->hasMechanicLevelType()) return playerLevel();
    int& counter = model_.taskCounters[index];
    // The record of a completed task stays as the server has it, whoever looks at it.
    if (!isTaskCompleted()) counter = liveCount(*counted).value_or(counter);
    return counter;
}

int TaskBase::goalCurrent(int index) const {
    if (!isActiveTask()) return 0;
    const int count = calculateCountForGoal(index);
    const int required = goalRequired(index);
    // Capped for display: 9 of 6 shows as 6. A goal that requires 0 is left uncapped, as the cap
    // would hide what is still there.
    return required == 0 ? count : std::min(count, required);
}

int TaskBase::goalRequired(int index) const {
    const TaskGoal* asked = goal(index);
    if (!asked) return 0;
    return asked->hasMechanicLevelType() ? goalRequiredMechanicLevel(*asked) : asked->count;
}

int TaskBase::goalRequiredMechanicLevel(const TaskGoal& goal) {
    // The easiest game decides: with levels 12 and 8 the result is 8. Unknown names are ignored,
    // and if none is known the result is -1, which every level from 0 up satisfies in isReadyGoal.
    std::optional<int> least;
    for (const std::string& name : goal.classNames)
        if (const auto level = levelForMiniGame(name)) least = std::min(*level, least.value_or(*level));
    return least.value_or(-1);
}

bool TaskBase::isUnlockedCounter(int index) const {
    return hasGoal(index) && model_.taskCounters[index] == UNLOCKED_GOAL_COUNTER_VALUE;
}

bool TaskBase::isShouldBeSkipped(int index) const {
    const TaskGoal* asked = goal(index);
    if (!asked) return false;
    // Both limits are exclusive: with "left_required" 10 the goal is skipped from level 11 on. The
    // first condition that is set decides alone, so the later ones aren't looked at.
    if (asked->minRequired) return playerLevel() > *asked->minRequired;
    if (asked->maxRequired) return playerLevel() < *asked->maxRequired;
    if (asked->skipIfReady < 1 && !asked->hasTaskType()) return false;

    // Goals may refer to each other. If goal 1 is skipped once 2 is ready and 2 once 1 is ready,
    // testing 1 leads to 2 and back to 1. Found in this list, 1 then answers "not skipped" and its
    // counter decides, which ends the recursion. The loop may also pass through another task by
    // way of isTaskAvailable.
    if (std::ranges::count(goalsUnderTest_, index) > 0) return false;
    goalsUnderTest_.push_back(index);
    const bool isSkipped = asked->skipIfReady >= 1
                               ? hasGoal(asked->skipIfReady) && isReadyGoal(asked->skipIfReady)
                               : shouldSkipTaskGoal(*asked);
    // Has to match the push above on every path, or the goal would never be skipped again.
    goalsUnderTest_.pop_back();
    return isSkipped;
}

bool TaskBase::shouldSkipTaskGoal(const TaskGoal& goal) const {
    // A goal about a task that the player can't get is skipped, so that it doesn't block this one.
    // An unknown task is no reason to skip.
    const TaskBase* other = TaskManager::instance().getTaskById(goal.count);
    return other && !isTaskAvailable(other);
}

bool TaskBase::isReadyGoal(int index) const {
    if (isShouldBeSkipped(index)) return true;
    const int count = calculateCountForGoal(index);
    const int required = goalRequired(index);
    // Requiring 0 means that nothing may be left, so the comparison turns around: a "field" goal
    // with count 0 is ready when the last such object is gone.
    return required == 0 ? count <= 0 : count >= required;
}

// ---- All of them ----

bool TaskBase::isReadyTask() const {
    // Serves for starting as well as for completing. A task without goals is ready at once.
    return std::ranges::all_of(currentTaskGoals(),
                               [&](const TaskGoal& goal) { return isReadyGoal(goal.index); });
}

int TaskBase::completnessTask() const {
    return static_cast<int>(std::ranges::count_if(
        currentTaskGoals(), [&](const TaskGoal& goal) { return isReadyGoal(goal.index); }));
}

int TaskBase::getFirstNotCompletedGoal() const {
    for (const TaskGoal& goal : currentTaskGoals())
        if (!isReadyGoal(goal.index)) return goal.index;
    // With all goals ready this gives the last index, so callers can't tell from it that the task
    // is done.
    return goalsCount() - 1;
}

bool TaskBase::isTaskAvailable(const TaskBase* task) {
    // A task that has begun stays available whatever its requirements say now. Those are tested
    // just for tasks marked mayNotBeAvailable.
    return task && (task->hasBegun() || !task->taskData_.mayNotBeAvailable || task->isReadyTask());
}

bool TaskBase::isOutsideItsCampaign() const {
    return isEventTask() && !TaskEventManager::instance().isActiveEvent(taskData_.activeOnEvent);
}

bool TaskBase::canStartTask() const {
    // On a friend's estate no task starts, as the counts of goals would come from the wrong place.
    if (hasBegun() || !taskData_.autoStart || !UserManager::instance().sceneOwner()->isPlayer()) return false;
    if (isSpeedRunTask() && !SpeedrunManager::instance().isActive(taskData_.activeOnSpeedrun)) return false;
    if (isOutsideItsCampaign()) return false;
    const int dialog = taskData_.needCompletedDialog;
    // A dialog below 1 means that none is needed. The goals are tested last, after the cheaper
    // conditions.
    return (dialog < 1 || DialogManager::instance().isDialogCompleted(dialog)) && isReadyTask();
}

bool TaskBase::canCompleteTask() const {
    return isActiveTask() && !isTaskCompleted() && isReadyTask() && canBeShown() && !isOutsideItsCampaign();
}

bool TaskBase::canBeShown() const {
    return taskData_.showIfCompleted == 0 ||
           TaskManager::instance().isTaskCompleted(taskData_.showIfCompleted);
}

bool TaskBase::isRequiredAttention() const {
    return !DailyDeedsManager::isDeedsTask(*this) && (isNewTask() || canCompleteTask());
}

// ---- What the player has seen ----

const TaskGoal* TaskBase::getFirstGoalWaitingComplete() const {
    for (const TaskGoal& goal : currentTaskGoals())
        if (!goal.isGoalAnimationTracked && isReadyGoal(goal.index)) return &goal;
    return nullptr;
}

void TaskBase::setGoalAsTracked(int index) {
    // Goals and requirements are separate lists that share the same indexes, so the flag must go
    // to the list that applies at the moment.
    if (hasGoal(index)) (hasBegun() ? goals_ : requirements_)[index].isGoalAnimationTracked = true;
}

void TaskBase::setCompletedTaskGoalsAsTracked() {
    for (int index = 0; index < goalsCount(); index++)
        if (isReadyGoal(index)) setGoalAsTracked(index);
}

}  // namespace wrenholt
