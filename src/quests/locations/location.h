// One map on which the player can stand: the home estate or an island that is reached by travel. One tile is
// one unit of the world's ground.
// TODO(quests/locations): everything but what the world asks for
#pragma once

#include <string>
#include <vector>

#include "display/camera/zoom_info.h"
#include "display/world/world_map_region.h"

namespace wrenholt {

class ObjectBase;

class Location {
public:
    // Fog spreads over the regions in which the game is played, up to the walls.
    Location(int id, std::string name, int worldSizeX, int worldSizeY, std::vector<WorldMapRegion> regions,
             std::vector<WorldMapRegion> fogWalls, Point spawnFogPoint);

    int id;
    std::string name;
    int worldSizeX, worldSizeY;           // in tiles
    std::vector<WorldMapRegion> regions;  // a later one covers those before it
    std::vector<WorldMapRegion> fogPathRegions;
    std::vector<WorldMapRegion> fogTileRegions;  // where fog is seen
    Point spawnFogPoint;                         // the opened land starts here
    bool isClusterEnabled = false;

    // The camera's, in tiles. Without steps of its own it has the usual ones.
    std::vector<Vec2> locationBounds;
    std::vector<ZoomInfo> initialCameraZooms;
    Vec3 defaultPosition = Vec3(0);  // of the player's avatar; z is its height
    Vec3 backModelShift = Vec3(0);   // where its scenery stands in the world

    // The tolerance widens the regions to the left and the top.
    bool isInGameRegion(int x, int y, int tolerance = 0) const;
    // Objects with the same number stand close together, and can be drawn as one.
    int getMergeGroup(const ObjectBase& obj) const;

private:
    WorldMapRegion fogPassableZone() const;
};

}  // namespace wrenholt
