#include "display/input/world_3d_controller.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/screen_helper.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/platform/input.h"

namespace wrenholt {
namespace {

// How far the pointer moves, in pixels, before it is looked again what is under it; and how far in one frame
// is too fast for that.
constexpr float mouseMoveThreshold = 6;
constexpr float fastMove = 90;
// The map glides with the last offsets, of which the latest weigh most, ever slower.
constexpr float velocityWeights[] = {1, 1.33f, 1.66f, 2};
constexpr float currentVelocityWeight = 2.33f;
constexpr float dragVelocity = 0.9f;
constexpr float minVisibleDragSpeed = 0.05f;
// A tap so soon after the wheel is not meant.
constexpr double wheelPause = 0.3;

const tessel::Input& input() {
    return tessel::Input::instance();
}

GameEventManager& events() {
    return *GameContext::eventManager;
}

float greatest(const Vec3& offset) {
    return std::max(std::abs(offset.x), std::abs(offset.z));
}

}  // namespace

World3DController::World3DController(World3D& world) : world_(world) {
    const Ref<IJXObject> ground = createMouseTrackingPlane(1500, 1500);
    world_.layers.world->addChild(ground);
    ground->setY(-0.01f);
    setEnabledWorld(Enabled::no, "defaultInit");
    events().onMouseWheel.add(this, &World3DController::onMouseWheel);
    events().onGetUserDataLoadUpdate.add(
        this, [this] { setEnabledWorld(Enabled::yes, "Instance_onGetUserDataLoadUpdate"); });
    world_.camera.onZoomStarted.add(this, &World3DController::stopSceneDrag);
    GameContext::framesListener->add(this, &World3DController::onFrameUpdate);
}

Ref<IJXObject> World3DController::createMouseTrackingPlane(float width, float height) {
    const Ref<IJXObject> plane = GameContext::gameObjectProvider->create3DPlane(
        std::string(TesselUserInputProvider3D::MOUSE_TRACKING_PLANE_NAME));
    plane->setScale(width, 1, height);
    return plane;
}

void World3DController::setEnabledWorld(Enabled enabled, std::string_view key) {
    const bool wasEnabled = enabledWorld();
    disabledWorldCounter_ = std::max(disabledWorldCounter_ + (enabled == Enabled::yes ? -1 : 1), 0);
    if (enabledWorld() == wasEnabled) return;
    Log::d(fmt::format("The world's input is {} by {}", wasEnabled ? "off" : "on", key), LogTag::WORLD);
    if (!wasEnabled) return;
    if (pinch_) onMultitouchUp();
    setObjectUnderCursor(nullptr);
    stopSceneDrag();
    isMouseDown_ = false;
}

void World3DController::setDragEnabled(Enabled enabled) {
    isDragEnabled_ = enabled == Enabled::yes;
    if (!isDragEnabled_) stopSceneDrag();
}

// What happens in a frame is told in the next one, so that a release comes before the click that it makes.
void World3DController::onFrameUpdate() {
    dispatchSavedMouseClicks();
    if (!enabledWorld()) return;
    onUserInputListener();
    handleMouseMove();
    updateEventOnDrag();
}

// ---- Objects ----

bool World3DController::isAcceptable(ObjectBase* object) const {
    return !acceptableObjects_ || (object && std::ranges::count(*acceptableObjects_, object) > 0);
}

void World3DController::raise(ObjectEvent& event, ObjectBase* object) const {
    if (isAcceptable(object)) event.raise(object);
}

void World3DController::addAcceptableObjects(TesselUserInputProvider3D::Objects objects) {
    resetAcceptableObjects();
    if (underCursor_ && std::ranges::count(objects, underCursor_) == 0) setObjectUnderCursor(nullptr);
    acceptableObjects_ = std::move(objects);
}

void World3DController::dispatchSavedMouseClicks() {
    const auto presses = std::exchange(presses_, {}), clicks = std::exchange(clicks_, {});
    if (tessel::Clock::instance().seconds() - lastWheelTime_ < wheelPause && lastWheelTime_ >= 0) return;
    for (const auto& touched : {presses, clicks})
        for (const auto& [object, event] : touched)
            raise(*event, object.get());
}

// ---- The pointer ----

void World3DController::onUserInputListener() {
    if (input().touches().size() > 1) {
        const UserActionBase* tool = world_.actionManager.currentAction();
        if (!tool || tool->allowMultiTouch()) onMultitouchDown();
        return;
    }
    if (pinch_) return onMultitouchUp();
    if (input().wentDown()) {
        checkCurrentMouseOverObject();  // even a mouse may not have looked yet
        onMouseDown();
    }
    if (input().wentUp()) onMouseUp();
}

// TODO(ui/controls): hide the pop-ups of the last click
void World3DController::onMouseDown() {
    if (std::exchange(isMouseDown_, true)) return;
    startSceneDrag();
    presses_.push_back({underCursor_, &events().onGameFieldObjectMouseDown});
}

void World3DController::onMouseUp() {
    if (!std::exchange(isMouseDown_, false)) return events().onGameFieldMismatchedMouseUp.raise();
    if (isDragStarted()) calculateResidualDragSpeed();
    if (!wasDrag_) clicks_.push_back({underCursor_, &events().onGameFieldObjectMouseClick});
    events().onGameFieldMouseUp.raise();
}

void World3DController::onMouseWheel(float delta) {
    lastWheelTime_ = tessel::Clock::instance().seconds();
    if (!enabledWheel || !enabledWorld() || delta == 0 || world_.camera.zooming()) return;
    stopSceneDrag();
    const float speed = GameContext::apiManager->platform->zoomSpeedFactor();
    if (delta > 0)
        world_.camera.zoomInToCursorPosition(speed);
    else
        world_.camera.zoomOutToScreenCenter(speed);
    events().onGameFieldMouseMouseMove.raise();
}

// ---- Looking ----

// A finger looks at things only while it is down.
void World3DController::handleMouseMove() {
    const bool isTouch = input().touchSupported();
    if (isDragStarted() || (isTouch && !isMouseDown_ && !allowMouseOverOut)) return;
    const Vec2 moved = glm::abs(input().pointer() - lookedAt_);
    const float distance = std::max(moved.x, moved.y);
    if (underCursor_ && !looksLater_ && distance <= ScreenHelper::getDpiValue(mouseMoveThreshold)) return;
    lookedAt_ = input().pointer();
    looksLater_ = !isTouch && distance > fastMove;
    if (!looksLater_) checkCurrentMouseOverObject();
    events().onGameFieldMouseMouseMove.raise();
}

ObjectBase* World3DController::pick() {
    return picking.getObjectUnderMousePointer(world_.map,
                                              acceptableObjects_ ? &*acceptableObjects_ : nullptr);
}

std::optional<Vec3> World3DController::getFieldMouseCollision() {
    pick();
    return picking.lowestMouseCollision();
}

void World3DController::setObjectUnderCursor(ObjectBase* object) {
    if (underCursor_ == object) return;
    const auto last = std::exchange(underCursor_, object);
    if (last) raise(events().onGameFieldObjectMouseOut, last.get());
    if (underCursor_) raise(events().onGameFieldObjectMouseOver, underCursor_.get());
}

// ---- Dragging the map ----

void World3DController::startSceneDrag() {
    if (!isDragEnabled() || !tryPrepareCameraToDrag()) return;
    if (isDragStarted()) stopSceneDrag();
    saveCurrentDragPosition();
}

bool World3DController::tryPrepareCameraToDrag() {
    if (!world_.camera.zooming()) return true;
    const CameraDragStrategy strategy = world_.camera.dragStrategy();
    if (strategy == CameraDragStrategy::StopCamera) world_.camera.stopZooming();
    return strategy == CameraDragStrategy::AllowDrag;
}

void World3DController::saveCurrentDragPosition() {
    lastDragPointer_ = input().pointer();
    grabbed_ = world_.camera.screenToCameraView(lastDragPointer_);
    world_.camera.isDragStarted = true;
}

void World3DController::stopSceneDrag() {
    if (!isDragStarted()) return;
    grabbed_.reset();
    world_.camera.isDragStarted = false;
    wasDrag_ = false;
    dragSpeed_ = Vec3(0);
    dragOffsets_.clear();
}

void World3DController::updateEventOnDrag() {
    if (!isDragStarted() || pinch_) return;
    if (isMouseDown_)
        updateMouseDrag();
    else
        updateVelocityDrag();
}

// The ground that was grabbed comes back under the pointer. Moves that are too small add up.
void World3DController::updateMouseDrag() {
    constexpr size_t mostOffsets = std::size(velocityWeights);
    Tessel3DCameraManager& camera = world_.camera;
    if (!wasDrag_ && input().pointer() == lastDragPointer_) return;
    lastDragPointer_ = input().pointer();
    const Vec3 offset = *grabbed_ - camera.screenToCameraView(lastDragPointer_);
    const float threshold = wasDrag_ ? minContinueDragThreshold : minStartDragThreshold;
    if (greatest(offset) < ScreenHelper::getDpiValue(threshold)) return dragOffsets_.clear();

    if (dragOffsets_.size() == mostOffsets) dragOffsets_.pop_front();
    dragOffsets_.push_back(offset);
    wasDrag_ = true;
    setObjectUnderCursor(nullptr);
    events().onGameFieldDragStarted.raise();
    camera.translate(offset);
    if (camera.clampCameraPosition() != Vec3(0)) saveCurrentDragPosition();
}

void World3DController::calculateResidualDragSpeed() {
    Vec3 sum(0);
    float weight = currentVelocityWeight;
    for (size_t i = 0; i < dragOffsets_.size(); i++) {
        sum += dragOffsets_[i] * velocityWeights[i];
        weight += velocityWeights[i];
    }
    dragSpeed_ = sum / weight;
    dragOffsets_.clear();
}

bool World3DController::isDragHasResidualSpeed() const {
    return wasDrag_ && greatest(dragSpeed_) >= minVisibleDragSpeed;
}

void World3DController::updateVelocityDrag() {
    if (!isDragHasResidualSpeed()) return stopSceneDrag();
    world_.camera.translate(dragSpeed_);
    dragSpeed_ *= dragVelocity;
    const Vec3 push = world_.camera.clampCameraPosition();
    if (push.x > 0 && push.z > 0) stopSceneDrag();
}

// ---- Two fingers ----

// TODO(ui/hud): the panels don't listen meanwhile
void World3DController::onMultitouchDown() {
    stopSceneDrag();
    setObjectUnderCursor(nullptr);
    const tessel::Touch &first = input().touches()[0], &second = input().touches()[1];
    if (!ScreenHelper::isOnScreen(first.position) || !ScreenHelper::isOnScreen(second.position)) {
        if (pinch_) onMultitouchUp();
        return;
    }
    const float distance = glm::distance(first.position, second.position);
    if (!pinch_ || pinch_->fingers[0] != first.finger || pinch_->fingers[1] != second.finger) {
        pinch_ = {{first.finger, second.finger}, distance, (first.position + second.position) * 0.5f};
        world_.camera.isMultitouchActive = true;
        return events().onGameFieldMultitouchEnable.raise();
    }
    const float delta = std::exchange(pinch_->distance, distance) - distance;
    if (enabledWheel) world_.camera.touchZoom(delta, pinch_->center);
}

void World3DController::onMultitouchUp() {
    pinch_.reset();
    world_.camera.isMultitouchActive = false;
    world_.camera.adjustCurrentZoom();
    isMouseDown_ = false;
    events().onGameFieldMouseUp.raise();
    events().onGameFieldMultitouchDisable.raise();
}

}  // namespace wrenholt
