/*
 * Plays the commands that activate, prolong and tick buffs, and checks what they do to the stock,
 * the energy and the state told to the server. Time passes only by jumps of the clock, so each
 * test decides which steps of energy fall into the life of a buff. A buff has no effect after its
 * time, but its state changes only with a tick, and several tests look at the span between the
 * two.
 */
#include "economy/buffs/buff_manager.h"

#include "../rewards/rewards_test.h"
#include "economy/rewards/energy_manager.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {
namespace {

// Energy is at 20 of 20, and a step takes five minutes.
struct Buffs : RewardsTest {
    Buffs() {
        // The settings are kept aside and put back, because defining the items replaces the
        // configuration.
        const Json settings = config().gameSettingsData;
        // The times are in minutes. The drop of an item is its price: a tonic costs one of itself,
        // water costs a coin, and the free tea has none.
        define(R"({
            "energy": {"itemType": "reward"}, "coins": {"itemType": "reward"},
            "energy_speed_buff": {"id": 50, "buffType": "energy_speed_buff"},
            "energy_max_buff": {"id": 51, "buffType": "energy_max_buff"},
            "tonic": {"itemType": "inventory", "pseudoItem": true, "buffType": "energy_speed_buff", "effect": 2.9,
                      "timeActivation": 11, "completeWaitTime": 5, "offerWaitTime": 7, "offerCallbackTime": [3],
                      "objectStates": [{"drop": {"buff_change_state": [{"items": [{"tonic": {"min_quantity": -1}}]}]}}]},
            "water": {"buffType": "energy_max_buff", "effect": 10, "timeActivation": 16,
                      "objectStates": [{"drop": {"buff_change_state": [{"items": [{"coins": {"min_quantity": -1}}]}]}}]},
            "free_tea": {"buffType": "energy_max_buff", "effect": 10, "timeActivation": 16}
        })");
        config().gameSettingsData = settings;
        // These are the ids of the two buff items above.
        config().allBuffTypes = {50, 51};
        switchStates(R"({"bsa": "bsc", "bsc": "bsi", "bso": "bsoc", "bsoc": "bso"})");
        answer("");
        StorageManager::instance().addItemToStorage(item("tonic"), 2);
    }

    static void switchStates(const char* switches) {
        config().gameSettingsData.child("buff_settings").set("on_tick_state_switches", Json::parse(switches));
    }
    static BuffManager& buffs() { return BuffManager::instance(); }
    // The buff must be known, as the result is dereferenced at once.
    static BuffItemBase& speed() { return *buffs().findBuff("energy_speed_buff"); }
    static int64_t energy() { return EnergyManager::instance().energy(); }
    static void pass(double minutes) { tessel::Clock::instance().jump(minutes * 60); }
    // True if the command goes to the server, false if it was refused and its request is skipped.
    static bool use(std::string_view command, const char* name) {
        return !play(command, {{"buffItemName", name}})->shouldSkipRequest();
    }
    static bool tick(const char* type = "energy_speed_buff") {
        return !play(Command::BUFF_TICK, {{"buffTypeName", type}})->shouldSkipRequest();
    }
};

TEST_F(Buffs, useUpAnItemEachTimeAndStayAsTheyAreWithoutOne) {
    EXPECT_FALSE(use(Command::BUFF_ADD_TIME, "tonic")) << "nothing to prolong";
    EXPECT_FALSE(use(Command::BUFF_ACTIVATE, "energy"));
    EXPECT_FALSE(use(Command::BUFF_ACTIVATE, "free_tea")) << "it would never be used up";
    EXPECT_TRUE(use(Command::BUFF_ACTIVATE, "tonic"));
    pass(1);
    EXPECT_TRUE(use(Command::BUFF_ADD_TIME, "tonic"));
    EXPECT_FALSE(use(Command::BUFF_ADD_TIME, "tonic"));
    // Of the first 11 minutes 10 are left, and the second tonic adds 11. Both tonics are used up
    // by then, so the third try is refused.
    EXPECT_EQ(speed().getTimeToFinish(), 21 * 60);
    EXPECT_EQ(stock("tonic"), 0);
}

TEST_F(Buffs, endWithTheirSecondHoweverLateTheTickComes) {
    use(Command::BUFF_ACTIVATE, "tonic");
    EXPECT_FALSE(tick()) << "too early";
    EXPECT_FLOAT_EQ(buffs().energySpeedBuffMultiplier(), 2.9f);
    pass(11);
    // At exactly 11 minutes it is over already, though no tick has come.
    EXPECT_EQ(buffs().energySpeedBuffMultiplier(), 1);
    pass(100);
    // Without a tick the buff can still be prolonged, but it starts again from now with its full
    // 11 minutes.
    use(Command::BUFF_ADD_TIME, "tonic");
    EXPECT_EQ(speed().getTimeToFinish(), 11 * 60) << "the time since it ended isn't taken off";
}

TEST_F(Buffs, countForJustThoseStepsOfEnergyThatCameWhileTheyLasted) {
    // Leaves 5 of 20, and the first five minutes bring one more, before the tonic is used.
    work(drops("energy -15"));
    pass(5);
    use(Command::BUFF_ACTIVATE, "tonic");
    EXPECT_EQ(energy(), 6);
    pass(20);
    // Steps come after 5, 10, 15 and 20 minutes, and the tonic lasts 11. So the first two bring 2
    // each, the whole part of 2.9, and the others 1 each.
    EXPECT_EQ(energy(), 6 + 2 + 2 + 1 + 1);
    tick();
    EXPECT_EQ(energy(), 12);

    pass(1000);
    use(Command::BUFF_ACTIVATE, "water");
    EXPECT_EQ(EnergyManager::instance().maxEnergy(), 30);
    pass(1000);
    // By now energy was full at 20. The limit is 30 for 16 minutes, which leaves room for three
    // steps, and what they brought stays after the limit has sunk again.
    EXPECT_EQ(energy(), 23);
    tick("energy_max_buff");
    EXPECT_EQ(energy(), 23);
}

TEST_F(Buffs, goFromStateToStateAsTheSettingsSay) {
    const struct {
        const char *state, *switches;
        int step;
        const char* expected;
    } cases[] = {
        {"bsa", R"({"bsa": "bsc"})", -1, "bsc 300 -1"},  {"bsc", R"({"bsc": "bsi"})", -1, "bsi -60 -1"},
        {"bso", R"({"bso": "bsoc"})", 0, "bsoc 180 0"},  {"bso", R"({"bso": "bsoc"})", 1, "bsoc 0 -1"},
        {"bsoc", R"({"bsoc": "bso"})", -1, "bso 420 0"}, {"bsa", R"({"bsa": "bso"})", -1, "bsi -60 -1"},
        {"bsc", R"({"bsc": "bsc"})", -1, "bsi -60 -1"},  {"bso", "{}", 0, "bsi -60 -1"},
    };
    for (const auto& [state, switches, step, expected] : cases) {
        switchStates(switches);
        speed().loadData(Json::object({{"bs", state}, {"in", "tonic"}, {"ocs", step}, {"bstf", 1}}));
        const URLVariables told = play(Command::BUFF_TICK, {{"buffTypeName", "energy_speed_buff"}})->urlVars;
        EXPECT_EQ(told["buffState"] + " " + told["buffStateTime"] + " " + told["offerCallbackStep"], expected)
            << switches;
    }
}

TEST_F(Buffs, areReplacedOnlyByAnAnswerThatListsThem) {
    answer(
        R"(<premium_buff_data value='{"bd": {"odd": {}, "energy_max_buff": {"bs": "bsa", "in": "water"}}}'/>)");
    // This answer has no "bd", so the water goes on and its 10 still count.
    answer(R"(<premium_buff_data value='{"bef": true}'/>)");
    EXPECT_TRUE(buffs().buffsEnabled());
    EXPECT_EQ(buffs().additionToEnergyLimit(), 10);
    // An empty list is a list too, and takes the buff away.
    answer(R"(<premium_buff_data value='{"bd": {}}'/>)");
    EXPECT_EQ(buffs().additionToEnergyLimit(), 0);
}

}  // namespace
}  // namespace wrenholt
