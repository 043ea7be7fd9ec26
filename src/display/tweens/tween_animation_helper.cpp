/*
 * Turns, moves and scales a view by an offset from the value it has at the time of the call. The
 * starters read that value and pass it with a setter to startUniversalTween, whose tween they
 * return for chaining. The endless turn renews itself through onComplete.
 */
#include "display/tweens/tween_animation_helper.h"

namespace wrenholt {

JXTween& TweenAnimationHelper::startUniversalTween(const Ref<IJXObject>& view, const Vec3& start,
                                                   const Vec3& offset, Setter onSetter, float speed,
                                                   EaseType type) {
    return JXTween::to(view, speed)
        .onUpdate([start, offset, onSetter = std::move(onSetter), type](const JXTween& tween) {
            // Counts from the fixed start, so rounding doesn't add up over the frames: from 2 by
            // 3, half way is 3.5.
            onSetter(start + offset * tween.getTweenValue(0, 1, type));
        });
}

JXTween& TweenAnimationHelper::startRotation(const Ref<IJXObject>& view, const Vec3& degrees, float speed,
                                             EaseType type) {
    return startUniversalTween(
        view, view->getEulerRotation(), degrees, [view](const Vec3& angles) { view->setRotation(angles); },
        speed, type);
}

JXTween& TweenAnimationHelper::startMove(const Ref<IJXObject>& view, const Vec3& offset, float speed,
                                         EaseType type) {
    return startUniversalTween(
        view, view->getPosition(), offset, [view](const Vec3& place) { view->setPosition(place); }, speed,
        type);
}

JXTween& TweenAnimationHelper::startScale(const Ref<IJXObject>& view, const Vec3& offset, float speed,
                                          EaseType type) {
    return startUniversalTween(
        view, view->getScale(), offset, [view](const Vec3& scale) { view->setScale(scale); }, speed, type);
}

void TweenAnimationHelper::startAroundRotation(const Ref<IJXObject>& view, const Vec3& degrees, float speed) {
    if (JXTween::isTweening(view)) return;
    // Captures copies, since the parameters are references that may be gone when a turn ends. The
    // next turn starts from the angles reached by then.
    startRotation(view, degrees, speed).onComplete([=] { startAroundRotation(view, degrees, speed); });
}

}  // namespace wrenholt
