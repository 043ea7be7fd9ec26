// A line of a list of cargo, on one side of the gangplank. Its numbers are always those of the moment.
#pragma once

#include <cstdint>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct IStoredItemData : GameItemIconBaseDataEntity {
    // Where its pieces go when they are moved.
    enum Direction { intoBoat = 0, outOfBoat = 1 };

    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    virtual int64_t currentQuantity() const = 0;
    int64_t totalWeight() const { return currentQuantity() * itemMeta->weight(); }
    virtual Direction direction() const = 0;
    // To the other side, as many as there is room for.
    virtual void loadAllItems() const = 0;
};

// A line of the hold. One of the barn is a StorageItemData.
struct LoadedProductItemData : IStoredItemData {
    using IStoredItemData::IStoredItemData;

    int64_t currentQuantity() const override;
    Direction direction() const override { return outOfBoat; }
    void loadAllItems() const override;
};

}  // namespace wrenholt
