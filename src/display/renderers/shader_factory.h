// Makes the drivers of the game's shaders.
#pragma once

#include "display/renderers/engine_renderer.h"

namespace wrenholt {

class ShaderFactory {
public:
    // For the shader that the renderer shows already. Null if it shows nothing.
    static std::unique_ptr<EngineRenderer> wrap(tessel::Renderer& renderer);
    // By the name that definitions and code have for it: "AlphaShader", "OceanWaterFilter". An unknown one is
    // logged and gives null.
    static std::unique_ptr<EngineRenderer> getByClassName(tessel::Renderer& renderer,
                                                          std::string_view className);
};

}  // namespace wrenholt
