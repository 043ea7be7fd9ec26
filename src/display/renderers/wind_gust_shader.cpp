#include "display/renderers/wind_gust_shader.h"

#include "display/tweens/jx_tween.h"
#include "tessel/base/clock.h"

namespace wrenholt {

WindGustShader::WindGustShader(tessel::Renderer& renderer, std::shared_ptr<const tessel::Shader> shader)
    : EngineRenderer(renderer, std::move(shader)) {
    measure(renderer.object());
}

void WindGustShader::startAnimation(const ShaderAnimation& gust) {
    if (gust.rootTarget) measure(gust.rootTarget->object());
    hurry(gust.timeShift);
    swaysAlways_ = swaysAlways_ || !gust.onComplete;
    set("_Force", swaysAlways_ ? 1.0f : 0.0f);
    JXTween::killAllOf(this);
    JXTween::to(this, gust.duration)
        .onUpdate([this, strength = gust.strength](const JXTween& tween) {
            const float share = tween.getTweenValue(0, 1);
            const float speed = tween.getTweenValue(strength, 1, EaseType::easeOutQuad);
            hurry((speed - 1) * tessel::Clock::instance().frameTime());
            // What stands still before and after comes into motion and to rest without a jerk.
            if (!swaysAlways_) set("_Force", std::min(1.0f, 8 * share * (1 - share)));
        })
        .onComplete(gust.onComplete);
}

// Only what differs from the clock is kept, so an object that just sways costs nothing and is drawn together
// with all others that do.
void WindGustShader::hurry(float seconds) {
    constexpr float period = 8;  // of the shader's movement
    ahead_ = std::fmod(ahead_ + seconds, period);
    set("_CustomTime", ahead_);
}

}  // namespace wrenholt
