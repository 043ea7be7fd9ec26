// Away from home, buildings are restored with what the boat brings. This knows for each of them how much of
// every material lies in the barn of its location, so that the player sees at home what is still to be
// shipped:
//
//     for (const int id : progress.buildingsForLocation(location.id))
//         for (const auto& [material, need] : progress.getRequirements(location.id,
//         id)->getRequiredToBuild())
//
// It knows no buildings of the home estate.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class XmlElement;

struct LocationBuildingRequirements {
    using Quantities = tessel::OrderedMap<int, int64_t>;  // by the materials' ids

    // For a building of the current location: with what the barn has of its materials.
    static LocationBuildingRequirements getInstance(int itemID);
    void loadState(const tessel::Json& materials);
    // What it takes in all.
    Quantities getRequiredToBuild() const;

    int buildingItemID = 0;
    Quantities itemRequirements = {};  // what has reached the location
};

struct LocationBuildingsData {
    void loadState(const tessel::Json& buildings);
    const LocationBuildingRequirements* getRequirements(int buildingID) const {
        return buildingsData.find(buildingID);
    }

    tessel::OrderedMap<int, LocationBuildingRequirements> buildingsData;
};

class BuildingProgressManager : public Singleton<BuildingProgressManager> {
public:
    // Reads "building_progress_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    void addBuilding(int location, int buildingItemID);
    void removeBuilding(int location, int buildingItemID);
    // For one that has come out of the fog of the current location.
    void openBuilding(int buildingID);
    void processLocalOpenBuilding(GameAction& action);

    std::vector<int> buildingsForLocation(int locationID) const;
    // Null for a building that isn't known there. It lasts until the next command or answer.
    const LocationBuildingRequirements* getRequirements(int locationID, int buildingID) const;

    // The barn of the current location has this many now.
    void storageUpdated(int itemID, int64_t quantity);

private:
    std::map<int, LocationBuildingsData> locationBuildingsData_;
};

}  // namespace wrenholt
