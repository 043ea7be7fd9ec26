// A sticker of the chat. Some are open to everybody, others are bought or won in a season.
#pragma once

#include <optional>

#include "economy/rewards/reward_item.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct StickerItemData : GameItemIconBaseDataEntity {
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    int itemID() const { return itemMeta->id; }
    bool isLockSticker() const;
    bool canBeSent() const { return itemMeta->isFree() || !isLockSticker(); }
    // What it is sold for, below 0. Nothing if it isn't sold.
    std::optional<RewardItem> costItem() const;
};

}  // namespace wrenholt
