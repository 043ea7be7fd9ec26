// Lines of what a trader pays, and what the pirates have put aside of it for their chests.
#pragma once

#include <deque>
#include <vector>

#include "objects/model/item_icon_data.h"

namespace wrenholt {

struct ShipmentRewardData : RewardData {
    using Lines = std::vector<ShipmentRewardData>;

    using RewardData::RewardData;

    int ItemID() const { return itemMeta->id; }
    const std::string& ItemName() const { return itemMeta->itemName; }

    // The first line of the item; null if there is none.
    static const ShipmentRewardData* getReward(const ItemMeta* item, const Lines& lines);
    // To the item's line, which comes last if it is new. An item that nobody defined is left out.
    static void add(Lines& lines, const ItemMeta* item, int64_t quantity);
    // As rewards of the command.
    static void grant(const Lines& lines, GameAction& action,
                      int transactionType = RewardItem::NO_TRANSACTION);
    // Quantities by the names of items.
    static Lines read(const tessel::Json& quantities);
    static tessel::Json write(const Lines& lines);
};

// For the chests of one base type of orders, the oldest first.
struct ShipmentPirateChestRewardItem {
    int OrderTypeBase = 0;
    std::deque<ShipmentRewardData::Lines> Rewards = {};

    void loadState(const tessel::Json& sets);
    tessel::Json toJSON() const;
};

}  // namespace wrenholt
