/*
 * Frees the target from other tweens, lets begin() set up its own, and reports when the closing
 * one ends.
 */
#include "display/tweens/ianimation.h"

namespace wrenholt {

void IAnimation::start(const Ref<IJXObject>& target, std::function<void()> onComplete) {
    JXTween::killAllOf(target);
    target_ = target;
    onComplete_ = std::move(onComplete);
    begin();
}

JXTween& IAnimation::play(float seconds) {
    return JXTween::to(target_, seconds).finishWhenKilled().onComplete([self = shared_from_this()] {
        self->finish();
    });
}

void IAnimation::finish() {
    target_ = nullptr;
    // Emptied before the call, so the callback runs once and may start this animation again.
    if (const auto report = std::exchange(onComplete_, nullptr)) report();
}

}  // namespace wrenholt
