// The game's own animations, and its own way to show and hide windows. The loader makes it the
// GameContext::animationFactory.
#pragma once

#include "core/startup/singleton.h"
#include "display/tweens/animation_factory.h"

namespace wrenholt {

class WrenholtAnimationFactory : public AnimationFactory, public Singleton<WrenholtAnimationFactory> {
public:
    static constexpr int TYPE_BUBBLE_ICON_SHOW = 800;  // "orientation"
    // These take "time", if they shall last longer or shorter.
    static constexpr int TYPE_BUBBLE_APPEAR_ANIMATION = 1200;
    static constexpr int TYPE_BUBBLE_DISAPPEAR_ANIMATION = 1300;
    static constexpr int TYPE_MINI_GAME_BUBBLES = 1900;          // "isComboPart", if it is one
    static constexpr int TAB_JUMP_ANIMATION = 2400;              // "delay"
    static constexpr int TYPE_WINDOW_TOP_DOWN_ANIMATION = 2500;  // "loadedView", "shadow"
    static constexpr int TYPE_WINDOW_ICON_SHOW_EFFECT = 2600;    // "delay"

    std::shared_ptr<IAnimation> getAnimation(int type, const ParametersCollection& parameters = {}) override;
};

}  // namespace wrenholt
