#include "quests/tasks/windows/shown_goal.h"

#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

ShownGoal ShownGoal::of(const TaskGoal& given) {
    ShownGoal shown{given.uiTaskId, given.uiTaskGoalIndex};
    if (!given.hasReplacementForUi || !shown.goal()) shown = {given.parentTaskId, given.index};
    const TaskGoal* goal = shown.goal();
    if (!goal) return shown;

    const TaskBase& task = *shown.task();
    // The order of the steps matters: ids become 0 or 1 first, then the start count is taken off.
    // With a start of 10, 14 of 30 becomes 4 of 20.
    int current = task.goalCurrent(shown.index), required = task.goalRequired(shown.index);
    // Their count is an id.
    if (goal->hasTaskType() || goal->hasLocationType()) {
        current = task.isReadyGoal(shown.index) ? 1 : 0;
        required = 1;
    }
    if (const int start = goal->startCount.value_or(0); start > 0) {
        required -= start;
        current = std::max(current - start, 0);
    }
    // A goal that requires 0 but counts 5 becomes 0 of 5, so it isn't taken for done.
    if (required == 0) std::swap(current, required);
    shown.current = std::min(current, required);
    shown.required = required;
    shown.isDone = (required >= 0 && current >= required) || task.isTaskCompleted();
    return shown;
}

std::vector<ShownGoal> ShownGoal::allOf(const TaskBase& task) {
    std::vector<ShownGoal> goals;
    for (const TaskGoal* goal : task.getVisibleTaskGoals())
        goals.push_back(of(*goal));
    return goals;
}

TaskBase* ShownGoal::task() const {
    return TaskManager::instance().getTaskById(taskId);
}

const TaskGoal* ShownGoal::goal() const {
    const TaskBase* owner = task();
    return owner ? owner->goal(index) : nullptr;
}

}  // namespace wrenholt
