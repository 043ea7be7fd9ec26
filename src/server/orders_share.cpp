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
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/factories/factory_base.h"
#include "platform/users/game_user.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_event.h"
#include "quests/tasks/task_manager.h"
#include "server/state_writers.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Goods = std::vector<const ItemMeta*>;

Json newOrderRules() {
    return GameContext::dynamicConfig->OrderBoardConfig()["new_orders"];
}

// Of a list that has a value for each level, the last for all that follow.
int forPlayersLevel(const Json& values) {
    return values[std::min<int>(player().level, values.size()) - 1].asInt();
}

int64_t worthOf(const ItemMeta& goods) {
    const auto sale = GameShopUtils::getResourceRequirements(goods, "sell");
    const RewardItem* coins = sale.getResourceByMeta(ItemMeta::orNone(itemNamed(ResourceNames::GAME_COINS)));
    return coins ? wholePieces(coins->requiredQuantity) : 0;
}

// ---- What he can make ----

bool canSow(const ItemMeta& goods) {
    return std::ranges::any_of(GameContext::dynamicConfig->allItemsByName, [&](const auto& entry) {
        const ItemMeta& seed = *entry.second;
        return seed.shopProduct == goods.itemName && seed.isSeed() && seed.requiredLevel() <= player().level;
    });
}

// A factory needs its ingredients, an animal its feed.
bool canMakeAt(const ObjectBase& producer, const ItemMeta& goods, const Goods& atHand) {
    const auto isAtHand = [&](const ItemMeta* item) {
        return !item || !item->isProduct() || std::ranges::count(atHand, item) > 0;
    };
    const auto* factory = dynamic_cast<const FactoryBase*>(&producer);
    if (!factory) return isAtHand(itemNamed(producer.meta().feedProduct()));
    const ResourceRequirements recipe = factory->getIngredientByCraftItem(goods);
    return !recipe.firstUnlockerError() && !recipe.getLevelError() &&
           std::ranges::all_of(recipe.getNegativeRewardsArray(), isAtHand, &RewardItem::meta);
}

// Goes round until nothing more can be made of what was found so far.
Goods goodsHeCanMake() {
    std::map<int, WorldObjects::Objects> open;
    Goods found;
    for (const auto& [id, goods] : GameContext::dynamicConfig->allItemsById) {
        if (!goods->isProduct() || goods->requiredLevel() > player().level) continue;
        if (canSow(*goods))
            found.push_back(goods);
        else
            open[id] = GameContext::world->objects.getProducers(id, WorldObjects::Land::opened);
    }
    const auto add = [&](const auto& entry) {
        const ItemMeta& goods = *itemWithId(entry.first);
        const bool can = std::ranges::any_of(
            entry.second, [&](const ObjectBase* producer) { return canMakeAt(*producer, goods, found); });
        if (can) found.push_back(&goods);
        return can;
    };
    while (std::erase_if(open, add) > 0) {
    }
    std::erase_if(found, [](const ItemMeta* goods) { return worthOf(*goods) < 1; });
    return found;
}

// ---- A new order ----

Json anyOf(const Json& list) {
    return list[randomInt(0, static_cast<int>(list.size()))];
}

Json drawGoods(Goods goods, const Json& rules) {
    const int kinds = std::min<int>(randomInt(1, forPlayersLevel(rules["most_kinds"]) + 1), goods.size());
    const float worthOfEach = forPlayersLevel(rules["worth"]) * (0.7f + 0.6f * randomShare()) / kinds;
    Json items = Json::object();
    for (int line = 0; line < kinds; line++) {
        const auto drawn = goods.begin() + randomInt(0, static_cast<int>(goods.size()));
        const int64_t count = std::clamp<int64_t>(std::llround(worthOfEach / worthOf(**drawn)), 1,
                                                  std::max(forPlayersLevel(rules["most_pieces"]), 1));
        items.set(std::to_string(line), Json::object({{"i", (*drawn)->id}, {"c", count}}));
        goods.erase(drawn);
    }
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

Json drawOrder(int slot, const Goods& goods, const Json& rules) {
    return Json::object({{"id", slot},
                         {"n", ItemMeta::orNone(itemNamed(anyOf(rules["customers"]).asText())).id},
                         {"items", drawGoods(goods, rules)},
                         {"iar", drawExtras(rules["extras"])},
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
    writers.push_back(
        {"order_data",
         savedBy<OrderManager>,
         {Command::GET_USER_DATA, Command::LEVEL_UP, Command::ORDER_BOARD_TICK, Command::COMPLETE_ORDER,
          Command::SPEED_UP_DECLINED_ORDER, Command::SPEED_UP_COMPLETED_ORDER, Command::TASK_ACCEPT},
         bringOrders});
}

}  // namespace wrenholt
