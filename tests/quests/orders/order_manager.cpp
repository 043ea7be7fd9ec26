/*
 * Loads orders into the board, plays the order commands on them and checks payment, refusals,
 * waiting times and the choice of goods for new orders. A small set of items with round prices is
 * defined in place of the game's own, so that each expected sum can be worked out by hand. No
 * server runs here: a command that would not be sent counts as refused, and the state writers are
 * called directly when new orders are wanted. Time passes only as far as a test jumps the clock,
 * apart from the moment the test itself takes.
 */
#include "quests/orders/order_manager.h"

#include "core/commands/game_actions.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "quests/tasks/task_goal.h"
#include "server/state_writers.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ElementsAre;
using testing::Pair;

// These must agree with the IDs in the item definitions below.
constexpr int COINS = 10, GOLD = 11, EXP = 12, GRAIN = 101, EGG = 102, FEATHER = 103, CAKE = 104;

struct Orders : WorldTest {
    Orders() {
        Json items = Json::parse(R"({
            "coins": {"id": 10, "itemType": "reward"}, "gold": {"id": 11, "itemType": "reward"},
            "exp": {"id": 12, "itemType": "reward"},
            "grain": {"id": 101}, "egg": {"id": 102}, "feather": {"id": 103},
            "cake": {"id": 104, "requiredLevel": 3, "objectStates": [{"drop": {
                "craft_oven": [{"items": [{"egg": {"min_quantity": -1}}]}],
                "collect_oven": [{"items": [{"cake": {}}]}]}}]},
            "seed": {"id": 105, "isSeed": true, "shopProduct": "grain"},
            "hen": {"id": 106, "superClass": "object_base", "shopProduct": "egg", "feedProduct": "grain"},
            "oven": {"id": 107, "superClass": "factory_base", "canProduce": true, "craftItems": ["cake"]},
            "baker": {"id": 108}, "unknown_character": {"id": 109}})");
        // The key of each definition also becomes its itemName, so the names are written only
        // once.
        for (const auto& [name, item] : items.members())
            items.child(name).set("itemName", name);
        for (const auto& [name, worth] : {std::pair{"grain", 3}, {"egg", 14}, {"feather", 0}, {"cake", 40}}) {
            Json& goods = items.child(name);
            // Taken out first because the array is replaced as a whole below. That way the cake
            // keeps its recipe beside its new selling price.
            Json drop = goods["objectStates"][0]["drop"];
            // A sale takes one piece and gives its worth in coins, and the reward added after it
            // is one point of experience for a piece. The doubled braces are single ones once fmt
            // is done.
            drop.set(
                "sell",
                Json::parse(fmt::format(
                    R"([{{"items": [{{"{}": {{"min_quantity": -1}}}}, {{"coins": {{"min_quantity": {}}}}}]}}])",
                    name, worth)));
            drop.set("sell_reward", Json::parse(R"([{"items": [{"exp": {}}]}])"));
            goods.set("objectStates", Json::array({Json::object({{"drop", drop}})}));
            goods.set("itemType", "inventory");
            goods.set("isProduct", true);
            goods.set("pseudoItem", true);
        }
        // An order pays 1.5 times the worth of its goods and twice their experience. A slot waits
        // 300 seconds after a refusal and 60 after a completed order.
        const Json settings = Json::parse(R"({"order_board_config": {
            "declined_time": 300, "completed_time": 60, "order_coins_mult": 1.5, "order_exp_mult": 2,
            "speed_up_declined_order_for_video_item": "feather", "speed_up_declined_order_for_video_cost": 3,
            "speed_up_completed_order_for_video_item": "feather", "speed_up_completed_order_for_video_cost": 1,
            "new_orders": {"customers": ["baker"], "slots": [12], "most_kinds": [3], "most_pieces": [9], "worth": [60]}}})");
        DynamicConfig::instance().setClientConfig(
            ClientConfig(Json::object({{"items_by_name", items},
                                       {"tasks_by_id", Json::object()},
                                       {"optimized_task_tags", Json::object()},
                                       {"game_settings", settings}})));
        player.level = 1;
        // Starting from nothing, the balances after an order are exactly what it paid.
        player.game_coins = player.premium = 0;
        player.setExp(0);
        barn.addItemToStorage(item("grain"), 5);
        barn.addItemToStorage(item("egg"), 1);
    }

    // Slot 1 asks for 4 grains and an egg.
    void loadOrder(const std::string& more = "") {
        // The extra text lands inside the order's own braces, so it has to begin with a comma.
        board.loadOrders(Json::parse(
            R"({"1": {"id": 1, "n": 108, "items": {"a": {"i": 101, "c": 4}, "b": {"i": 102, "c": 1}})" +
            more + "}}"));
    }
    // Two gold that are paid until the given number of seconds from now. The order stores the end
    // as an absolute game time.
    std::string timedGold(int64_t seconds) const {
        return fmt::format(R"(, "iatr": {{"11": {{"c": 2, "t": {}}}}})", now() + seconds);
    }
    // Whether the server hears of it.
    bool play(std::string_view command, URLVariables variables = {{"orderNumber", 1}}) {
        // The action is kept so that a test can look at its events and at the variables it ended
        // up with. A refused command still plays without failing and only skips its request.
        last = GameActions::instance().getAction(command);
        last->urlVars = last->heard(variables);
        EXPECT_TRUE(last->play()) << command;
        return !last->shouldSkipRequest();
    }
    bool wasTold(std::string_view event) const {
        return std::ranges::count(last->events, event, &TaskEvent::eventName) > 0;
    }
    // Plays the tick and then runs the deciders that answer it, which is the part the server would
    // do.
    void askServer() {
        play(Command::ORDER_BOARD_TICK);
        for (const StateWriter& writer : stateWriters())
            if (writer.decide && writer.answers(last->name())) writer.decide(*last);
    }
    // Starts from an empty board ten times, because a single round may leave out goods that are
    // allowed. The set is sorted by ID, and the expected lists must follow that order.
    std::set<int> goodsOfManyOrders() {
        std::set<int> goods;
        for (int round = 0; round < 10; round++) {
            board.loadOrders(Json::object());
            askServer();
            for (const auto& order : board.ordersData())
                for (const OrderItemBase& line : order->itemsData())
                    goods.insert(line.itemID());
        }
        return goods;
    }

    // Slots are counted from 1 and the vector from 0. A number outside the board throws.
    const OrderDetailBase& slot(int number = 1) const { return *board.ordersData().at(number - 1); }
    static int64_t now() { return TimeManager::instance().gameTime(); }
    static void pass(double seconds) { tessel::Clock::instance().jump(seconds); }

    // These are set before the constructor's body runs, which already fills the barn through them.
    GameUser& player = *UserManager::instance().player();
    StorageManager& barn = StorageManager::instance();
    OrderManager& board = OrderManager::instance();
    std::shared_ptr<GameAction> last;
};

TEST_F(Orders, payWhatTheyShowAndNotWhatTheCommandClaims) {
    loadOrder(R"(, "iar": {"11": {"c": 1}})");
    std::vector<std::pair<int, int64_t>> shown;
    for (const OrderRewardsInfo& line : slot().rewards())
        shown.emplace_back(line.itemID(), line.quantity);
    // Four grains at 3 and an egg at 14 are worth 26, and 1.5 times that is 39 coins. Five pieces
    // at one point each, doubled, give 10 experience.
    EXPECT_THAT(shown, ElementsAre(Pair(GOLD, 1), Pair(EXP, 10), Pair(COINS, 39)));

    // The command claims a multiplier of 100 and a quantity of 0. Both must be overwritten with
    // the true values, as the checks on urlVars show.
    ASSERT_TRUE(play(Command::COMPLETE_ORDER, {{"orderNumber", 1}, {"coinsMult", 100}, {"quantity", 0}}));
    EXPECT_EQ(player.game_coins, 39);
    EXPECT_EQ(player.exp(), 10);
    EXPECT_EQ(player.premium, 1);
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 1);
    EXPECT_EQ(barn.getItemQuantity(EGG), 0);
    EXPECT_EQ(last->urlVars["coinsMult"], "1.5");
    // The name and quantity belong to the egg, the second of the order's two lines.
    EXPECT_EQ(last->urlVars["className"], "egg");
    EXPECT_EQ(last->urlVars["quantity"], "1");
    const auto event = std::ranges::find(last->events, "order_complete", &TaskEvent::eventName);
    EXPECT_EQ(event->itemName, "baker");
    EXPECT_THAT(event->prms.get<TaskEventOrderItems>("orderItems"),
                ElementsAre(Pair(GRAIN, 4), Pair(EGG, 1)));
    EXPECT_TRUE(wasTold("base_order_complete"));
    EXPECT_EQ(slot().secondsToRefresh(), 60);
}

TEST_F(Orders, refuseWhatDoesNotFitTheSlot) {
    loadOrder();
    // 0 lies before the first slot, 2 is an empty one and 13 lies beyond the twelve.
    for (const int number : {0, 2, 13})
        EXPECT_FALSE(play(Command::COMPLETE_ORDER, {{"orderNumber", number}})) << number;
    // Five feathers cover either speed-up, so the refusals that follow come from the state of the
    // slot and not from the price.
    barn.addItemToStorage(item("feather"), 5);
    EXPECT_FALSE(play(Command::SPEED_UP_DECLINED_ORDER));
    ASSERT_TRUE(play(Command::DECLINE_ORDER));
    for (const auto command :
         {Command::DECLINE_ORDER, Command::COMPLETE_ORDER, Command::SPEED_UP_COMPLETED_ORDER})
        EXPECT_FALSE(play(command)) << command;

    // Six grains are wanted and five are there. The refusal must leave all five in the barn.
    board.loadOrders(Json::parse(R"({"1": {"items": {"a": {"i": 101, "c": 6}}}})"));
    EXPECT_FALSE(play(Command::COMPLETE_ORDER));
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 5);
}

TEST_F(Orders, takeTheWholePriceOfASpeedUp) {
    loadOrder();
    // Two feathers are one short of the 3 for a declined order but enough for the 1 for a
    // completed one. That one remains at the end shows that the refused attempt took nothing.
    barn.addItemToStorage(item("feather"), 2);
    play(Command::DECLINE_ORDER);
    EXPECT_FALSE(play(Command::SPEED_UP_DECLINED_ORDER));

    // Loaded again because the slot was declined and an order in that state can't be completed.
    loadOrder();
    play(Command::COMPLETE_ORDER);
    EXPECT_TRUE(play(Command::SPEED_UP_COMPLETED_ORDER));
    EXPECT_EQ(barn.getItemQuantity(FEATHER), 1);
    EXPECT_FALSE(slot().isDeclined());
}

TEST_F(Orders, payTimedExtrasOnlyInTime) {
    loadOrder(timedGold(600));
    // One second before the end the extra can't be removed yet and is still paid.
    pass(599);
    EXPECT_FALSE(play(Command::REMOVE_ADDITIONAL_REWARD));
    play(Command::COMPLETE_ORDER);
    EXPECT_TRUE(wasTold("time_order_complete"));
    EXPECT_EQ(player.premium, 2);

    // Replaces what the first order took, so that the second can't fail for want of goods.
    barn.addItemToStorage(item("grain"), 4);
    barn.addItemToStorage(item("egg"), 1);
    loadOrder(timedGold(10));
    // The end itself is already too late: at exactly ten seconds the order pays without the gold.
    pass(10);
    play(Command::COMPLETE_ORDER);  // nobody has removed them
    EXPECT_TRUE(wasTold("base_order_complete"));
    EXPECT_EQ(player.premium, 2);
}

TEST_F(Orders, skipGoodsThatNobodyDefinedAndKeepTheRest) {
    // Order 1 holds undefined goods and is dropped whole, entry 2 isn't an order and 13 has no
    // slot. Order 3 has only an unknown customer and an unknown extra, and it stays.
    board.loadOrders(
        Json::parse(R"({"1": {"items": {"a": {"i": 101, "c": 1}, "b": {"i": 999, "c": 1}}}, "2": 7,
        "3": {"n": 999, "items": {"a": {"i": 101, "c": 1}}, "iar": {"999": {"c": 1}}}, "13": {}})"));
    EXPECT_EQ(board.ordersData().size(), 12);
    EXPECT_EQ(board.activeOrdersCount(), 1);
    EXPECT_EQ(slot(3).character().itemName, "unknown_character");
    EXPECT_TRUE(play(Command::COMPLETE_ORDER, {{"orderNumber", 3}}));
}

TEST_F(Orders, comeAgainWhenTheWaitIsOverAndNoSooner) {
    loadOrder();
    play(Command::COMPLETE_ORDER);
    const Json saved = board.saveOrders();
    // Loading what was saved and saving again must give the same, or a waiting slot would change
    // with each reload.
    board.loadOrders(saved);
    EXPECT_EQ(board.saveOrders(), saved);
    EXPECT_FALSE(slot().isEmpty()) << "a slot that waits must be seen";

    // After 59 of the 60 seconds even the server's answer must leave the slot alone. One more
    // second fills it.
    pass(59);
    askServer();
    EXPECT_TRUE(slot().isDeclined());
    pass(1);
    askServer();
    EXPECT_TRUE(slot().isActive());
    // With no slot waiting there is nothing to set the next tick for.
    EXPECT_TRUE(board.isTickTimeUndefined());
}

TEST_F(Orders, askOnlyForWhatThePlayerCanMake) {
    // Level 3 is just what the cake requires, and at level 2 further down it drops out again.
    player.level = 3;
    put("oven", 1, 1);
    EXPECT_THAT(goodsOfManyOrders(), ElementsAre(GRAIN)) << "no cake without eggs";
    // The hen yields eggs, and the oven needs an egg for a cake, so this one object makes both
    // available. Feathers never appear, since nothing here produces them.
    put("hen", 3, 3);
    EXPECT_THAT(goodsOfManyOrders(), ElementsAre(GRAIN, EGG, CAKE));
    player.level = 2;
    EXPECT_THAT(goodsOfManyOrders(), ElementsAre(GRAIN, EGG));
}

}  // namespace
}  // namespace wrenholt
