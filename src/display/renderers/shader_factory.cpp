#include "display/renderers/shader_factory.h"

namespace wrenholt {

std::unique_ptr<EngineRenderer> ShaderFactory::wrap(tessel::Renderer& renderer) {
    const auto& materials = renderer.materials();
    if (materials.empty() || !materials[0]) return nullptr;
    return std::make_unique<EngineRenderer>(renderer,
                                            tessel::Shaders::instance().find(materials[0]->shader().name()));
}

std::unique_ptr<EngineRenderer> ShaderFactory::getByClassName(tessel::Renderer& renderer,
                                                              std::string_view className) {
    if (className != "AlphaShader") return nullptr;
    return std::make_unique<EngineRenderer>(
        renderer, tessel::Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
}

}  // namespace wrenholt
