// Items with their numbers, for lists of icons: what something gives, costs or is made of.
#pragma once

#include "economy/rewards/reward_item.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct ItemIconDataBase : GameItemIconBaseDataEntity {
    ItemIconDataBase(const ItemMeta& meta, int64_t quantity)
        : GameItemIconBaseDataEntity(meta), quantity(quantity) {}

    int64_t quantity;
};
using RewardData = ItemIconDataBase;

// Keeps a gain or a cost, and tells how much of it the player has at the moment.
class RewardItemData : public ItemIconDataBase {
public:
    explicit RewardItemData(const RewardItem& rewardItem)
        : ItemIconDataBase(*rewardItem.meta, static_cast<int64_t>(rewardItem.requiredQuantity)),
          rewardItem_(rewardItem) {}

    int64_t requiredQuantity() const { return static_cast<int64_t>(rewardItem_.requiredQuantity); }
    // What the player has of it.
    int64_t currentQuantity() const { return rewardItem_.currentQuantity(); }

private:
    RewardItem rewardItem_;
};

}  // namespace wrenholt
