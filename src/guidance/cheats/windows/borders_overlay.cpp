#include "guidance/cheats/windows/borders_overlay.h"

#include "core/startup/game_context.h"
#include "display/objects/drawing_planes.h"
#include "display/world/world_3d.h"
#include "quests/locations/cluster_manager.h"

namespace wrenholt {
namespace {

constexpr uint32_t blue = 0x0000FF, black = 0x000000, magenta = 0xFF00FF, red = 0xFF0000;

std::vector<Vec2> cornersOf(const Rectangle& place) {
    return {Vec2(place.left(), place.top()), Vec2(place.left(), place.bottom()),
            Vec2(place.right(), place.bottom()), Vec2(place.right(), place.top())};
}

std::vector<Vec2> cornersOf(const Point& tile) {
    return cornersOf(Rectangle{tile.x, tile.y, 1, 1});
}

}  // namespace

BordersOverlay::BordersOverlay(Lines lines) : lines_(lines) {
    GameContext::framesListener->add(this, &BordersOverlay::update);
}

void BordersOverlay::update() {
    const WorldMap& map = GameContext::world3D->map;
    const Location* location = map.isEmpty() ? nullptr : &map.location();
    if (location == location_ && map.fog.spawnGrid().size() == spawns_) return;
    location_ = location;
    spawns_ = map.fog.spawnGrid().size();
    clear();
    if (!location) return;

    std::vector<std::vector<Vec2>> tiles, regions;
    for (const Point& tile : map.fog.spawnGrid())
        tiles.push_back(cornersOf(tile));
    draw(magenta, tiles);
    draw(blue, {cornersOf(location->spawnFogPoint)});
    if (lines_ != Lines::all) return;
    for (const WorldMapRegion& region : location->fogTileRegions)
        regions.push_back(cornersOf(region.rect));
    draw(black, regions);
    draw(blue, {location->locationBounds});
    for (const auto& [taskId, cluster] : ClusterManager::instance().allCluster())
        draw(red, {cluster.region()});
}

void BordersOverlay::clear() {
    for (const Ref<IJXObject>& view : std::exchange(views_, {}))
        view->destroy();
}

void BordersOverlay::draw(uint32_t color, const std::vector<std::vector<Vec2>>& outlines) {
    views_.push_back(makeOutlines(color, outlines, static_cast<int>(views_.size())));
    GameContext::world3D->layers.world->addChild(views_.back());
}

}  // namespace wrenholt
