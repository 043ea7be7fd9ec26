// The player's tasks.
// TODO(quests/tasks): all of them
#pragma once

#include <string_view>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TaskManager : public Singleton<TaskManager> {
public:
    // False for a task that nobody knows.
    bool isTaskCompleted(int taskId) const { return false; }
    bool isActiveTask(int taskId) const { return false; }
    bool hasTaskGroupItems(std::string_view group) const { return false; }
    // Of a list of ids.
    bool hasAnyActiveQuests(const tessel::Json& taskIds) const { return false; }
};

}  // namespace wrenholt
