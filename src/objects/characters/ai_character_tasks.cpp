/*
 * Carries out the walks and clips of a schedule, a bit in each tick. A task starts its action when
 * the character is free, returns false while it goes on, and learns of its end from a callback
 * that sets a flag, or by looking at the player of clips or the clock. Once that flag is set,
 * execute keeps returning true, which the schedule needs, since it asks finished tasks again.
 */
#include "objects/characters/ai_character_tasks.h"

#include "core/commands/game_action_processor.h"
#include "core/data/distance_helper.h"
#include "core/startup/game_context.h"
#include "display/models/object_base_model.h"
#include "display/world/world.h"
#include "tessel/base/clock.h"
#include "tessel/data/random.h"

namespace wrenholt {

void AiCharacterTask::walkTo(const Point& place, Pace pace) {
    setPace(pace);
    character_.moveToPosition(place, whileAlive(this, [this](bool, const Point&) { isReached_ = true; }));
}

// ---- Clips ----

bool AiCharacterPlayAnimation::execute(AiContext&) {
    if (!startTime_) {
        // A clip waits until the character stands still, and its time counts only from then.
        if (!character_.isMoving()) start();
        return false;
    }
    // With a duration of 3 and a start at second 10, the first tick after second 13 ends it,
    // whatever clip is played by then.
    if (duration_ > 0) return tessel::Clock::instance().seconds() - *startTime_ > duration_;
    if (isFinished_ || !character_.model) return true;
    const AnimationPlayer& player = character_.model->animationPlayer();
    // Another clip may have taken over without the callback, so the name is checked too.
    return !player.isPlaying() || !player.currentAnimation().starts_with(animation_);
}

void AiCharacterPlayAnimation::start() {
    // Set even if no clip can begin below, so that the task counts as started and doesn't wait
    // forever.
    startTime_ = tessel::Clock::instance().seconds();
    if (!character_.model) return;
    AnimationPlayer& player = character_.model->animationPlayer();
    if (!noInterrupt_.empty() && player.currentAnimation().find(noInterrupt_) != std::string::npos) return;
    player.playRandomWithPattern(animation_, repeat_,
                                 whileAlive(this, [this](const std::string&) { isFinished_ = true; }));
}

// ---- Walks ----

bool AiTaskGoToObject::execute(AiContext&) {
    // If the object is gone, the task ends without calling back.
    if (isReached_ || !object_) return true;
    if (character_.isMoving()) return false;
    if (character_.isNeighbourToObject(*object_)) {
        arrive();
        return true;
    }
    setPace(pace_);
    character_.moveToTarget(*object_, whileAlive(this, [this](bool success, const Point&) {
        if (success) return arrive();
        // A failed walk ends the task too, but leaves out the callback, which is for arrivals
        // only.
        isReached_ = true;
    }));
    return false;
}

void AiTaskGoToObject::arrive() {
    isReached_ = true;
    // Emptied before the call, so that it can't run twice.
    if (const auto onComplete = std::exchange(onMoveToTargetComplete_, nullptr)) onComplete();
}

bool AiTaskGoToPosition::execute(AiContext&) {
    if (isReached_) return true;
    // Only a walk to this very place is waited for; any other is replaced by the one below.
    if (character_.isMoving() && character_.destination() == place_) return false;
    setPace(pace_);
    character_.moveToPosition(
        place_, whileAlive(this, std::bind_front(&AiTaskGoToPosition::onWayPoint, this)), occupied_);
    return false;
}

void AiTaskGoToPosition::onWayPoint(bool success, const Point& place) {
    isReached_ = true;
    if (savePosition_ == SavePosition::no || !success) return;
    // The move is sent only for a place where the character may stand on the map.
    if (!GameContext::world->map.canPlaceObject(character_, place.x, place.y)) return;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::MOVE, &character_,
                                                                character_.getMoveAction());
}

bool AiTaskGoToWayPoint::execute(AiContext& context) {
    if (!currentWayPoint_) {
        currentWayPoint_ = choose(context.local.get<WayPoints>("waypoints"));
        if (!currentWayPoint_) return true;
        // Kept in the global data, because the local data is gone in the next tick.
        context.global.set("currentWayPoint", *currentWayPoint_);
    }
    if (isReached_ || character_.isMoving()) return isReached_;
    const Point& place = *currentWayPoint_;
    // If the way point is taken, a free place around it will do; if none is found, the point
    // itself is tried.
    walkTo(GameContext::world->map.getFreePosAroundPoint(place.x, place.y, &character_).value_or(place),
           pace_);
    return false;
}

std::optional<Point> AiTaskGoToWayPoint::choose(const WayPoints& wayPoints) const {
    // An empty list goes this way in both modes, so that no random index is drawn from it.
    if (mode_ == WayPointTraversalMode::Nearest || wayPoints.empty())
        return DistanceHelper::getClosestPoint(character_.getPosition2D(), wayPoints);
    return wayPoints[tessel::randomInt(0, static_cast<int>(wayPoints.size()))];
}

bool AiTaskWander::execute(AiContext& context) {
    if (isReached_ || (!area_ && radius_ == 0)) return true;
    if (character_.isMoving()) return false;
    const Point pivot = context.local.get("pivotPoint", character_.getPosition2D());
    // With the pivot at 10 and a radius of 3, the area begins at 7 and is 7 wide, so it covers 7
    // to 13 with the pivot in the middle.
    const Rectangle area =
        area_.value_or(Rectangle{pivot.x - radius_, pivot.y - radius_, 2 * radius_ + 1, 2 * radius_ + 1});
    walkTo({tessel::randomInt(area.left(), area.right()), tessel::randomInt(area.top(), area.bottom())},
           Pace::walk);
    return false;
}

}  // namespace wrenholt
