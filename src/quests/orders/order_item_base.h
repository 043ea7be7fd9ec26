// The lines of an order: what it asks for, and what it pays.
#pragma once

#include "economy/storage/storage_manager.h"
#include "objects/model/item_icon_data.h"

namespace wrenholt {

// Goods that are ordered. What it tells of the barn is as of the moment.
struct OrderItemBase : GameItemIconBaseDataEntity {
    OrderItemBase(const ItemMeta& item, int count) : GameItemIconBaseDataEntity(item), count(count) {}

    int count;

    int itemID() const { return itemMeta->id; }
    int64_t userCount() const { return StorageManager::instance().getItemQuantity(itemID()); }
    bool isReady() const { return userCount() >= count; }
    // How many are still missing.
    int64_t requiredQuantity() const { return std::max<int64_t>(count - userCount(), 0); }
};

// A reward, rounded up as it will be paid. 50 times 1.1 are 55, whatever trace a float leaves over.
struct OrderRewardsInfo : RewardData {
    OrderRewardsInfo(const ItemMeta& item, double quantity, bool isTemporary = false)
        : RewardData(item, wholePieces(std::ceil(quantity - 1e-3))), isTemporary(isTemporary) {}

    bool isTemporary;  // it is paid only for a while

    int itemID() const { return itemMeta->id; }
};

}  // namespace wrenholt
