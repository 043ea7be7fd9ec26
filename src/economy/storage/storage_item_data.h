// A stack of the barn or the shed, as a list of icons shows it.
#pragma once

#include <cstdint>

#include "quests/locations/boat/stored_item_data.h"

namespace wrenholt {

struct StorageItemData : IStoredItemData {
    // An id below 0 is an empty place in the list.
    StorageItemData(int itemID, int64_t quantity);

    int itemID;
    int64_t quantity;

    bool isEmpty() const { return itemID < 0; }
    // In the barn, now.
    int64_t currentQuantity() const override;
    Direction direction() const override { return intoBoat; }
    void loadAllItems() const override;
};

}  // namespace wrenholt
