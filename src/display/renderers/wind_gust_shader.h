// Lets an object sway in the wind, as long as it is shown. A gust makes it sway faster, and dies down.
#pragma once

#include "display/renderers/engine_renderer.h"

namespace wrenholt {

class WindGustShader final : public EngineRenderer {
public:
    WindGustShader(tessel::Renderer& renderer, std::shared_ptr<const tessel::Shader> shader);

    // The strength is how many times faster the gust begins. With a time shift neighbours don't sway alike.
    void startAnimation(const ShaderAnimation& gust) override;

private:
    static constexpr float period = 8;  // seconds, of the shader's movement

    float endOf(const ShaderAnimation& gust);
    void setAhead(float seconds);

    float ahead_ = 0;   // seconds of swaying more than the clock has counted
    float atRest_ = 0;  // the same without strong gusts
    bool swaysAlways_ = false;
};

}  // namespace wrenholt
