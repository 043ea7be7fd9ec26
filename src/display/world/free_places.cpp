#include "display/world/world_map.h"
#include "objects/model/object_base.h"

namespace wrenholt {

std::vector<Point> WorldMap::getAllTilePositionsInRadius(int x, int y, int radius) {
    std::vector<Point> points;
    const int half = (radius + 1) / 2;
    for (int ring = 0; ring < half && ring < radius - ring; ring++) {
        const Point first{x - half + ring, y - half + ring};
        const int side = radius - 2 * ring;
        const Point last = first + Point{side, side};
        for (int i = 0; i < side; i++)
            points.push_back({first.x, first.y + i});
        for (int i = 0; i < side; i++)
            points.push_back({first.x + i, last.y});
        for (int i = 0; i < side; i++)
            points.push_back({last.x, last.y - i});
        for (int i = 0; i < side; i++)
            points.push_back({last.x - i, first.y});
    }
    return points;
}

namespace {

template <class Test>
std::optional<Point> firstOf(const std::vector<Point>& points, Test test) {
    const auto found = std::ranges::find_if(points, test);
    return found == points.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

std::optional<Point> WorldMap::getNearestFreePlaceForPosition(const ObjectBase& obj, const Point& startPos,
                                                              int minRadius, int maxRadius) const {
    const auto fits = [&](const Point& point) { return canPlaceObject(obj, point.x, point.y); };
    for (int radius = std::max(1, minRadius); radius <= std::max(1, maxRadius); radius++)
        if (auto found = firstOf(getAllTilePositionsInRadius(startPos.x, startPos.y, radius), fits))
            return found;
    return std::nullopt;
}

// Straight beside it first, then at the corners, then along the sides.
std::optional<Point> WorldMap::getNeighbourFreePlace(const ObjectBase& obj, int x, int y) const {
    const int width = obj.fieldWidth(), height = obj.fieldHeight();
    std::vector<Point> places = {{0, height},      {width, 0},      {0, -height},     {-width, 0},
                                 {-width, height}, {width, height}, {width, -height}, {-width, -height}};
    const auto addSide = [&](int length, auto placeAt) {
        for (int shift = 1 - length; shift < length; shift++)
            if (shift != 0) places.push_back(placeAt(shift));
    };
    addSide(width, [&](int shift) { return Point{shift, height}; });
    addSide(height, [&](int shift) { return Point{width, shift}; });
    addSide(width, [&](int shift) { return Point{shift, -height}; });
    addSide(height, [&](int shift) { return Point{-width, shift}; });
    for (Point& place : places)
        place = place + Point{x, y};
    return firstOf(places, [&](const Point& place) { return canPlaceObject(obj, place.x, place.y); });
}

std::optional<Point> WorldMap::getFreePosAroundPoint(int x, int y, const ObjectBase* forObject) const {
    std::vector<Point> around;
    for (int besideX = x - 1; besideX <= x + 1; besideX++)
        for (int besideY = y - 1; besideY <= y + 1; besideY++)
            if (besideX != x || besideY != y) around.push_back({besideX, besideY});
    return firstOf(around, [&](const Point& point) {
        const WorldMapTile* tile = getTileSafe(point);
        return tile && tile->canObjectWalk(forObject);
    });
}

std::optional<Point> WorldMap::getOutwardFreePosAroundPoint(int x, int y, int radius,
                                                            const ObjectBase* forObject) const {
    return firstOf(getAllTilePositionsInRadius(x, y, radius), [&](const Point& point) {
        const WorldMapTile* tile = getTileSafe(point);
        return tile && tile->canObjectWalk(forObject) && isInField(point.x, point.y);
    });
}

std::vector<WorldMap::Reachable> WorldMap::findContinuousPassableCellsInARadius(const ObjectBase& obj,
                                                                                int radius) const {
    const auto distanceTo = [&](const Point& point) {
        return std::max(std::abs(point.x - obj.x()), std::abs(point.y - obj.y()));
    };
    // `found` is also the queue of those whose neighbours are still to be looked at.
    std::vector<Reachable> found{{obj.x(), obj.y(), 0}};
    const int side = 2 * std::max(radius, 0) + 1;
    std::vector<bool> seen(static_cast<size_t>(side) * side);
    const auto seenAt = [&](const Point& point) {
        return seen[(point.x - obj.x() + radius) * side + point.y - obj.y() + radius];
    };
    if (radius > 0) seenAt(obj.getPosition2D()) = true;
    for (size_t i = 0; i < found.size(); i++)
        for (const Point& direction : {Point{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
            const Point point = Point{found[i].x, found[i].y} + direction;
            const int distance = distanceTo(point);
            if (distance > radius || seenAt(point)) continue;
            seenAt(point) = true;
            if (canPlaceObject(obj, point.x, point.y)) found.push_back({point.x, point.y, distance});
        }
    std::ranges::stable_sort(found, {}, &Reachable::distance);
    return found;
}

bool WorldMap::isPosFree(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile && tile->objects.empty() && tile->fogItems.empty();
}

}  // namespace wrenholt
