/*
 * Checks how drops written as JSON become rewards and costs: rounding, summing, multiplying,
 * random draws, conditions, unlocks, and prices that depend on what stands on the estate. Most
 * tests pass drops to work(), which plays them as a command, and compare the resulting rewards,
 * errors or stocks as text. A command with something missing must leave stocks and the draw
 * counter as they were.
 */
#include "economy/rewards/unlock_manager.h"
#include "rewards_test.h"

namespace wrenholt {
namespace {

using Rewards = RewardsTest;

int draws() {
    return RandomManager::instance().roll;
}

// Writes each error as code, item and held/needed, so "1 coins 100/101;" means 101 coins were
// asked of 100.
std::string errorsOf(const std::vector<ResourceError>& errors) {
    std::string text;
    for (const ResourceError& error : errors)
        text += fmt::format("{} {} {}/{};", static_cast<int>(error.code), error.meta->itemName,
                            error.currentErrorQuantity, error.requiredErrorQuantity);
    return text;
}

TEST_F(Rewards, reachTheirPlacesAndAreCountedByTasks) {
    put("well", 1, 1);
    const auto action =
        work(drops("coins -2.3, gold 1, exp 0.4, energy -1, wheat 2, bench 1, permit 1, level -3, "
                   "well -1, cake 0"));
    const std::pair<const char*, int> stocks[] = {{"coins", 97}, {"gold", 11}, {"exp", 1},    {"energy", 19},
                                                  {"wheat", 2},  {"bench", 1}, {"permit", 1}, {"level", 3},
                                                  {"well", 1},   {"cake", 0}};
    for (const auto& [name, quantity] : stocks)
        EXPECT_EQ(stock(name), quantity) << name;
    // Ten amounts give nine events, and a cost is counted as a positive number.
    ASSERT_EQ(action->events.size(), 9u);
    EXPECT_EQ(action->events[0].eventName, "remove");
    EXPECT_EQ(action->events[0].count, 3);
    EXPECT_EQ(action->events[4].eventName, "create");
}

TEST_F(Rewards, areSummedMultipliedAndUndoneByTheirKind) {
    const struct {
        const char* amounts;
        URLVariables variables;
        bool revert;
        const char* expected;
    } cases[] = {
        {"coins -10, wheat 1, coins -5, wheat 1", {}, false, "coins -15, wheat 1, wheat 1"},
        {"level -2, level -3, level -1", {}, false, "level -3"},
        {"permit 1", {}, false, "permit 1"},
        {"coins -2, level -3, permit -1, exp 1",
         {{"quantity", 3}},
         false,
         "coins -6, level -3, permit -1, exp 3"},
        {"coins 11, exp 50, wheat 1",
         {{"coinsMult", 1.5}, {"expMult", 1.1}},
         false,
         "coins 17, exp 55, wheat 1"},
        {"coins -7, level -3, well -1, permit -1, wheat 1", {}, true, "coins 7, wheat -1"},
    };
    // All rows act on one player, so their order matters: the third gives the permit that the
    // fourth asks for, and earlier rows give the wheat that the last takes back.
    for (const auto& [amounts, variables, revert, expected] : cases) {
        const auto action = work(drops(amounts), variables, {.revert = revert});
        EXPECT_FALSE(action->shouldSkipRequest()) << amounts;
        EXPECT_EQ(text(action->rewards), expected);
    }
}

TEST_F(Rewards, changeNothingAndGiveTheDrawsBackIfAnythingIsMissing) {
    const auto action = work(R"([
        {"items": [{"wheat": {"min_quantity": 1, "max_quantity": 9}, "coins": {"min_quantity": -60}}]},
        {"items": [{"coins": {"min_quantity": -40.5}, "energy": {"min_quantity": -1}, "level": {"min_quantity": -4}}]}])");
    EXPECT_TRUE(action->shouldSkipRequest());
    // The coin costs of both groups are summed before the check: 60 and 40.5 make 100.5, rounded
    // up to 101.
    EXPECT_EQ(errorsOf(action->errors), "1 coins 100/101;1 level 3/4;");
    EXPECT_EQ(stock("wheat"), 0);
    EXPECT_EQ(stock("energy"), 20);
    // The wheat's range of 1 to 9 needs a draw, which must be returned when the command fails.
    EXPECT_EQ(draws(), 0);

    EXPECT_EQ(errorsOf(work(drops("coins -60"), {{"coinsMult", 2}})->errors), "1 coins 100/120;");
}

TEST_F(Rewards, ofAFaultyCommandAreNotAppliedInPart) {
    const auto fails = [](RewardItem last, URLVariables variables = {}) {
        GameActions::instance().add("faulty", {}, [&](GameAction& action) {
            RewardManager::instance().processActionRewards(
                Json::object({{"a", Json::parse(drops("coins -5"))}}), "a", action);
            // Added after valid drops, so the 5 coins are already in the list when the faulty
            // reward is met.
            action.rewards.push_back(last);
        });
        const auto action = GameActions::instance().getAction("faulty");
        action->urlVars = variables;
        return !action->play() && stock("coins") == 100;
    };
    EXPECT_TRUE(fails({.meta = &item("energy"), .requiredQuantity = -21}));
    EXPECT_TRUE(fails({.meta = &item("gold"), .requiredQuantity = 1})) << "without a kind of transaction";
    EXPECT_TRUE(fails({.meta = &item("wheat")}, {{"quantity", -1}}));
}

TEST_F(Rewards, countGreatFortunesToTheCoin) {
    // 2 to the power of 24, beyond which a 32-bit float cannot hold every whole number. Amounts
    // passed through one would lose the last coin in the steps below.
    player().game_coins = 16'777'216;
    EXPECT_TRUE(work(drops("coins -16777217"))->shouldSkipRequest());
    work(drops("coins 16777217"));
    EXPECT_EQ(stock("coins"), 33'554'433);
}

TEST_F(Rewards, offerAnUnlockInPlaceOfAllThatIsMissing) {
    const char* locked = R"([{"items": [{"coins": {"min_quantity": -500}},
                                        {"level": {"min_quantity": -9, "unlocker": "permit"}}]}])";
    const std::vector<ResourceError> errors = work(locked)->errors;
    // Coins are short too, but the unlocker's error stands alone.
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].unlockerMeta(), &item("permit"));

    answer(R"(<storage_data><item id="300" quantity="1"/></storage_data>)");
    EXPECT_EQ(errorsOf(work(locked)->errors), "1 coins 100/500;") << "an unlock in the barn counts";
}

TEST_F(Rewards, keepUnlocksOnceAndUntilTheServerTellsOthers) {
    UnlockManager& unlocks = UnlockManager::instance();
    work(drops("permit 1, permit 1"));
    // An answer without "items" keeps the unlocks; one with "items" replaces them all.
    answer(R"(<unlocks_data value='{}'/>)");
    EXPECT_EQ(unlocks.getUnlocksWithTaskTag("papers"), 1);
    answer(R"(<unlocks_data value='{"items": [999]}'/>)");
    EXPECT_EQ(unlocks.getUnlocksWithTaskTag("papers"), 0);
    EXPECT_TRUE(unlocks.hasUnlock(999));
}

TEST_F(Rewards, comeByChanceInTheServersOrderButNeverInAPreview) {
    const char* chances = R"([
        {"items": [{"exp": {"min_quantity": 2, "max_quantity": 2}, "coins": {"min_quantity": -1, "max_quantity": -2}}]},
        {"roll": 100, "items": [{"wheat": {"max_value": 70}, "cake": {"min_value": 71}}]}])";
    const Json root = Json::object({{"work", Json::parse(chances)}});
    // A preview shows the coins' min_quantity and leaves out the rolled group, without using a
    // draw.
    EXPECT_EQ(text(RewardManager::instance().collectAllRequirements(root, "work").rewards),
              "exp 2, coins -1");
    EXPECT_EQ(draws(), 0);

    RandomManager& random = RandomManager::instance();
    for (int round = 0; round < 30; round++) {
        // Draws the expected values first, in the order the command must follow: coins, then the
        // roll. The fixed 2 exp takes no draw.
        const int coins = random.getRandom(-2, -1), rolled = random.getRandom(1, 100);
        // Steps back over both draws so that the command meets the same numbers.
        random.roll -= 2;
        EXPECT_EQ(text(work(chances)->rewards),
                  fmt::format("exp 2, coins {}, {} 1", coins, rolled <= 70 ? "wheat" : "cake"));
    }
    EXPECT_EQ(draws(), 60);

    const int64_t coins = stock("coins");
    // Drawing returns the three rewards without applying them.
    EXPECT_EQ(RewardManager::instance().drawRewards(root, "work").size(), 3);
    EXPECT_EQ(stock("coins"), coins);
}

TEST_F(Rewards, leaveOutWhatDoesNotCountOrIsNotKnown) {
    // The player is at level 3, so a needed level of 3 passes and 4 does not. Unknown items and
    // malformed entries are skipped without harming their neighbours, and 2.5 random presents
    // become three.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"need_user_level": 3, "items": [{"exp": {}}]})", "exp 1"},
        {R"({"need_user_level": 4, "items": [{"exp": {}}]})", ""},
        {R"({"need_active_quest": [7], "items": [{"exp": {}}]})", ""},
        {R"({"need_active_event": ["fair"], "items": [{"exp": {}}]})", "exp 1"},
        {R"({"need_active_event": ["fair"], "required_for_buildings": ["well"], "items": [{"exp": {}}]})",
         ""},
        {R"({"available_on_locations": "3,4", "items": [{"exp": {}}]})", ""},
        {R"({"disabled_on_locations": "0", "items": [{"exp": {}}]})", ""},
        {R"({"items": [{"shell": {}, "exp": {}}]})", "exp 1"},
        {R"({"items": [{"random_present": {"min_quantity": 2.5, "products_filter_flags": "is_food"}}]})",
         "wheat 1, wheat 1, wheat 1"},
        {R"({"items": [{"random_present": {}}]})", ""},
        {R"({"items": [{"unicorn": {}, "typeless": {}, "nameless_points": {}, "exp": {}}]})",
         "typeless 1, nameless_points 1, exp 1"},
        {R"({"roll": 5}, 7, {"items": "none"}, {"items": [3, {"exp": 4}]})", "exp 1"},
    };
    player().isDeveloper = true;
    for (const auto& [drop, expected] : cases)
        EXPECT_EQ(text(work(fmt::format("[{}]", drop))->rewards), expected) << drop;
    EXPECT_EQ(errorsOf(work(drops("typeless -1"))->errors), "1 typeless 0/1;");
}

TEST_F(Rewards, areChosenBySeasonStoreAndNumber) {
    const std::string store(tessel::enumText(api.paymentPlatform()));
    Json root =
        Json::parse(R"({"create": [], "create_since_5": [], "create_since_3": [], "create_since_1": [],
                                "create_since_x": [], "create_winter_season": []})");
    const auto key = [&](int count) {
        return RewardManager::instance().getPreprocessedAction(root, "create", count);
    };
    // A count of 1 keeps the plain key. From 2 on, the highest number not above the count wins,
    // whatever the order in the data: 4 takes 3, and 5 takes 5.
    EXPECT_EQ(key(1), "create");
    EXPECT_EQ(key(2), "create_since_1");
    EXPECT_EQ(key(4), "create_since_3");
    EXPECT_EQ(key(5), "create_since_5");
    // A key for the store goes before the numbered ones, and the winter key below goes before
    // both.
    root.set("create" + store, Json::array());
    EXPECT_EQ(key(5), "create" + store);
    config().gameSettingsData.child("seasons_settings").set("is_winter", true);
    EXPECT_EQ(key(5), "create_winter_season");
}

TEST_F(Rewards, riseInPriceAndEndAtLimitsAsTheEstateFills) {
    const Json root = Json::parse(R"({
        "create": [{"items": [{"coins": {"min_quantity": -15, "inc_percent_by_count": 10}}]}],
        "create_since_3": [{"items": [{"gold": {"min_quantity": -1}}]}]})");
    const auto offer = [&](std::string_view name) {
        const auto found =
            RewardManager::instance().collectAllRequirements(root, "create", {.producedItem = &item(name)});
        // The cost is dereferenced, so each offer needs a money cost even when there are errors.
        return text({*found.getFirstMoneyCost()}) + " " + errorsOf(found.errors);
    };
    EXPECT_EQ(offer("bed"), "coins -15 ");
    put("bed", 0, 0);
    // One bed adds 10 percent: 15 becomes 16.5 and is charged as 16.
    EXPECT_EQ(offer("bed"), "coins -16 ");
    put("bed", 1, 0);
    // With two beds the next is the third, so create_since_3 sets the price, and the limit of 2 is
    // reported beside it.
    EXPECT_EQ(offer("bed"), "gold -1 3 bed 2/2;");

    EXPECT_EQ(offer("statue"), "coins -15 ");
    put("statue", 2, 0);
    EXPECT_EQ(offer("statue"), "coins -16 3 statue 2/1;");
    EXPECT_EQ(offer("dog"), "coins -15 4 bench 0/1;");
}

}  // namespace
}  // namespace wrenholt
