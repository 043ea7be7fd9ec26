/*
 * Follows one target object and judges its place anew whenever its position changes. The listener
 * that setTarget() hooks up runs checkPositionForPlace(), which colors the target and all that
 * collides with it. On top of this, carrying switches between two states by isInMove_: buttons are
 * offered while the target hangs still, and are hidden while it follows the pointer. carry() leads
 * to onFocused(), startObjectMove() and stopObjectMove() change the state, and onFrame() moves the
 * target or ends the tool when it is gone.
 */
#include "display/tools/placing_tool.h"

#include "core/startup/game_context.h"
#include "display/input/touch_support.h"
#include "display/tools/drag_manager.h"
#include "display/tools/line_of_sight.h"
#include "display/world/world_3d.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/character_object_base.h"
#include "objects/selection/game_object_ui.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

void clearMarks(ObjectBase& obj) {
    obj.clearFilters();
    obj.objectUI()->hideSelection();
}

ObjectBase* obstacleBefore(const ObjectBase& obj) {
    const std::vector<ObjectBase*> hiding = LineOfSight(obj.center3d(), obj, LineOfSight::Eye::here).before;
    return hiding.empty() ? nullptr : hiding.front();
}

}  // namespace

// ---- The place ----

void PlacingTool::cleanUp() {
    // Also takes the listener off the target, which would otherwise go on calling a tool that has
    // ended.
    setTarget(nullptr);
    UserActionBase::cleanUp();
}

void PlacingTool::setTarget(ObjectBase* target) {
    // The red marks belong to the place of the old target, so they go before it is exchanged.
    markCollisions({});
    if (target_) {
        target_->onPositionChanged.remove(this, &PlacingTool::onTargetPositionChanged);
        clearMarks(*target_);
    }
    target_ = target;
    if (target) target->onPositionChanged.add(this, &PlacingTool::onTargetPositionChanged);
}

bool PlacingTool::checkPositionForPlace() {
    if (!target_) return false;
    const WorldMap& map = GameContext::world->map;
    const std::vector<ObjectBase*> collisions = map.getObjectsCollisions(*target_);
    const bool isFree = collisions.empty() && map.canPlaceObject(*target_);
    markCollisions(collisions);
    fadeObstacle(obstacleBefore(*target_));
    target_->clearFilters();
    target_->highlight(isFree ? ObjectBase::OVER_COLOR : RED);
    target_->objectUI()->showSelection(isFree ? GREEN : RED);
    // Comes after the coloring, as a character that makes way has the whole check run again.
    askToStepAside(collisions);

    const auto takesIt = [&](const ObjectBase* other) { return other->acceptDrag(*target_); };
    // A place that is taken still counts if something there accepts the target, although it is
    // shown in red. A ghost can't make use of this.
    return isFree || (!target_->isGhost && std::ranges::any_of(collisions, takesIt));
}

bool PlacingTool::confirmPlace() {
    // Checks afresh, since others may have moved since the target last did.
    if (checkPositionForPlace()) return true;
    if (target_) refuse(*target_, "msgCanNotPutObjectHere");
    return false;
}

void PlacingTool::askToStepAside(const std::vector<ObjectBase*>& collisions) {
    if (!TutorManager::instance().isCompletedBaseTutor()) return;
    for (ObjectBase* other : collisions)
        if (auto* character = dynamic_cast<CharacterObjectBase*>(other))
            character->makeOnCollideAction(whileAlive(this, [this] { checkPositionForPlace(); }), *target_);
}

void PlacingTool::markCollisions(const std::vector<ObjectBase*>& collisions) {
    // Only what no longer collides loses its marks. If A and B were in the way and now B and C
    // are, A is cleared, C turns red and B stays red. A handle may have become empty meanwhile.
    for (const auto& last : lastCollisions_)
        if (last && std::ranges::count(collisions, last.get()) == 0) clearMarks(*last);
    lastCollisions_.assign(collisions.begin(), collisions.end());
    for (ObjectBase* other : collisions)
        other->objectUI()->showSelection(RED);
}

// ---- Carrying ----

void CarryingTool::carry(ObjectBase& obj, float focusSeconds) {
    setTarget(&obj);
    acceptOnly(obj);
    UIContext::instance().staticsTooltips->setActive(false);
    controller().stopSceneDrag();

    const CameraMove move{.seconds = focusSeconds,
                          .whenDrag = CameraDragStrategy::IgnoreDrag,
                          .onComplete = button(&CarryingTool::onFocused),
                          .onCancel = button(&CarryingTool::stopTool)};
    // In these two cases the camera is not even asked to move, and onFocused() runs before carry()
    // returns.
    const bool staysAway =
        !TutorManager::instance().isCompletedBaseTutor() || CheatManager::instance().mapGenerationMode();
    // A camera that is on its way somewhere else would never call back.
    if (staysAway || !GameContext::world3D->camera.focusCameraOnObject(obj, move)) onFocused();
}

void CarryingTool::cleanUp() {
    // Before the base class lets the target go, because the tooltip is reached through it.
    if (target()) hideTooltip();
    UIContext::instance().staticsTooltips->setActive(true);
    PlacingTool::cleanUp();
}

void CarryingTool::onFocused() {
    // If the target is already being moved, the buttons wait for stopObjectMove().
    if (!isInMove_) offerButtons();
}

void CarryingTool::rotateObject() {
    if (target()->isInDrag) target()->rotate();
}

void CarryingTool::onObjectOver(ObjectBase&) {
    updateCursor();
}

void CarryingTool::onObjectOut(ObjectBase&) {
    updateCursor();
}

void CarryingTool::updateCursor() {
    // During a move the pointer may run ahead of the target, and the cursor should not flicker
    // then.
    const bool isAtTarget = isInMove_ || controller().objectUnderCursor() == target();
    if (target() && target()->isInDrag && isAtTarget && !isTouchSupported())
        addActionCursor(PredefinedActionCursors::MOVE);
    else
        removeCursor();
}

void CarryingTool::onMouseDown(ObjectBase* obj) {
    if (obj && obj == target()) startObjectMove();
}

void CarryingTool::startObjectMove() {
    if (isInMove_) return;
    // Not every target was picked up: one that can't be moved may still hang under its buttons.
    if (!target()->isInDrag) return refuse(*target(), "msgCantMoveObject");
    isInMove_ = true;
    hideTooltip();
    controller().stopSceneDrag();
    if (canDragField()) lockField();
    dragManager().grab();
    updateCursor();
}

// A command or a reload may take the target away.
void CarryingTool::onFrame() {
    if (!target() || target()->inProcessRemoving) return stopTool();
    // Also ends a move whose release onMouseUp() did not report, and does so before the target
    // would be dragged once more.
    if (!isPointerHeld()) stopObjectMove();
    if (isInMove_) dragManager().updateDragPosition();
}

void CarryingTool::stopObjectMove() {
    // With the pointer up, onFrame() calls this every frame. The exchange lets only the first call
    // after a move through, so the buttons are offered once.
    if (!std::exchange(isInMove_, false) || !target()) return;
    unlockField();
    updateCursor();
    offerButtons();
}

void CarryingTool::offerButtons() {
    showTooltip();
    bringIntoTheClear(*target());
}

}  // namespace wrenholt
