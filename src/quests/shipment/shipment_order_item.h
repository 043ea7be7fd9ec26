// What the trader at one pier asks for, what he pays, and how long he waits. The server writes it so:
//
//     {"id": 0, "tp": 1, "mi": 190201, "t": 1812540000, "is": [{"oid": 70059, "oiq": 4}],
//      "ara": {"energy": 5}}
//
// What goods bring stands in their own drop "shipment_sell", all else in the entry of "base_order_types" that
// "tp" names. Every answer that tells of orders replaces them all, so keep the id.
#pragma once

#include <optional>

#include "core/commands/queued_action_object.h"
#include "core/time/entity_tick.h"
#include "economy/rewards/resource_error.h"
#include "quests/shipment/shipment_reward_data.h"

namespace wrenholt {

// One kind of the goods that are ordered.
struct ShipmentOrderPartItem : GameItemIconBaseDataEntity {
    static constexpr std::string_view INFO_ORDER_ITEM_ID_ATTR = "oid", INFO_ORDER_ITEM_QUANTITY_ATTR = "oiq",
                                      INFO_ORDER_ITEM_FRIEND_ATTR = "fha";

    int requiredQuantity = 0;
    bool friendHelped = false;

    void loadObjectInfo(const tessel::Json& info);
    tessel::Json toJSON() const;

    int64_t barnCount() const;
    bool isEnoughAtBarn() const { return barnCount() >= requiredQuantity; }
    int loyaltyPoints() const { return itemMeta->shipmentCustomerPoints() * requiredQuantity; }
    // For all pieces, before any bonus.
    ShipmentRewardData::Lines pay() const;
};
using ShipmentOrderData = ShipmentOrderPartItem;

class ShipmentOrderItem : public IQueuedActionObject, public tessel::Trackable {
public:
    static constexpr std::string_view INFO_TYPE_ATTR = "tp", INFO_OBJECT_ID_ATTR = "id",
                                      INFO_META_ID_ATTR = "mi", INFO_ITEMS_ATTR = "is",
                                      INFO_ADDITIONAL_REWARD_ATTR = "ara", INFO_TIME_ATTR = "t";

    void loadObjectInfo(const tessel::Json& info);
    tessel::Json toJSON() const;

    int orderBaseType = 0;
    const ItemMeta* meta = &ItemMeta::none();  // the trader
    std::vector<ShipmentOrderPartItem> orderItems;
    ShipmentRewardData::Lines additionalRewards;

    int orderID() const { return customerID_; }  // its pier's place in "piers_ids"
    tessel::Json Config() const;

    // ---- Who asks ----
    std::string factionName() const { return meta->customerGroup() + "_faction"; }
    const ItemMeta& loyaltyPointsMeta() const;
    int boatID() const;

    // ---- Its time. An order without a deadline has none left, and never runs out ----
    int64_t deadline() const { return deadline_; }  // the server's second; 0 for none
    bool hasRunOut() const;
    int64_t leaveStatusTime() const;  // in seconds
    bool isInLastHour() const { return deadline_ > 0 && leaveStatusTime() < 3600; }
    int prolongationTime() const { return Config()["prolongation_time"].asInt() * 60; }  // in seconds
    int prolongationCost() const;                                                        // in diamonds
    void addTime(int64_t milliseconds);
    // From now on the deadline sends a command: never inside this call, even if it has passed.
    void awaitDeadline();

    // ---- What it takes and gives ----
    std::vector<ResourceError> missingGoods() const;
    const std::vector<ShipmentOrderData>& orderItemsData() const { return orderItems; }
    // With all bonuses, and then the additional rewards.
    ShipmentRewardData::Lines rewardsData() const;
    int64_t getRewardQuantity(const ItemMeta& item) const;
    bool canGetUrgencyReward() const;
    int64_t coinsReward() const;  // trade coins
    int64_t loyaltyReward() const;
    int coinsDeclineCost() const { return declineCost(coinsReward()); }
    int loyaltyDeclineCost() const { return declineCost(loyaltyReward()); }

    // ---- Pirates ----
    int pirateChance() const { return Config()["theft_chance"].asInt(); }
    int minPirateLockets() const { return Config()["theft_reward"][0].asInt(); }
    int maxPirateLockets() const { return Config()["theft_reward"][1].asInt(); }
    tessel::Json pirateChests() const { return Config()["pirate_chests"]; }

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    void onTick();
    int declineCost(int64_t reward) const;

    int customerID_ = -1;
    int64_t deadline_ = 0;
    std::optional<EntityTick> orderTick_;
};

}  // namespace wrenholt
