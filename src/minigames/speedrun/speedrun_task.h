// One speedrun: a chain of tasks against the clock, with a reward for each that is done in time.
//
//     undefined --start--> active --all done, or time is up--> completed --close--> closed
//
// When the time is up, the tasks that are left have failed. What was earned can still be taken, and must be
// before it can be closed.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/time/entity_tick.h"
#include "minigames/speedrun/speedrun_reward.h"

namespace wrenholt {

class SpeedrunTask : public IQueuedActionObject, public tessel::Trackable {
public:
    using Json = tessel::Json;
    using Steps = std::vector<std::unique_ptr<SpeedrunReward>>;

    static constexpr int STATE_UNDEFINED = -100;
    static constexpr int STATE_ACTIVE = 10;
    static constexpr int STATE_COMPLETED = 20;
    static constexpr int STATE_CLOSED = 30;
    // The keys of the server's record
    static constexpr std::string_view INFO_REWARDS_ATTR = "ira";
    static constexpr std::string_view INFO_FINISH_TIME_ATTR = "ifta";
    static constexpr std::string_view INFO_STATE_ATTR = "isa";
    static constexpr std::string_view INFO_NAME_ATTR = "ina";
    static constexpr int maxProgress = 100;

    explicit SpeedrunTask(Json entry);

    const Json config;
    const std::string name;

    // What the record lacks stays as it is.
    void loadData(const Json& record);
    Json saveData() const;
    // As if it had never been run.
    void reset();

    // ---- Its entry ----
    std::vector<int> taskIds() const;
    const Steps& steps() const { return rewards_; }
    SpeedrunReward* getRewardForTask(int taskId) const;
    int64_t duration() const { return config["duration"].asLong() * 3'600'000; }  // in milliseconds
    bool isVisibleOnLocation(int locationId) const;
    std::string titleText() const;
    std::string headerText() const;
    std::string descriptionText() const;
    std::string getPanelIcon() const { return picture("panel_icon_name"); }
    std::string getWindowIcon() const { return picture("icon_window_name"); }
    std::string getMainRewardIcon() const { return picture("main_reward_icon_name"); }

    // ---- Where it stands ----
    bool isUndefinedState() const { return state_ == STATE_UNDEFINED; }
    bool isActiveState() const { return state_ == STATE_ACTIVE; }
    bool isCompletedState() const { return state_ == STATE_COMPLETED; }
    bool isClosedState() const { return state_ == STATE_CLOSED; }
    bool canStart() const { return isUndefinedState(); }
    bool canComplete() const { return isActiveState() && !getFirstNotCompletedTask(); }
    bool canClose() const;
    TaskBase* getFirstNotCompletedTask() const;
    std::string tickerID() const { return "SpeedrunTask_" + name; }
    const EntityTick& timer() const { return timer_; }
    int64_t secondsLeft() const;  // 0 unless it is active
    // That of the last step, whose task counts all that the others do.
    float currentProgressClean() const;
    int currentProgress() const { return static_cast<int>(currentProgressClean()); }
    std::string currentProgressOnGui() const;

    // ---- Its course ----
    // Inside the command that brings it about.
    void start();
    void tryComplete();
    void closeSpeedRun();
    void openWindow();
    void processLocalTick(GameAction& action);
    void processLocalClose(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    std::string picture(std::string_view key) const;
    void onTick();
    void runOut();
    void announceEnd() const;
    bool tellEnd() const;
    void tellProgress();

    Steps rewards_;
    int state_ = STATE_UNDEFINED;
    std::optional<int> toldCount_;
    EntityTick timer_{[this] { onTick(); }, tickerID()};
};

}  // namespace wrenholt
