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
    swaysAlways_ = swaysAlways_ || !gust.onComplete;
    set("_Force", swaysAlways_ ? 1.0f : 0.0f);
    atRest_ = std::fmod(atRest_ + gust.timeShift, period);
    setAhead(std::fmod(ahead_ + gust.timeShift, period));
    const float start = ahead_, end = endOf(gust);
    JXTween::killAllOf(this);
    JXTween::to(this, gust.duration)
        .onUpdate([=, this](const JXTween& tween) {
            const float share = tween.getTweenValue(0, 1);
            setAhead(tween.getTweenValue(start, end, EaseType::easeOutCubic));
            // What stands still before and after comes into motion and to rest without a jerk.
            if (!swaysAlways_) set("_Force", std::min(1.0f, 8 * share * (1 - share)));
        })
        .onComplete(gust.onComplete);
}

// A strong gust gains whole turns, so that the object sways with its neighbours again when it is over.
float WindGustShader::endOf(const ShaderAnimation& gust) {
    const float gained = (gust.strength - 1) * gust.duration / 3;
    if (gained < period) return atRest_ = ahead_ + gained;
    return atRest_ + std::round((ahead_ + gained - atRest_) / period) * period;
}

// Only what differs from the clock is kept, so an object that just sways costs nothing and is drawn together
// with all others that do.
void WindGustShader::setAhead(float seconds) {
    ahead_ = seconds;
    set("_CustomTime", std::fmod(ahead_, period));
}

}  // namespace wrenholt
