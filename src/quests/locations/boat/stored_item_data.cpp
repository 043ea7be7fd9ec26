#include "quests/locations/boat/stored_item_data.h"

#include "core/startup/shortcuts.h"
#include "quests/locations/boat/boat_manager.h"

namespace wrenholt {

std::vector<LoadedProductItemData> LoadedProductItemData::all() {
    std::vector<LoadedProductItemData> lines;
    for (const auto& [id, quantity] : BoatManager::instance().itemsStored())
        if (const ItemMeta* item = itemWithId(id)) lines.emplace_back(*item);
    return lines;
}

int64_t LoadedProductItemData::currentQuantity() const {
    return BoatManager::instance().getItemQuantity(itemMeta->id);
}

void LoadedProductItemData::loadAllItems() const {
    BoatManager::instance().removeItemsFromBoat({{itemMeta->id, static_cast<int>(currentQuantity())}});
}

}  // namespace wrenholt
