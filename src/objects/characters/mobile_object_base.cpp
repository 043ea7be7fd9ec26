/*
 * Moves an object along a path from the pathfinder, one tile per tween. Both ways to start a walk
 * lead to moveAlong, which stores path_ and the callback, may arrange a jump for a long way, and
 * calls startMoving. From then on the end of each step's tween calls moveOneStep, until the path
 * is used up and stopMove reports the arrival. step_ and turn_ let the glide and the turn be ended
 * apart from each other, while the fades belong to the view.
 */
#include "objects/characters/mobile_object_base.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effects.h"
#include "display/models/object_base_model.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world.h"
#include "guidance/tutorial/tutor_manager.h"

namespace wrenholt {
namespace {

constexpr float usualFade = 0.5f;

bool isSamePlace(const Vec2& one, const Vec2& other) {
    return glm::all(glm::lessThan(glm::abs(one - other), Vec2(0.00001f)));
}

}  // namespace

// ---- A walk begins ----

bool MobileObjectBase::moveToTarget(const ObjectBase& target, OnMoveCompleteDelegate onComplete,
                                    Collision collision) {
    const WorldMap& map = GameContext::world->map;
    Pathfinder::Path path = GameContext::world->map.pathfinder.getPathToObject(getPosition2D(), target);
    isCollisionMoving_ = collision == Collision::yes;
    // Nothing has been replaced yet: an earlier walk goes on, and onComplete isn't called. The
    // return value alone tells of the failure.
    if (path.empty()) return false;
    moveAlong(std::move(path), std::move(onComplete), map.isWaterPassable(x(), y()) ? 0.1f : usualFade);
    return true;
}

bool MobileObjectBase::moveToPosition(const Point& place, OnMoveCompleteDelegate onComplete,
                                      Occupied occupied, Collision collision) {
    World& world = *GameContext::world;
    destination_ = place;
    const ObjectBase* there = world.getObjectMainAtPosition(place.x, place.y);
    if (there && there != this && occupied == Occupied::goBeside)
        return moveToTarget(*there, std::move(onComplete));

    const auto way = simplePathFinding_ ? Pathfinder::Way::straight : Pathfinder::Way::around;
    Pathfinder::Path path = world.map.pathfinder.getPath(getPosition2D(), place, way);
    isCollisionMoving_ = collision == Collision::yes;
    if (path.empty()) {
        if (onComplete) onComplete(false, place);
        return false;
    }
    moveAlong(std::move(path), std::move(onComplete),
              world.map.isWaterPassable(place.x, place.y) ? 0 : usualFade);
    return true;
}

// The path mustn't be empty, as startMoving reads its end. The timer is set first, so that a walk
// that ends at once can clear it again in halt.
void MobileObjectBase::moveAlong(Pathfinder::Path path, OnMoveCompleteDelegate onComplete, float fadeTime) {
    path_ = std::move(path);
    onMoveComplete_ = std::move(onComplete);
    teleport(fadeTime);
    startMoving();
}

// A step that is under way goes on first, even if it leads to where the new walk ends.
void MobileObjectBase::startMoving() {
    const bool isThere = path_.back() == getPosition2D();
    const bool isGliding = JXTween::isTweening(&step_);
    if (isThere && !isGliding) return stopMove(Arrived::yes);
    isMoving_ = true;
    // moveOneStep counts up before it looks: from 0 it goes to the second tile, since the first is
    // the object's own; from the last index, 4 of 5 tiles, it finds the walk done.
    currentStep_ = isThere ? path_.size() - 1 : 0;
    if (!isGliding) moveOneStep();
    animateMove();
    playObjectEffect(VisualEffectNames::MOVE);
}

// It walks on while it fades.
void MobileObjectBase::teleport(float fadeTime) {
    TimerHelper::clearTimeout(std::exchange(teleportTimeout_, {}));
    if (!TutorManager::instance().isCompletedBaseTutor()) return;
    const int most = teleportThreshold();
    // With a threshold of 15, a path of 15 tiles is walked and one of 16 is cut; the object's own
    // tile counts.
    if (most < 5 || std::ssize(path_) <= most) return;
    JXTween::killAllOf(view);
    JXTween::to(view, fadeTime).alpha(1, 0).onComplete([this, fadeTime] {
        JXTween::to(view, fadeTime).alpha(0, 1);
    });
    teleportTimeout_ = TimerHelper::setTimeout(whileAlive(this, [this] { jumpAhead(); }), fadeTime);
}

void MobileObjectBase::jumpAhead() {
    constexpr size_t kept = 4;
    teleportTimeout_.clear();
    if (path_.size() < kept) return;
    // Of 16 tiles the first 12 go: it stands on the 13th and walks the last three.
    path_.erase(path_.begin(), path_.end() - kept);
    // Without this, startMoving would take the old step for one still under way and wait for its
    // end.
    JXTween::killAllOf(&step_);
    const Point place = path_.front();
    setPosition(place.x, place.y, GameContext::world->map.getMapElevation(place.x, place.y));
    placeView();
    startMoving();
}

// ---- Step by step ----

void MobileObjectBase::moveOneStep() {
    if (++currentStep_ >= path_.size()) return stopMove(Arrived::yes);
    // Read before stepTo, which moves x and y on to the next tile.
    const Vec2 from(x(), y());
    const Point next = path_[currentStep_];
    const Vec2 to(next.x, next.y);
    stepTo(next);
    correctRotation(to);

    float seconds = speed();
    EaseType ease = EaseType::linear;
    // At 0.2 seconds a tile and inertia 1, the first step takes 0.4 seconds and the last 0.46. A
    // walk of one step counts as a first step and isn't announced.
    if (inertia > 0 && currentStep_ == 1) {
        seconds *= inertia * 2;
        ease = EaseType::easeInQuad;
    } else if (inertia > 0 && currentStep_ + 1 == path_.size()) {
        seconds *= inertia * 2.3f;
        ease = EaseType::easeOutQuad;
        announceStop();
    }
    JXTween::to(&step_, seconds)
        .onUpdate([=, this](const JXTween& tween) {
            glide({tween.getTweenValue(from.x, to.x, ease), tween.getTweenValue(from.y, to.y, ease)});
        })
        .onComplete([this] { moveOneStep(); });
}

void MobileObjectBase::glide(const Vec2& place) {
    const float ground =
        GameContext::world->map.getTotalElevation(static_cast<int>(place.x), static_cast<int>(place.y));
    // The view is placed by its middle: an object of 3 by 2 tiles at (10, 4) has it at (11.5, 5).
    const Vec2 middle = place + halfSize();
    view->setPosition(middle.x, ground, middle.y);
}

void MobileObjectBase::announceStop() {
    if (model && GameContext::sound)
        GameContext::sound->playSoundOnObject(*this, model->meta()["sounds"]["stop"].asText(), 0, view);
    onAboutToStop.raise();
    GameContext::eventManager->onMobileObjectStop.raise(*this);
}

// ---- A walk ends ----

void MobileObjectBase::stopMove(Arrived arrived) {
    halt();
    JXTween::killAllOf(&step_);
    JXTween::killAllOf(&turn_);
    if (arrived == Arrived::no) placeView();
    // Comes before the callback, which may start a walk whose own animation must last.
    animateStand();
    onMoveComplete(arrived == Arrived::yes);
}

// The callback may start the next walk.
void MobileObjectBase::onMoveComplete(bool success) {
    if (const auto onComplete = std::exchange(onMoveComplete_, nullptr)) onComplete(success, getPosition2D());
}

void MobileObjectBase::halt() {
    isMoving_ = false;
    path_.clear();
    TimerHelper::clearTimeout(std::exchange(teleportTimeout_, {}));
}

// The step's tween isn't ended: when it is through, moveOneStep finds path_ empty and stopMove
// lets the object stand, with no callback left to call twice.
void MobileObjectBase::stop() {
    if (!isMoving_) return animateStand();
    halt();
    onMoveComplete(false);
}

void MobileObjectBase::forceStop() {
    stopMove(Arrived::no);
}

void MobileObjectBase::onRemove() {
    ObjectBase::onRemove();
    forceStop();
}

// ---- Where it looks ----

void MobileObjectBase::correctRotation(const Vec2& point) {
    JXTween::killAllOf(&turn_);
    if (!view) return;
    // A step along x makes 90 degrees, and the usual correction of -90 leaves 0, as the models
    // look that way.
    const Vec2 way = point + halfSize() - Vec2(view->x(), view->z());
    const float heading =
        glm::degrees(std::atan2(way.x, way.y)) + rotationCorrection_ - (reverseSpeed ? 180.0f : 0.0f);
    if (inertia <= 0) return setRotation(static_cast<int>(heading));

    const float start = view->rotationY();
    // From 350 to 10 degrees this gives 20, not -340.
    const float shortWay = std::remainder(heading - start, 360.0f);
    JXTween::to(&turn_, 0.3f).onUpdate([=, this](const JXTween& tween) {
        setRotation(static_cast<int>(tween.getTweenValue(start, start + shortWay)));
    });
}

void MobileObjectBase::lookAtTarget(const ObjectBase& target) {
    if (target.view) lookAtPosition(target.center2d() - halfSize());
}

void MobileObjectBase::lookAtPosition(const Vec2& point) {
    if (!isSamePlace(point + halfSize(), center2d())) correctRotation(point);
}

}  // namespace wrenholt
