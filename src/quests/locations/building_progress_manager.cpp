/*
 * Keeps, per location and per building there, how much of each material has arrived. The data
 * enters through loadState(), or through addBuilding() when a building is opened or added, and
 * storageUpdated() then keeps the current location's numbers level with its barn. What a building
 * needs in all is not stored but read from the item's definition each time. Opening runs as a
 * command: openBuilding() only queues it, and processLocalOpenBuilding() checks again and changes
 * the state.
 */
#include "quests/locations/building_progress_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

// ---- One building ----

LocationBuildingRequirements LocationBuildingRequirements::getInstance(int itemID) {
    // Each needed material gets an entry, even with 0 in the barn. storageUpdated() changes
    // existing entries only, so a material left out here would never be counted later.
    LocationBuildingRequirements building{itemID};
    for (const auto& [material, need] : building.getRequiredToBuild())
        building.itemRequirements.set(material, StorageManager::instance().getItemQuantity(material));
    return building;
}

void LocationBuildingRequirements::loadState(const Json& materials) {
    // Sets the materials named in the data and leaves others as they are. Keys that aren't numbers
    // are skipped.
    for (const auto& [key, quantity] : materials.members())
        if (const auto id = tessel::readNumber<int>(key)) itemRequirements.set(*id, quantity.asLong());
}

// Adds up the costs of the first object state's build step. Costs are written as negative amounts,
// so two entries of -5 and -3 for one material make a need of 8.
LocationBuildingRequirements::Quantities LocationBuildingRequirements::getRequiredToBuild() const {
    Quantities needs;
    const Json entries =
        ItemMeta::orNone(itemWithId(buildingItemID)).objectStates[0]["drop"]["produce_build"];
    for (const Json& entry : entries) {
        // Entries with a roll other than 0 don't count as requirements.
        if (entry["roll"].asInt() != 0) continue;
        for (const Json& items : entry["items"])
            for (const auto& [name, amount] : items.members()) {
                // "level" stands among the item names but is not looked up as an item. Names
                // without an item and amounts of 0 or more are passed over too.
                const ItemMeta* material = name == "level" ? nullptr : itemNamed(name);
                const int64_t quantity = amount["min_quantity"].asLong();
                if (material && quantity < 0) needs[material->id] -= quantity;
            }
    }
    return needs;
}

void LocationBuildingsData::loadState(const Json& buildings) {
    for (const auto& [key, materials] : buildings.members())
        if (const auto id = tessel::readNumber<int>(key)) {
            // The index creates a building that is not yet known, with item id 0, so the id has to
            // be filled in for getRequiredToBuild() to find its definition.
            buildingsData[*id].buildingItemID = *id;
            buildingsData[*id].loadState(materials);
        }
}

// ---- All of them ----

void BuildingProgressManager::loadState(const GameAction& action) {
    // Merges into what is known, except after GET_USER_DATA, which starts from an empty map.
    // Buildings missing from any other answer therefore stay.
    const Json locations = action.xml.findElement("building_progress_data").get<Json>("value");
    // What the server never accepted doesn't outlast a reload.
    if (action.urlVars["command"] == Command::GET_USER_DATA) locationBuildingsData_.clear();
    for (const auto& [key, buildings] : locations.members())
        if (const auto id = tessel::readNumber<int>(key)) locationBuildingsData_[*id].loadState(buildings);
}

// Writes the nesting that loadState() reads, location, building, material: {"3": {"512": {"40":
// 7}}} means that 7 of material 40 have reached building 512 at location 3. A building without
// materials is still written as an empty object, so it is known again after loading.
void BuildingProgressManager::saveState(XmlElement& element) const {
    Json locations = Json::object();
    for (const auto& [locationID, location] : locationBuildingsData_) {
        Json buildings = Json::object();
        for (const auto& [buildingID, building] : location.buildingsData) {
            Json materials = Json::object();
            for (const auto& [material, quantity] : building.itemRequirements)
                materials.set(std::to_string(material), quantity);
            buildings.set(std::to_string(buildingID), materials);
        }
        locations.set(std::to_string(locationID), buildings);
    }
    element.setAttribute("value", locations);
}

void BuildingProgressManager::addBuilding(int location, int buildingItemID) {
    // Locations are counted from 1 here; lower ids are ignored. The quantities come from the barn
    // at hand, so the location should be the current one.
    if (location < 1) return;
    locationBuildingsData_[location].buildingsData.set(
        buildingItemID, LocationBuildingRequirements::getInstance(buildingItemID));
}

void BuildingProgressManager::removeBuilding(int location, int buildingItemID) {
    // Looks up instead of indexing, which would create an empty entry for an unknown location.
    if (const auto found = locationBuildingsData_.find(location); found != locationBuildingsData_.end())
        found->second.buildingsData.remove(buildingItemID);
}

void BuildingProgressManager::openBuilding(int buildingID) {
    const int location = LocationManager::instance().currentLocation().id;
    if (location < 1 || getRequirements(location, buildingID)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::OPEN_LOCATION_BUILDING,
                                                      {{"location", location}, {"buildingID", buildingID}});
}

void BuildingProgressManager::processLocalOpenBuilding(GameAction& action) {
    const int location = action.urlVars.get("location", 0), buildingID = action.urlVars.get("buildingID", 0);
    // Checks anew because the state may have changed since the command was queued: if the same
    // building was queued twice, the second is skipped.
    if (location < 1 || !itemWithId(buildingID) || getRequirements(location, buildingID))
        return action.skip();
    addBuilding(location, buildingID);
}

std::vector<int> BuildingProgressManager::buildingsForLocation(int locationID) const {
    std::vector<int> ids;
    if (const auto found = locationBuildingsData_.find(locationID); found != locationBuildingsData_.end())
        for (const auto& [id, building] : found->second.buildingsData)
            ids.push_back(id);
    return ids;
}

const LocationBuildingRequirements* BuildingProgressManager::getRequirements(int locationID,
                                                                             int buildingID) const {
    const auto found = locationBuildingsData_.find(locationID);
    return found == locationBuildingsData_.end() ? nullptr : found->second.getRequirements(buildingID);
}

void BuildingProgressManager::storageUpdated(int itemID, int64_t quantity) {
    if (locationBuildingsData_.empty()) return;
    const auto here = locationBuildingsData_.find(LocationManager::instance().currentLocation().id);
    if (here == locationBuildingsData_.end()) return;
    // The quantity is the new total, not a change. Buildings that share a material all get the
    // same number, as nothing is reserved for one of them.
    for (auto& [id, building] : here->second.buildingsData)
        if (int64_t* arrived = building.itemRequirements.find(itemID)) *arrived = quantity;
}

}  // namespace wrenholt
