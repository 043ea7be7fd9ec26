#include "display/world/pathfinder.h"

#include "display/world/world_map_tile.h"
#include "objects/model/object_base.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

// Whatever is less is a number of steps.
constexpr int PASSABLE_CELL = 100000000;
constexpr int NON_PASSABLE_CELL = PASSABLE_CELL + 2;

// Of equally short paths, the one that takes the earlier direction first.
constexpr Point directions[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};

int sign(int value) {
    return (value > 0) - (value < 0);
}

}  // namespace

void Pathfinder::createMap(int width, int height) {
    width_ = width;
    height_ = height;
    ground_.assign(static_cast<size_t>(width) * height, NON_PASSABLE_CELL);
}

void Pathfinder::setWalkable(const WorldMapTile& tile, bool walkable) {
    ground_[tile.y + tile.x * height_] = walkable ? PASSABLE_CELL : NON_PASSABLE_CELL;
}

Pathfinder::Path Pathfinder::getPath(const Point& from, const Point& to, Way way) {
    Path path;
    if (way == Way::around && LocationManager::instance().inHomeLocation()) path = calculatePath(from, {to});
    return path.empty() ? getStraightPath(from, to) : path;
}

Pathfinder::Path Pathfinder::getPathToObject(const Point& from, const ObjectBase& obj) {
    const Point corner = obj.getPosition2D();
    const int width = obj.fieldWidth(), height = obj.fieldHeight();
    if (!LocationManager::instance().inHomeLocation()) return getStraightPath(from, corner);

    Path beside;
    for (int i = -1; i <= width; i++)
        beside.insert(beside.end(), {corner + Point{i, -1}, corner + Point{i, height}});
    for (int i = 0; i < height; i++)
        beside.insert(beside.end(), {corner + Point{-1, i}, corner + Point{width, i}});
    if (std::ranges::count(beside, from) > 0) return {from, from};
    const Path path = calculatePath(from, beside);
    return path.empty() ? getStraightPath(from, corner) : path;
}

Pathfinder::Path Pathfinder::getStraightPath(Point from, const Point& to) {
    Path path{from};
    do {
        from = from + Point{sign(to.x - from.x), sign(to.y - from.y)};
        path.push_back(from);
    } while (from != to);
    return path;
}

// A wave runs from the destinations to the start and counts the steps; the path goes back down along them.
Pathfinder::Path Pathfinder::calculatePath(const Point& from, const Path& destinations) {
    if (!contains(from)) return {};
    cells_ = ground_;
    if (!markDestinations(destinations)) {
        openBlockedArea(destinations);
        if (!markDestinations(destinations)) return {};
    }
    if (cell(from) == 0) return {};

    Path frontier;
    for (const Point& point : destinations)
        if (contains(point) && cell(point) == 0) frontier.push_back(point);
    return spreadWave(from, std::move(frontier)) ? traversePath(from)
                                                 : goStraightToWave(from, destinations.front());
}

// Whether any of them can be walked on.
bool Pathfinder::markDestinations(const Path& destinations) {
    bool found = false;
    for (const Point& point : destinations) {
        if (!contains(point) || cell(point) == NON_PASSABLE_CELL) continue;
        cell(point) = 0;
        found = true;
    }
    return found;
}

// Lets the path into the building, or whatever it is, that the destinations are in.
void Pathfinder::openBlockedArea(const Path& destinations) {
    Path opened;
    const auto open = [&](const Point& point) {
        if (!contains(point) || cell(point) != NON_PASSABLE_CELL) return;
        cell(point) = PASSABLE_CELL;
        opened.push_back(point);
    };
    std::ranges::for_each(destinations, open);
    while (!opened.empty()) {
        const Point point = opened.back();
        opened.pop_back();
        for (const Point& direction : directions)
            open(point + direction);
    }
}

bool Pathfinder::spreadWave(const Point& start, Path frontier) {
    Path next;
    for (int steps = 1; !frontier.empty(); steps++) {
        bool isThere = false;
        for (const Point& point : frontier)
            for (const Point& direction : directions) {
                const Point neighbour = point + direction;
                if (neighbour == start) isThere = true;
                if (!contains(neighbour) || cell(neighbour) != PASSABLE_CELL) continue;
                cell(neighbour) = steps;
                next.push_back(neighbour);
            }
        if (isThere) {
            cell(start) = steps;
            return true;
        }
        frontier.swap(next);
        next.clear();
    }
    return false;
}

Pathfinder::Path Pathfinder::traversePath(const Point& from) {
    Path path{from};
    for (int steps = cell(from) - 1; steps >= 0; steps--) {
        const auto next = std::ranges::find_if(directions, [&](const Point& direction) {
            const Point neighbour = path.back() + direction;
            return contains(neighbour) && cell(neighbour) == steps;
        });
        path.push_back(path.back() + *next);
    }
    return path;
}

// The destination is shut in: he goes through the walls, and then along the way that leads on behind them.
Pathfinder::Path Pathfinder::goStraightToWave(const Point& from, const Point& to) {
    Path path;
    for (const Point& point : getStraightPath(from, to)) {
        if (contains(point) && cell(point) < PASSABLE_CELL) {
            std::ranges::copy(traversePath(point), std::back_inserter(path));
            break;
        }
        path.push_back(point);
    }
    return path;
}

}  // namespace wrenholt
