/*
 * Builds the two locations that exist before any are added from elsewhere, and finds a location by
 * its id. The constructor puts the placeholder and then the home estate into the deque and binds a
 * reference to each, while makeHome() lays out the estate's land, walls and camera from fixed
 * numbers. LOCATIONS has to be declared before those references, and being a deque it keeps them
 * valid when more is added at its end.
 */
#include "quests/locations/game_locations.h"

namespace wrenholt {

namespace {

WorldMapRegion region(std::string name, int left, int top, int right, int bottom) {
    return {.name = std::move(name), .rect = Rectangle::fromLTRB(left, top, right, bottom)};
}

WorldMapRegion water(int left, int top, int right, int bottom) {
    WorldMapRegion water = region("water_zone", left, top, right, bottom);
    water.waterPassable = true;
    water.mapElevation = -3.3f;
    water.sound = "sea_waves";
    return water;
}

}  // namespace

GameLocations::GameLocations()
    : UNDEFINED(LOCATIONS.emplace_back(-1, "undefined_island", 0, 0, std::vector<WorldMapRegion>(),
                                       std::vector<WorldMapRegion>(), Point())),
      HOME(LOCATIONS.emplace_back(makeHome())) {}

// From these regions the constructor of Location derives a fog zone from 280, 249 to 388, 315: the
// ground gives its left and bottom edges, the water its top and right ones.
Location GameLocations::makeHome() {
    WorldMapRegion ground = region("game_zone_1", 280, 263, 350, 315);
    ground.passable = true;
    WorldMapRegion beach = region("game_zone_1", 360, 286, 379, 311);
    beach.mapElevation = -2;
    beach.sound = "sea_waves";
    // The traders' piers begin on tongues of sand that reach into the water's rectangles.
    Location home(0, "home", 390, 330,
                  {ground, beach, water(380, 257, 388, 265), water(380, 249, 388, 257),
                   region("sand", 380, 252, 382, 255), region("sand", 380, 263, 383, 265)},
                  {region("fog_zone_1", 280, 262, 350, 263), region("fog_zone_2", 350, 262, 351, 290),
                   region("fog_zone_3", 350, 296, 351, 315), region("fog_zone_4", 305, 286, 310, 291)},
                  {351, 292});
    home.locationBounds = {{283.1f, 250.7f}, {282.1f, 310.7f}, {330.1f, 313.7f},
                           {401.1f, 310.7f}, {405.1f, 234.7f}, {340.1f, 234.7f}};
    home.defaultPosition = {351, 292.7f, 0};
    home.backModelShift = {382.1f, -0.01f, 331.7f};
    return home;
}

// The placeholder has the id -1, so the test for ids below 0 keeps it from being found too.
Location* GameLocations::getLocationById(int id) {
    const auto found = std::ranges::find(LOCATIONS, id, &Location::id);
    return id < 0 || found == LOCATIONS.end() ? nullptr : &*found;
}

}  // namespace wrenholt
