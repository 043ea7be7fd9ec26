// One of the board's twelve slots. It is empty, holds an order, or waits for the next one. The server tells:
//
//     {"id": 3, "n": 190101,                          the slot, and who orders
//      "items": {"0": {"i": 70000, "c": 4}},          goods by their ids, so many of each
//      "iar": {"12": {"c": 1}},                       extras by their ids
//      "iatr": {"13": {"c": 5, "t": 1800000000}},     and those that are paid only until this second
//      "time_to_refresh": 1800000060,                 it waits until then,
//      "is_completed": true}                          after a delivery
//
// Its times are kept as the server's seconds, so both sides meet the same deadlines.
#pragma once

#include <optional>

#include "core/time/entity_tick.h"
#include "economy/rewards/resource_error.h"
#include "quests/orders/order_item_base.h"

namespace wrenholt {

class OrderDetailBase : public GameItemIconBaseDataEntity {
public:
    enum Status { READY, DECLINED, IS_EMPTY };
    static constexpr std::string_view INFO_ADDITIONAL_REWARD_ATTR = "iar";
    static constexpr std::string_view INFO_ADDITIONAL_TIME_REWARD_ATTR = "iatr";

    explicit OrderDetailBase(int id);
    static std::shared_ptr<OrderDetailBase> createEmpty(int id);

    // An order of goods that nobody defined is logged, and leaves the slot empty.
    void loadFromJSON(const tessel::Json& entry);
    // Missing for a slot that neither holds an order nor waits.
    tessel::Json toJSON() const;

    // ---- What it is ----
    int id() const { return orderID_; }
    Status orderStatus() const { return orderStatus_; }
    bool isEmpty() const { return !isDeclined() && (orderStatus_ == IS_EMPTY || orderItems_.empty()); }
    // It waits: after a delivery, too.
    bool isDeclined() const { return refreshTime_ != -1; }
    bool isCompleted() const { return isCompleted_; }
    // It can be delivered or declined.
    bool isActive() const { return !isEmpty() && !isDeclined(); }
    // The barn has all that it asks for.
    bool isReady() const;
    // Nobody's while it waits.
    const ItemMeta& character() const;

    int64_t refreshTime() const { return refreshTime_; }  // the server's second; -1 unless it waits
    int64_t newOrderTime() const;                         // the same on the client's clock
    int64_t secondsToRefresh() const;

    // ---- What it asks for ----
    const std::vector<OrderItemBase>& itemsData() const { return orderItems_; }
    int getOrderItemID(int index) const { return orderItems_.at(index).itemID(); }
    int getOrderRequiredQuantity(int index) const { return orderItems_.at(index).count; }
    // -1 if it isn't among them.
    int getItemIndex(const OrderItemBase& item) const;
    // The first of all if none is missing; null without any.
    const OrderItemBase* firstNotReadyItem() const;
    // What is missing.
    std::vector<ResourceError> requirements() const;

    // ---- What it pays ----
    // Without the timed extras.
    std::vector<OrderRewardsInfo> rewards() const;
    std::vector<OrderRewardsInfo> getRewardsFromSection(std::string_view section) const;
    float sellCoinsInfo() const;
    float sellExpInfo() const;
    const std::vector<RewardItem>& additionalRewards() const { return additionalRewards_; }
    // Nothing once they have been removed.
    const std::optional<std::vector<RewardItem>>& additionalTimeRewards() const {
        return additionalTimeRewards_;
    }
    std::vector<OrderRewardsInfo> timeRewardsInfo() const;
    int64_t rewardDeleteTime() const { return rewardDeleteTime_; }  // the server's second, or -1
    // How long the timed extras are still offered; 0 without any.
    int64_t timeRewardsSecondsLeft() const;
    bool paysTimeRewards() const;

    // ---- What commands do to it. Waits are in seconds ----
    void decline(int64_t wait);
    void complete(int64_t wait);
    OrderDetailBase& makeEmpty();
    void removeTimeRewards();

    // Has the timed extras removed when their time is over.
    void awaitRewardDeleteTime();
    void reset() { tickerAdditionalReward_.reset(); }

private:
    bool readItems(const tessel::Json& items);
    void readTimeRewards(const tessel::Json& extras);
    void waitFor(int64_t seconds);
    void onTick();
    // By their items, in the order in which these come first.
    tessel::OrderedMap<int, double> sumsOf(std::string_view section) const;

    int orderID_;
    Status orderStatus_ = READY;
    const ItemMeta* character_ = nullptr;
    std::vector<OrderItemBase> orderItems_;
    // A slot that is told without goods isn't shown, so one that waits is told with the last that it had.
    std::vector<OrderItemBase> deliveredItems_;
    int64_t refreshTime_ = -1;
    bool isCompleted_ = false;

    std::vector<RewardItem> additionalRewards_;
    std::optional<std::vector<RewardItem>> additionalTimeRewards_{std::in_place};
    int64_t rewardDeleteTime_ = -1;
    EntityTick tickerAdditionalReward_;
};

}  // namespace wrenholt
