// The player's tasks.
// TODO(quests/tasks): all of them
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class TaskManager : public Singleton<TaskManager> {
public:
    // False for a task that nobody knows.
    bool isTaskCompleted(int taskId) const { return false; }
};

}  // namespace wrenholt
