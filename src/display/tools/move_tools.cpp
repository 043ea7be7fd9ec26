/*
 * Lifts an object off the field, lets it be dragged about, and then either queues one MOVE command
 * or restores the position saved at the start. Both tools work through the same three helpers:
 * pickUp() saves and starts the drag, putDown() drops and queues, putBack() restores. The object
 * in hand is known to the shared drag manager, which putDown() and putBack() ask for it. Both
 * cleanUp() methods call putBack(), which does nothing if the hand is already empty, so a move
 * that was accepted is not undone when its tool ends.
 */
#include "display/tools/move_tools.h"

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/tools/disposal_tools.h"
#include "display/tools/drag_manager.h"
#include "display/world/world_3d.h"
#include "objects/characters/character_object_base.h"
#include "objects/selection/game_object_ui.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

DragManager& drag() {
    return *GameContext::world3D->actionManager.dragDropManager;
}

// No earth falls from animals.
void pickUp(ObjectBase& obj, const DragSettings& settings) {
    // Has to come before the drag and before any turning, since putBack() returns to exactly this
    // state.
    obj.savePositionState();
    if (!dynamic_cast<CharacterObjectBase*>(&obj))
        VisualEffectManager::instance().playEffectAtObject(VisualEffects::FALLING_DIRT, obj, {},
                                                           VisualEffectManager::Sticky::yes);
    drag().startDrag(obj, settings);
}

void putBack() {
    ObjectBase* obj = drag().dragObject();
    if (!obj) return;
    // The effect was started as sticky, so putBack() and putDown() each take it off themselves.
    VisualEffectManager::instance().removeEffectFromObject(VisualEffects::FALLING_DIRT, *obj);
    obj->restorePositionState();
    drag().stopDrag();
}

// It is out of the hand before the command runs, which may end the tool. A tree that has grown up meanwhile
// goes back to where it has its roots.
void putDown() {
    ObjectBase* obj = drag().dragObject();
    // An object put down just where it was picked up takes the way of putBack() as well, so that
    // no command goes out for it.
    if (!obj || !obj->canMove() || !obj->hasPositionChanged()) return putBack();
    VisualEffectManager::instance().removeEffectFromObject(VisualEffects::FALLING_DIRT, *obj);
    drag().dropObject([](ObjectBase& landed) { GameContext::sound->playSound(landed.soundPut()); });
    obj->moved = true;
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    // Removing comes first: in the other order the new MOVE would be thrown out with the older
    // commands of the object.
    queue.removeCommandsForObject(obj, ActionsQueue::StopAnimation::yes);
    queue.enqueueActionWithObject(Command::MOVE, obj, obj->getMoveAction());
}

}  // namespace

// ---- The object that was held ----

void WrenholtUserActionMoveTool::init() {
    constexpr float focusSeconds = 0.1f;
    CarryingTool::init();
    // The last step, because carry() may call onFocused() before it returns, and the object is
    // then picked up at once.
    carry(*held_, focusSeconds);
}

void WrenholtUserActionMoveTool::cleanUp() {
    putBack();
    CarryingTool::cleanUp();
}

// The finger that held it is mostly still down.
void WrenholtUserActionMoveTool::onFocused() {
    target()->highlight();
    // An object that can only be sold or sent to the shed gets this tool too. It is not picked up,
    // so isInDrag stays false and it just shows its tooltip.
    if (target()->canBeMovedByTool()) pickUp(*target(), {.needRestrictDragArea = true});
    if (target()->isInDrag && isPointerHeld()) startObjectMove();
    CarryingTool::onFocused();
}

void WrenholtUserActionMoveTool::showTooltip() {
    using Tool = WrenholtUserActionMoveTool;
    target()->objectUI()->showMoveTooltip(this, {.onSendToShed = button(&Tool::trySendToShed),
                                                 .onRotate = button(&Tool::rotateObject),
                                                 .onAccept = button(&Tool::onAcceptAction),
                                                 .onCancel = button(&Tool::stopTool),
                                                 .onSell = button(&Tool::trySellObject)});
}

void WrenholtUserActionMoveTool::hideTooltip() {
    target()->objectUI()->hideMoveTooltip();
}

void WrenholtUserActionMoveTool::onAcceptAction() {
    // The place is checked only for an object that was really carried elsewhere. If it is refused,
    // the tool stays open and the player can go on dragging.
    if (target()->isInDrag && target()->hasPositionChanged() && !confirmPlace()) return;
    putDown();
    stopTool();
}

void WrenholtUserActionMoveTool::trySendToShed() {
    askToSendToShed(*target());
}

void WrenholtUserActionMoveTool::trySellObject() {
    askToSell(*target());
}

// ---- The modes ----

bool WrenholtUserActionMove::isAllowedForAction(const ObjectBase& obj) const {
    return mode_ == Mode::rotate ? obj.canBeRotatedByTool() : obj.canBeMovedByTool();
}

void WrenholtUserActionMove::init() {
    PlacingTool::init();
    addActionCursor(mode_ == Mode::rotate ? PredefinedActionCursors::ROTATE : PredefinedActionCursors::MOVE);
}

void WrenholtUserActionMove::cleanUp() {
    putBack();
    UIContext::instance().tooltips->setActive(true);
    PlacingTool::cleanUp();
}

void WrenholtUserActionMove::onObjectOver(ObjectBase& obj) {
    if (!target()) PlacingTool::onObjectOver(obj);
}

void WrenholtUserActionMove::onSceneClick(const Vec3&, ObjectBase* obj) {
    // The target tells the two taps apart. With one in hand, the tap means "here", whatever object
    // lies under the pointer.
    if (target()) return finishMove();
    if (!obj) return;
    if (isAllowedForAction(*obj)) return startMove(*obj);
    refuse(*obj, mode_ == Mode::rotate ? "msgCantRotateObject" : "msgCantMoveObject");
}

void WrenholtUserActionMove::startMove(ObjectBase& obj) {
    leaveCurrentObject();
    setTarget(&obj);
    obj.highlight();
    pickUp(obj, {.followMouseCursor = true, .needRestrictDragArea = true});
    // Turned after pickUp() has saved the position, so that putBack() undoes the turn as well.
    if (mode_ == Mode::rotate) obj.rotate();
    UIContext::instance().tooltips->setActive(false);
}

void WrenholtUserActionMove::finishMove() {
    if (!confirmPlace()) return;
    // Letting go of the target takes off its colors and its position listener before it lands.
    // putDown() still finds the object through the drag manager. The tool is not stopped here, so
    // the next tap can pick up another object.
    setTarget(nullptr);
    UIContext::instance().tooltips->setActive(true);
    putDown();
}

}  // namespace wrenholt
