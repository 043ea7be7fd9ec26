// Keeps one campaign for each entry of "task_events_config", and answers for them by their names:
//
//     if (TaskEventManager::instance().isActiveEvent("harvest_fair")) ...
//
// A name that nobody knows is a campaign that neither runs nor is complete. Campaigns are replaced only by
// another configuration, so whoever keeps one holds a Handle.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "quests/campaigns/task_event_base.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class TaskEventManager : public Singleton<TaskEventManager> {
public:
    using Json = tessel::Json;
    using Events = tessel::OrderedMap<std::string, std::unique_ptr<TaskEventBase>>;
    enum class AccentOnReward { no, yes };

    TaskEventManager() { loadTaskEvents(); }

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // ---- The settings ----
    static Json settings();
    static std::string eventConfigVersion() { return settings()["config_version"].orElse("").asText(); }
    static Json eventInfo() { return settings()["events"]; }
    static Json additionTimeParams() { return settings()["add_event_time"]; }
    // None if there is no such option.
    static std::optional<RewardItem> additionTimeCost(int costIndex);
    static int64_t maxWaitTimeToShowPromoOnFinish();  // in milliseconds
    static bool isVideoEnable();

    // ---- Questions ----
    const Events& taskEvents() const { return taskEvents_; }
    // The chronicles that the server has told of.
    const tessel::OrderedMap<std::string, TaskEventBase*>& willowChroniclesEvents() const {
        return chronicles_;
    }
    TaskEventBase* getEventByName(std::string_view eventName) const;
    bool hasEventWithName(std::string_view eventName) const { return taskEvents_.contains(eventName); }
    bool isActiveEvent(std::string_view eventName) const { return is(eventName, &TaskEventBase::isActive); }
    bool isCompleteEvent(std::string_view eventName) const {
        return is(eventName, &TaskEventBase::isCompleteEvent);
    }
    bool isInEventTime(std::string_view eventName) const {
        return is(eventName, &TaskEventBase::isInEventTime);
    }
    // 0 outside its time, and once its own timer is undefined or has run out.
    int64_t secondsToFinish(std::string_view eventName) const;
    // Whether one of a list is active.
    bool checkOnActiveEvents(const Json& eventNames) const;
    std::vector<TaskEventBase*> activeEvents() const;
    TaskEventBase* firstEventWithReward(std::string_view itemName) const;  // of the active ones
    bool isRestartedNumberExceeded() const;
    int64_t getTaskEventsCountRequiredAttention() const;
    // The server offers a campaign as soon as it hears that this task is completed.
    bool waitsForTask(int taskId) const;

    // Finishes those whose tasks are done.
    void processTasksEvents() const;

    // ---- Windows ----
    // Its promotion, its dialog or its map; nothing once it is over.
    static void openEventWindow(TaskEventBase& event, AccentOnReward accent = AccentOnReward::no);
    static void openPromoTaskEventWindow(TaskEventBase& event);
    void openEventWindowAfterDialog(const TaskBase& task) const;

    // ---- Commands (task_event_commands.cpp) ----
    TaskEventBase* eventOf(const GameAction& action) const;
    void processLocalTaskStartEvent(GameAction& action);
    void processLocalTaskEventTick(GameAction& action);
    void processLocalTaskAddTime(GameAction& action);
    void processLocalTaskFinishEvent(GameAction& action);
    void processLocalWillowChroniclesStartEvent(GameAction& action);
    void processLocalWillowChroniclesSkipTimer(GameAction& action);

private:
    void loadTaskEvents();
    void loadEventsData(const XmlElement& element);
    bool is(std::string_view eventName, bool (TaskEventBase::*test)() const) const;

    Json builtFrom_;
    Events taskEvents_;
    tessel::OrderedMap<std::string, TaskEventBase*> chronicles_;
};

}  // namespace wrenholt
