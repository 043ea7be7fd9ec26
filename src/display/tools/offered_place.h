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

// If there is none at all: the wild growth that must go for the nearest one with the fewest strikes. Null if
// that is not what he lacks.
ObjectBase* growthInTheWay(const ObjectBase& ghost);

}  // namespace wrenholt
