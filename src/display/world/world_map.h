// The tiles of a location, and who stands where. An object at (x, y) covers the tiles from there on, to the
// right and down. It is told of all that comes, goes and moves, and answers what fits and what is free:
//
//     if (map.canPlaceObject(house, 300, 270)) house.setPosition(300, 270);
//     if (auto place = map.getNearestFreePlaceForPosition(pet, avatar.getPosition2D(), 2, 10)) ...
//
// Outside the map there are no tiles, the ground is at 0, and nothing fits. Searches go through tiles in an
// order that never changes and take the first that will do.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "display/world/fog_spread.h"
#include "display/world/pathfinder.h"
#include "display/world/world_map_tile.h"
#include "quests/locations/location.h"

namespace wrenholt {

class WorldMap {
public:
    // The ground is as the location's regions say. If it is there already, nothing changes.
    void init(const Location& location);
    void clear();
    bool isEmpty() const { return squares_.empty(); }
    // Of a map that isn't empty.
    const Location& location() const { return *location_; }

    // ---- Tiles ----
    // Null outside the map.
    WorldMapTile* getTileSafe(int x, int y) const;
    WorldMapTile* getTileSafe(const Point& point) const { return getTileSafe(point.x, point.y); }
    float getMapElevation(int x, int y) const;
    float getObjectElevation(int x, int y) const;
    float getTotalElevation(int x, int y) const { return getMapElevation(x, y) + getObjectElevation(x, y); }
    bool isPassable(int x, int y) const;
    bool isWaterPassable(int x, int y) const;
    bool isFreeForWalk(int x, int y) const;
    bool isActiveTileFog(int x, int y) const;
    // On opened land, and where the location is played.
    bool isInField(int x, int y) const;

    // Calls action(tile) for each tile in the rectangle, column by column.
    template <class Action>
    void withTiles(const Rectangle& place, Action action) const {
        const Rectangle inside = place.intersect({0, 0, sizeX_, sizeY_});
        for (int x = inside.left(); x < inside.right(); x++)
            for (int y = inside.top(); y < inside.bottom(); y++)
                action(tile(x, y));
    }
    template <class Action>
    void withObjectTiles(const ObjectBase& obj, Action action) const {
        withTiles(placeOf(obj), action);
    }
    // The tiles under the first on which the second stands too.
    std::vector<WorldMapTile*> getSharedTilesForObjects(const ObjectBase& first,
                                                        const ObjectBase& second) const;

    // ---- Objects ----
    void placeObject(ObjectBase& obj);
    void removeObject(ObjectBase& obj);
    void placePseudoFogItem(PseudoFogItem& item);
    void removePseudoFogItem(const PseudoFogItem& item);

    bool canPlaceObject(const ObjectBase& obj) const { return canPlaceObject(obj, placeOf(obj)); }
    bool canPlaceObject(const ObjectBase& obj, int x, int y) const;
    bool canPlaceObject(const ObjectBase& obj, const Rectangle& place) const;
    bool isFreeToBuild(const WorldMapTile& tile, const ObjectBase& obj) const;

    // What is in the way of the object where it stands now.
    std::vector<ObjectBase*> getObjectsCollisions(const ObjectBase& obj) const;

    // The passability of a region may have changed, and nothing else.
    void updateDynamicRegion(const WorldMapRegion& region);

    // ---- Free places ----
    // A square around the point, ring by ring from the outermost one. The point itself isn't in it if the
    // radius is even.
    static std::vector<Point> getAllTilePositionsInRadius(int x, int y, int radius);
    std::optional<Point> getNearestFreePlaceForPosition(const ObjectBase& obj, const Point& startPos,
                                                        int minRadius, int maxRadius) const;
    // Right beside a place of the object: its own, if none is given.
    std::optional<Point> getNeighbourFreePlace(const ObjectBase& obj) const {
        return getNeighbourFreePlace(obj, placeOf(obj).x, placeOf(obj).y);
    }
    std::optional<Point> getNeighbourFreePlace(const ObjectBase& obj, int x, int y) const;
    // A tile next to this one where somebody can stand.
    std::optional<Point> getFreePosAroundPoint(int x, int y, const ObjectBase* forObject) const;
    std::optional<Point> getOutwardFreePosAroundPoint(int x, int y, int radius,
                                                      const ObjectBase* forObject) const;
    // Where the object can go step by step, the nearest first; its own place is always there.
    struct Reachable {
        int x, y;
        int distance;

        bool operator==(const Reachable&) const = default;
    };
    std::vector<Reachable> findContinuousPassableCellsInARadius(const ObjectBase& obj, int radius) const;
    // Nothing stands there, not even under fog.
    bool isPosFree(int x, int y) const;

    Pathfinder pathfinder;
    FogSpread fog{*this};

private:
    static Rectangle placeOf(const ObjectBase& obj);

    // Of a map's tiles, few are ever looked at, and each costs memory. So they come by squares, when the
    // first of one is asked for.
    static constexpr int side = 16;
    using Square = std::array<std::array<WorldMapTile, side>, side>;

    WorldMapTile& tile(int x, int y) const {
        std::unique_ptr<Square>& square = squares_[y / side + x / side * (sizeY_ / side + 1)];
        if (!square) square = makeSquare(x / side * side, y / side * side);
        return (*square)[x % side][y % side];
    }
    static std::unique_ptr<Square> makeSquare(int left, int top);
    bool canStandTogether(const WorldMapTile& tile, const ObjectBase& obj) const;

    const Location* location_ = nullptr;
    int sizeX_ = 0, sizeY_ = 0;
    // Who may only look at the map may still change what is on it.
    mutable std::vector<std::unique_ptr<Square>> squares_;
};

}  // namespace wrenholt
