#include "quests/locations/location.h"

#include "objects/model/object_base.h"

namespace wrenholt {

Location::Location(int id, std::string name, int worldSizeX, int worldSizeY,
                   std::vector<WorldMapRegion> regions, std::vector<WorldMapRegion> fogWalls,
                   Point spawnFogPoint)
    : id(id),
      name(std::move(name)),
      worldSizeX(worldSizeX),
      worldSizeY(worldSizeY),
      regions(std::move(regions)),
      fogPathRegions(std::move(fogWalls)),
      spawnFogPoint(spawnFogPoint) {
    fogPathRegions.push_back(fogPassableZone());
    fogTileRegions = fogPathRegions;
}

// The least rectangle around all regions, as far as they lie on the map.
WorldMapRegion Location::fogPassableZone() const {
    WorldMapRegion zone{.name = "fog_passable_zone", .passable = true, .color = 0x00FF00};
    const Rectangle map{0, 0, worldSizeX, worldSizeY};
    for (const WorldMapRegion& region : regions) {
        const Rectangle part = region.rect.intersect(map);
        if (!part.isEmpty()) zone.rect = zone.rect.isEmpty() ? part : zone.rect.unite(part);
    }
    return zone;
}

bool Location::isInGameRegion(int x, int y, int tolerance) const {
    return std::ranges::any_of(regions, [&](const WorldMapRegion& region) {
        return region.rect.containsWithTolerance(x, y, tolerance);
    });
}

int Location::getMergeGroup(const ObjectBase& obj) const {
    constexpr int size = 20;
    return obj.x() / size * 10000 + obj.y() / size;
}

}  // namespace wrenholt
