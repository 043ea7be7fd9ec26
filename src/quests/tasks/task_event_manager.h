// Events: tasks that are there for some days only.
// TODO(quests/campaigns): the events
#pragma once

#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TaskEventBase {
public:
    bool isActive() const { return false; }
    // When its status changes, in the client's milliseconds.
    int64_t tickTime() const { return 0; }
};

class TaskEventManager : public Singleton<TaskEventManager> {
public:
    const TaskEventBase* getEventByName(std::string_view eventName) const { return nullptr; }
    bool isEventInTime(std::string_view eventName) const { return false; }
    bool isInEventTime(std::string_view eventName) const { return false; }
    // 0 outside its time, and once its own timer is undefined or has run out.
    int64_t secondsToFinish(std::string_view eventName) const { return 0; }
    bool isActiveEvent(std::string_view eventName) const { return false; }
    bool isCompleteEvent(std::string_view eventName) const { return false; }
    // Whether one of a list is active.
    bool checkOnActiveEvents(const tessel::Json& eventNames) const { return false; }
    std::vector<TaskEventBase*> activeEvents() const { return {}; }
    int getTaskEventsCountRequiredAttention() const { return 0; }
};

}  // namespace wrenholt
