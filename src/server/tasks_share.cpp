// The server keeps the records of tasks and tutorials. It counts what the client's commands tell it, and pays
// only for a task whose goals it finds reached itself.

#include "core/commands/command.h"
#include "guidance/tutorial/tutor_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addTasksShare(StateWriters& writers) {
    // TODO(quests/deeds): choose the new deeds and their "refresh_time" at a "task_tick", and at a login too,
    // as no tick comes for a time that has passed. Answer the tick without "need_full_refresh", which takes
    // the mark "new" off all other tasks.
    writers.push_back({"tasks", savedBy<TaskManager>, {Command::TASK_TICK}});
    writers.push_back({"tutor_data", savedBy<TutorManager>});
}

}  // namespace wrenholt
