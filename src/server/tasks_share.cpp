// The server keeps the records of tasks and tutorials. It counts what the client's commands tell it, and pays
// only for a task whose goals it finds reached itself.

#include "core/commands/command.h"
#include "guidance/tutorial/tutor_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addTasksShare(StateWriters& writers) {
    // TODO(quests/deeds): at a "task_tick", choose the new deeds and their "refresh_time"
    writers.push_back({"tasks", savedBy<TaskManager>, {Command::TASK_TICK}});
    writers.push_back({"tutor_data", savedBy<TutorManager>});
}

}  // namespace wrenholt
