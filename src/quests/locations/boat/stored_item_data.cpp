/*
 * A line of the hold keeps no count of its own: it asks the hold each time, and unloads exactly
 * that many pieces.
 */
#include "quests/locations/boat/stored_item_data.h"

#include "quests/locations/boat/boat_manager.h"

namespace wrenholt {

int64_t LoadedProductItemData::currentQuantity() const {
    return BoatManager::instance().getItemQuantity(itemMeta->id);
}

void LoadedProductItemData::loadAllItems() const {
    BoatManager::instance().removeItemsFromBoat({{itemMeta->id, static_cast<int>(currentQuantity())}});
}

}  // namespace wrenholt
