// Makes the animations that windows, buttons, icons and rewards ask for by their numbers:
//
//     GameContext::animationFactory
//         ->getAnimation(AnimationFactory::TYPE_MOVE_ANIMATION, {{"shiftX", 40.0f}, {"shiftY", 0.0f}})
//         ->start(hand, [this] { showNextHint(); });
//
// A number without an animation, or a missing parameter, throws ArgumentError.
#pragma once

#include "core/data/parameters_collection.h"
#include "display/tweens/ianimation.h"

namespace wrenholt {

class AnimationFactory {
public:
    // "loadedView" and "shadow", which may be null. The chat has no shadow.
    static constexpr int TYPE_WINDOW_SHOW = 20;
    static constexpr int TYPE_WINDOW_HIDE = 21;
    static constexpr int TYPE_CHAT_WINDOW_SHOW = 22;
    static constexpr int TYPE_CHAT_WINDOW_HIDE = 23;
    static constexpr int TYPE_TIP_SHOW = 90;
    // These take "time", if they shall last longer or shorter.
    static constexpr int TYPE_FADE_APPEAR_ANIMATION = 100;
    static constexpr int TYPE_FADE_DISAPPEAR_ANIMATION = 110;
    static constexpr int TYPE_UNFOLD_APPEAR_ANIMATION = 140;
    static constexpr int TYPE_UNFOLD_DISAPPEAR_ANIMATION = 150;
    static constexpr int TYPE_RISE_ANIMATION = 160;
    static constexpr int TYPE_FALL_ANIMATION = 170;
    static constexpr int TYPE_MOVE_ANIMATION = 180;  // and "shiftX", "shiftY"
    // "time", "delay", "maxCountJumpAnimation", "maxCountFullAnimation"; all may be left out
    static constexpr int TYPE_JUMP_SCALE_JUMP_ANIMATION = 200;
    // "jumpAnimationTime", "yoyoAnimationTime", "yoyoAnimationForce"; all may be left out
    static constexpr int TYPE_OPEN_CHEST_ANIMATION = 210;
    // "startQuantity", "endQuantity", and "time" if it isn't usual
    static constexpr int TYPE_RECOUNT_QUANTITY_ANIMATION = 220;
    static constexpr int COUNTER_TEXT_ANIMATION = 230;  // "msg", "countStart", "countEnd"
    static constexpr int SUN_ROTATE_ANIMATION = 240;    // "direction", "speed": seconds for a turn

    virtual ~AnimationFactory() = default;

    virtual std::shared_ptr<IAnimation> getAnimation(int type, const ParametersCollection& parameters = {});
};

}  // namespace wrenholt
