// Decides how far the land is opened. From a point of the location, and from wherever something was removed
// that had been covered by fog, the opened land spreads over all ground that is free of fog. It ends at the
// first fog on each side; what that covers may then be seen and removed. Walls and the closed parts of the
// location hold it up everywhere.
#pragma once

#include <deque>
#include <vector>

#include "core/data/geometry.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class ObjectBase;
class PseudoFogItem;
class WorldMap;
struct WorldMapRegion;
struct WorldMapTile;

class FogSpread {
public:
    explicit FogSpread(WorldMap& map) : map_(map) {}

    void clear();
    // The opened land spreads from here, too.
    void addFogSpawnPoint(const Point& point) { starts_.push_back(point); }
    // What was covered by this was removed.
    void openPlaceOf(PseudoFogItem& item);
    // Gives the squares of fog that lie on opened land now and have to go.
    std::vector<tessel::Handle<ObjectBase>> updateWorldFog();
    // For developers: the tiles from which it has spread so far.
    const std::vector<Point>& spawnGrid() const { return spawnGrid_; }

private:
    struct FogSpawnPoint {
        WorldMapTile* tile;
        int layer;
    };

    void closeRegions();
    void closeRegion(const WorldMapRegion& region);
    bool couldVisitTile(const WorldMapTile* tile) const;
    static bool passableForFog(const WorldMapTile& tile);
    // Gives the layer that the tile got.
    int enter(WorldMapTile& tile, int previousLayer);
    void uncover(const PseudoFogItem& item, const WorldMapTile& from, int layer);
    void open(WorldMapTile& tile, int layer);

    WorldMap& map_;
    std::vector<Point> starts_;
    std::vector<Point> spawnGrid_;
    bool isNew_ = true;  // nothing was opened yet
    std::vector<tessel::Handle<ObjectBase>> removed_;
};

}  // namespace wrenholt
