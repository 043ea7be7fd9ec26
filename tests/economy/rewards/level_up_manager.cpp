/*
 * Checks levelling against a small experience table: rising, the bonuses paid, the cap at the top
 * and what experience becomes there. Experience comes in through drops or server answers, and each
 * LEVEL_UP command raises the player by one level at most.
 */
#include "economy/rewards/level_up_manager.h"

#include "rewards_test.h"

namespace wrenholt {
namespace {

struct Levels : RewardsTest {
    Levels() {
        // Each number is the step from the level before, so the totals are 0, 10, 35 and 80 for
        // levels 1 to 4.
        config().gameSettingsData.set("levels", Json::array({0, 10, 25, 45}));
        config().gameSettingsData.set("level_up_bonus",
                                      Json::parse(R"([{"2": {"coins": 100, "unicorn": 1, "gold": 2}}])"));
        player().level = 1;
    }
};

TEST_F(Levels, riseOneByOneAsFarAsTheExperienceReaches) {
    work(drops("exp 34"));
    EXPECT_EQ(text(play(Command::LEVEL_UP)->rewards), "level 1");
    // 34 is one short of the 35 for level 3, so the second command does nothing.
    EXPECT_TRUE(play(Command::LEVEL_UP)->shouldSkipRequest());
    EXPECT_EQ(LevelUpManager::instance().currentLevelExperience(), 10);

    work(drops("exp 1"));
    EXPECT_EQ(text(play(Command::LEVEL_UP)->rewards), "level 1, coins 100, gold 2");
    EXPECT_EQ(player().level, 3);
    EXPECT_EQ(player().premium, 12);
}

TEST_F(Levels, endWithTheTable) {
    work(drops("exp 1000000"));
    // Experience is cut to the total of the last level.
    EXPECT_EQ(player().exp(), 80);
    for (int i = 0; i < 5; i++)
        play(Command::LEVEL_UP);
    EXPECT_EQ(player().level, 4);
    EXPECT_TRUE(LevelUpManager::instance().isLevelReached());
    EXPECT_EQ(LevelUpManager::instance().getExperienceRequiredForLevel(5), 600'080);
}

TEST_F(Levels, keepWhoeverRoseByAShorterTable) {
    answer(R"(<game_data level="3" exp="12"/>)");
    // 12 is too little for level 3, so the level stays and the experience is lifted to 35.
    EXPECT_EQ(player().exp(), 35);
    answer(R"(<game_data level="3" exp="40"/>)");
    EXPECT_EQ(player().exp(), 40);
}

TEST_F(Levels, atTheTopPayInCoinsWhatWasPromisedInExperience) {
    const std::string pay = drops("wheat 1, coins 5, exp 20");
    EXPECT_EQ(text(work(pay)->rewards), "wheat 1, coins 5, exp 20");
    player().level = 4;
    const Json root = Json::object({{"pay", Json::parse(pay)}});
    EXPECT_EQ(text(RewardManager::instance().getDropsBonusesRewards(root, "pay")), "wheat 1, coins 25");
    const Json expFirst = Json::object({{"pay", Json::parse(drops("exp 20, coins 5"))}});
    // The 20 become coins and join the 5 in one entry, whichever comes first.
    EXPECT_EQ(text(RewardManager::instance().getDropsBonusesRewards(expFirst, "pay")), "coins 25");

    // Read only now, because the first work(pay) has already added coins.
    const int64_t coins = player().game_coins;
    work(pay);
    EXPECT_EQ(player().game_coins, coins + 25);
    // What a command gives by hand is no drop.
    GameActions::instance().add("praise", {}, [](GameAction& action) {
        action.rewards.push_back({.meta = &item("exp"), .requiredQuantity = 7});
    });
    play("praise");
    EXPECT_EQ(player().game_coins, coins + 32);
}

}  // namespace
}  // namespace wrenholt
