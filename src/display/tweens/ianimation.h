// An animation that has a name, or rather a number, and plays once on a display object:
//
//     GameContext::animationFactory->getAnimation(AnimationFactory::TYPE_FADE_APPEAR_ANIMATION)->start(icon);
//
// It first ends whatever else moves the object, and ends early when that happens to itself: the object is
// then left as the animation would have left it. Either way it reports once, unless the object is destroyed.
//
// One that plays keeps itself alive; only who wants to stop it holds it.
//
// A new animation says in begin() what it does, which is mostly a single line:
//
//     play(0.5f).alpha(0, 1, EaseType::easeOutQuad);
#pragma once

#include "display/tweens/jx_tween.h"

namespace wrenholt {

// Which half of a pair an animation is.
enum class Appearance { appears, disappears };

class IAnimation : public tessel::Trackable, public std::enable_shared_from_this<IAnimation> {
public:
    virtual void start(const Ref<IJXObject>& target, std::function<void()> onComplete = {});
    // Once it has reported, this does nothing.
    void stop() { JXTween::killAllOf(target_); }

protected:
    virtual void begin() = 0;
    const Ref<IJXObject>& target() const { return target_; }
    // The tween that the animation ends with. Its callbacks may use `this`.
    JXTween& play(float seconds);
    // Tidies up, if there is something to, and reports.
    virtual void finish();

private:
    Ref<IJXObject> target_;
    std::function<void()> onComplete_;
};

}  // namespace wrenholt
