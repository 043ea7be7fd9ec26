/*
 * Checks the orders that ships bring, the loyalty they earn, the boats that come and go, and the
 * exchange post. The fixture defines a handful of items and settings, and an order is loaded from
 * an answer like one of the server's. Commands are then played without a server, and one that
 * would skip its request counts as refused. Boats move only while a test runs frames, whereas
 * deadlines follow the game time, which a test can jump.
 */
#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "quests/shipment/exchange_post_base.h"
#include "quests/shipment/ship_object_base.h"
#include "quests/shipment/shipment_manager.h"

namespace wrenholt {
namespace {

// These must agree with the IDs in the definitions below.
constexpr int BREAD = 101, FEATHER = 102, TEA = 103, BELL = 104, BRIG = 30126;

struct Shipment : WorldTest {
    Shipment() {
        // A piece of bread sells for 15 coins and earns 50 points with its customer's faction. The
        // trader belongs to the French group, whose boat is the brig.
        define(R"({
            "coins": {"itemType": "reward"}, "gold": {"itemType": "reward"},
            "bread": {"id": 101, "itemType": "inventory", "pseudoItem": true, "shipmentCustomerPoints": 50,
                "objectStates": [{"drop": {"shipment_sell": [{"items": [{"coins": {"min_quantity": 15}}]}]}}]},
            "feather": {"id": 102, "itemType": "inventory", "pseudoItem": true},
            "trader": {"id": 200, "customerGroup": "french", "pointsName": "lilies"},
            "french_faction": {"pointsName": "lilies", "boatId": 30126}, "lilies": {},
            "brig": {"id": 30126, "superClass": "ship_object_base"}, "raft": {"id": 300, "superClass": "ship_object_base"},
            "house": {"id": 400}, "pier": {"id": 401}, "second_pier": {"id": 402},
            "post": {"superClass": "exchange_post_base", "craftMarker": "post", "currentBuildStep": 1,
                "produceBuild": "better_post", "exchangeItems": {"1": ["tea"], "2": ["bell"]}},
            "better_post": {"superClass": "exchange_post_base", "craftMarker": "post", "currentBuildStep": 2,
                "exchangeItems": {"1": ["tea"], "2": ["bell"]}},
            "tea": {"id": 103, "itemType": "inventory", "pseudoItem": true, "objectStates": [{"drop": {
                "craft_post": [{"exchanges_per_day": 2, "items": [{"bread": {"min_quantity": -1}}]}],
                "collect_post": [{"items": [{"tea": {}}]}]}}]},
            "bell": {"id": 104, "objectStates": [{"drop": {"craft_post": [{"unlimited_exchange": true}]}}]}
        })",
               R"({"shipment_manager_config": {"piers_ids": [401, 402], "traders_house_id": 400,
                    "traders_tutor_last_task": 9, "prolongation_for_video_item": "feather", "prolongation_for_video_cost": 2,
                    "base_order_types": [{"id": 1, "prolongation_cost": 10, "inc_prolongation_cost_by_count": 50,
                                          "prolongation_time": 1}]},
                "shipment_factions_loyalty_config": {"levels": [{"need_loyalty_points": 0},
                    {"need_loyalty_points": 100, "mastery": {"coins": {"count": 5}}},
                    {"need_loyalty_points": 300, "mastery": {"coins": {"count": 10}}},
                    {"need_loyalty_points": 600, "mastery": {"coins": {"count": 99}}}]}})");
        player().level = 1;
        // Five pieces, so that two parts of two can be delivered but two parts of three can't.
        barn.addItemToStorage(item("bread"), 5);
    }

    // Two parts of bread.
    void order(int each, int64_t secondsLeft = 7200) {
        GameAction answer;
        answer.xml = XmlDocument::fromText(fmt::format(
            R"(<answer><shipment_manager_data value='{{"dut": {2}, "os": [{{"id": 0, "tp": 1, "mi": 200, "t": {1},
                "is": [{{"oid": 101, "oiq": {0}}}, {{"oid": 101, "oiq": {0}}}]}}]}}'/></answer>)",
            each, now() + secondsLeft, now() + 100));
        shipment.loadState(answer);
    }
    static int64_t now() { return TimeManager::instance().gameTime(); }
    void setPoints(int points) { loyalty.loadPoints(tessel::Json::object({{"lilies", points}})); }
    // Whether the server hears of it.
    static bool play(std::string_view command, URLVariables variables = {{"orderID", 0}}) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }
    // Goes in steps of a tenth of a second instead of one long frame, so sail(20) runs 200 of
    // them.
    void sail(double seconds) {
        for (int frame = 0; frame < seconds * 10; frame++)
            frames.run(0.1);
    }

    ShipmentManager& shipment = ShipmentManager::instance();
    ShipmentLoyaltyManager& loyalty = ShipmentLoyaltyManager::instance();
    StorageManager& barn = StorageManager::instance();
    // The fixture's own controller, apart from the one inside the shipment manager, so the boat
    // tests need no orders.
    TradersBoatsController boats;
};

TEST_F(Shipment, bonusesComeFromTheLevelsBelowTheOneThatIsReached) {
    // With 300 points he is at level 2 and gets the 5 percent of level 1. With 600 he gets the 10
    // of level 2, which replace the 5 instead of adding to them, and the 99 of level 3 don't count
    // yet. Fewer than 0 points give level -1.
    const std::tuple<int, int, float> cases[] = {
        {-5, -1, 0}, {0, 0, 0}, {150, 1, 0}, {300, 2, 0.05f}, {600, 3, 0.1f}};
    for (const auto& [points, level, coins] : cases) {
        setPoints(points);
        EXPECT_EQ(loyalty.levelOf("french_faction"), level) << points;
        EXPECT_FLOAT_EQ(loyalty.getAdditionalCoins("french_faction"), coins) << points;
    }
}

TEST_F(Shipment, loyaltyStopsWhereABuildingIsMissing) {
    // Each part is two pieces at 50 points. The first brings 100 points and with them level 1,
    // where the missing house stops the second part from adding its own 100.
    order(2);
    ASSERT_TRUE(play(Command::SHIPMENT_COMPLETE_ORDER));
    EXPECT_EQ(loyalty.getLoyaltyPoints("french_faction"), 100)
        << "the second part found level 1, and no house";
    EXPECT_EQ(RandomManager::instance().roll, 0) << "no pirates before the traders' tutorial is done";

    put("house", 1, 1);
    EXPECT_TRUE(loyalty.canGiveLoyaltyReward("french_faction"));
    // At 300 points, level 2, the house is no longer enough and the second pier is needed as well.
    setPoints(300);
    EXPECT_FALSE(loyalty.canGiveLoyaltyReward("french_faction"));
    put("second_pier", 3, 3);
    EXPECT_TRUE(loyalty.canGiveLoyaltyReward("french_faction"));
    // 300 is exactly what level 2 needs, so not a single point can be spared.
    EXPECT_TRUE(loyalty.canSpare("french_faction", 0));
    EXPECT_FALSE(loyalty.canSpare("french_faction", 1));
}

TEST_F(Shipment, anOrderPaysWhatItShowedOrChangesNothing) {
    // Level 3, which adds 10 percent to the coins.
    setPoints(600);
    order(3);
    EXPECT_FALSE(play(Command::SHIPMENT_COMPLETE_ORDER)) << "there is enough for each part, not for both";
    EXPECT_FALSE(play(Command::SHIPMENT_DECLINE_ORDER_BY_LOYALTY)) << "not before the tutorial is done";
    EXPECT_FALSE(play(Command::SHIPMENT_ORDER_TICK)) << "it hasn't run out";
    EXPECT_EQ(barn.getItemQuantity(BREAD), 5);

    order(1);
    // Read before the order is completed, because afterwards it is gone.
    const int64_t shown = shipment.getOrder(0)->getRewardQuantity(item("coins")),
                  before = player().game_coins;
    ASSERT_TRUE(play(Command::SHIPMENT_COMPLETE_ORDER));
    // Each part pays 15 coins and a tenth more, 16.5, which becomes 16. Two parts make 32, while
    // raising the sum of 30 would have made 33.
    EXPECT_EQ(shown, 32);
    EXPECT_EQ(player().game_coins - before, shown);
    EXPECT_FALSE(play(Command::SHIPMENT_COMPLETE_ORDER)) << "it is gone";
}

TEST_F(Shipment, moreTimeIsSoldInTheLastHourAndCostsMoreEachTimeOfADay) {
    const auto prolong = [](std::string_view source) {
        return play(Command::SHIPMENT_PROLONGATE_ORDER, {{"orderID", 0}, {"source", source}});
    };
    player().premium = 30;
    // With 3597 seconds left it is still too early, with 600 it isn't.
    order(1, 3597);
    EXPECT_FALSE(prolong(ShipmentManager::SPEED_UP_BUTTON));

    order(1, 600);
    EXPECT_TRUE(prolong(ShipmentManager::SPEED_UP_BUTTON));
    EXPECT_TRUE(prolong(ShipmentManager::SPEED_UP_BUTTON));
    // The first prolongation costs 10 and the second half as much again, 15, which leaves 5 of the
    // 30. The third would cost 20.
    EXPECT_EQ(player().premium, 5);
    EXPECT_FALSE(prolong(ShipmentManager::SPEED_UP_BUTTON));
    barn.addItemToStorage(item("feather"), 1);
    EXPECT_FALSE(prolong(ShipmentManager::SPEED_UP_FOR_VIDEO_BUTTON)) << "it takes two";
    barn.addItemToStorage(item("feather"), 1);
    EXPECT_TRUE(prolong(ShipmentManager::SPEED_UP_FOR_VIDEO_BUTTON));
    EXPECT_EQ(barn.getItemQuantity(FEATHER), 0);
    // Three prolongations of a minute each on top of the 600 seconds. The refused attempts added
    // nothing.
    EXPECT_EQ(shipment.getOrder(0)->deadline(), now() + 780);

    play(Command::SHIPMENT_DAY_TICK);
    // Two were bought, so the next costs 10 and twice 5 more. The one paid with feathers didn't
    // raise the price.
    EXPECT_EQ(shipment.getOrder(0)->prolongationCost(), 20) << "the day isn't over";
    // Reaches the end of the day that the order was loaded with, and the price falls back to 10.
    tessel::Clock::instance().jump(100);
    play(Command::SHIPMENT_DAY_TICK);
    EXPECT_EQ(shipment.getOrder(0)->prolongationCost(), 10);
}

TEST_F(Shipment, anOrderOutlivesItsPier) {
    ObjectBase& pier = put("pier", 1, 1);
    order(1);
    // The boat has the ID of its order. Completing the order must get rid of it even though there
    // is no pier left to sail from.
    shipment.boatsController().addBoatToDock(0, BRIG);
    world->removeObject(pier);
    ASSERT_TRUE(play(Command::SHIPMENT_COMPLETE_ORDER));
    EXPECT_EQ(shipment.boatsController().getBoatById(0), nullptr);
}

TEST_F(Shipment, boatsMoveOneAtATimeAndThoseThatLeaveGoFirst) {
    boats.addBoatToDock(0, BRIG);
    boats.addBoatToDock(1, BRIG);
    // Handles and not pointers, because they turn empty when a boat is destroyed, and the test
    // looks at the boats after that.
    const tessel::Handle<ShipObjectBase> first = boats.getBoatById(0), second = boats.getBoatById(1);
    // The boat is still on its way in, so it counts as docking and as leaving at once: it finishes
    // the one before it starts the other.
    boats.sailAwayBoat(0);
    EXPECT_TRUE(boats.isDocking(first.get()) && boats.isSailingAway(first.get()));
    // By now the first boat has docked and is on its way out again. The second has to wait until
    // it is gone, although it was queued before the departure was asked for.
    sail(21);
    EXPECT_TRUE(first->isMoving());
    EXPECT_FALSE(second->isMoving());
    sail(20);
    EXPECT_FALSE(first);
    sail(20);
    EXPECT_FALSE(boats.isDocking(second.get()));
    // Once it no longer docks it must lie exactly at its berth.
    EXPECT_EQ(second->getPosition2D(), (Point{26, -31}));
}

TEST_F(Shipment, noBoatHoldsUpTheOthers) {
    boats.addBoatToDock(0, BRIG);
    boats.addBoatToDock(1, BRIG);
    // Both boats vanish in the middle of their work, and the queue must not go on waiting for
    // them.
    boats.destroyAllShips();
    boats.addBoatToDock(0, 300);   // no chart has it
    boats.addBoatToDock(7, BRIG);  // nor this pier
    // Bread is an item but not a ship.
    boats.addBoatToDock(1, BREAD);
    boats.addBoatToDock(2, BRIG);
    // It can move at once only if none of the entries before it was left in the queue.
    EXPECT_TRUE(boats.getBoatById(2)->isMoving());

    boats.addBoatToDock(1, BRIG);
    const tessel::Handle<ShipObjectBase> waiting = boats.getBoatById(1);
    // Boat 2 is still moving, so this one has never set out and is removed on the spot without
    // sailing.
    boats.sailAwayBoat(1);
    EXPECT_FALSE(waiting);
}

TEST_F(Shipment, theExchangePostKeepsItsLimitsThroughAnImprovementUntilMidnight) {
    // One of the two exchanges of tea a day is already used up, so a single one is left.
    load(R"(<field><post id="1" x="1" y="1" history_data='[{"i": 103, "q": 1}]'/></field>)");
    ObjectBase* post = world->objects.getById(1);
    const auto exchange = [&](int product) {
        // The command claims a quantity of 3, yet one exchange must bring one tea. The post is
        // captured by reference, so the same call works after it has been replaced.
        return play(Command::EXCHANGE_PRODUCT,
                    {{"itemID", post->objectDBID()}, {"productID", product}, {"quantity", 3}});
    };
    EXPECT_FALSE(exchange(BELL)) << "it is locked";
    EXPECT_FALSE(exchange(BREAD)) << "it isn't on offer";
    EXPECT_TRUE(exchange(TEA));
    EXPECT_EQ(barn.getItemQuantity(TEA), 1);

    const int64_t midnight = post->timerForNextTick.milliseconds();
    GameAction action;
    post->replaceSelfOrRemove(action);
    // The improvement puts another object in the place of the old one, so the pointer has to be
    // fetched again before it is used.
    post = world->objects.getFirstByItemName("better_post");
    EXPECT_EQ(post->timerForNextTick.milliseconds(), midnight);
    // Both exchanges of the day went to the old post, and the new one must remember them. The bell
    // belongs to build step 2 and has no daily limit.
    EXPECT_FALSE(exchange(TEA));
    EXPECT_TRUE(exchange(BELL));
    // The tick is called directly instead of waiting for midnight, and it gives the tea its
    // exchanges back.
    post->doTick(action);
    EXPECT_TRUE(exchange(TEA));
}

}  // namespace
}  // namespace wrenholt
