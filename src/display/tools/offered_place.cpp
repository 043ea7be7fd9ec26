#include "display/tools/offered_place.h"

#include "core/startup/game_context.h"
#include "display/tools/line_of_sight.h"
#include "display/world/map_coords_converter.h"
#include "display/world/world_3d.h"
#include "objects/characters/character_object_base.h"
#include "objects/farm/wild_object_base.h"

namespace wrenholt {
namespace {

constexpr int FARTHEST = 80;  // in tiles: across the whole yard, from any corner of the land

const WorldMap& map() {
    return GameContext::world3D->map;
}

// The nearest to the middle of the screen first.
std::vector<Point> tilesAround(const ObjectBase& ghost) {
    const Point half{ghost.fieldWidth() / 2, ghost.fieldHeight() / 2};
    const Point middle =
        MapCoordsConverter::fromWorldToMap(GameContext::world3D->camera.getCurrentWorldCenterPosition()) -
        half;
    std::vector<Point> tiles;
    for (int x = -FARTHEST; x <= FARTHEST; x++)
        for (int y = -FARTHEST; y <= FARTHEST; y++)
            tiles.push_back(middle + Point{x, y});
    std::ranges::stable_sort(tiles, {}, [&](const Point& tile) {
        const Point way = tile - middle;
        return way.x * way.x + way.y * way.y;
    });
    return tiles;
}

// Between two posts or two houses the free tiles around it would fall into two parts.
bool closesAWay(const ObjectBase& ghost, const Point& place) {
    const int right = place.x + ghost.fieldWidth(), bottom = place.y + ghost.fieldHeight();
    std::vector<bool> isFree;
    const auto walk = [&](int x, int y) { isFree.push_back(map().isFreeForWalk(x, y)); };
    for (int x = place.x - 1; x < right; x++)
        walk(x, place.y - 1);
    for (int y = place.y - 1; y < bottom; y++)
        walk(right, y);
    for (int x = right; x >= place.x; x--)
        walk(x, bottom);
    for (int y = bottom; y >= place.y; y--)
        walk(place.x - 1, y);
    int parts = 0;
    for (size_t i = 0; i < isFree.size(); i++)
        parts += isFree[i] && !isFree[(i + 1) % isFree.size()];
    return parts > 1;
}

bool isRooted(const ObjectBase* object) {
    return !dynamic_cast<const CharacterObjectBase*>(object);
}

bool isHisOwn(const ObjectBase* object) {
    return isRooted(object) && !dynamic_cast<const WildObjectBase*>(object);
}

// How much of it would be hidden, or hide something of his. A house is about as high as it is wide, and a
// tree as high as a small one; what is smaller hides nothing.
int faultsOfSight(const ObjectBase& ghost) {
    constexpr int HOUSE = 3;
    constexpr auto there = LineOfSight::Eye::there;
    const int width = ghost.fieldWidth(), depth = ghost.fieldHeight();
    const bool isTree = ghost.meta().isFruitTree() || ghost.meta().isTree();
    const int height = isTree ? HOUSE : std::max(width, depth);
    const Vec3 corner(ghost.x(), ghost.z(), ghost.y());
    int faults = 0;
    for (const Vec2 share :
         {Vec2(0.5f, 0.5f), Vec2(0.1f, 0.1f), Vec2(0.9f, 0.1f), Vec2(0.1f, 0.9f), Vec2(0.9f, 0.9f)}) {
        const Vec3 foot = corner + Vec3(share.x * width, 0, share.y * depth);
        faults += std::ranges::any_of(LineOfSight(foot, ghost, there).before, isRooted);
        if (height < HOUSE) continue;
        const Vec3 roof = foot + Vec3(0, 0.8f * height, 0);
        faults += std::ranges::any_of(LineOfSight(roof, ghost, there).behind, isHisOwn);
    }
    return faults;
}

// What makes room there, in strikes. To move something is worse than any number of them.
struct Clearing {
    int effort = 0;
    Obstacle obstacle = {};
};
constexpr int MOVING = 1000;

// Nothing for what has to stay.
std::optional<int> effortToClear(const ObjectBase& object) {
    if (const auto* growth = dynamic_cast<const WildObjectBase*>(&object))
        return std::max(growth->chopsLeft(), 1);
    return object.canBeMovedByTool() ? std::optional(MOVING) : std::nullopt;
}

std::optional<Clearing> clearingAt(const ObjectBase& ghost, const Point& place) {
    std::vector<const ObjectBase*> counted;
    Clearing clearing;
    ObjectBase*& first = clearing.obstacle.first;
    bool canBeCleared = true;
    const Rectangle ground{place.x, place.y, ghost.fieldWidth(), ghost.fieldHeight()};
    map().withTiles(ground, [&](const WorldMapTile& tile) {
        canBeCleared = canBeCleared && tile.passable && tile.isActiveTileFog();
        if (!canBeCleared || map().isFreeToBuild(tile, ghost)) return;
        for (ObjectBase* object : tile.objects) {
            if (!isRooted(object) || std::ranges::count(counted, object) > 0) continue;
            counted.push_back(object);
            const std::optional<int> effort = effortToClear(*object);
            canBeCleared = canBeCleared && effort;
            clearing.effort += effort.value_or(0);
            // What he has to move comes first, as he may not think of it.
            if (!first || (effort == MOVING && !isHisOwn(first))) first = object;
        }
    });
    clearing.obstacle.others = static_cast<int>(counted.size()) - 1;
    return canBeCleared && first ? std::optional(clearing) : std::nullopt;
}

}  // namespace

std::optional<Point> offeredPlace(ObjectBase& ghost) {
    constexpr int CLOSED_WAY = 3;
    std::optional<Point> best;
    int fewestFaults = std::numeric_limits<int>::max();
    for (const Point& tile : tilesAround(ghost)) {
        if (!map().canPlaceObject(ghost, tile.x, tile.y)) continue;
        ghost.setPosition(tile.x, tile.y, map().getMapElevation(tile.x, tile.y));
        const int faults = faultsOfSight(ghost) + (closesAWay(ghost, tile) ? CLOSED_WAY : 0);
        if (faults >= fewestFaults) continue;
        best = tile;
        fewestFaults = faults;
        if (faults == 0) break;
    }
    return best;
}

Obstacle obstacleInTheWay(const ObjectBase& ghost) {
    std::optional<Clearing> best;
    for (const Point& tile : tilesAround(ghost))
        if (const auto clearing = clearingAt(ghost, tile);
            clearing && (!best || clearing->effort < best->effort))
            best = clearing;
    return best ? best->obstacle : Obstacle();
}

}  // namespace wrenholt
