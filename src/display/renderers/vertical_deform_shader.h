// Squashes or stretches an object from its foot up, and lets it spring back in half the time.
#pragma once

#include "display/renderers/engine_renderer.h"

namespace wrenholt {

class VerticalDeformShader final : public EngineRenderer {
public:
    using EngineRenderer::EngineRenderer;

    // The strength is the share of its height that it gets to.
    void startAnimation(const ShaderAnimation& bounce) override;
};

}  // namespace wrenholt
