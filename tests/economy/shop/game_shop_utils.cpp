/*
 * Checks the rules behind the shop: prices, levels, limits, dates, places and the texts that tell
 * of them. Most tests define goods as JSON, change the player, the estate or the location, and
 * then ask the static functions of GameShopUtils. Two kinds of rule stand a little apart: the
 * pedlar's weekly dates, which are written into the items themselves, and the prices for speeding
 * up, which need no game at all. Expected values lie mostly right at a limit and just beyond it.
 */
#include "core/time/time_manager.h"
#include "economy/shop/pedlar.h"
#include "shop_test.h"
#include "tessel/data/dates.h"

namespace wrenholt {
namespace {

using Rules = GameShopUtils;

TEST_F(ShopTest, tellsPricesWithTheirSigns) {
    sell(R"({"urn": {"does": {"create": "gold -30, level -7, exp 1.9, exp 1.9", "sell": "coins 12"}}})");
    // Costs come without their minus, but the required level keeps it.
    EXPECT_EQ(Rules::getPremiumCurrencyCost(item("urn")), 30);
    EXPECT_EQ(Rules::getRequiredLevel(item("urn")), -7);
    // Each amount is cut to a whole number before they are added: 1 and 1 make 2, whereas 3.8
    // would have given 3 or 4.
    EXPECT_EQ(Rules::getSellExpInfo(item("urn"), "create"), 2);
    EXPECT_EQ(Rules::getCoinsCost(item("urn"), "sell"), 12);
    EXPECT_EQ(Rules::getSingleReward(item("urn"), "sell"), &item("coins"));
}

TEST_F(ShopTest, knowsWhatThePlayerCanPay) {
    sell(
        R"({"bench": {"does": {"create": "coins -50"}}, "urn": {"does": {"create": "coins -1, level -4"}}})");
    // The last number is the quantity: two benches cost exactly the 100 coins there are, and three
    // would cost 150.
    EXPECT_TRUE(Rules::isEnoughToBuy(item("bench"), "create", ShowMessage::yes, 0, 2));
    EXPECT_FALSE(Rules::isEnoughToBuy(item("bench"), "create", ShowMessage::yes, 0, 3));
    EXPECT_FALSE(Rules::isEnoughToBuy(item("urn")));
    // One that already lies in the shed needs neither the level nor the price.
    ShedManager::instance().addItemToShed(item("urn"), 1);
    EXPECT_TRUE(Rules::isEnoughToBuy(item("urn")));

    EXPECT_TRUE(Rules::isEnoughCoins(100));
    EXPECT_FALSE(Rules::isEnoughCoins(101, ShowMessage::yes));
    EXPECT_FALSE(Rules::isEnoughMiniGameDoubleTips(1, ShowMessage::yes));
}

// Whatever the day, one of them is sold, and the others have had their turn or will have it.
TEST_F(ShopTest, hasOtherGoodsOfThePedlarEachWeek) {
    sell(R"({"owl": {}, "bell": {}})");
    DynamicConfig::instance().gameSettingsData.set("pedlar", Json::parse(R"({"goods": ["owl", "bell"]})"));
    const int64_t wednesday = tessel::fromUtcDate({2027, 6, 9}) / 1000, week = 7 * 86'400;
    datePedlarsGoods(wednesday);
    // Which of the two comes first depends on the count of weeks, so the test asks and names them
    // accordingly. The references below show the items' new dates after the second call too.
    const bool isOwlFirst = item("owl").shoppableTimeStart() == "06/07/2027 00:00:00";
    const ItemMeta &first = item(isOwlFirst ? "owl" : "bell"), &second = item(isOwlFirst ? "bell" : "owl");
    EXPECT_EQ(first.shoppableTimeEnd(), "06/13/2027 23:59:59");
    EXPECT_EQ(second.shoppableTimeStart(), "06/14/2027 00:00:00");
    // A week later the second is having its turn and keeps its date, while the first gets its next
    // one. With two goods that is two weeks after its last, from the 7th to the 21st.
    datePedlarsGoods(wednesday + week);
    EXPECT_EQ(second.shoppableTimeStart(), "06/14/2027 00:00:00");
    EXPECT_EQ(first.shoppableTimeStart(), "06/21/2027 00:00:00");
}

TEST(SpeedUp, costsLessForEachFurtherSecond) {
    // Nothing is charged below one second, and a price holds up to and including its limit: 585
    // seconds cost 2 and a fraction more costs 3. The last value is too large for any integer
    // type, so the cap of 20 has to work before a conversion.
    const std::pair<double, int> prices[] = {{-5, 0},   {0.5, 0},  {1, 2},      {585, 2},    {585.2, 3},
                                             {1560, 3}, {1561, 4}, {70200, 19}, {70201, 20}, {1e30, 20}};
    for (const auto& [seconds, price] : prices)
        EXPECT_EQ(Rules::getSpeedPremiumCurrencyCost(seconds), price) << seconds;
    // Here each minute begun is paid in full: 61 seconds are two minutes, at 3 each.
    for (const auto& [seconds, price] : {std::pair{61, 6}, {60, 3}, {0, 0}, {-500, 0}})
        EXPECT_EQ(Rules::speedUpGoldCost(seconds, 3), price) << seconds;
    // As a float, 0.1 is slightly more than a tenth. Ten minutes must still cost 1 and not be
    // rounded up to 2.
    EXPECT_EQ(Rules::speedUpGoldCost(600, 0.1f), 1);
}

TEST_F(ShopTest, asksBeforeSomethingIsSold) {
    sell(R"({"urn": {"does": {"sell": "coins 12, energy -1, exp 2"}}, "weed": {},
             "cat": {"onSellOfferText": "poor_cat"}})");
    say({{"msgYouSureWantSellObject", "Sell {0}?"},
         {"msgYouSureWantRemoveObject", "Remove {0}?"},
         {"you_will_receive", "You get"},
         {"storageInQuantity", "for {0}"},
         {"items_plural1", "piece"},
         {"items_plural2", "pieces"},
         {"items_plural3", "pieces"},
         {"poor_cat", "Really?"}});
    // Only what the player gets is named, so the energy that the sale takes is left out.
    EXPECT_EQ(Rules::getSellObjectMessage(item("urn")), "Sell urn? You get 12 coins, 2 exp.");
    // The quantity is added in words, and the amounts stay those of a single sale.
    EXPECT_EQ(Rules::getSellObjectMessage(item("urn"), 0, 3),
              "Sell urn? You get 12 coins, 2 exp for 3 pieces.");
    EXPECT_EQ(Rules::getSellObjectMessage(item("weed")), "Remove weed?");
    // A text of the item's own replaces the whole question.
    EXPECT_EQ(Rules::getSellObjectMessage(item("cat")), "Really?");
}

TEST_F(ShopTest, theLimitOfATypeRisesWithTheLevel) {
    sell(R"({"garden_bed": {"objectTypeLimit": {"name": "beds", "count": ["2,2", "10,4", "20,6"]}},
             "stone_bed": {"objectTypeLimit": {"name": "beds"}}, "wheat": {"isSeed": true}})");
    say({{"limited_text_current_count", "{0}/{1}"}, {"limited_text_count_on_level", "{1} at {0}"}});
    // Both beds share the name of the limit, so they count together and the estate has two. At
    // level 1 none is allowed yet, from 2 on two, from 10 on four. The tooltip's second line tells
    // the next rise and is missing at level 25, where none follows.
    put("garden_bed", 0, 0);
    put("stone_bed", 1, 0);
    const std::tuple<int, bool, const char*> levels[] = {
        {1, true, "2/0\n2 at 2"}, {9, true, "2/2\n4 at 10"}, {10, false, "2/4\n6 at 20"}, {25, false, "2/6"}};
    for (const auto& [level, reached, lines] : levels) {
        player().level = level;
        EXPECT_EQ(Rules::limitIsReached(item("garden_bed")), reached) << level;
        EXPECT_EQ(Rules::isEnoughToBuy(item("garden_bed")), !reached) << level;
        EXPECT_EQ(entry("wheat").getTooltip(), std::string("wheat\n\n\ngarden_bed\n") + lines);
    }
    // This one shares the name but gives no count of its own, so nothing limits it.
    EXPECT_FALSE(Rules::limitIsReached(item("stone_bed")));
}

TEST_F(ShopTest, theLimitOfAnItemCountsWhatItWasBuiltInto) {
    sell(R"({"site": {"limited": 1, "needCountProduce": true, "produceBuild": "mill"}, "mill": {}})");
    EXPECT_FALSE(Rules::limitIsReached(item("site")));
    // The site itself is not on the estate, but the mill that comes of it uses up its limit of 1
    // until it is removed.
    ObjectBase& mill = put("mill", 0, 0);
    EXPECT_TRUE(Rules::limitIsReached(item("site")));
    world->removeObject(mill);
    EXPECT_FALSE(Rules::limitIsReached(item("site")));
}

TEST_F(ShopTest, aTimeFrameIsRightToTheSecond) {
    const auto in = [](int seconds) {
        const int64_t now = TimeManager::instance().currentServerTimeInSeconds();
        return tessel::dateText(tessel::toUtcDate((now + seconds) * 1000), "yyyy-MM-dd HH:mm:ss");
    };
    EXPECT_TRUE(Rules::isInATimeFrame("", ""));
    // Start and end both belong to the frame, so one that begins and ends in the present second
    // holds.
    EXPECT_TRUE(Rules::isInATimeFrame(in(0), in(0)));
    EXPECT_FALSE(Rules::isInATimeFrame(in(1), ""));
    EXPECT_FALSE(Rules::isInATimeFrame("", in(-1)));
}

TEST_F(ShopTest, knowsWhereSomethingIsAvailable) {
    struct Case {
        const char *disabled, *available;
        bool atHome, onThree;
    };
    // A place that is disabled stays shut even if all are available, as 3 does in the second case.
    // A lone 0 in the disabled list does not shut the home, whereas 0 together with 3 shuts both.
    const Case cases[] = {{"", "", true, true},      {"3", "all", true, false}, {"", "0", true, false},
                          {"", "13,3", false, true}, {"0", "0", true, false},   {"0,3", "0,3", false, false}};
    Location three{3, "three", size, size, {}, {}, {0, 0}};
    for (const auto& [disabled, available, atHome, onThree] : cases) {
        LocationManager::instance().setCurrentLocation(three);
        EXPECT_EQ(Rules::isAvailableOnLocations(disabled, available), onThree)
            << disabled << ' ' << available;
        // The home comes last in each round, so the local location is no longer the current one
        // when the test ends.
        LocationManager::instance().setCurrentLocation(location);
        EXPECT_EQ(Rules::isAvailableOnLocations(disabled, available), atHome) << disabled << ' ' << available;
    }
}

TEST_F(ShopTest, sortsItemsByWhatTheyAreAndWhenTheyCome) {
    sell(
        R"({"bread": {"id": 50, "shopDepartment": "products", "isProduct": true, "isFood": true, "requiredLevel": 4},
             "oven": {"id": 51, "does": {"create": "level -4"}, "taskTags": ["hot"],
                      "allStepsCraftItems": {"1": [], "2": ["bread"]}},
             "bench": {"id": 52, "does": {"create": "coins -4"}}})");
    const std::string filters[] = {"is_nonsense", "is_food"};
    // One matching flag is enough, and an unknown one does not spoil the rest.
    EXPECT_TRUE(Rules::checkProductByFilterFlags(50, filters));
    EXPECT_FALSE(Rules::checkProductByFilterFlags(51, filters));
    // The bread is found although only the oven's second step makes it and the first is empty.
    EXPECT_TRUE(Rules::getFactoryProduceItem(51, 50));
    EXPECT_FALSE(Rules::getFactoryProduceItem(51, 52));
    EXPECT_FALSE(Rules::isShoppableItem(item("bread")));
    // Both ways to state a level count: bread has it as a field, the oven in its price. The bench
    // has none and is left out.
    EXPECT_EQ(Rules::getObjectsSplitOnLevel(),
              (std::map<int, tessel::OrderedMap<int, int>>{{4, {{50, 1}, {51, 1}}}}));

    // The list mixes an item's name with a task tag. The oven answers to the tag, and one match
    // suffices, as no bench is ever put up.
    const Json needed = Json::array({"bench", "hot"});
    EXPECT_FALSE(Rules::isNeededByByildingsArray(needed));
    put("oven", 0, 0);
    EXPECT_TRUE(Rules::isNeededByByildingsArray(needed));
}

TEST_F(ShopTest, survivesBrokenDefinitions) {
    sell(R"({"no_states": {}, "no_drop": {"objectStates": [{}]}, "odd_states": {"objectStates": "none"},
             "no_items": {"objectStates": [{"drop": {"create": [{}], "sell": [{"items": []}]}}]},
             "unknown_price": {"does": {"create": "shells -5", "sell": "shells 5"}},
             "odd_rules": {"objectTypeLimit": {"count": ["x", 7, "1,9"]}, "hideIfTask": "nobody",
                           "hideIfItem": "nothing", "requiredForSell": "hen", "activeEventLevel": "fair",
                           "shoppableTimeEnd": "never", "showContentTooltip": true, "isSeed": true}})");
    say({{"msgYouSureWantRemoveObject", "Remove?"}});
    DynamicConfig::instance().shopDepartments.child("decor").add(4711);
    // Only the six defined above appear, and the unknown id 4711 adds no entry.
    EXPECT_EQ(shop().getShopItemsByDepartments("decor").size(), 6);
    for (const auto& [id, entry] : shop().shopItems()) {
        const ItemMeta& item = entry->meta();
        SCOPED_TRACE(item.itemName);
        // A price in an unknown item asks for nothing, and a rule that names something unknown
        // neither hides nor forbids the entry.
        EXPECT_TRUE(entry->canBuy());
        EXPECT_EQ(entry->level(), 0);
        EXPECT_EQ(entry->getTooltip(), item.itemName + "\n");
        // States before, at and beyond the start of the list, since a definition may have fewer
        // states than the caller asks for, or none.
        for (const int state : {-1, 0, 7}) {
            EXPECT_TRUE(Rules::isEnoughToBuy(item, "create", ShowMessage::yes, state));
            EXPECT_EQ(Rules::getSingleReward(item, "sell", state), nullptr);
            EXPECT_EQ(Rules::getPreprocessedAction(item, "sell", 2, state), "sell");
            EXPECT_EQ(Rules::getSellObjectMessage(item, state), "Remove?");
        }
    }
}

}  // namespace
}  // namespace wrenholt
