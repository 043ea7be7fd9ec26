/*
 * Completes tasks or pays for their goals at random, and notes how far the tasks and their goals
 * have come.
 */
#include "mix.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// He takes what is ready, and now and then he pays for a goal.
void seeToTasks(std::mt19937& random) {
    const std::vector<TaskBase*> tasks = TaskManager::instance().heroActiveTasks();
    if (tasks.empty()) return;
    // A task that can be completed ends the move, so goals are unlocked only while none is ready.
    if (const auto ready = std::ranges::find_if(tasks, &TaskBase::canCompleteTask); ready != tasks.end())
        return (*ready)->completeQuest();
    TaskBase& task = *tasks[random() % tasks.size()];
    if (random() % 4 == 0) task.unlockGoal(task.getFirstNotCompletedGoal());
}

void noteTasks(std::map<std::string, int64_t>& has) {
    for (const auto& [id, task] : TaskManager::instance().allTasks()) {
        // 2 is completed, 1 active and 0 neither. Goals are noted only for active tasks.
        has[task->taskName()] = task->isTaskCompleted() ? 2 : task->isActiveTask();
        for (int goal = 0; goal < task->goalsCount() && task->isActiveTask(); goal++)
            has[fmt::format("{}, goal {}", task->taskName(), goal)] = task->goalCurrent(goal);
    }
}

const Mix tasksInMix(seeToTasks, noteTasks);

}  // namespace
}  // namespace wrenholt
