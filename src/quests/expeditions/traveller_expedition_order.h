// One of the three slots by which an expedition is prepared. What it asks for and pays is a task that the
// server has made up; the slot adds the points, and its deadlines. A golden order must be done in time, and a
// declined one waits an hour for the next. Times are the server's seconds, and -1 for none.
#pragma once

#include "quests/expeditions/command_target.h"
#include "quests/expeditions/deadline.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TaskBase;

enum class TravellerExpeditionOrderState { WAIT_FOR_INFO, ACTIVE, FINISHED };

class TravellerExpeditionOrder : public TravellerCommandTarget {
public:
    using State = TravellerExpeditionOrderState;

    static constexpr const char *INFO_ORDER_TASK_ID_ATTR = "otid", *INFO_ORDER_SLOT_STATE_ATTR = "oss",
                                *INFO_ORDER_TASK_SUBTYPE_ATTR = "ots",
                                *INFO_ORDER_PREPARATION_POINTS_ATTR = "opp",
                                *INFO_ORDER_GOLDEN_TASK_TIME_ATTR = "ogtt",
                                *INFO_ORDER_DECLINE_TASK_TIME_ATTR = "odtt",
                                *INFO_ORDER_DIFFICULTY_ATTR = "od";
    static constexpr std::string_view MYSTERY_ORDER = "mystery_order";
    static constexpr int64_t DECLINE_WAIT_SECONDS = 3600;

    // No two slots may have the same one.
    explicit TravellerExpeditionOrder(const std::string& name);

    void loadState(const tessel::Json& entry);
    tessel::Json toJSON() const;
    // Its task and its state stay.
    void reset();

    int taskId = -1;
    std::string taskSubtype;
    int64_t goldenTaskTime = -1, declineTaskTime = -1;
    int64_t preparationPoints = -1;
    bool isNew = true;  // no window has shown its state yet

    State state() const { return state_; }
    void setState(State state) { isNew |= std::exchange(state_, state) != state; }
    TaskBase* task() const;  // may be null
    bool isActive() const { return state_ == State::ACTIVE; }
    bool isGolden() const { return goldenTaskTime >= 0; }
    bool isDeclined() const { return declineTaskTime >= 0; }
    bool isMysteryOrder() const { return taskSubtype == MYSTERY_ORDER; }
    int64_t timeToGoldenTick() const { return Deadline::secondsUntil(goldenTaskTime); }
    int64_t timeToDecline() const { return Deadline::secondsUntil(declineTaskTime); }

    void processLocalGoldTaskTick(GameAction& action);
    void processLocalRefreshDeclinedExpeditionTask(GameAction& action);
    void processLocalSpeedUpDeclineExpeditionTask(GameAction& action);

private:
    void onTick();
    void waitForNextOrder();

    State state_ = State::WAIT_FOR_INFO;
    Deadline ticker_;
    int lastTickedTaskId_ = -1;
};

}  // namespace wrenholt
