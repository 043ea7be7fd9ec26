// One season as the client knows it: its texts and its track of rewards from the settings, its state, its
// deadlines and its tasks from the server. Only the server moves a season on.
#pragma once

#include "core/time/entity_tick.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TaskBase;

// The keys of "season_pass_data".
struct SeasonPassKeys {
    using Key = std::string_view;
    static constexpr Key INFO_VERSION_ATTR = "iva";
    static constexpr Key INFO_NAME_ATTR = "ina";
    static constexpr Key INFO_TIME_START_ATTR = "tsa";
    static constexpr Key INFO_TIME_END_ATTR = "tea";
    static constexpr Key INFO_DAILY_TASKS_IDS_ATTR = "idti";  // {"0": {"task_id": 7}}, by the slots' numbers
    static constexpr Key INFO_TIME_NEXT_DAILY_TASKS_ATTR = "itndta";
    static constexpr Key INFO_PERIOD_TASKS_IDS_ATTR = "iptia";  // "periods" of these; the first isn't shown
    static constexpr Key INFO_NEED_SHOW_PROMO_WINDOW_ATTR = "nspwa";
    static constexpr Key INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR = "nsfpwa";
    static constexpr Key INFO_FINISHED_SEASON_NAME_ATTR = "fsn";
    static constexpr Key INFO_CURRENT_STATE_ATTR = "csa";
    static constexpr Key INFO_GOLD_SEASON_PASS_ATTR = "gspa";
    static constexpr Key INFO_REWARDS_COMPLETED_ATTR = "rca";

    // Of the two tracks, in the settings and in the record of what was taken.
    static constexpr Key GOLDEN_REWARD = "golden_reward";
    static constexpr Key REWARD = "reward";
};

enum class IsGolden : bool { no, yes };

// One step of the track.
struct SeasonPassPairRewardItemData {
    int rewardPointsQuantity = 0;
    // Its stretch of the bar of points: halfway to each of its neighbours.
    int leftBorderRewardPoints = 0, rightBorderRewardPoints = 0;
    std::optional<RewardItem> goldenReward, reward;  // none where the settings give nothing

    const std::optional<RewardItem>& on(IsGolden track) const {
        return track == IsGolden::yes ? goldenReward : reward;
    }
};

struct SeasonTaskModel {
    static constexpr int EMPTY_TASK = -1;

    int taskNumber = 0;
    int taskID = EMPTY_TASK;
    bool isDaily = false;

    bool isEmpty() const { return taskID == EMPTY_TASK; }
    // Null for an empty slot, and for an unknown id.
    TaskBase* task() const;
};

struct SeasonTaskGroupModel {
    enum State { STATE_DAILY = 0, STATE_WEEKLY = 10, STATE_WEEKLY_FUTURE = 20 };
    static constexpr int COUNT_WEEKLY_FUTURE_TASKS = 6;

    SeasonTaskGroupModel(State state, const tessel::Json& slots);

    bool isDaily() const { return currentState == STATE_DAILY; }
    bool isWeekly() const { return currentState == STATE_WEEKLY; }
    bool isWeeklyFuture() const { return currentState == STATE_WEEKLY_FUTURE; }

    State currentState;
    std::vector<SeasonTaskModel> tasks;
};

class SeasonModel : public tessel::Trackable {
public:
    static constexpr int STATE_UNDEFINED = 0;
    static constexpr int STATE_ACTIVE = 10;
    static constexpr int STATE_WAIT_NEXT = 20;
    static constexpr int STATE_TAKE_REWARD = 30;  // it is over, but what was earned can still be taken
    static constexpr int STATE_SOON = 40;
    static constexpr int STATE_IS_NOT_AVAILABLE_BY_LEVEL = 50;

    // What the window that presents the season tells.
    enum PromoState {
        PROMO_UI_STATE_UNDEFINED = 10,
        PROMO_UI_STATE_WAIT = 10,
        PROMO_UI_STATE_STARTED = 20,
        PROMO_UI_STATE_FINISHED = 30,
        PROMO_UI_STATE_ACTIVE = 40
    };

    // Both deadlines call back; one that has passed does so as soon as it is set.
    explicit SeasonModel(const std::function<void()>& onTick);

    // ---- From an entry of "seasons". A missing one changes nothing ----
    void loadConfigDataFromHash(const tessel::Json& season);
    void setTexts(const tessel::Json& season);
    void setIllustration(const tessel::Json& season);

    // ---- From the server ----
    void setDataState(const tessel::Json& state);
    void loadTaskModelData(const tessel::Json& state);
    void setUndefinedState();

    bool isAvailableOnLevel() const { return currentState != STATE_IS_NOT_AVAILABLE_BY_LEVEL; }
    bool isSeasonUndefined() const { return currentState == STATE_UNDEFINED; }
    bool isSeasonActive() const { return currentState == STATE_ACTIVE; }
    bool isSeasonWait() const { return currentState == STATE_WAIT_NEXT; }
    bool isSeasonFinishAndHasToTakeReward() const { return currentState == STATE_TAKE_REWARD; }
    bool isSeasonSoon() const { return currentState == STATE_SOON; }
    bool hasOpenTrack() const { return isSeasonActive() || isSeasonFinishAndHasToTakeReward(); }

    // ---- In the player's language ----
    std::string titleKey() const { return textOf("title_key"); }
    std::string descStartKey() const { return textOf("desc_start_key"); }
    std::string descWaitKey() const { return textOf("desc_wait_key"); }  // "{0}" is the time
    std::string descFailedKey() const { return textOf("desc_finish_key"); }
    std::string descHeaderKey() const { return textOf("desc_header_key"); }

    std::string IllustrationPath() const;
    // Who presents it. Null if nobody is named; his picture is the foreman's then.
    const ItemMeta* characterMeta() const;
    std::string taskDescriptionCharacterIcon() const;

    // The day's, those of the weeks so far, and the empty places of the next one.
    const std::vector<SeasonTaskGroupModel>& listSeasonsTaskModel() const { return groups_; }

    int currentState = STATE_UNDEFINED;
    PromoState currentUIState = PROMO_UI_STATE_UNDEFINED;
    EntityTick tickEntity;  // the end of the season, or the start of the next
    EntityTick tickDailyTaskEntity;
    int version = 0, level = 0;
    std::string name, character;
    std::vector<SeasonPassPairRewardItemData> rewardsData;

private:
    std::string textOf(std::string_view key) const;

    tessel::Json textKeys_;
    std::string illustrationPath_;
    std::vector<SeasonTaskGroupModel> groups_;
};

}  // namespace wrenholt
