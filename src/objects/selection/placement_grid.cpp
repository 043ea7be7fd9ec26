/*
 * Keeps one grid on the field layer, makes it anew for another size and otherwise just moves it.
 */
#include "objects/selection/placement_grid.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world_3d.h"

namespace wrenholt {

void PlacementGrid::showGrid(const Vec2& position, int width, int height) {
    const Vec3 size(width + 2, 1, height + 2);
    if (!grid_ || grid_->getScale() != size) {
        hideGrid();
        grid_ = GameContext::gameObjectProvider->createPlacementGrid(lineColor_, width + 2, height + 2);
        grid_->setScale(size);
        GameContext::world3D->layers.field->addChild(grid_);
    }
    // This is the middle of the area: 3 by 2 tiles at (10, 5) give (11.5, 0, 6).
    grid_->setPosition(position.x + width * 0.5f, 0, position.y + height * 0.5f);
}

}  // namespace wrenholt
