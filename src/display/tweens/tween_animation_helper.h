// Moves, turns and scales display objects by so much from where they are now:
//
//     TweenAnimationHelper::startMove(cart, {0, 0, 3}, 2).onComplete([this] { unload(); });
//
// What these give is a tween like any other.
#pragma once

#include "display/tweens/jx_tween.h"

namespace wrenholt {

class TweenAnimationHelper {
public:
    static constexpr float DEFAULT_SPEED = 5;  // seconds
    static constexpr Vec3 AROUND_ROTATION_Z_POSITIVE{0, 0, 360};
    static constexpr Vec3 AROUND_ROTATION_Z_NEGATIVE{0, 0, -360};

    using Setter = std::function<void(const Vec3&)>;
    static JXTween& startUniversalTween(const Ref<IJXObject>& view, const Vec3& start, const Vec3& offset,
                                        Setter onSetter, float speed = DEFAULT_SPEED,
                                        EaseType type = EaseType::linear);
    static JXTween& startRotation(const Ref<IJXObject>& view, const Vec3& degrees,
                                  float speed = DEFAULT_SPEED, EaseType type = EaseType::linear);
    static JXTween& startMove(const Ref<IJXObject>& view, const Vec3& offset, float speed = DEFAULT_SPEED,
                              EaseType type = EaseType::linear);
    static JXTween& startScale(const Ref<IJXObject>& view, const Vec3& offset, float speed = DEFAULT_SPEED,
                               EaseType type = EaseType::linear);
    // Again and again until it is stopped. Does nothing while the view is tweened.
    static void startAroundRotation(const Ref<IJXObject>& view,
                                    const Vec3& degrees = AROUND_ROTATION_Z_POSITIVE,
                                    float speed = DEFAULT_SPEED);
    static void stopAnimation(const Ref<IJXObject>& view) { JXTween::killAllOf(view); }
};

}  // namespace wrenholt
