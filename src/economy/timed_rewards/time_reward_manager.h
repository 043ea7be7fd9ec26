// Chests for time played. Each day has a series of checkpoints, as "time_reward_config" describes them:
//
//     "checkpoints": {"first": {"duration": "5m", "sort_order": 1, "rewards": {"get_reward": [...]}}}
//
// A checkpoint is reached its duration after the one before, and pays once; after a video it pays
// "get_reward_for_ad" instead. Time counts by pings, each of which adds the same on client and server, so
// what passes while the game is closed or asleep never does. Whenever the server tells the state, it adds
// what has passed since the last one. It begins each new day, too.
#pragma once

#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class TimeRewardHudIconWrapper;
class XmlElement;

class TimeRewardManager : public Singleton<TimeRewardManager>, public tessel::Trackable {
public:
    using Json = tessel::Json;
    using Name = const std::string&;
    using Checkpoints = tessel::OrderedMap<std::string, int>;

    static constexpr const char* INFO_TIME_IN_GAME_ATTR = "itig";
    static constexpr const char* INFO_CHECKPOINTS_ATTR = "ic";
    static constexpr const char* INFO_CHECKPOINT_STATE_ATTR = "ics";
    static constexpr const char* INFO_REWARDS_UPDATE_TIME_ATTR = "irut";
    static constexpr const char* INFO_DEALT_TIME_ATTR = "idt";
    static constexpr const char* INFO_PING_TIME_ATTR = "ipt";
    static constexpr int DONT_GET_REWARD = 0, GET_REWARD = 1;
    static constexpr std::string_view PLAIN_ACTION = "get_reward", AD_ACTION = "get_reward_for_ad";
    // Both the video's trigger and the item that it pays.
    static constexpr std::string_view DOUBLE_REWARD = "double_checkpoint_reward";

    // Reads "time_reward_manager_data".
    void loadState(const GameAction& action);
    void loadData(const Json& data);
    void saveState(XmlElement& element) const;

    // ---- The settings ----
    static Json timeRewardConfig();
    static Json checkpointsConfig() { return timeRewardConfig()["checkpoints"]; }
    static bool enabled() { return timeRewardConfig()["enabled"].asBool(); }
    static int requiredLevel() { return timeRewardConfig()["required_level"].asInt(); }
    static int64_t pingTimeConfig();  // in milliseconds
    static std::string hudIcon() { return timeRewardConfig()["hud_icon"].asText(); }
    static int hudIconWidth() { return timeRewardConfig()["hud_icon_width"].asInt(); }
    static int hudIconHeight() { return timeRewardConfig()["hud_icon_height"].asInt(); }
    static bool isAvailableOnNetworks();
    static bool isVideoEnable();
    static bool isEnableTimeRewards();

    static std::string getCheckpointDurationByName(Name name);
    static int64_t getCheckpointDuration(Name name);  // in seconds, as all times below
    static Json getRewardByName(Name name) { return checkpointsConfig()[name]["rewards"]; }
    static int64_t requiredTimeInGameForCheckpoint(Name name);
    // What it is sure to give.
    static std::vector<RewardItem> getGains(Name name, std::string_view dropAction);

    // ---- Today ----
    // With their states, as the server lists them. Empty until it has.
    const Checkpoints& checkpoints() const { return checkpoints_; }
    int64_t timeInGame() const { return timeInGame_; }
    // The server's second at which it dealt these chests; 0 if it hasn't told.
    int64_t dealtTime() const { return dealtTime_; }
    const RenewalTimer& endOfDayTick() const { return endOfDayTick_; }

    int64_t allCheckpointsDuration() const;
    bool canGetReward(Name name) const;
    bool canGetAllCheckpoints() const { return timeInGame_ >= allCheckpointsDuration(); }
    bool isAwardReceived(Name name) const;
    // Reached, and not taken.
    bool isWaiting(Name name) const { return canGetReward(name) && !isAwardReceived(name); }
    bool isAllCheckpointsReceived() const;
    bool hasUnreceivedReward() const;
    // The active one is the next to be reached.
    bool isActiveCheckpoint(Name name) const { return name == activeCheckpoint(); }
    int64_t getDurationActiveCheckpoint() const { return getCheckpointDuration(activeCheckpoint()); }
    int64_t timeToReceiveReward() const;
    static bool isWatchedAd();
    static std::string_view dropAction() { return isWatchedAd() ? AD_ACTION : PLAIN_ACTION; }

    // ---- The screen ----
    void onHUDUpdated(TimeRewardHudIconWrapper* iconWrapper);
    void openTimeRewardWindow() const;
    void getReward(Name name);

    // ---- Commands ----
    void processLocalTimeRewardPing(GameAction& action);
    void processLocalGetReward(GameAction& action);

    // On the server: the player has played until this second, and the next ping begins anew.
    void countUntil(int64_t second);
    void countNoMoreThan(int64_t seconds) { timeInGame_ = std::min(timeInGame_, seconds); }

private:
    std::string activeCheckpoint() const;
    void startPingTimer();
    void timeRewardPing();
    void onEndOfDayTick();
    static void enqueRefresh();
    void showTimeLeft();
    void pingDuringVisit();

    Checkpoints checkpoints_;
    int64_t timeInGame_ = -1;
    int64_t dealtTime_ = 0;
    int64_t lastPingTime_ = -1;  // what the next ping adds, in milliseconds
    int64_t pingStart_ = 0;      // the server's second from which on it does
    RenewalTimer endOfDayTick_{[this] { onEndOfDayTick(); }, "TimeRewardManager_endOfDayTick"};
    EntityTick pingTimeTick_{[this] { timeRewardPing(); }, "TimeRewardManager_pingTimeTick"};
    tessel::Handle<TimeRewardHudIconWrapper> hudIconWrapper_;
};

}  // namespace wrenholt
