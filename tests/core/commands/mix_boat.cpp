/*
 * Adds the boat to the mix: once it can be used, each move loads it, empties it or completes its
 * building. The level and every stored item are noted, so cargo that gets lost or doubled shows.
 */
#include "mix.h"
#include "quests/locations/boat/boat_building.h"
#include "quests/locations/boat/boat_manager.h"

namespace wrenholt {

namespace {

void shiftCargo(std::mt19937& random) {
    BoatManager& boat = BoatManager::instance();
    if (!boat.canUseBoat()) return;
    // Of eight draws, 0 to 2 load all that fits, 3 to 6 unload, and 7 completes the building.
    const auto luck = random() % 8;
    if (luck < 3) {
        boat.addItemsToBoat(boat.everythingThatFits());
    } else if (luck < 7) {
        boat.removeAllItems();
    } else {
        boat.boatBuilding()->completeBuild();
    }
}

void noteCargo(std::map<std::string, int64_t>& has) {
    has["boat level"] = BoatManager::instance().boatLevel();
    for (const auto& [id, quantity] : BoatManager::instance().itemsStored())
        has[fmt::format("{} aboard", id)] = quantity;
}

const Mix boatInMix(shiftCargo, noteCargo);

}  // namespace

}  // namespace wrenholt
