/*
 * Turns the raw pointer, wheel and touches of each frame into events about objects and into
 * movements of the camera. A frame first tells the presses and clicks saved before, then reads the
 * input, looks what is under the pointer, and at last drags the map or lets it glide. A press
 * grabs the map at once; whether it ends as a click or a drag is known only when the map has moved
 * or the pointer is released. Two fingers replace all this by a pinch. Subclasses supply the
 * picking and the offset of a drag.
 */
#include "display/input/world_controller.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/screen_helper.h"
#include "display/input/touch_support.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/platform/input.h"
#include "tessel/ui/pointer.h"
#include "ui/popups/popups_controller.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

// So many pixels in one frame are too fast to look what is under the pointer.
constexpr float fastMove = 90;
// The map glides with the last offsets, of which the latest weigh most, ever slower.
constexpr float velocityWeights[] = {1, 1.33f, 1.66f, 2};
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
    return std::max({std::abs(offset.x), std::abs(offset.y), std::abs(offset.z)});
}

}  // namespace

WorldController::WorldController(TesselCameraManager& camera, const WorldMap& map, const Tuning& tuning)
    : tuning(tuning), camera_(camera), map_(map) {
    // Leaves the count at one, which the listener for the loaded user data takes back.
    setEnabledWorld(Enabled::no, "defaultInit");
    events().onMouseWheel.add(this, &WorldController::onMouseWheel);
    events().onGetUserDataLoadUpdate.add(
        this, [this] { setEnabledWorld(Enabled::yes, "Instance_onGetUserDataLoadUpdate"); });
    // A drag or glide would pull at the camera while the zoom moves it.
    camera_.onZoomStarted.add(this, &WorldController::stopSceneDrag);
    GameContext::framesListener->add(this, &WorldController::onFrameUpdate);
}

void WorldController::setEnabledWorld(Enabled enabled, std::string_view key) {
    const bool wasEnabled = enabledWorld();
    // Switches are counted, and the key serves only the log: after two times off, one time on
    // leaves the world off. A surplus "on" is dropped at 0 and can't make up for a later "off".
    disabledWorldCounter_ = std::max(disabledWorldCounter_ + (enabled == Enabled::yes ? -1 : 1), 0);
    if (enabledWorld() == wasEnabled) return;
    Log::d(fmt::format("The world's input is {} by {}", wasEnabled ? "off" : "on", key), LogTag::WORLD);
    if (!wasEnabled) return;
    // Once switched off, onFrameUpdate() no longer reaches the input listener, so a pinch left
    // open here would keep the interface disabled.
    if (pinch_) onMultitouchUp();
    setObjectUnderCursor(nullptr);
    stopSceneDrag();
    // The release may go unseen while the world is off, and onMouseDown() ignores a press as long
    // as this is set.
    isMouseDown_ = false;
}

bool WorldController::isDragEnabled() const {
    // The tool has a flag of its own, so that neither it nor setDragEnabled() undoes what the
    // other has forbidden.
    return isDragEnabled_ && isDragEnabledByTool_ && !CheatManager::instance().fixCameraMode();
}

bool WorldController::isWheelEnabled() const {
    return enabledWheel && !CheatManager::instance().fixCameraMode();
}

void WorldController::setDragEnabled(Enabled enabled) {
    isDragEnabled_ = enabled == Enabled::yes;
    if (!isDragEnabled_) stopSceneDrag();
}

void WorldController::setDragEnabledByTool(Enabled enabled) {
    isDragEnabledByTool_ = enabled == Enabled::yes;
    if (!isDragEnabledByTool_) stopSceneDrag();
}

// What happens in a frame is told in the next one, so that a release comes before the click that it makes.
void WorldController::onFrameUpdate() {
    // Comes before the check, so taps saved before the world was switched off are still told.
    dispatchSavedMouseClicks();
    if (!enabledWorld()) return onFrameWithoutWorld();
    onUserInputListener();
    handleMouseMove();
    updateEventOnDrag();
}

// While a window goes away, neither the interface nor the estate hears of a tap. Whoever has tapped too early
// taps again.
void WorldController::onFrameWithoutWorld() {
    tessel::Pointer& pointer = tessel::Pointer::instance();
    if (input().wentDown() && !pointer.isOverInterface()) pointer.forgetTap();
}

// ---- Objects ----

const TesselUserInputProvider::Objects* WorldController::acceptable() const {
    // The explicit list replaces the tool's; the two are not merged.
    const auto& objects = acceptableObjects_ ? acceptableObjects_ : acceptedForTool_;
    return objects ? &*objects : nullptr;
}

bool WorldController::isAcceptable(ObjectBase* object) const {
    // With a list in force the ground, which is null, is refused too.
    return !acceptable() || (object && std::ranges::count(*acceptable(), object) > 0);
}

void WorldController::raise(ObjectEvent& event, ObjectBase* object) const {
    if (isAcceptable(object)) event.raise(object);
}

void WorldController::addAcceptableObjects(TesselUserInputProvider::Objects objects) {
    resetAcceptableObjects();
    // The new list is set only afterwards: raise() drops events for objects that aren't listed,
    // and the old object would miss its mouse-out.
    if (underCursor_ && std::ranges::count(objects, underCursor_) == 0) setObjectUnderCursor(nullptr);
    acceptableObjects_ = std::move(objects);
}

void WorldController::acceptOnlyForTool(ObjectBase& object) {
    if (underCursor_ != &object) setObjectUnderCursor(nullptr);
    acceptedForTool_ = TesselUserInputProvider::Objects{object};
}

void WorldController::dispatchSavedMouseClicks() {
    // Emptied before anything is raised, so what a handler adds waits for the next frame, and what
    // the wheel's pause suppresses is lost, not delayed. A wheel turn at second 10 swallows a
    // click told at 10.2, but not one at 10.4.
    const auto presses = std::exchange(presses_, {}), clicks = std::exchange(clicks_, {});
    if (tessel::Clock::instance().seconds() - lastWheelTime_ < wheelPause && lastWheelTime_ >= 0) return;
    for (const auto& touched : {presses, clicks})
        for (const Touched& one : touched) {
            isFurtherTap_ = one.tap == Tap::further;
            raise(*one.event, one.object.get());
        }
}

// ---- The pointer ----

void WorldController::onUserInputListener() {
    if (input().touches().size() > 1) {
        if (allowMultiTouch()) onMultitouchDown();
        return;
    }
    // The finger that stays down after a pinch doesn't count as a new press.
    if (pinch_) return onMultitouchUp();
    if (input().wentDown()) {
        checkCurrentMouseOverObject();  // even a mouse may not have looked yet
        onMouseDown();
    }
    if (input().wentUp()) onMouseUp();
}

void WorldController::onMouseDown() {
    if (std::exchange(isMouseDown_, true)) return;
    PopupsController::hideActive();
    // The map is grabbed before the tap is judged, so a tap that goes astray can still drag.
    startSceneDrag();
    tap_ = currentTap();
    if (tap_ == Tap::astray) return;
    // Keeps the ID beside the handle, to tell later an object that has gone from bare ground. Taps
    // astray don't get here, so the next one is compared with the last that was meant.
    lastTap_ = {underCursor_, idUnderCursor(), input().pointer(), camera_.getPosition()};
    presses_.push_back({underCursor_, &events().onGameFieldObjectMouseDown, tap_});
}

uint64_t WorldController::idUnderCursor() const {
    return underCursor_ ? underCursor_->id() : 0;
}

// Whoever taps twice on a button or an object that goes doesn't mean what stood behind it. Two that lie side
// by side are both meant, as is one that was missed at first, unless the map has moved meanwhile and brought
// the second one under the finger.
WorldController::Tap WorldController::currentTap() const {
    const tessel::Pointer& pointer = tessel::Pointer::instance();
    if (!pointer.isFurtherTap()) return Tap::first;
    if (pointer.tapsInterface()) return Tap::astray;
    // Ground has ID 0, so two taps on it also count as further taps.
    if (idUnderCursor() == lastTap_.objectID) return Tap::further;
    const bool hasMoved = glm::distance(input().pointer(), lastTap_.pointer) > input().dragThreshold();
    const bool isGone = lastTap_.objectID != 0 && !lastTap_.object;
    // Object 7, then its neighbour 8 with a moved finger and a still camera: a first tap. If 7 has
    // vanished, or the second tap meets no object, it goes astray.
    const bool isBesideIt = hasMoved && !isGone && underCursor_ && lastTap_.camera == camera_.getPosition();
    return isBesideIt ? Tap::first : Tap::astray;
}

void WorldController::onMouseUp() {
    // The flag is already cleared if a pinch or a switch-off came between press and release; then
    // there is no click.
    if (!std::exchange(isMouseDown_, false)) return events().onGameFieldMismatchedMouseUp.raise();
    if (isDragStarted()) calculateResidualDragSpeed();
    if (wasDrag_) tessel::Pointer::instance().forgetTap();
    if (!wasDrag_ && !input().cancelled() && tap_ != Tap::astray)
        clicks_.push_back({underCursor_, &events().onGameFieldObjectMouseClick, tap_});
    events().onGameFieldMouseUp.raise();
}

void WorldController::onMouseWheel(float delta) {
    // Noted before the checks, so even a wheel turn that zooms nothing holds back taps.
    lastWheelTime_ = tessel::Clock::instance().seconds();
    if (!isWheelEnabled() || !enabledWorld() || delta == 0 || camera_.zooming()) return;
    stopSceneDrag();
    const float speed = GameContext::apiManager->platform->zoomSpeedFactor();
    if (delta > 0)
        camera_.zoomInToCursorPosition(speed);
    else
        camera_.zoomOutToScreenCenter(speed);
    // The zoom has shifted the world under a pointer that hasn't moved itself.
    events().onGameFieldMouseMouseMove.raise();
}

// ---- Zooms ----

void WorldController::zoomIn(Drag strategy) {
    camera_.zoomInToCursorPosition(1, strategy);
    events().onGameFieldMouseMouseMove.raise();
}

void WorldController::zoomOut(Drag strategy) {
    camera_.zoomOutToScreenCenter(1, strategy);
    events().onGameFieldMouseMouseMove.raise();
}

void WorldController::zoomInToObject(const ObjectBase& obj, Drag strategy) {
    if (!obj.view) return;
    camera_.zoomInToPosition(obj.view->getScreenCoords(), TesselCameraManager::Aim::center, 1, strategy);
    events().onGameFieldMouseMouseMove.raise();
}

void WorldController::zoomInMaxToObject(const ObjectBase& obj, Drag strategy) {
    if (!obj.view) return;
    camera_.zoomInMaxToPosition(obj.view->getScreenCoords(), 1, strategy);
    events().onGameFieldMouseMouseMove.raise();
}

void WorldController::zoom(float zoom, const ObjectBase* obj, Drag strategy) {
    // Only the direction counts: 0.5 and 0.9 zoom out alike, and the object matters only when
    // zooming in.
    if (zoom < 1) return zoomOut(strategy);
    if (obj && obj->view) return zoomInToObject(*obj, strategy);
    zoomIn(strategy);
}

// ---- Looking ----

// A finger looks at things only while it is down.
void WorldController::handleMouseMove() {
    const bool isTouch = isTouchSupported();
    if (isDragStarted() || (isTouch && !isMouseDown_ && !allowMouseOverOut)) return;
    if (input().pointerAway()) return setObjectUnderCursor(nullptr);
    const Vec2 moved = glm::abs(input().pointer() - lookedAt_);
    const float distance = std::max(moved.x, moved.y);
    // Skips only if something is under the pointer; over nothing, it looks again even when the
    // pointer rests.
    if (underCursor_ && !looksLater_ && distance <= ScreenHelper::getDpiValue(tuning.mouseMoveThreshold))
        return;
    lookedAt_ = input().pointer();
    // After a jump of 200 pixels no ray is cast. In the next frame a resting pointer has distance
    // 0, but the flag gets it past the check above, and then it looks.
    looksLater_ = !isTouch && !allowMouseOverOut && distance > fastMove;  // a sweep misses nothing
    if (!looksLater_) checkCurrentMouseOverObject();
    events().onGameFieldMouseMouseMove.raise();
}

ObjectBase* WorldController::pick() {
    return inputProvider().getObjectUnderMousePointer(map_, acceptable());
}

std::optional<Vec3> WorldController::getFieldMouseCollision() {
    // Called for the fresh ray alone, since lowestMouseCollision() would otherwise answer for an
    // earlier pointer. The object under the cursor stays as it was.
    pick();
    return inputProvider().lowestMouseCollision();
}

void WorldController::setObjectUnderCursor(ObjectBase* object) {
    if (underCursor_ == object) return;
    // Exchanged before the events, so that handlers already find the new state.
    const auto last = std::exchange(underCursor_, object);
    if (last) raise(events().onGameFieldObjectMouseOut, last.get());
    if (underCursor_) raise(events().onGameFieldObjectMouseOver, underCursor_.get());
}

// ---- Dragging the map ----

void WorldController::startSceneDrag() {
    if (!isDragEnabled() || !tryPrepareCameraToDrag()) return;
    // A press on a gliding map halts it, and the old speed is gone before the new grab.
    if (isDragStarted()) stopSceneDrag();
    saveCurrentDragPosition();
}

bool WorldController::tryPrepareCameraToDrag() {
    if (!camera_.zooming()) return true;
    const CameraDragStrategy strategy = camera_.dragStrategy();
    if (strategy == CameraDragStrategy::StopCamera) camera_.stopZooming();
    return strategy == CameraDragStrategy::AllowDrag;
}

void WorldController::saveCurrentDragPosition() {
    // The 3D offset is measured from the ground stored here, the 2D one from the pointer.
    grab_ = {camera_.screenToCameraView(input().pointer()), input().pointer()};
    camera_.isDragStarted = true;
}

void WorldController::stopSceneDrag() {
    if (!isDragStarted()) return;
    grab_.reset();
    camera_.isDragStarted = false;
    wasDrag_ = false;
    dragSpeed_ = Vec3(0);
    dragOffsets_.clear();
}

void WorldController::updateEventOnDrag() {
    if (!isDragStarted() || pinch_) return;
    if (isMouseDown_)
        updateMouseDrag();
    else
        updateVelocityDrag();
}

void WorldController::updateMouseDrag() {
    constexpr size_t mostOffsets = std::size(velocityWeights);
    if (!wasDrag_ && input().pointer() == grab_->lastPointer) return;
    const Vec3 offset = getCursorFrameOffset(*grab_, input().pointer());
    grab_->lastPointer = input().pointer();
    const float threshold = wasDrag_ ? tuning.minContinueDragThreshold : tuning.minStartDragThreshold;
    // Holding the map still before letting go empties the offsets, so the release gives no glide.
    if (greatest(offset) < ScreenHelper::getDpiValue(threshold)) return dragOffsets_.clear();

    // There must never be more offsets than weights, as calculateResidualDragSpeed() uses one
    // index for both.
    if (dragOffsets_.size() == mostOffsets) dragOffsets_.pop_front();
    dragOffsets_.push_back(offset);
    wasDrag_ = true;
    setObjectUnderCursor(nullptr);
    // Raised in each frame that moves the map, not just in the first.
    events().onGameFieldDragStarted.raise();
    camera_.translate(offset);
    // At the border the ground is grabbed anew; otherwise the pointer would have to come back all
    // the way it overshot before the map moved again.
    if (camera_.clampCameraPosition() != Vec3(0)) saveCurrentDragPosition();
}

void WorldController::calculateResidualDragSpeed() {
    Vec3 sum(0);
    // This extra weight damps the speed and keeps the divisor above zero when there are no
    // offsets. With 2.33, four offsets of 1 give 5.99 / 8.32, about 0.72; a single one gives 1 /
    // 3.33, about 0.3.
    float weight = tuning.currentVelocityWeight;
    for (size_t i = 0; i < dragOffsets_.size(); i++) {
        sum += dragOffsets_[i] * velocityWeights[i];
        weight += velocityWeights[i];
    }
    dragSpeed_ = sum / weight;
    dragOffsets_.clear();
}

bool WorldController::isDragHasResidualSpeed() const {
    return wasDrag_ && greatest(dragSpeed_) >=
                           minVisibleDragSpeed / ScreenHelper::getDpiValue(tuning.minVisibleDragSpeedDivisor);
}

void WorldController::updateVelocityDrag() {
    // A press without a drag ends here too: after the release there is no speed, and the grab is
    // let go.
    if (!isDragHasResidualSpeed()) return stopSceneDrag();
    camera_.translate(dragSpeed_);
    // Shrinks by frame, not by time: with 0.9, a speed of 1 becomes 0.9, then 0.81.
    dragSpeed_ *= tuning.dragVelocity;
    const Vec3 push = camera_.clampCameraPosition();
    const bool isInCorner = push.x > 0 && (push.y > 0 || push.z > 0);
    if (isInCorner) stopSceneDrag();
}

// ---- Two fingers ----

// The panels don't listen meanwhile.
void WorldController::onMultitouchDown() {
    stopSceneDrag();
    setObjectUnderCursor(nullptr);
    const tessel::Touch &first = input().touches()[0], &second = input().touches()[1];
    if (!ScreenHelper::isOnScreen(first.position) || !ScreenHelper::isOnScreen(second.position)) {
        if (pinch_) onMultitouchUp();
        return;
    }
    const float distance = glm::distance(first.position, second.position);
    // Another pair of fingers starts afresh, since its distance has nothing to do with the old
    // one.
    if (!pinch_ || pinch_->fingers[0] != first.finger || pinch_->fingers[1] != second.finger) {
        pinch_ = {{first.finger, second.finger}, distance, (first.position + second.position) * 0.5f};
        camera_.isMultitouchActive = true;
        if (UIContext::exists()) UIContext::instance().gui->setEnable(false);
        return events().onGameFieldMultitouchEnable.raise();
    }
    // Old minus new: spreading from 100 to 130 gives -30. The distance is stored even when zooming
    // is off, so that switching it on midway causes no jump.
    const float delta = std::exchange(pinch_->distance, distance) - distance;
    if (isWheelEnabled()) camera_.touchZoom(delta, pinch_->center);
}

void WorldController::onMultitouchUp() {
    pinch_.reset();
    camera_.isMultitouchActive = false;
    camera_.adjustCurrentZoom();
    if (UIContext::exists()) UIContext::instance().gui->setEnable(true);
    // The last finger's lift then counts as a mismatched release and clicks nothing.
    isMouseDown_ = false;
    events().onGameFieldMouseUp.raise();
    events().onGameFieldMultitouchDisable.raise();
}

}  // namespace wrenholt
