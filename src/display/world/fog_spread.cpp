/*
 * Finds out how far the fog has opened, by a flood from start points to neighbouring tiles. After
 * clear(), the next updateWorldFog() first closes the regions anew and starts from the location's
 * own point; openPlaceOf() adds a start where an item lay, for the next update to go on from. Each
 * tile entered gets a layer, and the flood does not go beyond an active one. Fog objects on opened
 * tiles gather in removed_, which updateWorldFog() hands to its caller.
 */
#include "display/world/fog_spread.h"

#include "display/world/world_map.h"
#include "objects/model/object_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/locations/cluster_manager.h"

namespace wrenholt {

void FogSpread::clear() {
    starts_.clear();
    spawnGrid_.clear();
    isNew_ = true;
}

void FogSpread::openPlaceOf(PseudoFogItem& item) {
    // The item goes first, or its tiles would still count as covered when the flood enters them.
    // They must also be unvisited again, because the flood passes over visited tiles. The item has
    // to outlive its removal, as its place is read afterwards.
    map_.removePseudoFogItem(item);
    map_.withTiles({item.x, item.y, item.fieldWidth(), item.fieldHeight()},
                   [](WorldMapTile& tile) { tile.visited = false; });
    addFogSpawnPoint({item.x, item.y});
}

std::vector<tessel::Handle<ObjectBase>> FogSpread::updateWorldFog() {
    if (map_.isEmpty()) return {};
    if (std::exchange(isNew_, false)) {
        closeRegions();
        addFogSpawnPoint(map_.location().spawnFogPoint);
    }
    std::deque<FogSpawnPoint> points;
    // The starts are used up here, and those off the map are dropped.
    for (const Point& start : std::exchange(starts_, {}))
        if (WorldMapTile* tile = map_.getTileSafe(start)) points.push_back({tile, enter(*tile, 0)});

    constexpr Point directions[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
    for (; !points.empty(); points.pop_front())
        for (const Point& direction : directions) {
            const auto [tile, layer] = points.front();
            // An active tile has been entered, but none of its neighbours are reached through it.
            if (tile->fogLayer == WorldMapTile::ACTIVE_FOG) break;
            WorldMapTile* next = map_.getTileSafe(tile->position() + direction);
            if (!couldVisitTile(next)) continue;
            // Entering marks the tile as visited at once, so that no other neighbour queues it
            // again.
            points.push_back({next, enter(*next, layer)});
            if (spawnGrid_.empty() || spawnGrid_.back() != tile->position())
                spawnGrid_.push_back(tile->position());
        }
    return std::exchange(removed_, {});
}

void FogSpread::closeRegions() {
    for (const WorldMapRegion& region : map_.location().fogPathRegions)
        closeRegion(region);
}

// What the game is played on is closed, with a wall around it. Walls inside it come before it.
void FogSpread::closeRegion(const WorldMapRegion& region) {
    const auto isPlayedOn = [&](const WorldMapTile& tile) {
        return std::ranges::any_of(map_.location().fogPathRegions, [&](const WorldMapRegion& other) {
            return other.passable && other.rect.contains(tile.x, tile.y);
        });
    };
    const Rectangle& rect = region.rect;
    const int ring = region.passable ? 1 : 0;
    // A passable region is walked with one more tile on each side: 5 by 4 at (10,10) becomes 7 by
    // 6 at (9,9).
    map_.withTiles({rect.x - ring, rect.y - ring, rect.width + 2 * ring, rect.height + 2 * ring},
                   [&](WorldMapTile& tile) {
                       const bool isInside = rect.contains(tile.x, tile.y);
                       // A tile that is a wall stays one. In the ring, only tiles outside the
                       // passable regions become walls, so regions that touch stay joined.
                       const bool isWall = tile.fogLayer == WorldMapTile::WALL ||
                                           (isInside ? !region.passable : !isPlayedOn(tile));
                       if (!isWall && !isInside) return;
                       tile.fogLayer = isWall ? WorldMapTile::WALL : WorldMapTile::FOG;
                       // Walls count as visited, which makes couldVisitTile() turn them down.
                       tile.visited = isWall;
                   });
}

bool FogSpread::couldVisitTile(const WorldMapTile* tile) const {
    return tile && !tile->visited &&
           !ClusterManager::instance().isClustersContainsPoint(static_cast<float>(tile->x),
                                                               static_cast<float>(tile->y));
}

bool FogSpread::passableForFog(const WorldMapTile& tile) {
    const auto letsPass = [](const auto* thing) { return thing->meta().passableForFog; };
    // One object or item that lets the fog pass is enough for the whole tile.
    return std::ranges::any_of(tile.objects, letsPass) || std::ranges::any_of(tile.fogItems, letsPass);
}

int FogSpread::enter(WorldMapTile& tile, int previousLayer) {
    tile.visited = true;
    const bool isCovered = !tile.fogItems.empty() && !passableForFog(tile);
    // Covered tiles count up, so 2 is followed by 3; a tile without cover goes back to NO_FOG, and
    // the count starts again from there.
    const int layer = isCovered ? previousLayer + 1 : WorldMapTile::NO_FOG;
    open(tile, layer);
    if (isCovered)
        for (const PseudoFogItem* item : tile.fogItems)
            uncover(*item, tile, layer);
    return layer;
}

// All that the item covers gets its layer. Items right beside an active one are the next.
void FogSpread::uncover(const PseudoFogItem& item, const WorldMapTile& from, int layer) {
    // The corner gets its layer even if it is not passable, while the walk below leaves such tiles
    // out.
    if (WorldMapTile* corner = map_.getTileSafe(item.x, item.y)) open(*corner, layer);
    const Rectangle place{item.x, item.y, item.fieldWidth(), item.fieldHeight()};
    map_.withTiles({place.x - 1, place.y - 1, place.width + 2, place.height + 2}, [&](WorldMapTile& tile) {
        if (!tile.passable) return;
        if (place.contains(tile.x, tile.y)) return open(tile, layer);
        // Only neighbours still at the first closed layer are taken, so one that has its layer is
        // not entered again from here.
        if (tile.fogItems.empty() || tile.fogLayer != WorldMapTile::FOG) return;
        if (from.fogLayer != WorldMapTile::ACTIVE_FOG) return;
        enter(tile, layer);
        // The neighbour has its layer now, but the flood may still come to it and go on from
        // there.
        tile.visited = false;
    });
}

void FogSpread::open(WorldMapTile& tile, int layer) {
    tile.fogLayer = layer;
    if (!tile.isActiveTileFog()) return;
    map_.pathfinder.setWalkable(tile, tile.isFreeForWalk());
    // The objects are only noted, so tile.objects does not change during the loop.
    for (ObjectBase* object : tile.objects)
        if (object->meta().isFog) removed_.emplace_back(object);
}

}  // namespace wrenholt
