// Makes the drivers of the game's shaders.
#pragma once

#include "display/renderers/engine_renderer.h"

namespace wrenholt {

class ShaderFactory {
public:
    // For the shader that the renderer shows already. Null if it shows nothing.
    static std::unique_ptr<EngineRenderer> wrap(tessel::Renderer& renderer);
    // By the driver's name, "AlphaShader". Null if there is none.
    // TODO(display/renderers): the other drivers; until then nothing sways and nothing bounces
    static std::unique_ptr<EngineRenderer> getByClassName(tessel::Renderer& renderer,
                                                          std::string_view className);
};

}  // namespace wrenholt
