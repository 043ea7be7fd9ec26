/*
 * Turns requests to look at something or to zoom into one move at a time. The requests come down
 * to a zoom, a point of the screen and an aim for setZoom; startTransition works out both ends of
 * the way, and a tween or a jump carries position_ and angle_ along it. apply() hands these to the
 * engine's camera, and as screenToCameraView reads that camera, a change has to be applied before
 * anything is measured. updateCameraZooms has to come first, since the steps are read by index.
 * Between moves, onFrameUpdate corrects a height out of range and follows the snapped object.
 */
#include "display/camera/tessel_camera_manager.h"

#include "core/data/ease_helper.h"
#include "core/startup/game_context.h"
#include "display/input/touch_support.h"
#include "display/tweens/jx_tween.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

Vec2 onScreen(const ObjectBase& obj) {
    return Vec2(obj.view->getScreenCoords());
}

}  // namespace

TesselCameraManager::TesselCameraManager(Kind kind) : kind_(std::move(kind)) {
    GameContext::framesListener->add(this, &TesselCameraManager::onFrameUpdate);
}

// ---- Steps ----

// A step beyond those that the player can choose is there on either end, for two fingers only.
int TesselCameraManager::clampNewZoom(int step) const {
    // With six steps the player gets 1 to 4, so 0 becomes 1 and 5 becomes 4. std::clamp needs
    // ordered limits, so there must be at least three steps.
    return std::clamp(step, 1, maxUserStep());
}

int TesselCameraManager::minStep() const {
    return isTouchSupported() ? 0 : 1;
}

int TesselCameraManager::maxStep() const {
    return isTouchSupported() ? maxUserStep() + 1 : maxUserStep();
}

int TesselCameraManager::stepNear(float height) const {
    // Of two steps equally near, the first wins: between heights 10 and 20, 15 gives the step at
    // 10.
    const auto nearest =
        std::ranges::min_element(steps_, {}, [&](const ZoomInfo& step) { return std::abs(step.y - height); });
    return static_cast<int>(nearest - steps_.begin());
}

// Blends the angles of the two steps around the height, so the steps must go from low to high.
// With 40 degrees at height 10 and 60 at 20, height 15 gives 50. Above the last step its angle
// holds.
float TesselCameraManager::angleAt(float height) const {
    for (size_t i = 1; i < steps_.size(); i++)
        if (height <= steps_[i].y) {
            const float share = EaseHelper::getPercent(steps_[i - 1].y, steps_[i].y, height);
            return MathHelper::Lerp(steps_[i - 1].angleX, steps_[i].angleX, share);
        }
    return steps_.back().angleX;
}

void TesselCameraManager::updateCameraZooms(std::vector<ZoomInfo> zooms, int initZoomIndex,
                                            const Vec3& initialCameraPos) {
    constexpr size_t fewest = 4;
    // A running move has to end first, as its cancel handler writes position_ and would undo the
    // place set below.
    stopZooming();
    steps_ = zooms.size() < fewest ? kind_.standardZoomSteps : std::move(zooms);
    // steps_ must be in place by now, because clampNewZoom takes its upper limit from their
    // number.
    zoom_ = steps_[clampNewZoom(initZoomIndex)];
    stepIndex_ = clampNewZoom(initZoomIndex);
    position_ = initialCameraPos;
    setHeight(zoom_.y);
    angle_ = zoom_.angleX;
    apply();
    // Standing at the given place, the tilted camera may see another one in the middle. The
    // difference brings the given one there: asked for x 50 and seeing 58, it goes back by 8. The
    // point seen has height 0, so a height in initialCameraPos would be added as well; that is why
    // the height is set again.
    position_ += initialCameraPos - getCurrentWorldCenterPosition();
    setHeight(zoom_.y);
    apply();
    clampCameraPosition();
}

float TesselCameraManager::zoomFactor() const {
    // Measured against the standard steps, not the location's own. With 10 as the nearest height
    // and 30 as the bird's view, 20 gives 1.5, and 5 gives 2 just as 10 does.
    const float height = std::clamp(zoom_.y, nearestViewHeight(), birdViewHeight());
    return 1 + EaseHelper::getPercent(birdViewHeight(), nearestViewHeight(), height);
}

// ---- Requests ----

bool TesselCameraManager::centerCameraOnObject(const ObjectBase& obj, CameraMove move) {
    if (!obj.view) return false;
    // The object's own step counts when the caller names none and the base tutorial is over; until
    // then the zoom stays as it is.
    if (move.helpZoomIndex < 0 && TutorManager::instance().isCompletedBaseTutor())
        move.helpZoomIndex = obj.meta().helpZoomIndex;
    // followObject adds the same shift when it measures the distance, so both aim for the same
    // point. The object's height goes along, so that the line of sight is cut at its level and not
    // at the ground behind it.
    return centerCameraOnPos(onScreen(obj) + (snapToObject_ ? snapShift_ : Vec2(0)), move,
                             obj.view->getPosition()[kind_.heightAxis]);
}

bool TesselCameraManager::centerCameraOnPos(const Vec2& screenPos, const CameraMove& move, float height) {
    const ZoomInfo zoom = move.helpZoomIndex < 0 ? zoom_ : steps_[clampNewZoom(move.helpZoomIndex)];
    return setZoom(zoom, screenPos, Aim::center, move, height);
}

bool TesselCameraManager::focusCameraOnObject(const ObjectBase& obj, const CameraMove& move) {
    return obj.view && setZoom(steps_[FOCUS_ZOOM_INDEX], onScreen(obj), Aim::stay, move);
}

bool TesselCameraManager::focusCameraOnMousePos(const CameraMove& move) {
    return setZoom(steps_[FOCUS_ZOOM_INDEX], tessel::Input::instance().pointer(), Aim::stay, move);
}

bool TesselCameraManager::returnTo(const View& view, const CameraMove& move) {
    // setZoom wants a point of the screen, so the remembered place is projected through the camera
    // as it stands now. It may lie beyond the edge of the screen.
    return setZoom(view.zoom, Vec2(tessel::Camera::main()->worldToScreen(view.center)), Aim::center, move);
}

void TesselCameraManager::snapCameraToObject(ObjectBase* obj, const Vec2& shift) {
    snapToObject_ = obj;
    snapShift_ = shift;
}

bool TesselCameraManager::zoomInToPosition(const Vec2& position, Aim aim, float speed, Drag whenDrag) {
    if (stepIndex_ <= minStep()) return false;
    // Speed divides the duration: 2 turns 0.5 seconds into 0.25, and 0 is no valid speed.
    return setZoom(steps_[clampNewZoom(stepIndex_ - 1)], position, aim, {ZOOM_DURATION / speed, whenDrag});
}

bool TesselCameraManager::zoomOutToPosition(const Vec2& position, Aim aim, float speed, Drag whenDrag) {
    if (stepIndex_ >= maxStep()) return false;
    return setZoom(steps_[clampNewZoom(stepIndex_ + 1)], position, aim, {ZOOM_DURATION / speed, whenDrag});
}

bool TesselCameraManager::zoomInMaxToPosition(const Vec2& position, float speed, Drag whenDrag) {
    if (stepIndex_ <= minStep()) return false;
    return setZoom(steps_[1], position, Aim::center, {ZOOM_DURATION / speed, whenDrag});
}

Vec2 TesselCameraManager::cursorZoomPoint() const {
    return tessel::Input::instance().pointer();
}

bool TesselCameraManager::zoomInToCursorPosition(float speed, Drag whenDrag) {
    return zoomInToPosition(cursorZoomPoint(), Aim::stay, speed, whenDrag);
}

bool TesselCameraManager::zoomOutToCursorPosition(float speed, Drag whenDrag) {
    return zoomOutToPosition(cursorZoomPoint(), Aim::stay, speed, whenDrag);
}

bool TesselCameraManager::zoomInToScreenCenter(float speed, Drag whenDrag) {
    return zoomInToPosition(getScreenCenterPosition(), Aim::center, speed, whenDrag);
}

bool TesselCameraManager::zoomOutToScreenCenter(float speed, Drag whenDrag) {
    return zoomOutToPosition(getScreenCenterPosition(), Aim::center, speed, whenDrag);
}

void TesselCameraManager::adjustCurrentZoom(Drag whenDrag) {
    // A height out of range is left to zoomToNearAllowedStep, and inside the bounds there is
    // nothing to bring back.
    if (isNeedRescale() || getCameraClampPos() == Vec3(0)) return;
    setZoom(zoom_, tessel::Input::instance().pointer(), Aim::stay, {ZOOM_DURATION, whenDrag});
}

void TesselCameraManager::stopZooming() {
    JXTween::killAllOf(this);
}

// ---- The way there ----

bool TesselCameraManager::setZoom(const ZoomInfo& zoom, const Vec2& screenPos, Aim aim,
                                  const CameraMove& move, float height) {
    if (zooming_) return false;
    // With the camera fixed by the cheat, the move counts as done at once, so that whoever waits
    // for onComplete can go on.
    if (CheatManager::instance().fixCameraMode()) {
        if (move.onComplete) move.onComplete();
        return true;
    }
    // Set before the listeners of onZoomStarted run, so that a move one of them asks for is
    // refused and doesn't overwrite this one.
    zooming_ = true;
    zoom_ = zoom;
    // The zoom need not be one of the steps, as touchZoom passes heights in between, so the index
    // is that of the nearest.
    stepIndex_ = stepNear(zoom.y);
    dragStrategy_ = move.whenDrag;
    screenPos_ = screenPos;
    aim_ = kind_.hasAnchor ? aim : Aim::center;
    startTransition(height);
    onZoomStarted.raise();

    const auto call = [](const std::function<void()>& callback) {
        if (callback) callback();
    };
    const float seconds = cheatZoomDuration != 0 ? cheatZoomDuration : move.seconds;
    if (seconds <= 0) {
        // This clears zooming_ before the callback runs, so the callback can start the next move
        // itself.
        onTransformComplete();
        call(move.onComplete);
        return true;
    }
    JXTween::to(this, seconds)
        .onUpdate([this](const JXTween& tween) { onTransformUpdate(tween.getTweenValue(0, 1)); })
        .onComplete([this, call, onComplete = move.onComplete] {
            onTransformComplete();
            call(onComplete);
        })
        .onCancel([this, call, onCancel = move.onCancel] {
            position_ = transition_.start;
            setStoppedState();
            call(onCancel);
        });
    return true;
}

// Looks from the new height for a moment, to see what would be in the middle of the screen there.
void TesselCameraManager::startTransition(float height) {
    const Vec3 start = position_;
    const float startAngle = angle_;
    // Read before the camera changes: it is what the player sees at that point now.
    const Vec3 target = screenToCameraView(screenPos_, height);
    setHeight(zoom_.y);
    angle_ = zoom_.angleX;
    apply();
    // If the target is at x 30 and the middle of the screen shows x 12 from the new height, the
    // camera has to end 18 further on. Both points have height 0, so the end keeps the height of
    // the zoom.
    const Vec3 end = position_ + (target - screenToCameraView(getScreenCenterPosition(), height));
    transition_ = {start, end, startAngle, zoom_.angleX};
    if (aim_ == Aim::stay) transition_.anchor = target;
    // The engine's camera has to go back too, or the end of the way would show before the move has
    // begun.
    position_ = start;
    angle_ = startAngle;
    apply();
}

void TesselCameraManager::onTransformUpdate(float share) {
    // A drag has moved the camera off its way, so the way is measured anew from where it is now.
    if (isDragStarted) startTransition(0);
    position_ = glm::mix(transition_.start, transition_.end, share);
    angle_ = glm::mix(transition_.startAngle, transition_.endAngle, share);
    adjustCameraPosition();
    clampCameraPosition();
}

void TesselCameraManager::onTransformComplete() {
    if (isDragStarted) startTransition(0);
    position_ = transition_.end;
    angle_ = transition_.endAngle;
    setStoppedState();
}

// The anchor is needed for the last correction, so it is cleared after that. While two fingers are
// down the bounds don't hold, and they can pull beyond them.
void TesselCameraManager::setStoppedState() {
    adjustCameraPosition();
    if (!isMultitouchActive) clampCameraPosition();
    transition_.anchor.reset();
    zooming_ = false;
    dragStrategy_ = CameraDragStrategy::AllowDrag;
}

void TesselCameraManager::adjustCameraPosition() {
    apply();
    if (!transition_.anchor) return;
    // Moving along the ground shifts what the camera sees by as much, so one correction puts the
    // anchor back under screenPos_. The blended height and angle stay as they are.
    position_ += *transition_.anchor - screenToCameraView(screenPos_);
    apply();
}

// ---- Every frame ----

void TesselCameraManager::onFrameUpdate() {
    if (zooming_) return;
    // The height goes first: if it starts a move, the request of followObject is refused until
    // that is over.
    if (!isMultitouchActive) zoomToNearAllowedStep();
    if (!isDragStarted) followObject();
}

bool TesselCameraManager::isNeedRescale() const {
    return height() < steps_[1].y || height() > steps_[maxUserStep()].y;
}

// Two fingers may have gone too far.
void TesselCameraManager::zoomToNearAllowedStep() {
    if (!isNeedRescale()) return;
    const int step = height() < steps_[1].y ? 1 : maxUserStep();
    setZoom(steps_[step], getScreenCenterPosition(), Aim::center, {});
}

void TesselCameraManager::followObject() {
    if (!snapToObject_ || !snapToObject_->view) return;
    // A pixel of tolerance keeps rounding from starting move after move. With the object at (400,
    // 300), a shift of (0, 50) and the middle at (400, 352), the distance is 2 and the camera
    // goes.
    const Vec2 distance = glm::abs(onScreen(*snapToObject_) + snapShift_ - getScreenCenterPosition());
    if (std::max(distance.x, distance.y) > 1)
        centerCameraOnObject(*snapToObject_, {.whenDrag = CameraDragStrategy::IgnoreDrag});
}

// ---- The player's hand ----

void TesselCameraManager::translate(const Vec3& way) {
    // The bounds are left to the caller, as clampCameraPosition itself moves the camera through
    // here.
    position_ += way;
    apply();
}

void TesselCameraManager::addCameraAngle(float degrees) {
    angle_ += degrees;
    apply();
}

// The nearer the camera, the more of the land around the bounds may be seen.
std::array<Vec3, 2> TesselCameraManager::viewEnds() const {
    constexpr float inset = 10;
    const Vec2 screen = tessel::Screen::instance().size();
    const float highest = steps_[maxStep()].y;
    // At the highest step the shift is 0. At height 24 of 40 it is 0.4 cubed times 5, or 0.32 of
    // the screen: on 1000 by 800 pixels the ends are at x 330 and 670, 256 below the lower edge.
    const float nearness = std::pow((highest - height()) / highest, 3.0f);
    const Vec2 shift = screen * nearness * 5.0f;
    return {screenToCameraView({inset + shift.x, -shift.y}),
            screenToCameraView({screen.x - inset - shift.x, -shift.y})};
}

Vec3 TesselCameraManager::getCameraClampPos() const {
    const auto [left, right] = viewEnds();
    const Vec2 push = bounds_.pushFor({left.x, left[depthAxis()]}, {right.x, right[depthAxis()]});
    constexpr float least = 0.00001f;
    // Callers compare with zero exactly, so a push that is mere rounding becomes zero here.
    if (std::max(std::abs(push.x), std::abs(push.y)) < least) return Vec3(0);
    Vec3 way(push.x, 0, 0);
    way[depthAxis()] = push.y;
    return way;
}

Vec3 TesselCameraManager::clampCameraPosition() {
    const Vec3 push = getCameraClampPos();
    if (push == Vec3(0)) return push;
    // Not applied yet; translate does that for the height and the push together.
    setHeight(std::clamp(height(), steps_[minStep()].y, steps_[maxStep()].y));
    translate(push);
    return push;
}

// Slower and slower beyond what the player can choose, and never up to the last step.
void TesselCameraManager::touchZoom(float delta, const Vec2& screenZoomPoint) {
    const int first = minStep(), last = maxStep();
    const float height = this->height();
    if (delta == 0 || height < steps_[first].y || height > steps_[last].y) return;
    const int edge = delta > 0 ? last : first, before = delta > 0 ? last - 1 : first + 1;
    // This is 0 until the camera passes the step before the edge, and the speed is full. Halfway
    // from there to the edge it is 0.5, and the speed falls to 2^-5, a 32nd.
    const float beyond = std::max(EaseHelper::getPercent(steps_[before].y, steps_[edge].y, height), 0.0f);
    const float speed = baseTouchZoomSpeed * std::exp2(-10 * beyond);
    // Stays 1 short of either end. The end steps must be at least 2 apart, as std::clamp needs
    // ordered limits.
    const float next = std::clamp(height + speed * delta, steps_[first].y + 1, steps_[last].y - 1);
    setZoom({angleAt(next), next}, touchZoomPoint(screenZoomPoint, height - next), Aim::stay, {.seconds = 0});
}

// ---- What it sees ----

Vec2 TesselCameraManager::getScreenCenterPosition() {
    return tessel::Screen::instance().size() * 0.5f;
}

Vec3 TesselCameraManager::screenToCameraView(const Vec2& screenPos, float height) const {
    const tessel::Ray ray = tessel::Camera::main()->rayThrough(screenPos);
    const int up = kind_.heightAxis;
    // From height 20 with a direction of -0.8, the ground is 25 lengths along the ray. A level ray
    // meets no plane, so it gives the place of the camera itself.
    Vec3 point = ray.at(ray.direction[up] != 0 ? (height - ray.origin[up]) / ray.direction[up] : 0);
    // Dropped even for a plane above the ground, so that differences between such points don't
    // change the camera's height.
    point[up] = 0;
    return point;
}

}  // namespace wrenholt
