/*
 * Keeps the slots of the order board in step with the server, and plays the player's commands on
 * them. Loaded data replaces the slots, sets the tick for the next wait that ends and redraws the
 * board on the estate; the tick then queues the command whose answer brings new data. A command
 * finds its slot by number, checks its state and puts any costs and rewards on the action before
 * it changes the slot. Windows share the slots through shared pointers, so an order on display
 * outlives a reload.
 */
#include "quests/orders/order_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/reward_manager.h"
#include "objects/posts/trade_post_base.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_goal.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Json;

namespace {

// A server that leaves a slot waiting beyond its time isn't asked again at once. In milliseconds.
constexpr int64_t pauseBetweenTicks = 3000;

// Called before complete(), while goods, customer and timed extras can still be read from the
// order.
void addEventsOf(const OrderDetailBase& order, GameAction& action) {
    TaskEventOrderItems goods;
    for (const OrderItemBase& item : order.itemsData())
        goods.emplace_back(item.itemID(), item.count);
    const std::string& customer = order.character().itemName;
    action.events.push_back({"order_complete", customer, 0, 1, {{"orderItems", goods}}});
    action.events.push_back(
        {order.paysTimeRewards() ? "time_order_complete" : "base_order_complete", customer});
}

}  // namespace

OrderManager::OrderManager() {
    GameEventManager::instance().onStorageItemsUpdate.add(this, &OrderManager::updateOrderBoardView);
}

// ---- What the server tells ----

void OrderManager::loadState(const GameAction& action) {
    if (const Json entries = action.xml.findElement("order_data").get<Json>("value"); entries.isObject()) {
        loadOrders(entries);
        // If a slot is still overdue after a tick, the next request comes 3000 ms from now; after
        // other answers it comes after 1 ms.
        awaitNextOrder(action.name() == Command::ORDER_BOARD_TICK ? pauseBetweenTicks : 1);
    }
    // Every answer sets the clock anew.
    for (const auto& order : orderData_)
        order->awaitRewardDeleteTime();
}

void OrderManager::saveState(XmlElement& element) const {
    element.setAttribute("value", saveOrders());
}

// The list is emptied before reset() runs, so whatever that sets off finds no half-replaced slots
// here. An absent entry leaves its slot empty, and numbers outside 1 to 12 aren't read.
void OrderManager::loadOrders(const Json& entries) {
    // A window may hold on to the old ones.
    for (const auto& order : std::exchange(orderData_, {}))
        order->reset();
    for (int slot = 1; slot <= SLOT_COUNT; slot++) {
        orderData_.push_back(OrderDetailBase::createEmpty(slot));
        if (entries[slot].exists()) orderData_.back()->loadFromJSON(entries[slot]);
    }
    updateOrderBoardView();
}

// Keys are the slot numbers as text, by which loadOrders() looks the entries up. A slot whose
// toJSON() yields nothing is left out and comes back empty.
Json OrderManager::saveOrders() const {
    Json entries = Json::object();
    for (const auto& order : orderData_)
        if (Json entry = order->toJSON(); entry.exists()) entries.set(std::to_string(order->id()), entry);
    return entries;
}

int OrderManager::activeOrdersCount() const {
    return static_cast<int>(std::ranges::count_if(orderData_, std::not_fn(&OrderDetailBase::isEmpty)));
}

void OrderManager::updateOrderData() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::ORDER_BOARD_TICK);
}

// Times of 0 or less are passed over: 0, 9000 and 5000 give 5000. The result may already lie in
// the past, which awaitNextOrder() deals with.
int64_t OrderManager::fasterTickTime() const {
    int64_t first = -1;
    for (const auto& order : orderData_)
        if (const int64_t time = order->newOrderTime(); time > 0 && (first < 0 || time < first)) first = time;
    return first;
}

// Never inside this call, as an answer is being read or a command played. New orders ask for what the home
// estate makes, so they wait until the player is there.
void OrderManager::awaitNextOrder(int64_t delayIfPassed) {
    const int64_t time = LocationManager::instance().inHomeLocation() ? fasterTickTime() : -1;
    const int64_t now = tessel::Clock::instance().utc();
    // A time still ahead is used as it stands. One that has passed is moved beyond now: with time
    // 10000, now 12000 and a delay of 3000 the tick is set to 15000. The -1 for no wait, or for a
    // player away from home, is handed on.
    fasterTickEntity_.updateTick(time < 0 || time > now ? time : now + delayIfPassed);
}

// ---- The board on the estate ----

void OrderManager::attachOrderBoard(TradePostBase& board) {
    orderBoardView_ = board;
    // Draws nothing if the orders aren't loaded yet; loadOrders() does it later, so board and
    // orders may come in either order.
    updateOrderBoardView();
}

void OrderManager::detachOrderBoard(const ObjectBase& object) {
    // A board that leaves after another has taken its place must not clear the new one.
    if (orderBoardView_.get() == &object) orderBoardView_ = nullptr;
}

void OrderManager::updateOrderBoardView() {
    if (!orderBoardView_ || orderData_.empty()) return;
    std::vector<bool> flags;
    for (const auto& order : orderData_)
        flags.push_back(order->isReady());
    orderBoardView_->initOrdersDisplay(std::move(flags));
}

void OrderManager::completeOrderTriggers() {
    if (orderBoardView_) BuffManager::instance().tryOrderCompleteTrigger(orderBoardView_->objectDBID());
}

// ---- Settings ----

Json OrderManager::setting(std::string_view key) {
    return GameContext::dynamicConfig->OrderBoardConfig()[key];
}

// The factors multiply: a buff of 1.5, a union effect of 1 and a setting of 2 give 3. Experience
// has no union factor.
float OrderManager::coinMult() const {
    return BuffManager::instance().coinsBuffMultiplier() *
           UnionManager::instance().unionBuff("coins_union_buff").currentLevelAsFloatEffect() *
           getOrderCoinsMult();
}

float OrderManager::expMult() const {
    return BuffManager::instance().expBuffMultiplier() * getOrderExpMult();
}

int OrderManager::speedUpDeclinedOrderForVideoItemId() const {
    return ItemMeta::orNone(itemNamed(setting("speed_up_declined_order_for_video_item").asText())).id;
}

int OrderManager::speedUpCompletedOrderForVideoItemId() const {
    return ItemMeta::orNone(itemNamed(setting("speed_up_completed_order_for_video_item").asText())).id;
}

int OrderManager::speedUpDeclinedOrderForVideoCost() const {
    return setting("speed_up_declined_order_for_video_cost").asInt();
}

int OrderManager::speedUpCompletedOrderForVideoCost() const {
    return setting("speed_up_completed_order_for_video_cost").asInt();
}

bool OrderManager::isVideoEnable() const {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(
        GameContext::dynamicConfig->OrderBoardConfig(), "video_enable");
}

// The item must be known, and at least one must be held even at a cost of 0; a cost of 3 needs
// three.
static bool canPayForSpeedUp(int itemId, int cost) {
    return itemWithId(itemId) && StorageManager::instance().isEnoughItem(itemId, std::max(cost, 1));
}

// A slot that isn't completed is priced as a declined one, even if it is active, so ask only for
// slots that wait.
bool OrderManager::canSpeedUp(const OrderDetailBase& order) const {
    return order.isCompleted()
               ? canPayForSpeedUp(speedUpCompletedOrderForVideoItemId(), speedUpCompletedOrderForVideoCost())
               : canPayForSpeedUp(speedUpDeclinedOrderForVideoItemId(), speedUpDeclinedOrderForVideoCost());
}

// ---- Commands ----

OrderDetailBase* OrderManager::orderOf(const GameAction& action) const {
    // A missing number becomes 0, which finds no slot. Number 12 is index 11; before the first
    // load every number gives null.
    const int slot = action.urlVars.get("orderNumber", 0);
    return slot >= 1 && slot <= std::ssize(orderData_) ? orderData_[slot - 1].get() : nullptr;
}

void OrderManager::refuse(GameAction& action) const {
    action.skip();
    if (orderBoardView_) orderBoardView_->popup(localized("nothing_to_do"), 0xFF0000);
}

// The factors are set on both sides, so the server never pays by those that it was told.
void OrderManager::payForGoods(const OrderDetailBase& order, GameAction& action) const {
    const RewardManager& rewards = RewardManager::instance();
    action.urlVars.set("coinsMult", coinMult());
    action.urlVars.set("expMult", expMult());
    for (const OrderItemBase& item : order.itemsData()) {
        // These two are overwritten for each kind of goods, so both drops have to be processed
        // before the next round.
        action.urlVars.set("quantity", item.count);
        action.urlVars.set("className", item.itemMeta->itemName);
        const Json drop = item.itemMeta->objectStates[0]["drop"];
        rewards.processActionRewards(item.itemMeta, drop, "sell", action);
        rewards.processActionRewards(nullptr, drop, "sell_reward", action);
    }
    action.urlVars.set("quantity", 1);
}

void OrderManager::processLocalCompleteOrder(GameAction& action) {
    OrderDetailBase* order = orderOf(action);
    // Goods may have been used up between the tap and the command, so readiness is checked again
    // here.
    if (!order || !order->isReady()) return refuse(action);
    payForGoods(*order, action);
    std::ranges::copy(order->additionalRewards(), std::back_inserter(action.rewards));
    if (order->paysTimeRewards())
        std::ranges::copy(*order->additionalTimeRewards(), std::back_inserter(action.rewards));
    RewardManager::instance().checkCosts(action);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    addEventsOf(*order, action);
    if (GameContext::sound) GameContext::sound->playSound(Sounds::coinsTradePostCollect);

    // Milliseconds become seconds again: a setting of 600 is 600000 in getCompletedTime() and 600
    // here. awaitNextOrder() has to follow, as it looks for the wait that begins now.
    order->complete(getCompletedTime() / 1000);
    if (orderBoardView_) completeOrderTriggers();
    awaitNextOrder();
    updateOrderBoardView();
}

void OrderManager::processLocalDeclinedOrder(GameAction& action) {
    OrderDetailBase* order = orderOf(action);
    if (!order || !order->isActive()) return refuse(action);
    order->decline(getDeclinedTime() / 1000);
    awaitNextOrder();
    updateOrderBoardView();
}

// The price goes on the action as a negative reward: a cost of 2 becomes -2. Without enough items
// the action is skipped before the slot is touched.
void OrderManager::speedUp(OrderDetailBase& order, int itemId, int cost, GameAction& action) {
    if (!canPayForSpeedUp(itemId, cost)) return action.skip();
    action.rewards.push_back({.meta = itemWithId(itemId), .requiredQuantity = -static_cast<double>(cost)});
    order.makeEmpty();
}

void OrderManager::processLocalSpeedUpOrder(GameAction& action) {
    OrderDetailBase* order = orderOf(action);
    if (!order || !order->isDeclined()) return refuse(action);
    speedUp(*order, speedUpDeclinedOrderForVideoItemId(), speedUpDeclinedOrderForVideoCost(), action);
}

void OrderManager::processLocalSpeedUpCompletedOrder(GameAction& action) {
    OrderDetailBase* order = orderOf(action);
    if (!order || !order->isCompleted()) return refuse(action);
    speedUp(*order, speedUpCompletedOrderForVideoItemId(), speedUpCompletedOrderForVideoCost(), action);
}

void OrderManager::processLocalRemoveAdditionalReward(GameAction& action) {
    OrderDetailBase* order = orderOf(action);
    // Skipped without the popup that refuse() shows. The moment of rewardDeleteTime() itself
    // already counts as over.
    if (!order || !order->isActive() || !order->additionalTimeRewards() ||
        TimeManager::instance().gameTime() < order->rewardDeleteTime())
        return action.skip();
    order->removeTimeRewards();
    updateOrderBoardView();
}

}  // namespace wrenholt
