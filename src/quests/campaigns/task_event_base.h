// One campaign: tasks that are there for some days only. It keeps its entry of "task_events_config" and what
// the server last told of it, and gives the campaign's commands. What comes next is the server's to say:
//
//     announced --tick--> offered --start--> active --won, or time is up--> waiting --finish--> over
//
// The player starts it by the button of its promotion window, and finishes it by closing that. After those
// commands and after a tick its status is undefined, until an answer tells the new one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/time/entity_tick.h"
#include "economy/rewards/reward_item.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/json.h"

namespace wrenholt {

// What is put on the estate when a campaign starts.
struct TaskEventSpecialBuilding {
    const ItemMeta* itemMeta;  // null if there is no such item
    int x, y, z, rotationAngle;

    static TaskEventSpecialBuilding fromJson(const tessel::Json& data);
};

class TaskEventBase : public tessel::Trackable {
public:
    using Json = tessel::Json;

    static constexpr int STATE_UNDEFINED = 0;
    static constexpr int STATE_CAN_START = 5;
    static constexpr int STATE_ACTIVE = 10;
    static constexpr int STATE_PROMO = 15;
    static constexpr int STATE_WAIT_FOR_FINISH = 20;
    static constexpr int STATE_COMPLETED = 30;
    static constexpr int STATE_FAILED = 35;
    static constexpr int STATE_BLOCKED = 50;
    // Of the restart of a chronicle
    static constexpr int STATE_READY_TO_RESTART = 10;
    static constexpr int STATE_RESTART = 20;

    explicit TaskEventBase(Json eventInfo);

    void loadData(const Json& data);
    Json saveData() const;
    // The server sets it, so that its next answer opens the map.
    bool isJustStarted = false;

    // ---- Its entry ----
    const Json& eventInfo() const { return eventInfo_; }
    std::string eventName() const { return setting("name"); }
    std::string customTaskEventMap() const { return setting("custom_task_event_map"); }
    std::string speedrunName() const { return setting("speedrun"); }
    const ItemMeta* rewardItem() const;
    std::vector<int> eventTasks() const;
    int eventTasksCount() const { return static_cast<int>(eventTasks().size()); }
    const std::vector<TaskEventSpecialBuilding>& specialBuildings() const { return specialBuildings_; }
    bool hasStartRewards() const { return startRewardsRoot().exists(); }
    Json startRewardsRoot() const { return eventInfo_["start_reward"][0]["drop"]; }
    Json finishRewardsRoot() const { return eventInfo_["finish_reward"][0]["drop"]; }
    bool autoOpenRewardWindow() const { return eventInfo_["auto_open_reward_window"].asBool(); }
    int startDialogId() const { return eventInfo_["start_dialog"].orElse(-1).asInt(); }
    bool startDialogByClick() const { return eventInfo_["start_dialog_by_click"].orElse(true).asBool(); }
    bool isTaskForCurrentLocation() const;

    // ---- Texts and pictures ----
    std::string eventTitle() const;
    std::string eventDescHeader() const;
    std::string eventDesc() const;
    std::string eventFinalText() const;
    std::string eventIcon() const;
    std::string illustrationPath() const;
    static std::string defaultIllustrationPath();
    std::string taskDescriptionCharacterIcon() const;

    // ---- Where it stands ----
    int eventStatus() const { return eventStatus_; }
    bool isUndefinedState() const { return eventStatus_ == STATE_UNDEFINED; }
    bool isWaitToStart() const { return eventStatus_ == STATE_CAN_START; }
    bool isActive() const { return eventStatus_ == STATE_ACTIVE; }
    bool isOnPromo() const { return eventStatus_ == STATE_PROMO; }
    bool isWaitForFinish() const { return eventStatus_ == STATE_WAIT_FOR_FINISH; }
    bool isSuccessFinish() const { return eventStatus_ == STATE_COMPLETED; }
    bool isBlocked() const { return eventStatus_ == STATE_BLOCKED; }
    bool needShowIcon() const;

    // ---- Times, in the client's milliseconds; -1 for none ----
    int64_t getTimeStart() const { return timeStart_; }
    int64_t getTimeFinish() const { return timeFinish_; }
    int64_t tickTime() const { return eventTimer_.milliseconds(); }  // when its status changes
    const EntityTick& timer() const { return eventTimer_; }
    std::string tickerId() const { return "TaskEventBase_" + eventName(); }
    bool isInEventTime() const;
    bool isTimerElapsed() const { return !isActive() || eventTimer_.isEllapsed(); }

    // ---- Its tasks ----
    // All are done, and none of them has failed.
    bool isCompleteEvent() const;
    TaskBase* getFirstTask() const;
    TaskBase* getCurrentActiveTask() const;
    int getCurrentActiveTaskNumber() const;  // from 1 on
    std::vector<TaskEventRewardInfo> rewardsData() const;

    // ---- Its course ----
    void tryCompleteEvent();
    void finishEvent();
    void resetEventData();
    void onClosePromoWindow() const;
    // False if there is none that the player hasn't had.
    bool tryStartDialog() const;
    void addTimeToEvent(int costIndex) const;

    // ---- Chronicles: campaigns that the player may buy once more (chronicles.cpp) ----
    bool isWillowChronicles() const { return !chronicle().empty(); }
    bool isReadyToRestart() const { return restartStatus_ == STATE_READY_TO_RESTART; }
    bool isEventRestarted() const { return restartStatus_ == STATE_RESTART; }
    int requiredLevel() const { return eventInfo_["level"].asInt(); }
    bool willowStartFromFirstTask() const { return chronicle()["start_from_first_task"].asBool(); }
    int64_t getTimerDuration() const;  // of the block, in milliseconds
    int64_t eventDuration() const;     // in seconds
    std::string shortEventDesc() const;
    std::string willowChroniclesIllustrationPath() const;
    Json startPriceEventItems() const { return chronicle()["start_price"]; }
    std::string_view activationPriceKey() const;
    std::vector<RewardItem> collectStartPriceResourcesData(std::string_view group) const;
    std::vector<RewardItem> activationResourcesData() const;
    std::vector<RewardItem> timerResourcesData() const;
    bool canRestart() const;
    bool isCanToSkipBlockTimer() const;
    // Tells the player what is in the way.
    bool checkProhibitionTerms() const;
    void willowEventStart() const;
    void skipTimer() const;

private:
    std::string setting(std::string_view key) const { return eventInfo_[key].orElse("").asText(); }
    Json chronicle() const { return eventInfo_["willow_chronicles"]; }
    TaskManager::Ids taskIds() const;
    void send(std::string_view command) const;
    void takeResult() const;
    void onEventTimerComplete();
    void tellNews();
    bool showPromo();
    static bool tryPassNotOnFieldProhibition(const Json& term);

    Json eventInfo_;
    int eventStatus_ = STATE_UNDEFINED;
    int restartStatus_ = 0;
    int64_t timeStart_ = -1, timeFinish_ = -1;
    std::vector<TaskEventSpecialBuilding> specialBuildings_;
    EntityTick eventTimer_{[this] { onEventTimerComplete(); }, tickerId()};
    Json completedTasks_;
};

}  // namespace wrenholt
