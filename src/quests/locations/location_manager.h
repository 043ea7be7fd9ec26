// Knows on which location the player is.
// TODO(quests/locations): everything but the home estate
#pragma once

#include "core/startup/singleton.h"
#include "quests/locations/location.h"

namespace wrenholt {

class LocationManager : public Singleton<LocationManager> {
public:
    Location& currentLocation() { return *currentLocation_; }
    // Locations live as long as the game.
    void setCurrentLocation(Location& location) { currentLocation_ = &location; }
    bool inHomeLocation() const { return currentLocation_->id == 0; }

private:
    static WorldMapRegion region(std::string name, int left, int top, int right, int bottom) {
        return {.name = std::move(name), .rect = Rectangle::fromLTRB(left, top, right, bottom)};
    }
    static Location makeHome() {
        WorldMapRegion ground = region("game_zone_1", 280, 263, 350, 315);
        ground.passable = true;
        WorldMapRegion beach = region("game_zone_1", 360, 286, 379, 311);
        beach.mapElevation = -2;
        WorldMapRegion water = region("water_zone", 380, 249, 388, 265);
        water.waterPassable = true;
        water.mapElevation = -3.3f;
        Location home(0, "home", 390, 330, {ground, beach, water},
                      {region("fog_zone_1", 280, 262, 350, 263), region("fog_zone_2", 350, 262, 351, 290),
                       region("fog_zone_3", 350, 296, 351, 315), region("fog_zone_4", 305, 286, 310, 291)},
                      {351, 292});
        home.locationBounds = {{283.1f, 250.7f}, {282.1f, 310.7f}, {330.1f, 313.7f},
                               {401.1f, 310.7f}, {405.1f, 234.7f}, {340.1f, 234.7f}};
        home.defaultPosition = {351, 292.7f, 0};
        home.backModelShift = {382.1f, -0.01f, 331.7f};
        return home;
    }

    Location home_ = makeHome();
    Location* currentLocation_ = &home_;
};

}  // namespace wrenholt
