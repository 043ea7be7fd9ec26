/*
 * Turns a path of cells into a chain of pictures laid on the field's upper layer. Each cell's
 * picture is chosen by where its two neighbours lie, then loaded and put in when it is ready. The
 * returned line may therefore still be empty, and it removes itself after the given time.
 */
#include "minigames/doubles/windows/doubles_path_view.h"

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "minigames/board/mini_field_manager.h"
#include "minigames/board/mini_field_view.h"

namespace wrenholt {
namespace {

// The line comes from one neighbour of the cell and goes on to the other.
std::string pictureOf(const Point& from, const Point& to) {
    // Both points are offsets from the cell, with y growing downwards. From {-1, 0} to {0, 1}
    // neither axis is straight, so left and below give "angleTopLeft".
    if (from.x == 0 && to.x == 0) return "lineVertical";
    if (from.y == 0 && to.y == 0) return "line";
    const bool isLeft = from.x < 0 || to.x<0, isBelow = from.y> 0 || to.y > 0;
    if (isBelow) return isLeft ? "angleTopLeft" : "angleTopRight";
    return isLeft ? "angleLeftTop" : "angleBotRight";
}

}  // namespace

Ref<IJXObject> showDoublesPath(const MiniFieldManager& field, const MiniObjectBase& start,
                               const DoublesPath& path, float seconds) {
    if (!field.view()) return nullptr;
    const Ref<IJXObject> line = IJXObject::make<TesselUIJXObject>("DoublesMiniFieldManager_createPath");
    field.view()->uiLayer()->addChild(line);
    constexpr float overlap = 1.06f;  // the pictures end a little before their edges
    const Size size{field.look().cell.width * overlap, field.look().cell.height * overlap};
    for (size_t place = 1; place < path.size(); place++) {  // the first one is the other piece's own
        const Point& cell = path[place];
        // The path runs from the other piece back towards start but doesn't hold start. With three
        // cells, place 1 looks to path[2], and place 2 looks to start.
        const Point before = place + 1 < path.size() ? path[place + 1] : Point{start.x(), start.y()};
        const std::string name = pictureOf(before - cell, path[place - 1] - cell);
        GameContext::resourceManager->loadImage(
            ResourcePaths::getItemBundleSpecificUrl("mini_game/" + name + ".png"), &*line,
            [line, size, position = field.positionOf(cell)](TesselImageJXObject& picture) {
                const Ref<IJXObject> part = picture.clone();
                line->addChild(part);
                part->setWidth(size.width);
                part->setHeight(size.height);
                part->setPosition(Vec3(position, 0));
            });
    }
    line->delayDestroy(seconds);
    return line;
}

}  // namespace wrenholt
