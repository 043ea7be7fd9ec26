/*
 * Runs the bounce as two tweens: a strength of 0.8 over 0.4 seconds goes from 1 to 0.8, then back
 * within 0.2.
 */
#include "display/renderers/vertical_deform_shader.h"

#include "display/tweens/jx_tween.h"

namespace wrenholt {

void VerticalDeformShader::startAnimation(const ShaderAnimation& bounce) {
    if (bounce.rootTarget) measure(bounce.rootTarget->object());
    const auto deform = [this](float start, float end) {
        return [this, start, end](const JXTween& tween) {
            set("_DeformFactor", tween.getTweenValue(start, end, EaseType::easeOutQuad));
        };
    };
    // Otherwise an unfinished bounce would write the same factor as the new one.
    JXTween::killAllOf(this);
    JXTween::to(this, bounce.duration).onUpdate(deform(1, bounce.strength));
    JXTween::to(this, bounce.duration / 2)
        .delay(bounce.duration)
        .onUpdate(deform(bounce.strength, 1))
        .onComplete(bounce.onComplete);
}

}  // namespace wrenholt
