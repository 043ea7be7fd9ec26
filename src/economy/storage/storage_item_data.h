// A stack of the barn or the shed, as a list of icons shows it.
#pragma once

#include <cstdint>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

// TODO(quests/locations): it is an IStoredItemData with the `direction` 0, whose loadAllItems gives the
// BoatManager as many pieces as its free weight takes
struct StorageItemData : GameItemIconBaseDataEntity {
    // An id below 0 is an empty place in the list.
    StorageItemData(int itemID, int64_t quantity);

    int itemID;
    int64_t quantity;

    bool isEmpty() const { return itemID < 0; }
    // In the barn, now.
    int64_t currentQuantity() const;
    int64_t totalWeight() const { return currentQuantity() * itemMeta->weight(); }
};

}  // namespace wrenholt
