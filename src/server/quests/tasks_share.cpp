// The server keeps the records of tasks and tutorials. It counts what the client's commands tell it, and pays
// only for a task whose goals it finds reached itself.

#include "guidance/tutorial/tutor_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addTasksShare(StateWriters& writers) {
    writers.push_back({"tasks", savedBy<TaskManager>});
    writers.push_back({"tutor_data", savedBy<TutorManager>});
}

}  // namespace wrenholt
