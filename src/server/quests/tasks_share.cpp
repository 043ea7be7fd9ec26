// The server keeps the records of tasks and tutorials. It counts what the client's commands tell it, and pays
// only for a task whose goals it finds reached itself.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/analytics/analytics_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {
namespace {

// Until the player has opened its window, of which a command tells. Speedruns and what is dealt, as deeds and
// orders, have other marks.
bool isStillNew(const TaskBase& task) {
    return task.isNewTask() && task.isActiveTask() && task.isTask() && !task.isSpeedRunTask() &&
           !AnalyticsManager::instance().trackedWindows().contains(task.taskName());
}

void writeTasks(XmlElement& tasks) {
    TaskManager::instance().saveState(tasks);
    for (XmlElement& element : tasks.getChildsByName("task")) {
        const TaskBase* task = TaskManager::instance().getTaskById(element.get("id", 0));
        const bool isDealt = element.hasAttribute("dynamicTaskMeta");
        if (task && !isDealt && isStillNew(*task)) element.setAttribute("isNew", "true");
    }
}

// One that has seen something else happen than the server hears how things stand, and goes on.
bool hearCount(const GameAction& action) {
    const TaskBase* task = TaskManager::instance().getTaskById(action.urlVars.get("task_id", 0));
    if (task && action.urlVars.get<int64_t>("count", 1) > task->countable(action.urlVars.get("counter", -1)))
        Turn::current().overrule();
    return true;
}

}  // namespace

void addTasksShare(StateWriters& writers) {
    // An open client still counts by itself, at midnight too.
    writers.push_back({"tasks", writeTasks, {Command::GET_USER_DATA}, [](GameAction& action) {
                           if (action.name() == Command::GET_USER_DATA)
                               TaskManager::instance().countMissedEvents();
                       }});
    writers.push_back(
        {.element = "tasks", .commands = {Command::TASK_GOAL_INC_COUNTER}, .believes = hearCount});
    writers.push_back({"tutor_data", savedBy<TutorManager>});
}

}  // namespace wrenholt
