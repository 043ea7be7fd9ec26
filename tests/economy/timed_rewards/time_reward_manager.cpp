/*
 * Checks how pings add up to played time and when a chest may be opened. The fixture puts three
 * chests into the settings; each case then loads a state with beginAt, which sets the seconds and
 * shuts the chests again, and plays commands against the manager. What a chest paid is read from
 * the stock, which carries over from one beginAt to the next.
 */
#include "economy/timed_rewards/time_reward_manager.h"

#include "../rewards/rewards_test.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {
namespace {

struct Chests : RewardsTest {
    Chests() {
        const Json settings = config().gameSettingsData;
        define(R"({"coins": {"itemType": "reward"},
                   "double_checkpoint_reward": {"itemType": "inventory", "pseudoItem": true}})");
        config().gameSettingsData = settings;
        // The durations add up in sort_order, not in the order written: a at 600 seconds, b at 600
        // + 1200 = 1800. The bare "1" counts as an hour, so c is reached at 5400.
        config().gameSettingsData.set("time_reward_config", Json::parse(R"({
            "enabled": true, "required_level": 3, "ping_interval": "5m", "checkpoints": {
                "c": {"duration": "1", "sort_order": 3},
                "a": {"duration": "10m", "sort_order": 1, "rewards": {
                    "get_reward": [{"items": [{"coins": {"min_quantity": 7}}]}],
                    "get_reward_for_ad": [{"items": [{"coins": {"min_quantity": 14},
                                                      "double_checkpoint_reward": {"min_quantity": -1}}]}]}},
                "b": {"duration": "20m", "sort_order": 2}}})"));
    }

    static TimeRewardManager& chests() { return TimeRewardManager::instance(); }
    static void beginAt(int seconds) {
        answer(fmt::format(R"(<time_reward_manager_data value='{{"itig": {}, "ic":
            {{"a": {{"ics": 0}}, "unknown": {{"ics": 0}}, "b": {{"ics": 0}}, "c": {{"ics": 0}}}}}}'/>)",
                           seconds));
    }
    // The quantity of 100 is there to be ignored: a still pays 7.
    static bool take(const char* name) {
        return !play(Command::TIME_REWARD_GET_REWARD, {{"checkpoint_name", name}, {"quantity", 100}})
                    ->shouldSkipRequest();
    }
};

TEST_F(Chests, countByPingsThatNeverRunPastTheNextOne) {
    // A ping is worth 300 seconds but stops at the next chest: 500 gives 600, not 800. At 5400
    // there is no further chest, so the count stands still.
    for (const auto& [before, after] :
         {std::pair{0, 300}, {500, 600}, {600, 900}, {1799, 1800}, {5300, 5400}, {5400, 5400}}) {
        beginAt(before);
        play(Command::TIME_REWARD_PING);
        EXPECT_EQ(chests().timeInGame(), after) << before;
    }
}

TEST_F(Chests, payOnceWhenTheyAreReachedAndDoubleForAVideo) {
    beginAt(599);
    EXPECT_FALSE(take("a"));
    beginAt(600);
    // b is in the settings but not due before 1800, and the other two names aren't there at all.
    for (const char* name : {"b", "unknown", ""})
        EXPECT_FALSE(take(name)) << name;
    EXPECT_TRUE(take("a"));
    EXPECT_FALSE(take("a"));
    EXPECT_EQ(stock("coins"), 107);

    beginAt(600);
    StorageManager::instance().addItemToStorage(item("double_checkpoint_reward"), 1);
    EXPECT_TRUE(take("a"));
    // 107 + 14: the video's reward takes the place of the plain 7. Its -1 uses up the marker item,
    // so the next chest isn't doubled.
    EXPECT_EQ(stock("coins"), 121);
    EXPECT_FALSE(chests().isWatchedAd());
}

}  // namespace
}  // namespace wrenholt
