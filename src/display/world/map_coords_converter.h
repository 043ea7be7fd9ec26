// From tiles to the world and back: x stays x, and the tile's y is the world's z.
#pragma once

#include "core/data/geometry.h"
#include "core/data/math_helper.h"

namespace wrenholt {

class MapCoordsConverter {
public:
    static Vec3 fromMapToWorld(const Point& tile) { return Vec3(tile.x, 0, tile.y); }
    // The next tile, for a point within one.
    static Point fromWorldToMap(const Vec3& world) {
        return {MathHelper::CeilToInt(world.x), MathHelper::CeilToInt(world.z)};
    }
};

}  // namespace wrenholt
