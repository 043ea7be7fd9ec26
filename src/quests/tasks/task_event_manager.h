// Events: tasks that are there for some days only.
// TODO(quests/tasks): the events
#pragma once

#include <string_view>

#include "core/startup/singleton.h"

namespace wrenholt {

class TaskEventManager : public Singleton<TaskEventManager> {
public:
    bool isEventInTime(std::string_view eventName) const { return false; }
};

}  // namespace wrenholt
