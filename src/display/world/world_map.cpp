/*
 * Keeps who stands on each tile and what the ground there is like, and tells the pathfinder when
 * ground or objects change. init() comes before all else, since without a size there are no tiles.
 * placeObject() and removeObject() write to the tiles, and the checks for placing and collisions
 * read them back. Tiles hold bare pointers to objects, so an object must leave the map before it
 * dies.
 */
#include "display/world/world_map.h"

#include "display/world/object_connections.h"
#include "objects/characters/mobile_object_base.h"
#include "objects/model/object_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/locations/cluster_manager.h"

namespace wrenholt {

void WorldMap::init(const Location& location) {
    // The same location at the same size keeps its tiles with all that stands on them; anything
    // else starts from an empty map.
    if (location_ == &location && sizeX_ == location.worldSizeX && sizeY_ == location.worldSizeY) return;
    clear();
    location_ = &location;
    sizeX_ = std::max(location.worldSizeX, 0);
    sizeY_ = std::max(location.worldSizeY, 0);
    // One more than the division gives, for the part of a square left at the edge. A map of 40 by
    // 20 gets 3 * 2 = 6 places, all null until a tile is asked for; tile (35, 18) is in place 18 /
    // 16 + 35 / 16 * 2 = 5, the last.
    if (sizeX_ > 0 && sizeY_ > 0)
        squares_.resize(static_cast<size_t>(sizeX_ / side + 1) * (sizeY_ / side + 1));
    // Where regions overlap, the later one wins.
    for (const WorldMapRegion& region : location.regions)
        withTiles(region.rect, [&](WorldMapTile& tile) {
            tile.passable = region.passable;
            tile.waterPassable = region.waterPassable;
            tile.mapElevation = region.mapElevation;
        });
    pathfinder.createMap(sizeX_, sizeY_);
    // A second pass, because the pathfinder needs its new size first, and each tile its final
    // ground after all overlaps.
    for (const WorldMapRegion& region : location.regions)
        withTiles(region.rect,
                  [&](const WorldMapTile& tile) { pathfinder.setWalkable(tile, tile.isFreeForWalk()); });
}

std::unique_ptr<WorldMap::Square> WorldMap::makeSquare(int left, int top) {
    auto square = std::make_unique<Square>();
    // Each tile must know its own place, as the pathfinder is given only the tile. In the square
    // from (32, 16), entry [3][2] is (35, 18).
    for (int x = 0; x < side; x++)
        for (int y = 0; y < side; y++)
            (*square)[x][y].x = left + x, (*square)[x][y].y = top + y;
    return square;
}

void WorldMap::clear() {
    location_ = nullptr;
    sizeX_ = sizeY_ = 0;
    // Pointers from getTileSafe() end here with their squares.
    squares_.clear();
    pathfinder.createMap(0, 0);
    fog.clear();
}

// ---- Tiles ----

WorldMapTile* WorldMap::getTileSafe(int x, int y) const {
    // After clear() both sizes are 0, so every place is outside, and the questions below answer 0
    // or false.
    return x >= 0 && y >= 0 && x < sizeX_ && y < sizeY_ ? &tile(x, y) : nullptr;
}

float WorldMap::getMapElevation(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile ? tile->mapElevation : 0;
}

float WorldMap::getObjectElevation(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile ? tile->objectElevation : 0;
}

bool WorldMap::isPassable(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile && tile->passable;
}

bool WorldMap::isWaterPassable(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile && tile->waterPassable;
}

bool WorldMap::isFreeForWalk(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile && tile->isFreeForWalk();
}

bool WorldMap::isActiveTileFog(int x, int y) const {
    const WorldMapTile* tile = getTileSafe(x, y);
    return tile && tile->isActiveTileFog();
}

bool WorldMap::isInField(int x, int y) const {
    // The tile is asked first: without one, location_ may be null and must not be followed.
    return isActiveTileFog(x, y) && location_->isInGameRegion(x, y);
}

Rectangle WorldMap::placeOf(const ObjectBase& obj) {
    return {obj.x(), obj.y(), obj.fieldWidth(), obj.fieldHeight()};
}

std::vector<WorldMapTile*> WorldMap::getSharedTilesForObjects(const ObjectBase& first,
                                                              const ObjectBase& second) const {
    // The first counts by the place it has now, the second only where the tiles list it.
    std::vector<WorldMapTile*> shared;
    withObjectTiles(first, [&](WorldMapTile& tile) {
        if (std::ranges::count(tile.objects, &second) > 0) shared.push_back(&tile);
    });
    return shared;
}

// ---- Objects ----

namespace {

// What stands on it goes up and down with it. Whoever walks there finds his way by himself.
void settleOthers(const WorldMap& map, const ObjectBase& obj) {
    // Called once the tiles have their new elevation, or the others would be placed by the old
    // one.
    if (obj.meta().elevation <= 0) return;
    map.withObjectTiles(obj, [&](const WorldMapTile& tile) {
        for (ObjectBase* other : tile.objects)
            if (other != &obj && !dynamic_cast<MobileObjectBase*>(other)) other->placeView();
    });
}

}  // namespace

void WorldMap::placeObject(ObjectBase& obj) {
    if (!obj.isInWorld) return;
    withObjectTiles(obj, [&](WorldMapTile& tile) {
        tile.addObject(obj);
        pathfinder.setWalkable(tile, tile.isFreeForWalk());
    });
    settleOthers(*this, obj);
}

void WorldMap::removeObject(ObjectBase& obj) {
    if (!obj.isInWorld) return;
    // The tiles are found by the object's present place and size, so it must be removed before
    // either changes.
    withObjectTiles(obj, [&](WorldMapTile& tile) {
        // Asked before the removal, as the tile then picks another blocker. If the object wasn't
        // the one noted, the pathfinder's answer stands.
        const bool wasBlocking = tile.lastNonPassable == &obj;
        tile.removeObject(obj);
        if (wasBlocking) pathfinder.setWalkable(tile, tile.isFreeForWalk());
    });
    settleOthers(*this, obj);
}

void WorldMap::placePseudoFogItem(PseudoFogItem& item) {
    withTiles({item.x, item.y, item.fieldWidth(), item.fieldHeight()}, [&](WorldMapTile& tile) {
        if (std::ranges::count(tile.fogItems, &item) > 0) return;
        tile.fogLayer = WorldMapTile::FOG;
        tile.fogItems.push_back(&item);
    });
}

void WorldMap::removePseudoFogItem(const PseudoFogItem& item) {
    // Only the item leaves; fogLayer keeps its value.
    withTiles({item.x, item.y, item.fieldWidth(), item.fieldHeight()},
              [&](WorldMapTile& tile) { tile.fogItems.erase(&item); });
}

bool WorldMap::canPlaceObject(const ObjectBase& obj, int x, int y) const {
    return canPlaceObject(obj, {x, y, obj.fieldWidth(), obj.fieldHeight()});
}

bool WorldMap::canPlaceObject(const ObjectBase& obj, const Rectangle& place) const {
    const ClusterManager& clusters = ClusterManager::instance();
    // One tile outside the map, on wrong ground or in a cluster is enough to refuse the whole
    // place.
    for (int x = place.left(); x < place.right(); x++)
        for (int y = place.top(); y < place.bottom(); y++) {
            const WorldMapTile* tile = getTileSafe(x, y);
            if (!tile || !isFreeToBuild(*tile, obj)) return false;
            if (clusters.isClustersContainsPoint(static_cast<float>(x), static_cast<float>(y))) return false;
        }
    return true;
}

// Water is never closed by fog.
bool WorldMap::isFreeToBuild(const WorldMapTile& tile, const ObjectBase& obj) const {
    const bool isRightGround =
        obj.meta().waterPassable ? tile.waterPassable : tile.passable && tile.isActiveTileFog();
    return isRightGround && canStandTogether(tile, obj);
}

bool WorldMap::canStandTogether(const WorldMapTile& tile, const ObjectBase& obj) const {
    // On the server nobody walks, and who stands in the way there may be elsewhere for the player.
    const auto mayBeElsewhere = [&](const ObjectBase& standing) {
        return !obj.view && dynamic_cast<const MobileObjectBase*>(&standing);
    };
    return std::ranges::all_of(tile.objects, [&](const ObjectBase* standing) {
        // The object is never in its own way, so it can be moved by a tile onto part of its old
        // place.
        if (standing == &obj || mayBeElsewhere(*standing)) return true;
        if (!isConnectingWith(*standing, obj)) return false;
        // 0 or less means no limit. With 2, two shared tiles are allowed and a third refuses.
        const auto most = static_cast<size_t>(std::max(standing->meta().maxConnectingTile, 0));
        return most == 0 || getSharedTilesForObjects(*standing, obj).size() <= most;
    });
}

std::vector<ObjectBase*> WorldMap::getObjectsCollisions(const ObjectBase& obj) const {
    std::vector<ObjectBase*> collisions;
    withObjectTiles(obj, [&](const WorldMapTile& tile) {
        // Bad ground with nothing on it is skipped, so an empty answer doesn't mean that the
        // object fits.
        if (tile.objects.empty() || isFreeToBuild(tile, obj)) return;
        // One object is named for each tile: the blocker, or else the first in the list. If that
        // is the object itself, none is.
        ObjectBase* other = tile.lastNonPassable;
        if (!other || other == &obj) other = tile.objects.front();
        if (other != &obj && std::ranges::count(collisions, other) == 0) collisions.push_back(other);
    });
    return collisions;
}

void WorldMap::updateDynamicRegion(const WorldMapRegion& region) {
    withTiles(region.rect, [&](WorldMapTile& tile) {
        // The region's value is taken as it is, so updatePassable() has to run before this.
        tile.passable = region.passable;
        pathfinder.setWalkable(tile, tile.isFreeForWalk());
    });
}

}  // namespace wrenholt
