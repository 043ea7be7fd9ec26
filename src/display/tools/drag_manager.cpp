/*
 * Moves one held object from tile to tile under the pointer. startDrag lifts it and lets grab fix
 * relativeMouse_, the offset that updateDragPosition adds to the ground point to find the next
 * tile, limited by dragArea_ and the location. Both ways of ending go through finish and differ
 * only in how the object is put down. The drag area outlives a single drag and stays until it is
 * reset.
 */
#include "display/tools/drag_manager.h"

#include "core/data/math_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "objects/characters/character_object_base.h"
#include "objects/selection/game_object_ui.h"
#include "objects/selection/placement_grid.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

std::optional<Vec3> groundUnderPointer() {
    return GameContext::world3D->controller.getFieldMouseCollision();
}

// Where the object's first corner comes to lie when it is turned about its middle.
Vec2 rotatePoint(const ObjectBase& obj, float degrees) {
    // Width and height are swapped to get the size from before the turn. Take an object at (10,
    // 10) that is now 3 wide and 1 high: size is (1, 3), the middle (10.5, 11.5), and a turn of 90
    // or -90 gives (9, 11), from where 3 by 1 tiles have the same middle.
    const Vec2 place(obj.x(), obj.y()), size(obj.fieldHeight(), obj.fieldWidth());
    if (isRoundEqual(degrees, 0)) return place;
    const Vec2 corner = (isRoundEqual(degrees, -90) ? Vec2(size.x, 0) : Vec2(0, size.y)) - size * 0.5f;
    // Rounding makes the sine and cosine of a quarter turn exactly 0, 1 or -1, so no tiny
    // remainder can tip the later floor to a neighbouring tile.
    const float c = std::round(std::cos(glm::radians(degrees))),
                s = std::round(std::sin(glm::radians(degrees)));
    return place + size * 0.5f + Vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c);
}

void showAtRest(ObjectBase& obj) {
    GameContext::world->updateLayers(obj);
    obj.updateStatus();
}

}  // namespace

DragManager::DragManager() {
    GameContext::framesListener->add(this, [this] {
        if (settings_.followMouseCursor) updateDragPosition();
    });
}

// Defined here because PlacementGrid is incomplete in the header, and the unique_ptr needs the
// whole type to delete it.
DragManager::~DragManager() = default;

void DragManager::startDrag(ObjectBase& obj, const DragSettings& settings) {
    if (object_) throw tessel::ApplicationError("Can`t start drag, already dragging something");
    object_ = obj;
    settings_ = settings;
    obj.isInDrag = true;
    if (auto* character = dynamic_cast<CharacterObjectBase*>(&obj))
        character->stopMove(MobileObjectBase::Arrived::no);
    obj.lift();
    GameContext::world->updateLayers(obj);
    obj.objectUI()->showSelection(UserActionBase::GREEN);
    obj.updateStatus();
    // The offset must be known before the first update, or the object would be placed by that of
    // the previous drag.
    grab();
    updateDragPosition();
}

// By the middle of its first tile, so that a hand that trembles doesn't move it.
void DragManager::grab() {
    if (!object_) return;
    const std::optional<Vec3> ground = groundUnderPointer();
    // An object at x 10 taken at 10.8 gets the offset -0.3. It stays on tile 10 until the pointer
    // reaches 11.3, half a tile on. Without a place, marked by (-1, -1), or without ground under
    // the pointer, the object is centred on the pointer instead.
    if (ground && object_->getPosition2D() != Point{-1, -1})
        relativeMouse_ = rotatePoint(*object_, settings_.rotatedByDeg) + 0.5f - Vec2(ground->x, ground->z);
    else
        relativeMouse_ = Vec2(object_->fieldWidth(), object_->fieldHeight()) * -0.5f;
}

void DragManager::updateDragPosition() {
    if (!object_) return;
    const std::optional<Vec3> ground = groundUnderPointer();
    Point tile = ground ? tileUnder(*ground) : object_->getPosition2D();
    if (dragArea_) {
        // The lower bound is applied last, so an area whose last tile lies before its first still
        // gives a defined result, the first; std::clamp doesn't allow such bounds.
        tile.x = std::max(std::min(tile.x, dragArea_->last.x), dragArea_->first.x);
        tile.y = std::max(std::min(tile.y, dragArea_->last.y), dragArea_->first.y);
    }
    if (tile == object_->getPosition2D() || !isAllowedDragArea(tile)) return;
    const float height = ground ? static_cast<float>(MathHelper::RoundToInt(ground->y * 10)) / 10 : 0;
    object_->setPosition(tile.x, tile.y, height);
}

Point DragManager::tileUnder(const Vec3& ground) const {
    return {MathHelper::FloorToInt(ground.x + relativeMouse_.x),
            MathHelper::FloorToInt(ground.z + relativeMouse_.y)};
}

bool DragManager::isAllowedDragArea(const Point& tile) const {
    constexpr int tolerance = 1;
    return !settings_.needRestrictDragArea ||
           GameContext::world->map.location().isInGameRegion(tile.x, tile.y, tolerance);
}

void DragManager::stopDrag() {
    finish([](ObjectBase& obj) {
        obj.unLift();
        showAtRest(obj);
    });
}

void DragManager::dropObject(std::function<void(ObjectBase&)> onLanded) {
    finish([&](ObjectBase& obj) {
        // The callback is copied, since the landing may come after dropObject has returned and its
        // parameter is gone.
        obj.drop([onLanded](ObjectBase& landed) {
            showAtRest(landed);
            if (onLanded) onLanded(landed);
        });
    });
}

void DragManager::finish(const std::function<void(ObjectBase&)>& putDown) {
    // object_ is emptied before anything is called, so a listener of completeDrag can start the
    // next drag without the exception. With nothing in hand only the global event is raised.
    if (const auto obj = std::exchange(object_, nullptr)) {
        obj->objectUI()->hideSelection();
        obj->isInDrag = false;
        putDown(*obj);
        completeDrag.raise();
    }
    GameContext::eventManager->onSomeThingDragged.raise();
}

void DragManager::setupDragArea(const Rectangle& dragRectangle, uint32_t color, const Point& increments,
                                const Point& gridShift) {
    const Point first{dragRectangle.x, dragRectangle.y};
    // These bounds hold for the object's first tile. A rectangle at x 4 with width 5 and increment
    // -1 allows 4 to 8; an object two tiles wide would then reach 9, unless the increment is -2.
    dragArea_ = {first, first + Point{dragRectangle.width, dragRectangle.height} + increments};
    dragAreaPlacementGrid_ = std::make_unique<PlacementGrid>(color);
    const Point corner = first + gridShift;
    dragAreaPlacementGrid_->showGrid(Vec2(corner.x, corner.y), dragRectangle.width, dragRectangle.height);
}

void DragManager::resetDragArea() {
    dragArea_.reset();
    dragAreaPlacementGrid_.reset();
}

}  // namespace wrenholt
