// A page of a help window that plays a little film: texts fade in, a hand moves, one step after the other.
//
//     void initResources() override {
//         addAnimation({.targetView = getChild("Text"), .type = TYPE_FADE_APPEAR_ANIMATION});
//         addSimultaneousAnimations({{.targetView = hand_, .type = TYPE_MOVE_ANIMATION, .shift = {80, 0}},
//                                    {.targetView = axe_, .type = TYPE_RISE_ANIMATION, .delay = 0.5f}}, 3);
//     }
//     void resetView() override { ... }   // the first pose
//
// Its window calls reset() and startNextAnimation() whenever it shows the page, and reset() when it hides it.
// The film plays once.
#pragma once

#include <optional>

#include "ui/windows/window_part.h"

namespace wrenholt {

struct HelpWindowAnimationData {
    Ref<IJXObject> targetView;       // is shown when its animation starts
    int type = 0;                    // of the AnimationFactory
    std::optional<float> time = {};  // if it isn't the usual one
    Vec2 shift = Vec2(0);            // for one that moves
    float delay = 0;                 // from the start of its step
    std::function<void()> onStartAction = {};
};

class HelpWindowPartBase : public WindowPart {
public:
    using WindowPart::WindowPart;

    void startNextAnimation();
    // Back to the first pose and the first step.
    void reset();

protected:
    void addAnimation(HelpWindowAnimationData animation) {
        addSimultaneousAnimations({std::move(animation)});
    }
    // A step is over when the last of its animations is, and is played at least once.
    void addSimultaneousAnimations(std::vector<HelpWindowAnimationData> animations, int repeats = 1);
    virtual void resetView() {}

private:
    struct HelpWindowAnimationPool {
        std::vector<HelpWindowAnimationData> animations;
        int repeats;
    };

    void startRound();
    void startAnimation(const HelpWindowAnimationData& animation);
    void onCompleteAnimation();

    std::vector<HelpWindowAnimationPool> steps_;
    size_t nextStep_ = 0;
    std::unique_ptr<tessel::Trackable> currentStep_;  // its timers and callbacks end with it
    int repeatsLeft_ = 0;
    size_t animationsLeft_ = 0;
};

}  // namespace wrenholt
