// Distances on the map. They are distances, not their squares, whatever the names say.
#pragma once

#include <cmath>
#include <optional>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class IJXObject;
class ObjectBase;

class DistanceHelper {
public:
    static float getSquareDist(const Point& one, const Point& other) {
        return getSquareDist(Vec2(one.x, one.y), Vec2(other.x, other.y));
    }
    static float getSquareDist(const Vec2& one, const Vec2& other) { return glm::distance(one, other); }
    // On the screen: z doesn't count.
    static float getSquareDist(const Vec3& one, const Vec3& other) {
        return getSquareDist(Vec2(one), Vec2(other));
    }
    // On the ground: y doesn't count.
    static float getSquareVectorDist(const Vec3& one, const Vec3& other) {
        return getSquareDist(Vec2(one.x, one.z), Vec2(other.x, other.z));
    }

    // To the first tile of an object.
    static float getSquareObjectDist(const Vec2& place, const ObjectBase& object);
    static float getSquareObjectDist(const Vec3& place, const ObjectBase& object) {
        return getSquareObjectDist(Vec2(place), object);
    }
    static float getSquareObjectDist(const Point& tile, const ObjectBase& object) {
        return getSquareObjectDist(Vec2(tile.x, tile.y), object);
    }
    static float getSquareObjectsDist(const ObjectBase& one, const ObjectBase& other);

    // Where something of the interface is, seen from the layer of the notifications.
    static Vec3 getUiElementGlobalPosition(const IJXObject& uiObject);

    // Less than one tile apart, along each axis.
    static bool closePositions(const Vec2& one, const Vec2& other) {
        return std::abs(one.x - other.x) < 1 && std::abs(one.y - other.y) < 1;
    }
    static bool closePositions3D(const Vec3& one, const Vec3& other) {
        return closePositions(Vec2(one.x, one.z), Vec2(other.x, other.z));
    }

    // Of equally near ones the first. Points are Point or Vec2.
    template <class Position>
    static std::optional<Position> getClosestPoint(const Position& target,
                                                   const std::vector<Position>& points) {
        auto closest = std::ranges::min_element(
            points, {}, [&](const Position& point) { return getSquareDist(target, point); });
        return closest == points.end() ? std::nullopt : std::optional(*closest);
    }
};

}  // namespace wrenholt
