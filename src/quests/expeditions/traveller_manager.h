// The seasons in which the traveller is on the estate. The server announces one, the player welcomes him, and
// until its end they go on expeditions (expedition_manager.h). A season never ends under a running
// expedition, and only by a command, which the player gives by closing the farewell.
//
// Times are the server's seconds.
#pragma once

#include <memory>
#include <optional>

#include "core/startup/singleton.h"
#include "quests/expeditions/command_target.h"
#include "quests/expeditions/deadline.h"
#include "tessel/data/json.h"

namespace wrenholt {

class ObjectBase;

enum class TravellerState {
    WAITING = -10,  // for the answer to a command
    NOT_ACTIVE = 0,
    WAIT_TO_START = 10,
    ACTIVE = 20,
    WAIT_FOR_FINISH = 30,  // these two are the server's own, and count as no season
    FINISHED = 40
};

// What an expedition is called that needs so many points.
struct ExpeditionComplexity {
    static constexpr std::string_view COLOR_FIELD_NAME = "color", TEXT_KEY_FIELD_NAME = "text_key",
                                      POINTS_MIN_FIELD_NAME = "points_min",
                                      POINTS_MAX_FIELD_NAME = "points_max";

    void loadConfig(const tessel::Json& config);

    std::string color, textKey;
    int minPoints = 0, maxPoints = 0;
};

class TravellerManager : public Singleton<TravellerManager>, public TravellerCommandTarget {
public:
    using Json = tessel::Json;

    static constexpr const char *INFO_SEASON_CURRENT_STATE_ATTR = "ifcs",
                                *INFO_SEASON_CURRENT_ID_ATTR = "ifci", *INFO_SEASON_MAIN_REWARD_ATTR = "ismr",
                                *INFO_SEASON_TIME_START_ATTR = "ets", *INFO_SEASON_TIME_FINISH_ATTR = "etf";
    // The "source" of a speed-up
    static constexpr std::string_view SPEED_UP_BUTTON = "speed_up_button",
                                      SPEED_UP_FOR_VIDEO_BUTTON = "speed_up_for_video_button";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    void loadSeason(const Json& data);
    Json saveSeason() const;

    // ---- The season ----
    TravellerState state = TravellerState::NOT_ACTIVE;
    std::string seasonCurrentID;

    bool isSeasonWaitsInfo() const { return state == TravellerState::WAITING; }
    bool isSeasonNotActive() const { return state == TravellerState::NOT_ACTIVE; }
    bool isSeasonWaitsToStart() const { return state == TravellerState::WAIT_TO_START; }
    bool isSeasonActive() const { return state == TravellerState::ACTIVE; }
    bool isSeasonTimeElapsed() const { return timeToFinishSeasonSec() <= 0; }
    bool canFinishSeason() const;
    int64_t timeToFinishSeasonSec() const { return Deadline::secondsUntil(seasonCurrentTimeFinish_); }
    const ItemMeta* mainRewardItemMeta() const;
    // Orders that are ready to be handed in.
    int countCompletedTasks() const;

    // ---- Settings ----
    static Json travellerConfig();
    static Json travellerCommonConfig() { return travellerConfig()["common_config"]; }
    static Json seasonsData() { return travellerConfig()["seasons_data"]; }
    static Json notCompletedBuildingNames() { return travellerCommonConfig()["building"]["not_completed"]; }
    static std::string completedBuildingName() {
        return travellerCommonConfig()["building"]["completed"].asText();
    }
    static int requiredLevel();
    static int speedUpGoldCost() { return travellerCommonConfig()["speed_up_minute_cost"].asInt(); }
    static int speedUpForVideoItemId();
    static int speedUpForVideoCost() { return travellerCommonConfig()["speed_up_for_video_cost"].asInt(); }
    // The easiest first.
    const std::vector<ExpeditionComplexity>& getComplexityInfo();

    // ---- Speeding up ----
    static int speedUpPrice(int64_t seconds);  // in diamonds
    static bool canSpeedUpForVideo();
    // Adds the cost that the command's "source" asks for. False if the player can't pay it.
    static bool payForSpeedUp(GameAction& action, int64_t seconds);

    // ---- What the player does ----
    // A tap on the camp or the airship: the map, the welcome, the farewell, or why there is none of them.
    void tryOpenTravellerWindow();
    // The same for whoever shows the map himself, which he may if this is true.
    bool tryOpenTravellerTab();
    void startSeason();
    void finishSeason();
    void processLocalTravellerStart(GameAction& action);
    void processLocalTravellerFinish(GameAction& action);

    // ---- On the estate ----
    // The airship is there while the traveller is, and over the camp hangs a picture of what he is doing.
    void updateEstate();
    void createAirship();
    void deleteAirship();

private:
    void onTick();

    std::string mainReward_;
    int64_t seasonCurrentTimeStart_ = -1, seasonCurrentTimeFinish_ = -1;
    Deadline ticker_{[this] { onTick(); }, "TravellerManager"};
    std::shared_ptr<ObjectBase> airship_;
    std::optional<std::vector<ExpeditionComplexity>> complexityInfo_;
};

// The player's own home estate is on the screen.
bool isAtTravellersCamp();

}  // namespace wrenholt
