/*
 * Takes a picture from its leap to its flight over the screen. begin waits for a turn, fireDrop
 * builds the model and sends it along an arc, and from then on onFrame turns it to the camera and
 * counts its time down. Once it lies, collectDrop swells it, and handOver destroys the model and
 * lets a Drop2DIcon go on with the same drop. center_ is the place that drawing, pointer test and
 * handover share, so moves go through moveTo. isLying_ opens the way to collectDrop, which closes
 * it again at once.
 */
#include "economy/drops/drop_3d_icon.h"

#include <numbers>

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/input/touch_support.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_item.h"
#include "economy/drops/drop_series.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "tessel/data/random.h"
#include "tessel/platform/input.h"
#include "tessel/scene/camera.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

using std::numbers::pi_v;
using tessel::Camera;
using tessel::randomShare;

constexpr float DROP_FIRE_HEIGHT = 1;
constexpr float DROP_FIRE_RADIUS = 2, DROP_FIRE_MAX_RADIUS = 3;
constexpr float DISAPPEAR_TUTOR_TIME = 0.5f;
constexpr float leapTime = 0.4f, bounceTime = 0.2f, swellTime = 0.15f;
constexpr float swollen = 1.3f;

// A start point has its height last, while the world has it as y, so the two are swapped. Without
// a point or an object it is the origin.
Vec3 groundAtStart(const DropParams& params) {
    if (const auto& start = params.startPoint) return {start->x, start->z, start->y};
    return params.targetObject ? params.targetObject->center3d() : Vec3(0);
}

}  // namespace

// The centre is lifted by half the picture, 0.6, so that its lower edge is on the ground. Until
// the base tutorial is completed, the time asked for gives way to half a second.
Drop3DIcon::Drop3DIcon(DropItem& drop, float seed, float spread, float disappearTime)
    : IDropIcon(drop),
      center_(groundAtStart(params_) + Vec3(0, DROP_SIZE / 2, 0)),
      seed_(seed + spread * randomShare()),
      secondsLeft_(TutorManager::instance().isCompletedBaseTutor() ? disappearTime : DISAPPEAR_TUTOR_TIME) {}

void Drop3DIcon::begin() {
    // Turns are taken by the command's id, so the drops of one command leap one after the other.
    after(params_.simulataneousDrop ? 0 : series().leaps.take(params_.gameAction, DROP_DELAY),
          [this] { fireDrop(); });
}

void Drop3DIcon::fireDrop() {
    if (picture_.isLoaded()) model_ = picture_.view()->toModel3D(DROP_SIZE);
    GameContext::world3D->layers.drop->addChild(model_);
    model_->setName("Drop");
    model_->setLayer(World3DLayers::DROP);
    model_->setActive(true);
    moveTo(center_);
    // No time passes here. It turns the model to the camera before it is first seen, and can't
    // collect it, as it doesn't lie yet.
    onFrame(0);
    GameContext::framesListener->add(this, &Drop3DIcon::onFrame);

    // A seed of 0 points along x, and a seed of 1 is a quarter turn on, along -z.
    const float angle = seed_ * pi_v<float> * -0.5f;
    // From a share of 0.25 on the cap holds, so the distance lies between 2 and 3 and is often
    // exactly 3.
    const float radius = std::min(DROP_FIRE_RADIUS + 4 * randomShare(), DROP_FIRE_MAX_RADIUS);
    const Vec3 way = Vec3(std::cos(angle), 0, std::sin(angle)) * radius;
    // The start is captured by value, because moveTo overwrites center_ with every step. The sine
    // is 0 at both ends and 1 halfway, which lifts the path by DROP_FIRE_HEIGHT and sets it down
    // again.
    JXTween::to(this, leapTime)
        .onUpdate([this, start = center_, way](const JXTween& tween) {
            const float share = tween.getTweenValue(0, 1, EaseType::easeInOutQuad);
            moveTo(start + way * share + Vec3(0, DROP_FIRE_HEIGHT * std::sin(pi_v<float> * share), 0));
        })
        .onComplete([this] {
            isLying_ = true;
            touchDown();
        });
}

void Drop3DIcon::moveTo(const Vec3& center) {
    center_ = center;
    model_->setPosition(center);
}

void Drop3DIconType2::touchDown() {
    // Half a sine wave lifts it by 0.3 and brings it back to where it lay. The resting place is a
    // copy, as moveTo changes the centre meanwhile.
    JXTween::to(this, bounceTime).onUpdate([this, rest = center()](const JXTween& tween) {
        moveTo(rest + Vec3(0, 0.3f * std::sin(tween.getTweenValue(0, pi_v<float>)), 0));
    });
}

// ---- On the ground ----

void Drop3DIcon::onFrame(float frameTime) {
    model_->setRotation(Camera::main()->object().transform().rotation());
    // What is only there to be picked up lies until it is.
    if (drop_.isAwaited || !params_.onCollectHandler) secondsLeft_ -= frameTime;
    // The time also runs during the leap, but counts only after it: of half a second, 0.4 go to
    // the leap and about 0.1 remain on the ground.
    if (isLying_ && (secondsLeft_ <= 0 || isUnderPointer())) collectDrop();
}

// A finger that was lifted is nowhere.
bool Drop3DIcon::isUnderPointer() const {
    const tessel::Input& input = tessel::Input::instance();
    if (!GameContext::world3D->controller.enabledWorld()) return false;
    if (isTouchSupported() && !input.held()) return false;
    // The reach is a circle as wide as the picture looks, so it grows and shrinks with the
    // camera's view.
    return glm::distance(input.pointer(), screenPoint()) <= screenSize() / 2;
}

void Drop3DIcon::collect() {
    // Repeated calls change nothing; otherwise each would draw a new share and might shorten the
    // time further. The minimum never lengthens what is left.
    if (!std::exchange(isHurried_, true)) secondsLeft_ = std::min(secondsLeft_, randomShare());
}

// It waits for its turn where it lies, so that it is seen all the while.
void Drop3DIcon::collectDrop() {
    // This comes first, or the next frame would collect it again while it waits and swells.
    isLying_ = false;
    drop_.playCollectSound();
    // The turns below share the key 0, so pictures from different commands queue together. Hurried
    // ones skip the queue.
    const bool waits = !params_.simulataneousDrop && !isHurried_;
    JXTween::to(this, swellTime)
        .delay(waits ? series().takeOffs.take(0, Drop2DIcon::DROP_DELAY) : 0)
        .onUpdate([this](const JXTween& tween) { model_->setScale(Vec3(tween.getTweenValue(1, swollen))); })
        .onComplete([this] { handOver(); });
    // Last, as it may do anything, even reload the game.
    if (const auto handler = std::exchange(params_.onCollectHandler, {})) handler();
}

void Drop3DIcon::handOver() {
    // Pixels are divided by the scale factor to get interface units. The factor swollen matches
    // the size at which the model vanishes, so no jump is seen.
    const float size = swollen * screenSize() / GameContext::resolutionProvider->scaleFactor();
    params_.startPoint = Vec3(screenPoint(), 0);
    // Without an end, the flight has its target looked up for the panels that are there now.
    params_.endPoint.reset();
    if (!params_.startSize) params_.startSize = {size, size};
    params_.startAlpha = params_.endAlpha = 1;
    // It has had its turn on the ground, so the flight must not queue a second time.
    params_.isForStorageCollector = params_.simulataneousDrop = true;
    params_.container = UIContext::instance().drop2d;
    model_->destroy();
    // The flight is built after the parameters are rewritten, since it starts from them. It was
    // visible already, so it doesn't appear anew.
    flight_.emplace(drop_).withAppearAnimation = false;
    flight_->init();
}

// ---- As it is seen ----

Vec2 Drop3DIcon::screenPoint() const {
    return Vec2(Camera::main()->worldToScreen(center_));
}

float Drop3DIcon::screenSize() const {
    // This is a vector as long as the picture is wide, along the camera's own x axis. Projected
    // from the centre, it gives the width in pixels at that depth.
    const Vec3 side = Camera::main()->object().transform().toWorld({DROP_SIZE, 0, 0}) -
                      Camera::main()->object().transform().worldPosition();
    return glm::distance(Vec2(Camera::main()->worldToScreen(center_ + side)), screenPoint());
}

}  // namespace wrenholt
