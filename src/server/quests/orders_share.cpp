// The server brings the orders. They ask only for goods that the player can make at his level with what
// stands on his estate, and grow with that level. "order_board_config" has the numbers under "new_orders".
// One that a running task asks for comes before all others.
//
// Slots are filled only by commands that wait for their answer, so the client never misses an order.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_event.h"
#include "quests/tasks/task_manager.h"
#include "server/quests/order_goods.h"
#include "server/state_writers.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

Json newOrderRules() {
    return GameContext::dynamicConfig->OrderBoardConfig()["new_orders"];
}

// ---- A new order ----

Json drawItems(const Goods& goods, const Json& rules) {
    const int kinds = randomInt(1, forPlayersLevel(rules["most_kinds"]) + 1);
    Json items = Json::object();
    for (const auto& [item, count] :
         drawGoods(goods, kinds, forPlayersLevel(rules["worth"]), forPlayersLevel(rules["most_pieces"])))
        items.set(std::to_string(items.size()), Json::object({{"i", item->id}, {"c", count}}));
    return items;
}

// Mostly none.
Json drawExtras(const Json& rules) {
    Json extras = Json::object();
    if (player().level < rules["level"].asInt() || randomInt(0, 100) >= rules["percent"].asInt())
        return extras;
    for (const auto& [name, count] : anyOf(rules["one_of"]).members()) {
        Json& extra = extras.child(std::to_string(ItemMeta::orNone(itemNamed(name)).id));
        extra.set("c", count);
        if (rules.has("seconds"))
            extra.set("t", TimeManager::instance().gameTime() + rules["seconds"].asLong());
    }
    return extras;
}

// After the story the orders are what a player lives on: they bring experience by what the goods are worth.
Json withPractice(Json extras, const Json& items, const Json& rules) {
    if (!rules.has("practice_percent")) return extras;
    int64_t worth = 0;
    for (const Json& line : items)
        worth += worthOf(ItemMeta::orNone(itemWithId(line["i"].asInt()))) * line["c"].asLong();
    const int64_t practice = worth * forPlayersLevel(rules["practice_percent"]) / 100;
    if (practice > 0)
        extras.child(std::to_string(ItemMeta::orNone(itemNamed(ResourceNames::EXPERIENCE)).id))
            .set("c", practice);
    return extras;
}

Json drawOrder(int slot, const Goods& goods, const Json& rules) {
    const int customer = ItemMeta::orNone(itemNamed(anyOf(rules["customers"]).asText())).id;
    const Json items = drawItems(goods, rules);
    return Json::object({{"id", slot},
                         {"n", customer},
                         {"items", items},
                         {"iar", withPractice(drawExtras(rules["extras"]), items, rules)},
                         {"iatr", drawExtras(rules["timed_extras"])}});
}

bool hasWaitedEnough(const Json& entry) {
    const Json due = entry["time_to_refresh"];
    return due.exists() && due.asLong() <= TimeManager::instance().gameTime();
}

// ---- The orders that tasks ask for ----

bool isOnTheBoard(const TaskGoal& goal) {
    return std::ranges::any_of(OrderManager::instance().ordersData(), [&](const auto& order) {
        TaskEventOrderItems goods;
        for (const OrderItemBase& item : order->itemsData())
            goods.emplace_back(item.itemID(), item.count);
        return order->isActive() &&
               goal.countsEvent(
                   {"order_complete", order->character().itemName, 0, 1, {{"orderItems", goods}}});
    });
}

// It takes the first slot that is free, even one that his level hasn't opened yet.
void bringOrderFor(const TaskGoal& goal) {
    Json items = Json::object();
    for (const auto& [name, count] : goal.orderItems)
        items.set(name, Json::object({{"i", ItemMeta::orNone(itemNamed(name)).id}, {"c", count}}));
    const ItemMeta* customer =
        goal.itemMeta ? goal.itemMeta : itemNamed(anyOf(newOrderRules()["customers"]).asText());

    OrderManager& board = OrderManager::instance();
    Json entries = board.saveOrders();
    for (int slot = 1; slot <= OrderManager::SLOT_COUNT; slot++) {
        if (entries[slot].exists() && !hasWaitedEnough(entries[slot])) continue;
        entries.set(std::to_string(slot),
                    Json::object({{"n", ItemMeta::orNone(customer).id}, {"items", items}}));
        return board.loadOrders(entries);
    }
}

void bringOrdersOfTasks() {
    for (const auto& [id, task] : TaskManager::instance().activeTasks()) {
        if (!task->isActiveTask()) continue;
        for (const TaskGoal& goal : task->goalsTaskData()) {
            const bool asksForOne = goal.action == "order_complete" && !goal.orderItems.empty();
            if (asksForOne && !task->isReadyGoal(goal.index) && !isOnTheBoard(goal)) bringOrderFor(goal);
        }
    }
}

// ---- Filling the board ----

void bringOrders(GameAction& action) {
    OrderManager& board = OrderManager::instance();
    // A delivery may come in a batch, of which the client hears nothing. At a login he asks by himself for
    // what is due, unless nothing would ever be.
    if (action.name() == Command::COMPLETE_ORDER) return;
    // What he can make is seen only on the field of his home estate.
    if (!LocationManager::instance().inHomeLocation()) return;
    if (action.name() == Command::GET_USER_DATA && !board.saveOrders().empty()) return;
    if (action.name() == Command::TASK_ACCEPT && !action.needServerSyncRequest()) return;

    bringOrdersOfTasks();
    const Json rules = newOrderRules();
    const Goods goods = rules.exists() ? goodsHeCanMake() : Goods();
    if (goods.empty()) return;
    Json entries = board.saveOrders();
    for (int slot = 1; slot <= OrderManager::SLOT_COUNT; slot++) {
        const bool isFree =
            entries[slot].exists() ? hasWaitedEnough(entries[slot]) : slot <= forPlayersLevel(rules["slots"]);
        if (isFree) entries.set(std::to_string(slot), drawOrder(slot, goods, rules));
    }
    board.loadOrders(entries);
}

}  // namespace

void addOrdersShare(StateWriters& writers) {
    writers.push_back({"order_data",
                       savedBy<OrderManager>,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::LEVEL_UP,
                        Command::ORDER_BOARD_TICK, Command::COMPLETE_ORDER, Command::SPEED_UP_DECLINED_ORDER,
                        Command::SPEED_UP_COMPLETED_ORDER, Command::TASK_ACCEPT},
                       bringOrders});
}

}  // namespace wrenholt
