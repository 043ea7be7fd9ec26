/*
 * Gives the estate's tutorial steps what they share: the two men who walk, a search for objects
 * and tools, and the guidance of the player through work on one object. A step calls askToWorkOn,
 * which has followWork run every frame and move the hints along as the work changes state.
 * stopWork ends this and clears the hints. The state lives in workedOn_ and work_, so a step
 * guides work on one object at a time.
 */
#include "guidance/tutorial/steps/estate_step.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effects.h"
#include "display/objects/is_shown.h"
#include "display/world/world_3d.h"
#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"
#include "objects/characters/avatar_manager.h"
#include "objects/selection/game_object_ui.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// The chapters are joined in the order in which they are played; each call makes fresh steps,
// which are moved into the list.
TutorSteps WrenholtTutorStepsProvider::getBaseTutorSteps() {
    TutorSteps steps;
    for (const auto chapter : {arrivalSteps, farmhouseSteps, firstOrderSteps, firstTaskSteps})
        std::ranges::move(chapter(), std::back_inserter(steps));
    return steps;
}

// ---- The two who walk ----

GameAvatarBase& TutorCast::farmer() {
    return *AvatarManager::instance().currentAvatar();
}

GameAvatarBase& TutorCast::taskSupplier() {
    return *AvatarManager::instance().createTaskSupplierAvatar();
}

// He is stopped first, so that an unfinished walk doesn't carry him away from the new place. The
// height comes from the map, to set him on the ground.
void TutorCast::place(GameAvatarBase& avatar, const Point& tile) {
    avatar.forceStop();
    avatar.setPosition(tile.x, tile.y, GameContext::world->map.getTotalElevation(tile.x, tile.y));
    avatar.setRotation(FACING_THE_PLAYER);
}

void TutorCast::send(GameAvatarBase& avatar, const Point& tile) {
    // A negative x means off the map, from where no walk can start. There, or when no way is
    // found, he is put on the tile at once.
    if (avatar.x() < 0 || !avatar.moveToPosition(tile)) place(avatar, tile);
}

void TutorCast::fetchTaskSupplier(const Point& tile) {
    if (taskSupplier().x() < 0) place(taskSupplier(), tile);
}

void EstateStep::walk(const Point& farmer, const Point& taskSupplier, Action onArrival) {
    TutorCast::send(TutorCast::farmer(), farmer);
    TutorCast::send(TutorCast::taskSupplier(), taskSupplier);
    // An avatar that was placed instead of walking isn't moving, so it counts as arrived and only
    // the other is waited for.
    when([] { return !TutorCast::farmer().isMoving() && !TutorCast::taskSupplier().isMoving(); },
         [onArrival] {
             TutorCast::farmer().setRotation(TutorCast::FACING_THE_PLAYER);
             TutorCast::taskSupplier().setRotation(TutorCast::FACING_THE_PLAYER);
             onArrival();
         });
}

// ---- Objects ----

ObjectBase* EstateStep::firstObjectNamed(std::string_view itemName) {
    return GameContext::world->objects.getFirstByItemName(itemName);
}

ObjectBase* EstateStep::firstObjectAt(const Point& tile) {
    return GameContext::world->objects.getFirstByCoords(tile.x, tile.y);
}

bool EstateStep::isWorkedOn(const ObjectBase& object) {
    return GameActionProcessor::actionsQueue().objectInQueue(&object);
}

Ref<IJXObject> EstateStep::shownInTooltip(std::string_view name) {
    // Several elements can bear the same name, so the first one that is really shown is taken.
    for (const Ref<IJXObject>& element : UIContext::instance().actionTooltips->findAllChildsByName(name))
        if (isShown(element)) return element;
    return nullptr;
}

Ref<IJXObject> EstateStep::offeredTool() {
    constexpr int places = 5;
    // Tries "action_1_detection_area" to "action_5_detection_area"; the lowest shown place wins.
    for (int place = 1; place <= places; place++)
        if (Ref<IJXObject> tool = shownInTooltip(fmt::format("action_{}_detection_area", place))) return tool;
    return nullptr;
}

void EstateStep::askToWorkOn(ObjectBase* object, float hintDelay, const Vec2& hintShift) {
    // A null object is allowed: followWork then finds no ui and only unlocks.
    workedOn_ = object;
    if (object) object->playObjectEffect(VisualEffectNames::TUTORIAL);
    everyFrame([=, this] { followWork(hintDelay, hintShift); });
}

void EstateStep::followWork(float hintDelay, const Vec2& hintShift) {
    GameObjectUI* ui = workedOn_ && !workedOn_->inProcessRemoving ? workedOn_->objectUI() : nullptr;
    if (!ui) return unlock();
    const Ref<IJXObject> tool = ui->isClickTooltipDisplayed() ? offeredTool() : nullptr;
    // Work in the queue goes before an offered tool, so the hints vanish as soon as the player has
    // given the order, even if the tooltip is still open.
    const Work work = isWorkedOn(*workedOn_) ? Work::goesOn : tool ? Work::toolIsOffered : Work::waits;
    // This runs every frame, but the hints are rebuilt only when the state changes; otherwise the
    // arrow and the delayed hand would start anew each time.
    if (std::exchange(work_, work) == work) return;
    unlock();
    if (work == Work::goesOn) return unhighlight();
    highlight(*workedOn_);
    if (work == Work::waits) return;
    ui->hidePointArrow();
    pointAt(tool, AlignPointArrow::Left);
    after(hintDelay, [=, this] {
        // Asked again after the delay, as the player may have acted in the meantime.
        if (canShowHandToolOnObject(workedOn_.get())) workedOn_->objectUI()->showHandHelpTool({}, hintShift);
    });
}

void EstateStep::stopWork() {
    // With no state remembered, the next work counts as a change on its first frame and gets its
    // hints.
    work_.reset();
    closeTutorWindow();
    unhighlight();
    // The object is taken out before the clean-up, so a second call finds none and leaves the
    // current action alone.
    if (const auto object = std::exchange(workedOn_, nullptr)) {
        object->removeEffect(VisualEffectNames::TUTORIAL);
        GameContext::world3D->actionManager.setDefaultAction();
    }
}

}  // namespace wrenholt
