// Where the game proposes to put what the player has bought: as near as possible to what he looks at, where
// he sees it whole, it hides nothing of his, and everybody still gets past it. He may drag it anywhere else.
#pragma once

#include <optional>

#include "core/data/geometry.h"

namespace wrenholt {

class ObjectBase;

// If there is none without a fault, the one with the fewest. It tries the object in them, and leaves it in
// the last one.
std::optional<Point> offeredPlace(ObjectBase& ghost);

// If there is none at all: what must go first to make room. It is wild growth wherever that alone is in the
// way, at the nearest place with the fewest strikes; else something of his that he can move, where there is
// the least of it.
struct Obstacle {
    ObjectBase* first = nullptr;  // null if neither would help
    int others = 0;               // that are in the way there, too
};
Obstacle obstacleInTheWay(const ObjectBase& ghost);

}  // namespace wrenholt
