/*
 * Moves a tilted perspective camera over the ground and zooms it between steps of height and
 * angle. Requests end in setZoom, which works out a transition and plays it as a tween or at once;
 * a second one is refused while it runs. position_ and angle_ are the truth, and apply() hands
 * them to the engine, whose rays screenToCameraView reads, so apply() must come between a change
 * and a look. Between zooms, the frame update brings the camera back to an allowed height and
 * follows the snapped object.
 */
#include "display/camera/tessel_3d_camera_manager.h"

#include "core/data/ease_helper.h"
#include "core/startup/game_context.h"
#include "display/tweens/jx_tween.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

constexpr float rotationY = 315;
constexpr float fieldOfView = 30;

// Heights have to rise from entry to entry, as angleAt takes the first one that isn't below the
// height it looks for, and clamping takes a lower index for the lower end.
const std::vector<ZoomInfo> standardZoomSteps = {{30, 3.2f},  {30, 8.2f}, {30, 13.4f}, {30, 19.5f},
                                                 {30, 24.5f}, {30, 29},   {30, 40}};

// Both the platform and the input have to support touch. It decides whether the outermost steps
// can be reached at all.
bool hasTouch() {
    return GameContext::apiManager->platform->isTouchSupported() &&
           tessel::Input::instance().touchSupported();
}

Vec2 onScreen(const ObjectBase& obj) {
    return Vec2(obj.view->getScreenCoords());
}

}  // namespace

// TODO(guidance/cheats): stay where it is in fixCameraMode, draw its bounds and the location's for
// showBorders
Tessel3DCameraManager::Tessel3DCameraManager() {
    tessel::Camera::main()->setFieldOfView(fieldOfView);
    updateCameraZooms({}, 1, {1, 0, 1});
    GameContext::framesListener->add(this, &Tessel3DCameraManager::onFrameUpdate);
}

void Tessel3DCameraManager::apply() const {
    tessel::Transform& transform = tessel::Camera::main()->object().transform();
    transform.setWorldPosition(position_);
    transform.setWorldRotation({angle_, rotationY, 0});
}

// ---- Steps ----

// A step beyond those that the player can choose is there on either end, for two fingers only.
int Tessel3DCameraManager::clampNewZoom(int step) const {
    return std::clamp(step, 1, maxUserStep());
}

int Tessel3DCameraManager::minStep() const {
    return hasTouch() ? 0 : 1;
}

int Tessel3DCameraManager::maxStep() const {
    return hasTouch() ? maxUserStep() + 1 : maxUserStep();
}

int Tessel3DCameraManager::stepNear(float height) const {
    // Of two steps equally near, the lower one wins, as min_element keeps the first.
    const auto nearest =
        std::ranges::min_element(steps_, {}, [&](const ZoomInfo& step) { return std::abs(step.y - height); });
    return static_cast<int>(nearest - steps_.begin());
}

float Tessel3DCameraManager::angleAt(float height) const {
    for (size_t i = 1; i < steps_.size(); i++)
        if (height <= steps_[i].y) {
            // Halfway in height between two steps is halfway in angle, too: between 30 and 50
            // degrees it gives 40. Above the last step its angle stays.
            const float share = EaseHelper::getPercent(steps_[i - 1].y, steps_[i].y, height);
            return MathHelper::Lerp(steps_[i - 1].angleX, steps_[i].angleX, share);
        }
    return steps_.back().angleX;
}

void Tessel3DCameraManager::updateCameraZooms(std::vector<ZoomInfo> zooms, int initZoomIndex,
                                              const Vec3& initialCameraPos) {
    constexpr size_t fewest = 4;
    // A running zoom was reckoned with the old steps, so it has to end before they are replaced.
    stopZooming();
    // A list that is too short is dropped as a whole, not filled up.
    steps_ = zooms.size() < fewest ? standardZoomSteps : std::move(zooms);
    zoom_ = steps_[clampNewZoom(initZoomIndex)];
    stepIndex_ = clampNewZoom(initZoomIndex);
    position_ = {initialCameraPos.x, zoom_.y, initialCameraPos.z};
    angle_ = zoom_.angleX;
    apply();
    // The camera is tilted, so it doesn't look at the ground right below it. It is first put at
    // the wanted point, then moved by as much as the middle of the view misses that point. If it
    // sees x = 11 where 1 is wanted, it moves by -10.
    const Vec3 seen = getCurrentWorldCenterPosition();
    translate({initialCameraPos.x - seen.x, 0, initialCameraPos.z - seen.z});
    clampCameraPosition();
}

float Tessel3DCameraManager::zoomFactor() const {
    // Gives 1 at the bird's view and 2 at the nearest. It goes by zoom_, the goal, so it has its
    // new value as soon as a zoom begins.
    const float height = std::clamp(zoom_.y, nearestViewHeight, birdViewHeight);
    return 1 + EaseHelper::getPercent(birdViewHeight, nearestViewHeight, height);
}

// ---- Requests ----

bool Tessel3DCameraManager::centerCameraOnObject(const ObjectBase& obj, CameraMove move) {
    if (!obj.view) return false;
    // The object's own zoom index counts only if the caller gave none and the base tutorial is
    // over. If it is negative as well, the zoom stays as it is.
    if (move.helpZoomIndex < 0 && TutorManager::instance().isCompletedBaseTutor())
        move.helpZoomIndex = obj.meta().helpZoomIndex;
    return centerCameraOnPos(onScreen(obj) + (snapToObject_ ? snapShift_ : Vec2(0)), move, obj.view->y());
}

bool Tessel3DCameraManager::centerCameraOnPos(const Vec2& screenPos, const CameraMove& move, float height) {
    // The clamp keeps an index from outside away from the steps that are for two fingers only.
    const ZoomInfo zoom = move.helpZoomIndex < 0 ? zoom_ : steps_[clampNewZoom(move.helpZoomIndex)];
    return setZoom(zoom, screenPos, Aim::center, move, height);
}

bool Tessel3DCameraManager::focusCameraOnObject(const ObjectBase& obj, const CameraMove& move) {
    return obj.view && setZoom(steps_[FOCUS_ZOOM_INDEX], onScreen(obj), Aim::stay, move);
}

bool Tessel3DCameraManager::focusCameraOnMousePos(const CameraMove& move) {
    return setZoom(steps_[FOCUS_ZOOM_INDEX], tessel::Input::instance().pointer(), Aim::stay, move);
}

bool Tessel3DCameraManager::returnTo(const View& view, const CameraMove& move) {
    // setZoom aims at points of the screen, so the stored center is first turned into where it
    // appears now.
    return setZoom(view.zoom, Vec2(tessel::Camera::main()->worldToScreen(view.center)), Aim::center, move);
}

void Tessel3DCameraManager::snapCameraToObject(ObjectBase* obj, const Vec2& shift) {
    // Null ends the following.
    snapToObject_ = obj;
    snapShift_ = shift;
}

bool Tessel3DCameraManager::zoomInToPosition(const Vec2& position, Aim aim, float speed, Drag whenDrag) {
    if (stepIndex_ <= minStep()) return false;
    // Speed divides the duration, so 2 takes half the time.
    return setZoom(steps_[clampNewZoom(stepIndex_ - 1)], position, aim, {ZOOM_DURATION / speed, whenDrag});
}

bool Tessel3DCameraManager::zoomOutToPosition(const Vec2& position, Aim aim, float speed, Drag whenDrag) {
    if (stepIndex_ >= maxStep()) return false;
    return setZoom(steps_[clampNewZoom(stepIndex_ + 1)], position, aim, {ZOOM_DURATION / speed, whenDrag});
}

bool Tessel3DCameraManager::zoomInMaxToPosition(const Vec2& position, float speed, Drag whenDrag) {
    if (stepIndex_ <= minStep()) return false;
    // Step 1 is the nearest that the player can choose; step 0 is for two fingers.
    return setZoom(steps_[1], position, Aim::center, {ZOOM_DURATION / speed, whenDrag});
}

bool Tessel3DCameraManager::zoomInToCursorPosition(float speed, Drag whenDrag) {
    return zoomInToPosition(tessel::Input::instance().pointer(), Aim::stay, speed, whenDrag);
}

bool Tessel3DCameraManager::zoomOutToCursorPosition(float speed, Drag whenDrag) {
    return zoomOutToPosition(tessel::Input::instance().pointer(), Aim::stay, speed, whenDrag);
}

bool Tessel3DCameraManager::zoomInToScreenCenter(float speed, Drag whenDrag) {
    return zoomInToPosition(getScreenCenterPosition(), Aim::center, speed, whenDrag);
}

bool Tessel3DCameraManager::zoomOutToScreenCenter(float speed, Drag whenDrag) {
    return zoomOutToPosition(getScreenCenterPosition(), Aim::center, speed, whenDrag);
}

void Tessel3DCameraManager::adjustCurrentZoom(Drag whenDrag) {
    // A height out of range is left to the frame update, which starts a zoom of its own.
    if (isNeedRescale() || getCameraClampPos() == Vec2(0)) return;
    // Zooms to the zoom it has already, for the sake of the clamping that goes with each update
    // and the end of a zoom.
    setZoom(zoom_, tessel::Input::instance().pointer(), Aim::stay, {ZOOM_DURATION, whenDrag});
}

void Tessel3DCameraManager::stopZooming() {
    JXTween::killAllOf(this);
}

// ---- The way there ----

bool Tessel3DCameraManager::setZoom(const ZoomInfo& zoom, const Vec2& screenPos, Aim aim,
                                    const CameraMove& move, float height) {
    // A refused request calls neither onComplete nor onCancel; the caller learns of it only by the
    // result.
    if (zooming_) return false;
    zooming_ = true;
    zoom_ = zoom;
    // The height may lie between steps after a touch zoom, so the index is that of the nearest
    // one.
    stepIndex_ = stepNear(zoom.y);
    dragStrategy_ = move.whenDrag;
    screenPos_ = screenPos;
    aim_ = aim;
    // Reads zoom_, screenPos_ and aim_, so they have to be set by now.
    startTransition(height);
    // zooming_ is already true here, so a listener that asks for another zoom is refused.
    onZoomStarted.raise();

    const auto call = [](const std::function<void()>& callback) {
        if (callback) callback();
    };
    if (move.seconds <= 0) {
        // Clears zooming_ before the callback runs, so that the callback may start the next zoom.
        // The tween's end keeps the same order.
        onTransformComplete();
        call(move.onComplete);
        return true;
    }
    JXTween::to(this, move.seconds)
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
void Tessel3DCameraManager::startTransition(float height) {
    const Vec3 start = position_;
    const float startAngle = angle_;
    // The point of the ground below screenPos_ as the camera stands now. It has to be taken before
    // the height and angle change.
    const Vec3 target = screenToCameraView(screenPos_, height);
    position_.y = zoom_.y;
    angle_ = zoom_.angleX;
    apply();
    // If the middle shows x = 20 from the new height and the target is at 24, the camera ends 4
    // further along x. Both points are taken on the same plane, or the difference would be off.
    Vec3 end = position_ + target - screenToCameraView(getScreenCenterPosition(), height);
    end.y = zoom_.y;
    transition_ = {start, end, startAngle, zoom_.angleX};
    // With an anchor, only the height and angle of the transition matter in the end:
    // adjustCameraPosition shifts the camera on the ground until the target is below screenPos_
    // again.
    if (aim_ == Aim::stay) transition_.anchor = target;
    // Back to where it was, in the engine as well, so that nothing of the trial look is seen.
    position_ = start;
    angle_ = startAngle;
    apply();
}

void Tessel3DCameraManager::onTransformUpdate(float share) {
    // A drag has moved the camera since the last update. Mixing from the old start would undo
    // that, so the way is planned anew from the present position.
    if (isDragStarted) startTransition(0);
    position_ = glm::mix(transition_.start, transition_.end, share);
    angle_ = glm::mix(transition_.startAngle, transition_.endAngle, share);
    adjustCameraPosition();
    clampCameraPosition();
}

void Tessel3DCameraManager::onTransformComplete() {
    if (isDragStarted) startTransition(0);
    // Set outright, as no update needs to have come with a share of exactly 1.
    position_ = transition_.end;
    angle_ = transition_.endAngle;
    setStoppedState();
}

// TODO(ui/hud): the bottom panel shows the camera's angle
void Tessel3DCameraManager::setStoppedState() {
    adjustCameraPosition();
    // While two fingers are down, the view may stick out of the bounds; otherwise each touch step
    // would pull the ground away from under them.
    if (!isMultitouchActive) clampCameraPosition();
    // Only now, as adjustCameraPosition above still needs the anchor.
    transition_.anchor.reset();
    zooming_ = false;
    dragStrategy_ = CameraDragStrategy::AllowDrag;
}

void Tessel3DCameraManager::adjustCameraPosition() {
    // The ray below has to start from the new height and angle, so they go to the engine first.
    apply();
    if (!transition_.anchor) return;
    // Both points have a y of 0, so the height stays as it is.
    position_ += *transition_.anchor - screenToCameraView(screenPos_);
    apply();
}

// ---- Every frame ----

void Tessel3DCameraManager::onFrameUpdate() {
    if (zooming_) return;
    if (!isMultitouchActive) zoomToNearAllowedStep();
    // If the line above has started a zoom, the request made here is refused by setZoom, and
    // following goes on after it.
    if (!isDragStarted) followObject();
}

bool Tessel3DCameraManager::isNeedRescale() const {
    return position_.y < steps_[1].y || position_.y > steps_[maxUserStep()].y;
}

// Two fingers may have gone too far.
void Tessel3DCameraManager::zoomToNearAllowedStep() {
    if (!isNeedRescale()) return;
    const int step = position_.y < steps_[1].y ? 1 : maxUserStep();
    setZoom(steps_[step], getScreenCenterPosition(), Aim::center, {});
}

void Tessel3DCameraManager::followObject() {
    if (!snapToObject_ || !snapToObject_->view) return;
    const Vec2 distance = glm::abs(onScreen(*snapToObject_) + snapShift_ - getScreenCenterPosition());
    // Up to one pixel off on either axis is let pass, or rounding could start zoom after zoom for
    // an object that stands still.
    if (std::max(distance.x, distance.y) > 1)
        centerCameraOnObject(*snapToObject_, {.whenDrag = CameraDragStrategy::IgnoreDrag});
}

// ---- The player's hand ----

void Tessel3DCameraManager::translate(const Vec3& way) {
    // Doesn't keep to the bounds; whoever moves the camera has to clamp it afterwards.
    position_ += way;
    apply();
}

void Tessel3DCameraManager::addCameraAngle(float degrees) {
    // zoom_ keeps its own angle, so the next zoom turns the camera to that of its goal.
    angle_ += degrees;
    apply();
}

// The nearer the camera, the more of the land around the bounds may be seen.
Vec2 Tessel3DCameraManager::getCameraClampPos() const {
    constexpr float inset = 10;
    const Vec2 screen = tessel::Screen::instance().size();
    const float highest = steps_[maxStep()].y;
    // With a highest step of 40, a camera at 20 gets 0.5 cubed, 0.125, and so a shift of 0.625 of
    // the screen; at 40 it gets none.
    const float nearness = std::pow((highest - position_.y) / highest, 3.0f);
    const Vec2 shift = screen * nearness * 5.0f;
    const Vec3 left = screenToCameraView({inset + shift.x, -shift.y});
    const Vec3 right = screenToCameraView({screen.x - inset - shift.x, -shift.y});
    const Vec2 push = bounds_.pushFor({left.x, left.z}, {right.x, right.z});
    constexpr float least = 0.00001f;
    // Tiny pushes from rounding become exactly zero, as callers compare with Vec2(0).
    return std::max(std::abs(push.x), std::abs(push.y)) < least ? Vec2(0) : push;
}

Vec3 Tessel3DCameraManager::clampCameraPosition() {
    const Vec2 push = getCameraClampPos();
    if (push == Vec2(0)) return Vec3(0);
    // The second axis of the bounds is the world's z.
    position_ += Vec3(push.x, 0, push.y);
    position_.y = std::clamp(position_.y, steps_[minStep()].y, steps_[maxStep()].y);
    apply();
    return {push.x, 0, push.y};
}

// Slower and slower beyond what the player can choose, and never up to the last step.
void Tessel3DCameraManager::touchZoom(float delta, const Vec2& screenZoomPoint) {
    const int first = minStep(), last = maxStep();
    const float height = position_.y;
    if (delta == 0 || height < steps_[first].y || height > steps_[last].y) return;
    // A positive delta raises the camera towards the last step, a negative one lowers it towards
    // the first.
    const int edge = delta > 0 ? last : first, before = delta > 0 ? last - 1 : first + 1;
    const float beyond = std::max(EaseHelper::getPercent(steps_[before].y, steps_[edge].y, height), 0.0f);
    // Full speed up to the step before the edge. Halfway from there to the edge it is 2 to the
    // power of -5, a 32nd.
    const float speed = baseTouchZoomSpeed * std::exp2(-10 * beyond);
    const float next = std::clamp(height + speed * delta, steps_[first].y + 1, steps_[last].y - 1);
    // Without a duration the zoom is over when this returns, so the next move of the fingers isn't
    // refused.
    setZoom({angleAt(next), next}, screenZoomPoint, Aim::stay, {.seconds = 0});
}

// ---- What it sees ----

Vec2 Tessel3DCameraManager::getScreenCenterPosition() {
    return tessel::Screen::instance().size() * 0.5f;
}

Vec3 Tessel3DCameraManager::screenToCameraView(const Vec2& screenPos, float height) const {
    const tessel::Ray ray = tessel::Camera::main()->rayThrough(screenPos);
    // Follows the ray until it meets the plane at that height: from 10 down to 0 with a y
    // direction of -0.5 it takes 20. A level ray never meets it, and the point below the camera is
    // given instead.
    const float distance = ray.direction.y != 0 ? (height - position_.y) / ray.direction.y : 0;
    return {position_.x + distance * ray.direction.x, 0, position_.z + distance * ray.direction.z};
}

}  // namespace wrenholt
