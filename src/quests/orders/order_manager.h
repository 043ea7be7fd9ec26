// The order board: twelve slots in which the island's people ask for goods from the barn. An order pays what
// the drops "sell" and "sell_reward" of its goods give, and its extras:
//
//     "product_bread": {"objectStates": [{"drop": {
//         "sell": [{"items": [{"product_bread": {"min_quantity": -1}}, {"coins": {"min_quantity": 14}}]}],
//         "sell_reward": [{"items": [{"exp": {"min_quantity": 2}}]}]}}]}
//
// A slot that was delivered or declined waits, and only the server fills it again. The settings stand in
// "order_board_config".
#pragma once

#include "core/startup/singleton.h"
#include "quests/orders/order_detail_base.h"

namespace wrenholt {

class ObjectBase;
class TradePostBase;
class XmlElement;

class OrderManager : public Singleton<OrderManager>, public tessel::Trackable {
public:
    static constexpr int SLOT_COUNT = 12;
    using Orders = std::vector<std::shared_ptr<OrderDetailBase>>;

    OrderManager();

    // Reads "order_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    // Makes all slots anew, from entries by their numbers.
    void loadOrders(const tessel::Json& entries);
    tessel::Json saveOrders() const;

    // Slot n stands at n - 1; there are none before the first load.
    const Orders& ordersData() const { return orderData_; }
    int activeOrdersCount() const;  // without those that have been delivered
    // Asks the server for the orders that are due.
    void updateOrderData();
    // When the first wait ends, on the client's clock; -1 if no slot waits.
    int64_t fasterTickTime() const;
    bool isTickTimeUndefined() const { return fasterTickTime() == -1; }

    // ---- The board on the estate ----
    void attachOrderBoard(TradePostBase& board);
    void detachOrderBoard(const ObjectBase& object);
    void updateOrderBoardView();
    void completeOrderTriggers();

    // ---- Settings ----
    float coinMult() const;
    float expMult() const;
    float getOrderCoinsMult() const { return setting("order_coins_mult").orElse(1).asFloat(); }
    float getOrderExpMult() const { return setting("order_exp_mult").orElse(1).asFloat(); }
    // In milliseconds
    int64_t getDeclinedTime() const { return setting("declined_time").asLong() * 1000; }
    int64_t getCompletedTime() const { return setting("completed_time").asLong() * 1000; }
    int speedUpDeclinedOrderForVideoItemId() const;
    int speedUpCompletedOrderForVideoItemId() const;
    int speedUpDeclinedOrderForVideoCost() const;
    int speedUpCompletedOrderForVideoCost() const;
    bool isVideoEnable() const;
    // Whether the player has what ends this slot's wait.
    bool canSpeedUp(const OrderDetailBase& order) const;

    // ---- Commands. "orderNumber" names the slot ----
    void processLocalCompleteOrder(GameAction& action);
    void processLocalDeclinedOrder(GameAction& action);
    void processLocalSpeedUpOrder(GameAction& action);
    void processLocalSpeedUpCompletedOrder(GameAction& action);
    void processLocalRemoveAdditionalReward(GameAction& action);
    void processLocalTick(GameAction&) {}  // the answer brings the board

private:
    static tessel::Json setting(std::string_view key);
    OrderDetailBase* orderOf(const GameAction& action) const;
    void refuse(GameAction& action) const;
    void payForGoods(const OrderDetailBase& order, GameAction& action) const;
    void speedUp(OrderDetailBase& order, int itemId, int cost, GameAction& action);
    void awaitNextOrder(int64_t delayIfPassed = 1);

    Orders orderData_;
    tessel::Handle<TradePostBase> orderBoardView_;
    EntityTick fasterTickEntity_{[this] { updateOrderData(); }, "OrderManager_fasterTick"};
};

}  // namespace wrenholt
