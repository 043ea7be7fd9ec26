/*
 * Checks how VIP experience turns into levels and what a level brings. The fixture replaces the
 * level table with three small levels and starts the player at level 0 without experience. The
 * tests then add experience through drops, play the level-up command and look at the rewards, the
 * bonuses and the energy that refills with the clock.
 */
#include "economy/vip/vip_manager.h"

#include "../rewards/rewards_test.h"
#include "economy/rewards/energy_manager.h"

namespace wrenholt {
namespace {

struct Vip : RewardsTest {
    Vip() {
        // Copied before define and put back after it, so the other settings stay as they were.
        Json settings = config().gameSettingsData;
        define(R"({"gold": {"itemType": "reward"}, "energy": {"itemType": "reward"},
                   "vip_exp": {"itemType": "reward"}, "vip_level": {"itemType": "reward"}})");
        // The table is uneven on purpose: level 1 has a fraction and a 7 where rewards belong, and
        // level 2 has an energy bonus of 0.
        settings.child("vip_settings").set("vip_levels", Json::parse(R"([
            {"need_exp": 0, "rewards": {"level_up": [{"items": [{"gold": {"min_quantity": 5}}]}]}},
            {"need_exp": 100, "mastery": {"vip_additional_energy": 10.5, "exchanges": 1}, "rewards": 7},
            {"need_exp": 400, "mastery": {"vip_additional_energy": 0, "exchanges": 3}}])"));
        config().gameSettingsData = settings;
        answer(R"(<game_data vip_level="0" vip_exp="0"/>)");
    }

    static VipManager& vip() { return VipManager::instance(); }
};

TEST_F(Vip, levelsRiseOneByOneAsFarAsTheExperienceReaches) {
    // The needs add up, 100 + 400 = 500 for level 2, so 499 is enough for one level and one point
    // short of the next.
    work(drops("vip_exp 499"));
    EXPECT_EQ(text(vip().getVipLevelUpRewards(0)), "gold 5");
    // The rewards are those of the level being left, and the quantity of 100 still raises it by
    // one.
    EXPECT_EQ(text(play(Command::VIP_LEVEL_UP, {{"quantity", 100}})->rewards), "vip_level 1, gold 5");
    EXPECT_TRUE(play(Command::VIP_LEVEL_UP)->shouldSkipRequest());
    work(drops("vip_exp 9000000"));
    // The 7 in place of rewards yields nothing, and the level itself is still given.
    EXPECT_EQ(text(play(Command::VIP_LEVEL_UP)->rewards), "vip_level 1");
    EXPECT_TRUE(play(Command::VIP_LEVEL_UP)->shouldSkipRequest()) << "the highest";
    EXPECT_EQ(vip().getVipExpRequiredForLevel(4), 600'500);
}

TEST_F(Vip, aBonusIsThatOfTheHighestLevelReachedThatHasAny) {
    // Each row is level, energy, exchanges. 10.5 is cut to 10; level 2 has 0 energy and so falls
    // back to level 1's 10, while its own 3 exchanges count. Level 9 is past the table and uses
    // what the table has.
    const int cases[][3] = {{-1, 0, 0}, {0, 0, 0}, {1, 10, 1}, {2, 10, 3}, {9, 10, 3}};
    for (const auto& [level, energy, exchanges] : cases) {
        player().vipLevel = level;
        EXPECT_EQ(vip().additionalEnergy(), energy) << level;
        EXPECT_EQ(vip().additionalExchanges(), exchanges) << level;
    }
}

TEST_F(Vip, moreRoomForEnergyFillsFromTheNewLevelOn) {
    // One energy short of the 20 that fit at level 0, so the hour refills just that one. At one
    // per 300 seconds, 600 seconds after the level-up make 22; had the full hour counted towards
    // the new room, there would be more.
    work(drops("vip_exp 100, energy -1"));
    tessel::Clock::instance().jump(3600);
    play(Command::VIP_LEVEL_UP);
    EXPECT_EQ(stock("energy"), 20);
    tessel::Clock::instance().jump(600);
    EXPECT_EQ(stock("energy"), 22);
    EXPECT_EQ(EnergyManager::instance().maxEnergy(), 30);
}

}  // namespace
}  // namespace wrenholt
