/*
 * Pushes one task forward per call: a deed of the active day or, without such a day, the
 * introduction. A task that can be completed is completed, and otherwise an active one with an
 * event goal has its counter raised by 5.
 */
#include "mix.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// What must agree, the mix of the tasks notes.
void seeToDeeds(std::mt19937& random) {
    constexpr int introduction = 360;
    const auto day = DailyDeedsManager::instance().getActiveDailyDeedsTask();
    TaskBase* task = day ? day->getDeedTaskByIndex(static_cast<int>(random() % (day->totalDeedsCount() + 1)))
                         : TaskManager::instance().getTaskById(introduction);
    if (task->canCompleteTask())
        task->completeQuest();
    else if (task->isActiveTask() && task->isEventGoal(0))
        task->sendGoalIncCounter(0, 5);
}

const Mix deedsInMix(seeToDeeds, [](std::map<std::string, int64_t>&) {});

}  // namespace
}  // namespace wrenholt
