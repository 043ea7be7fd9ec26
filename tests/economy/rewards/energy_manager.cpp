/*
 * Checks how energy refills over time: one point per 300 seconds up to a maximum, here 20 at
 * first. The tests spend or grant energy through commands or server answers, move the clock, then
 * compare the stock and the seconds left to the next step.
 */
#include "economy/rewards/energy_manager.h"

#include "core/time/game_ticker.h"
#include "core/time/time_manager.h"
#include "rewards_test.h"

namespace wrenholt {
namespace {

struct Energy : RewardsTest {
    Energy() {
        GameTicker::instance().isActive = true;
        answer(fmt::format(R"(<game_data server_time="{}"/>)", start));
    }
    void pass(double seconds) {
        tessel::Clock::instance().jump(seconds);
        frames.run(0);
    }
    void told(int energy, int64_t nextStep) {
        // "ute" is the absolute time of the next step; a negative nextStep puts it in the past.
        answer(fmt::format(R"(<energy_data value='{{"ue": "{}", "ute": {}}}'/>)", energy, start + nextStep));
    }
    static int64_t secondsToStep() {
        const EntityTick& tick = EnergyManager::instance().tickEntity();
        return tick.isUndefined() ? -1 : tick.evalSecondsToFinish();
    }

    static constexpr int64_t start = 1'000'000;
};

TEST_F(Energy, comesBackStepByStepUntilItIsFull) {
    work(drops("energy -1"));
    pass(100);
    work(drops("energy -5"));
    // 100 of the 300 seconds had passed, so 200 remain.
    EXPECT_EQ(secondsToStep(), 200) << "spending keeps the step that is under way";
    pass(199);
    EXPECT_EQ(stock("energy"), 14);
    pass(1);
    EXPECT_EQ(stock("energy"), 15);
    EXPECT_EQ(secondsToStep(), 300);
    pass(3600 * 24 * 400);
    EXPECT_EQ(stock("energy"), 20);
    EXPECT_EQ(secondsToStep(), -1);
}

TEST_F(Energy, catchesUpWhatWasMissedAndRestsAboveItsMaximum) {
    // Steps fell due at -1000, -700, -400 and -100, which makes 14; the next is at +200.
    told(10, -1000);
    EXPECT_EQ(stock("energy"), 14);
    EXPECT_EQ(secondsToStep(), 200);
    EXPECT_THROW(EnergyManager::instance().addEnergy(-15), ResourceError);
    work(drops("energy 10"));
    pass(1000);
    EXPECT_EQ(stock("energy"), 24);
}

TEST_F(Energy, growsToAHigherMaximumOnlyFromTheNewLevelOn) {
    told(19, 300);
    pass(3000);
    work(drops("level 1"));
    EXPECT_EQ(EnergyManager::instance().maxEnergy(), 30);
    // Time spent full at the old maximum earns nothing afterwards.
    EXPECT_EQ(stock("energy"), 20);
    pass(300);
    EXPECT_EQ(stock("energy"), 21);
}

TEST_F(Energy, standsStillWithoutAnInterval) {
    config().gameSettingsData.set("energy_config", Json::parse(R"([{"max_energy_sets": ["1,20", "x"]}])"));
    told(5, -1000);
    work(drops("energy -1"));
    pass(1000);
    EXPECT_EQ(stock("energy"), 4);
}

}  // namespace
}  // namespace wrenholt
