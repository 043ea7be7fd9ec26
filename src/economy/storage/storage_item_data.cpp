/*
 * Ties a stack in a list to its item's definition and to the barn's stock, and loads as much of it
 * as fits onto the boat.
 */
#include "economy/storage/storage_item_data.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_manager.h"

namespace wrenholt {

StorageItemData::StorageItemData(int itemID, int64_t quantity) : itemID(itemID), quantity(quantity) {
    if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(itemID)) itemMeta = item;
}

int64_t StorageItemData::currentQuantity() const {
    return isEmpty() ? 0 : StorageManager::instance().getItemQuantity(itemID);
}

void StorageItemData::loadAllItems() const {
    BoatManager& boat = BoatManager::instance();
    const int weight = itemMeta->weight();
    // With 10 in the barn, a weight of 5 and room for 23, 23 / 5 lets 4 aboard. Weightless items
    // go whole, which also avoids a division by 0.
    const int64_t count =
        weight > 0 ? std::min(currentQuantity(), boat.freeCapacity() / weight) : currentQuantity();
    if (count > 0) boat.addItemsToBoat({{itemID, static_cast<int>(count)}});
}

}  // namespace wrenholt
