// The ways of the traders' ships: one to each pier and one away from it, for each kind of ship.
//
// The charts count from the harbour, not in the tiles of a map. Where "pier_berth_coords" tells a pier's
// berth, its routes are laid out from there straight to the open sea in the east, each as long as on its
// chart.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "display/tweens/ease_type.h"

namespace wrenholt {

struct TraderBoatMovePoint {
    int x = 0, y = 0;
    // Of the move that ends here
    int rotation = 0;
    EaseType animType = EaseType::linear;
};
using ShipRoute = std::vector<TraderBoatMovePoint>;

// They go by the ids of their items, but for the pirates' ship, which has none.
constexpr int PIRATES_SHIP = -1;
// Empty, with a line in the log, for a ship or a pier that no chart has.
ShipRoute dockRoute(int ship, int pierID);
ShipRoute sailAwayRoute(int ship, int pierID);

struct HarbourPlace {
    int x = 0, y = 0;
    float z = 0;
};
// From a list of the shipment's settings that has an "x:y:z" for each pier.
std::optional<HarbourPlace> harbourPlace(std::string_view list, int pierID);

}  // namespace wrenholt
