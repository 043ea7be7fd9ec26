/*
 * Connects a tool to the events of the game field and keeps what it changes there reversible.
 * init() subscribes and passes looks, presses, taps and frames to the virtual hooks, dropping taps
 * that aren't meant. One object at a time is current and marked, and at most one obstacle before
 * it is faded. cleanUp() takes back marks, cursor, field lock and the restriction to one object. A
 * tool that overrides init() or cleanUp() therefore has to call these as well.
 */
#include "display/tools/user_action_base.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/screen_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/input/touch_support.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "ui/controls/cursor_manager.h"

namespace wrenholt {
namespace {

constexpr uint32_t frameColor = 0x2EC397;
constexpr float obstacleAlpha = 0.35f;

bool isLeaving(const ObjectBase* obj) {
    // Null means the ground, which isn't leaving, so presses and taps there get through.
    return obj && obj->inProcessRemoving;
}

}  // namespace

WorldUserActionManager& UserActionBase::manager() {
    return GameContext::world3D->actionManager;
}

World3DController& UserActionBase::controller() {
    return GameContext::world3D->controller;
}

DragManager& UserActionBase::dragManager() {
    return *manager().dragDropManager;
}

// ---- Its life ----

bool UserActionBase::enabled() const {
    const GameUser* owner = UserManager::instance().sceneOwner();
    // Before an estate has an owner no tool can be used, and on somebody else's only one that
    // overrides this.
    return owner && owner->isPlayer();
}

void UserActionBase::init() {
    GameEventManager& events = *GameContext::eventManager;
    events.onGameFieldObjectMouseClick.add(this, &UserActionBase::onObjectClickInternal);
    events.onGameFieldObjectMouseDown.add(this, [this](ObjectBase* obj) {
        if (!isLeaving(obj)) onMouseDown(obj);
    });
    // Over and out must come with an object, unlike presses and clicks, where null stands for the
    // ground.
    events.onGameFieldObjectMouseOver.add(this, [this](ObjectBase* obj) { onObjectOver(*obj); });
    events.onGameFieldObjectMouseOut.add(this, [this](ObjectBase* obj) { onObjectOut(*obj); });
    events.onGameFieldMouseUp.add(this, &UserActionBase::onMouseUp);
    GameContext::framesListener->add(this, &UserActionBase::onFrame);
}

void UserActionBase::cleanUp() {
    leaveCurrentObject();
    removeCursor();
    unlockField();
    // Put back only if this tool asked for it; unlockField() goes by a flag in the same way.
    if (acceptsOnlyOne_) controller().resetAcceptedForTool();
}

void UserActionBase::stopTool() {
    // Without the test, a tool that was replaced during its own call would throw out its
    // successor.
    if (!destroyed()) manager().setDefaultAction();
}

// ---- The pointer ----

void UserActionBase::onObjectOver(ObjectBase& obj) {
    if (currentOverObject_ == &obj) return;
    // The old object is left even if the new one can't be selected, so that no mark stays behind
    // where the pointer no longer is.
    if (currentOverObject_) onObjectOut(*currentOverObject_);
    if (!canSelectObjectOnOver(obj)) return;
    currentOverObject_ = obj;
    setSelection(obj);
}

bool UserActionBase::isFurtherTap() {
    return controller().isFurtherTap();
}

void UserActionBase::onObjectClickInternal(ObjectBase* obj) {
    if (isLeaving(obj) || (isFurtherTap() && !takesQuickTaps(obj))) return;
    const TesselUserInputProvider3D& picking = controller().picking;
    // A tap on the ground takes the lowest collision under the pointer. If there is none, the tool
    // gets the point (-1, -1, -1) and no object.
    onSceneClick(obj ? picking.picked().point : picking.lowestMouseCollision().value_or(Vec3(-1)), obj);
}

void UserActionBase::onSceneClick(const Vec3& clickPos, ObjectBase*) {
    VisualEffectManager::instance().playEffectAtPosition(VisualEffects::CLICK, clickPos);
}

bool UserActionBase::isPointerHeld() {
    return tessel::Input::instance().held();
}

// ---- The object under it ----

void UserActionBase::mark(ObjectBase& obj, Mark how) {
    // Mark::both passes this test and the next one, while the other two pass one each. The frame
    // has to wait for the end of the base tutorial.
    if (how != Mark::frame) obj.highlight();
    if (how != Mark::highlight && TutorManager::instance().isCompletedBaseTutor())
        obj.objectUI()->showSelection(frameColor);

    const TesselUserInputProvider3D::Picked& picked = controller().picking.picked();
    // The obstacle belongs to the object that was picked. If another one is marked, such as the
    // first object of a sweep, null is passed and an earlier obstacle becomes opaque again.
    fadeObstacle(picked.object == &obj ? picked.obstacle.get() : nullptr);
}

void UserActionBase::fadeObstacle(ObjectBase* obstacle) {
    clearObstaclFilters();
    obstacle_ = obstacle;
    if (obstacle && obstacle->model) obstacle->model->view()->setAlpha(obstacleAlpha);
}

void UserActionBase::unSetSelection(ObjectBase& obj) {
    // Removes highlight and frame alike, whichever mark() gave.
    obj.clearHighlight();
    if (TutorManager::instance().isCompletedBaseTutor()) obj.objectUI()->hideSelection();
    clearObstaclFilters();
}

void UserActionBase::leaveCurrentObject() {
    // The field is emptied before the virtual call, so whatever that sets off finds no current
    // object and can't leave it twice.
    if (const auto left = std::exchange(currentOverObject_, nullptr)) unSetSelection(*left);
    clearObstaclFilters();
}

void UserActionBase::clearObstaclFilters() {
    if (const auto faded = std::exchange(obstacle_, nullptr)) faded->clearFilters();
}

void UserActionBase::bringIntoTheClear(const ObjectBase& obj) {
    if (!TutorManager::instance().isCompletedBaseTutor()) return;
    const Vec2 screen = tessel::Screen::instance().size();
    const Vec2 pixel(tessel::Camera::main()->worldToScreen(obj.center3d()));
    // On a screen of 1000 by 500 the clear part runs from 240 to 760 across and from 160 to 300
    // down the other axis. An object at (900, 400) is clamped to (760, 300), so the camera centres
    // on the screen's centre plus (140, 100). One that is already inside gives no difference, and
    // the map stays.
    const Vec2 clear = glm::clamp(pixel, screen * Vec2(0.24f, 0.32f), screen * Vec2(0.76f, 0.6f));
    if (pixel == clear) return;
    GameContext::world3D->camera.centerCameraOnPos(
        TesselCameraManager::getScreenCenterPosition() + pixel - clear, {.seconds = 0.3f});
}

bool UserActionBase::isOpenToPlayer(const ObjectBase& obj) const {
    return !obj.destroyed() && !obj.inProcessRemoving && enabled() && obj.isAllowedForSelect() &&
           obj.isInReach();
}

bool UserActionBase::isReachable(const ObjectBase& obj) {
    // One of the three is enough.
    return obj.meta().isAccessibleOutExtension || obj.isAccessibleByPassable() ||
           obj.isAccessibleByWaterPassable();
}

void UserActionBase::refuse(ObjectBase& obj, std::string_view textKey) {
    obj.popup(GameContext::text->get(textKey), RED);
}

// ---- What it takes for itself ----

void UserActionBase::addActionCursor(std::string_view cursor) {
    CursorManager::instance().setActionCursor(cursor);
}

void UserActionBase::addActionCursorRelativeScreen(std::string_view cursor) {
    const tessel::Input& input = tessel::Input::instance();
    if (!isTouchSupported()) return addActionCursor(cursor);
    const float middle = std::ceil(tessel::Screen::instance().size().x / 2);
    // With a width of 1001 the middle is 501: a finger at 600 is on the right and the cursor goes
    // 25 to the left of it, one at 501 or less gets it 25 to the right. A pointer off the screen
    // counts as left.
    const bool isRight = ScreenHelper::isOnScreen(input.pointer()) && input.pointer().x > middle;
    CursorManager::instance().setActionCursor(cursor, {isRight ? -25 : 25, 25});
}

void UserActionBase::removeCursor() {
    // Runs whenever a tool ends, even if there is no cursor manager at that moment.
    if (CursorManager::exists()) CursorManager::instance().setActionCursor({});
}

bool UserActionBase::canDragField() {
    return !TutorManager::instance().tutorIsActive() && !LevelUpManager::instance().isInProcess() &&
           !VipManager::instance().isInProcess();
}

void UserActionBase::lockField() {
    // Remembers that the lock is this tool's own, so unlockField() doesn't enable dragging for a
    // tool that never locked it, and a second call does nothing.
    hasLockedField_ = true;
    controller().setDragEnabledByTool(World3DController::Enabled::no);
}

void UserActionBase::unlockField() {
    if (std::exchange(hasLockedField_, false))
        controller().setDragEnabledByTool(World3DController::Enabled::yes);
}

void UserActionBase::acceptOnly(ObjectBase& obj) {
    acceptsOnlyOne_ = true;
    controller().acceptOnlyForTool(obj);
}

}  // namespace wrenholt
