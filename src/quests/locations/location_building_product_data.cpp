/*
 * Works out the numbers behind one material from three sources: the barn, the boat with its
 * planned stash, and the record of what has reached the building. Quantities are asked for anew on
 * each call, so nothing has to be refreshed when the plan changes; only the requirement is read
 * once, on construction. The plan is taken off the barn and added to the boat, so that its pieces
 * count once.
 */
#include "quests/locations/location_building_product_data.h"

#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location.h"

namespace wrenholt {

LocationBuildingProductData::LocationBuildingProductData(int id, const Location& openedForLocation,
                                                         int buildingID,
                                                         std::function<void()> onChangeValueCallback)
    : GameItemIconBaseDataEntity(ItemMeta::orNone(itemWithId(id))),
      openedForLocation(&openedForLocation),
      onChangeValueCallback(std::move(onChangeValueCallback)),
      buildingID_(buildingID),
      requiredToBuild_(LocationBuildingRequirements{buildingID}.getRequiredToBuild()[id]) {}

int64_t LocationBuildingProductData::getStashQuantity() const {
    return BoatManager::instance().getStashQuantity(itemMeta->id);
}

int64_t LocationBuildingProductData::storageClearQuantity() const {
    return StorageManager::instance().getItemQuantity(itemMeta->id);
}

int64_t LocationBuildingProductData::boatClearQuantity() const {
    return BoatManager::instance().getItemQuantity(itemMeta->id);
}

int64_t LocationBuildingProductData::transported() const {
    const auto* building =
        BuildingProgressManager::instance().getRequirements(openedForLocation->id, buildingID_);
    // No record of the building, or none of this item in it, counts as nothing brought yet.
    const int64_t* quantity = building ? building->itemRequirements.find(itemMeta->id) : nullptr;
    return quantity ? *quantity : 0;
}

int64_t LocationBuildingProductData::toTransport() const {
    if (StorageManager::instance().commonStorageEnabled()) return requiredToBuild_;
    // With 20 required, 5 on board, 3 more planned and 4 already there, 20 - 8 - 4 leaves 8.
    return requiredToBuild_ - boatQuantity() - transported();
}

bool LocationBuildingProductData::canIncreaseValue() const {
    const BoatManager& boat = BoatManager::instance();
    return storageQuantity() >= 1 && boat.getStashWeight() + itemMeta->weight() < boat.freeCapacity();
}

}  // namespace wrenholt
