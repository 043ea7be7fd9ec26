/*
 * Draws coloured outlines on the world's ground and keeps them in step with the game by checking
 * each frame. A change of location or in the number of fog spawn tiles throws away every line and
 * draws them again, while the camera's line is replaced by itself when its ends move. With
 * Lines::spawnGrid only the spawn tiles and the fog's starting point are drawn.
 */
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
    // A tile is one unit wide and high: tile (3, 5) gives the corners (3, 5), (3, 6), (4, 6), (4,
    // 5).
    return cornersOf(Rectangle{tile.x, tile.y, 1, 1});
}

}  // namespace

BordersOverlay::BordersOverlay(Lines lines) : lines_(lines) {
    GameContext::framesListener->add(this, &BordersOverlay::update);
}

void BordersOverlay::update() {
    // This comes first because it may clear the camera's line too, which the next step then draws
    // again in the same frame.
    updateLocation();
    if (location_ && lines_ == Lines::all) updateCameraLine();
}

void BordersOverlay::updateLocation() {
    const WorldMap& map = GameContext::world3D->map;
    const Location* location = map.isEmpty() ? nullptr : &map.location();
    // Without this check all outlines would be destroyed and built anew in every frame.
    if (location == location_ && map.fog.spawnGrid().size() == spawns_) return;
    location_ = location;
    spawns_ = map.fog.spawnGrid().size();
    clear();
    if (!location) return;

    std::vector<std::vector<Vec2>> tiles, regions;
    for (const Point& tile : map.fog.spawnGrid())
        tiles.push_back(cornersOf(tile));
    views_.push_back(draw(magenta, tiles));
    views_.push_back(draw(blue, {cornersOf(location->spawnFogPoint)}));
    if (lines_ != Lines::all) return;
    for (const WorldMapRegion& region : location->fogTileRegions)
        regions.push_back(cornersOf(region.rect));
    views_.push_back(draw(black, regions));
    views_.push_back(draw(blue, {location->locationBounds}));
    for (const auto& [taskId, cluster] : ClusterManager::instance().allCluster())
        views_.push_back(draw(red, {cluster.region()}));
}

void BordersOverlay::updateCameraLine() {
    const std::array<Vec3, 2> ends = GameContext::world3D->camera.viewEnds();
    if (cameraLine_ && ends == viewEnds_) return;
    if (cameraLine_) cameraLine_->destroy();
    viewEnds_ = ends;
    // The ground is the plane of x and z, so the height y is dropped.
    cameraLine_ = draw(red, {{Vec2(ends[0].x, ends[0].z), Vec2(ends[1].x, ends[1].z)}});
}

void BordersOverlay::clear() {
    // The list is emptied before its views are destroyed, so a second clear finds nothing to
    // destroy.
    for (const Ref<IJXObject>& view : std::exchange(views_, {}))
        view->destroy();
    if (const auto line = std::exchange(cameraLine_, nullptr)) line->destroy();
}

Ref<IJXObject> BordersOverlay::draw(uint32_t color, const std::vector<std::vector<Vec2>>& outlines) const {
    // The count of outlines kept so far goes along: 0 for the first, 1 for the next.
    const Ref<IJXObject> lines = makeOutlines(color, outlines, static_cast<int>(views_.size()));
    GameContext::world3D->layers.world->addChild(lines);
    return lines;
}

}  // namespace wrenholt
