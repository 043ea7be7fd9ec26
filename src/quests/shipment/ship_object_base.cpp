#include "quests/shipment/ship_object_base.h"

#include "core/sound/sounds.h"
#include "core/startup/game_context.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effect_meta.h"
#include "display/effects/visual_effects.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world.h"
#include "quests/shipment/shipment_manager.h"

namespace wrenholt {

// ---- It sails ----

// The map ends before the sea does, so the berth tells how low the water is.
void ShipObjectBase::placeAt(const TraderBoatMovePoint& point) {
    setRotation(point.rotation);
    setPosition(point.x, point.y, harbourPlace("pier_berth_coords", pierID).value_or(HarbourPlace()).z);
    placeView();
}

void ShipObjectBase::setStaticPosition() {
    if (const ShipRoute route = getDockPoints(); !route.empty()) placeAt(route.back());
}

void ShipObjectBase::startMoving(ShipRoute route, std::function<void()> onComplete) {
    JXTween::killAllOf(&sailing_);
    path_ = std::move(route);
    onMoveCompleteHandler_ = std::move(onComplete);
    if (path_.empty() || getPosition2D() == Point{path_.back().x, path_.back().y}) return onMoveComplete();
    isMoving_ = true;
    currentStep_ = 0;
    placeAt(path_.front());
    moveOneStep();
    playObjectEffect(VisualEffectNames::MOVE);
}

// Its place is the step's end at once, and only its view is on the way.
void ShipObjectBase::moveOneStep() {
    if (++currentStep_ >= path_.size()) return onMoveComplete();
    const TraderBoatMovePoint destination = path_[currentStep_];
    const Vec2 from = center2d();
    placeAt(destination);
    const auto showAt = [this](const Vec2& place) {
        if (view && GameContext::world)
            view->setPosition(GameContext::world->getCorrectCoordinates(place, z()));
    };
    showAt(from);
    JXTween::to(&sailing_, speed)
        .onUpdate([=, to = center2d()](const JXTween& tween) {
            showAt(from + (to - from) * tween.getTweenValue(0, 1, destination.animType));
        })
        .onComplete([this] { moveOneStep(); });
}

// Whoever is told may let go of the ship.
void ShipObjectBase::onMoveComplete() {
    const std::shared_ptr<ObjectBase> life = shared_from_this();
    isMoving_ = false;
    path_.clear();
    removeEffect(VisualEffectNames::MOVE);
    if (const auto handler = std::exchange(onMoveCompleteHandler_, {})) handler();
}

void ShipObjectBase::stop() {
    if (isMoving_) onMoveComplete();
}

void ShipObjectBase::forceStop() {
    JXTween::killAllOf(&sailing_);
    placeView();
    onMoveComplete();
}

void ShipObjectBase::onRemove() {
    JXTween::killAllOf(&sailing_);
    isMoving_ = false;
    onMoveCompleteHandler_ = {};
}

// ---- At the pier ----

// It keeps its looks until the pirates' are loaded, so it is never unseen.
void ShipObjectBase::captureByPirates() {
    if (std::exchange(capturedByPirates_, true)) return;
    if (const ShipRoute route = getSailAwayPoints(); !isMoving_ && !route.empty()) placeAt(route.front());
    updateStatus();
    if (view) VisualEffectManager::instance().playEffectAtObject(VisualEffects::DUST, *this);
    playSound(Sounds::shipmentPiratesShot);
}

std::string ShipObjectBase::model3dName() const {
    return capturedByPirates_ ? "buildings/pirate_ship/pirate_ship" : ObjectBase::model3dName();
}

void ShipObjectBase::executeSmartAction(const ParametersCollection&) {
    if (!isMoving_) ShipmentManager::instance().openPierWindowByID(pierID);
}

}  // namespace wrenholt
