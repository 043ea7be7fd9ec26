// Distances on the map. They are distances, not their squares, whatever the names say.
#pragma once

#include <cmath>
#include <optional>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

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
