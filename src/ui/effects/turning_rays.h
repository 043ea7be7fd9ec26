// The rays behind what a player gets. They make a turn in five seconds, until their tweens are killed.
#pragma once

#include "core/startup/game_context.h"
#include "display/tweens/animation_factory.h"
#include "display/tweens/effect_animations.h"
#include "display/tweens/jx_tween.h"

namespace wrenholt {

inline void turnRays(const Ref<IJXObject>& rays, RotateDirection direction = RotateDirection::POSITIVE) {
    GameContext::animationFactory
        ->getAnimation(AnimationFactory::SUN_ROTATE_ANIMATION, {{"direction", direction}, {"speed", 5.0}})
        ->start(rays);
}

}  // namespace wrenholt
