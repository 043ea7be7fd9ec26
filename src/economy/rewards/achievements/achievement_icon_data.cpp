/*
 * Describes an achievement by looking its tiers up in TaskManager by id at each call, so no task
 * pointer is kept between calls. The texts and counts come from getCurrentTask, and may therefore
 * move on to another tier as tasks change. Two things are stored instead: the required level, read
 * once at construction, and the state, which is as fresh as the last updateCurrentTaskState.
 */
#include "economy/rewards/achievements/achievement_icon_data.h"

#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"

namespace wrenholt {

AchievementIconData::AchievementIconData(std::vector<int> tierIds) : tierIds_(std::move(tierIds)) {
    // Needs a first id whose task exists, as getFirstTask dereferences it unchecked. Without a
    // "level" goal in that tier the required level stays 0.
    const TaskBase::Goals& requirements = getFirstTask().requirements();
    const auto level = std::ranges::find(requirements, "level", &TaskGoal::className);
    if (level != requirements.end()) requiredLevel_ = level->count;
}

bool AchievementIconData::hasAllTasks() const {
    return std::ranges::all_of(tierIds_, [](int id) { return TaskManager::instance().hasTaskWithId(id); });
}

std::vector<TaskBase*> AchievementIconData::achievementsTasks() const {
    std::vector<TaskBase*> tiers;
    for (const int id : tierIds_)
        tiers.push_back(TaskManager::instance().getTaskById(id));
    return tiers;
}

TaskBase& AchievementIconData::getFirstTask() const {
    return *TaskManager::instance().getTaskById(tierIds_.front());
}

TaskBase& AchievementIconData::getCurrentTask() const {
    const std::vector<TaskBase*> tiers = achievementsTasks();
    // The first active tier in their order wins. With none active, a mix of completed and idle
    // tiers gives the first one, not the last completed.
    if (const auto active = std::ranges::find_if(tiers, &TaskBase::isActiveTask); active != tiers.end())
        return **active;
    return std::ranges::all_of(tiers, &TaskBase::isTaskCompleted) ? *tiers.back() : *tiers.front();
}

bool AchievementIconData::isAvailbaleForLocation() const {
    return getFirstTask().isAvailableForCurrentLocation();
}

// ---- Of the current tier ----

const std::string& AchievementIconData::name() const {
    return getCurrentTask().taskTitle();
}

int AchievementIconData::requireGoalCount() const {
    return getCurrentTask().goalRequired(0);
}

int AchievementIconData::currentGoalCount() const {
    return getCurrentTask().goalCurrent(0);
}

std::string AchievementIconData::goalDescription() const {
    const std::string count = std::to_string(requireGoalCount());
    // Moves what follows the number to a new line: with 50 required, "Collect 50 apples" becomes
    // "Collect 50" and "apples" below it.
    return StringHelper::replaceAll(getCurrentTask().goalDescription(0), count + " ", count + "\n");
}

std::string AchievementIconData::getAchievementRequiredText() const {
    const TaskGoal* goal = getCurrentTask().goal(0);
    if (!goal) return {};
    if (goal->hasTaskType() || goal->action == "task") {
        // For such a goal the count holds the id of the task to complete, not an amount.
        const TaskBase* other = TaskManager::instance().getTaskById(goal->count);
        return other ? tessel::formatText(localized("msgNeedCompleteTask"), other->taskTitle()) : "";
    }
    return goal->className == "level" ? tessel::formatText(localized("not_enough_level"), goal->count) : "";
}

// One that is about to start stays as it was.
void AchievementIconData::updateCurrentTaskState() {
    using enum AchievementTaskState;
    // The help flag is tested before the rest. While it is set, only whether the tier is active
    // decides between the two help states.
    const TaskBase& tier = getCurrentTask();
    if (isNeedHelp)
        state_ = tier.isActiveTask() ? NEED_HELP : LOCKED_NEED_HELP;
    else if (tier.isActiveTask())
        state_ = ACTIVE;
    else if (tier.isTaskCompleted())
        state_ = COMPLETE;
    else if (!tier.canStartTask())
        state_ = LOCKED;
}

}  // namespace wrenholt
