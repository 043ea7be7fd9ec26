// The season pass: its tasks bring points, and points open the steps of a track. Each step has a reward for
// everybody, and one more for whoever has the golden pass; each can be taken once.
//
// When a deadline has come it asks the server what follows, and keeps the season that it has until it is
// told. If it is told nothing new, it asks again at growing intervals.
#pragma once

#include "core/startup/singleton.h"
#include "economy/rewards/resource_requirements.h"
#include "economy/season_pass/season_model.h"

namespace wrenholt {

class GameAction;
class ShopItem;
class XmlElement;

// All that one track gives of one item.
struct SeasonPassRewardsListItemData {
    const ItemMeta* itemMeta = nullptr;
    bool isGoldReward = false;
    int64_t quantity = 0;
    bool canTakeReward = false;
};

class SeasonPassManager : public Singleton<SeasonPassManager>,
                          public tessel::Trackable,
                          public SeasonPassKeys {
public:
    using Json = tessel::Json;
    using Items = std::vector<const ItemMeta*>;

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    // As the server would tell it now. What it sets is told once as it is, with its news.
    Json state() const;
    void setState(const Json& state);

    SeasonModel* seasonCurrentModel() { return &season_; }
    bool isGoldSeasonPass() const { return isGoldSeasonPass_; }
    bool canActiveGoldSeasonPass() const;
    bool isRewardCompleted(int points, IsGolden track) const;
    bool canTakeReward(const SeasonPassPairRewardItemData& step, IsGolden track) const;

    // ---- The settings (season_pass_settings.cpp) ----

    static Json SeasonsPassSettings();
    static Json seasons() { return SeasonsPassSettings()["seasons"]; }
    static Json seasonPassWindowTabs() { return SeasonsPassSettings()["season_pass_window_tabs"]; }
    static Json advantagesConfig() { return SeasonsPassSettings()["advantages"]; }
    static Json buyGoldSeasonPassData() { return SeasonsPassSettings()["buy_gold_season_pass_data"]; }
    static int goldSeasonPassPackId() { return SeasonsPassSettings()["gold_season_pass_pack_id"].asInt(); }
    static int goldSeasonPassKeyId() { return SeasonsPassSettings()["gold_season_pass_key_id"].asInt(); }
    static int helpDialogId() { return SeasonsPassSettings()["help_dialog_id"].asInt(); }
    static bool seasonPassEnabled();
    static bool isVideoEnable();
    static std::string backgroundImageUrl();
    static ResourceRequirements changeTaskRequirements();
    static bool enoughChangeTaskItemsToChangeTask() { return changeTaskRequirements().errors.empty(); }
    // None if a change is free.
    static std::optional<int> changeTaskItemId();
    // Null if the pack isn't defined.
    static std::unique_ptr<ShopItem> goldSeasonPassPackShopItem();
    static Items getAdvantagesData();
    static Items getBuyGoldSeasonPassData();
    // The most precious golden ones first, the free ones last.
    std::vector<SeasonPassRewardsListItemData> getAllRewardsData() const;

    // ---- What the player does (season_pass_commands.cpp) ----

    void openWindow();
    static void showHelp();
    // What is still to be told at the next start, no longer is.
    static void onNewsSeen();
    static void takeReward(int points, IsGolden track);
    static void completeDailyTask(int taskNumber, const TaskBase& task);
    static void completeWeeklyTask(int taskNumber, const TaskBase& task);
    static void changeDailyTask(int taskNumber);
    void activateGoldSeasonPass() const;
    static void buyGoldSeasonPass();
    void refreshClientData();

    void processLocalTakeReward(GameAction& action);
    void processLocalDailyCompleteTask(GameAction& action);
    void processLocalWeeklyCompleteTask(GameAction& action);
    void processLocalChangeDailyTask(GameAction& action);
    void processLocalActivateGoldSeasonPass(GameAction& action);
    void processLocalRefreshClientData(GameAction& action);

    // Before they are added.
    void onAddSeasonPassPointsSuccess(int64_t points) const;

    // Where the next rewards fly from, and points fly to. The windows say so.
    std::optional<Vec3> seasonPointsStartPosition, seasonPointsEndPosition;
    std::optional<Size> seasonPointsStartSize, seasonPointsEndSize;

private:
    static void track(std::string_view event);
    static std::string_view keyOf(IsGolden track) { return track == IsGolden::yes ? GOLDEN_REWARD : REWARD; }

    void onTick();
    void askAgainLater();
    static void showWayToSeason();
    void announce(SeasonModel::PromoState news);
    void showPromoWindow(SeasonModel::PromoState news);
    bool completeTask(GameAction& action) const;
    void processDropAnimation(RewardItem& reward) const;

    SeasonModel season_{[this] { onTick(); }};
    Json state_;  // as it was told
    bool isGoldSeasonPass_ = false;
    Json completedRewards_ = Json::object();

    EntityTick nextQuestion_{[this] { refreshClientData(); }, "SeasonPassManager->NextQuestion"};
    int questionsInVain_ = 0;
    bool isReading_ = false;
};

}  // namespace wrenholt
