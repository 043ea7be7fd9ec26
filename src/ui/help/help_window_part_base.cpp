/*
 * Plays a queue of steps, each a group of animations that run together and repeat as a whole.
 * Control goes in a circle: a round starts its animations, each end counts down, and the last one
 * starts the next round or the next step. Timers and callbacks are bound to the Trackable of the
 * current step, so replacing it cuts off what is left of the old one.
 */
#include "ui/help/help_window_part_base.h"

#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/tweens/animation_factory.h"

namespace wrenholt {

void HelpWindowPartBase::addSimultaneousAnimations(std::vector<HelpWindowAnimationData> animations,
                                                   int repeats) {
    // An empty group is dropped: with no animation to report its end, the film would stop there.
    if (!animations.empty()) steps_.push_back({std::move(animations), std::max(repeats, 1)});
}

void HelpWindowPartBase::startNextAnimation() {
    currentStep_.reset();
    if (nextStep_ == steps_.size()) return;
    currentStep_ = std::make_unique<Trackable>();
    repeatsLeft_ = steps_[nextStep_++].repeats;
    startRound();
}

void HelpWindowPartBase::startRound() {
    const std::vector<HelpWindowAnimationData>& animations = steps_[nextStep_ - 1].animations;
    animationsLeft_ = animations.size();
    const tessel::Handle<Trackable> step = currentStep_.get();
    for (const HelpWindowAnimationData& animation : animations) {
        // What was started in this loop may reset the film or move it on; the handle is then empty
        // and the rest must not start.
        if (!step) return;
        if (animation.delay <= 0)
            startAnimation(animation);
        else
            TimerHelper::setTimeout(whileAlive(step.get(), [this, animation] { startAnimation(animation); }),
                                    animation.delay);
    }
}

void HelpWindowPartBase::startAnimation(const HelpWindowAnimationData& animation) {
    const auto onComplete = whileAlive(currentStep_.get(), [this] { onCompleteAnimation(); });
    if (animation.onStartAction) animation.onStartAction();
    ParametersCollection parameters{{"shiftX", animation.shift.x}, {"shiftY", animation.shift.y}};
    if (animation.time) parameters.set("time", *animation.time);
    animation.targetView->setActive(true);
    GameContext::animationFactory->getAnimation(animation.type, parameters)
        ->start(animation.targetView, onComplete);
}

void HelpWindowPartBase::onCompleteAnimation() {
    // With 2 animations and 3 repeats, the 2nd, 4th and 6th end each finish a round, and the 6th
    // brings repeatsLeft_ to 0 and moves on.
    if (--animationsLeft_ > 0) return;
    if (--repeatsLeft_ > 0)
        startRound();
    else
        startNextAnimation();
}

void HelpWindowPartBase::reset() {
    // First, for an animation that is stopped reports its end.
    if (std::exchange(currentStep_, nullptr) != nullptr)
        for (const HelpWindowAnimationData& animation : steps_[nextStep_ - 1].animations)
            JXTween::killAllOf(animation.targetView);
    nextStep_ = 0;
    resetView();
}

}  // namespace wrenholt
