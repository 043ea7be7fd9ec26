/*
 * Chooses the driver class for a shader and sets up those for water. Both ways in end in make():
 * wrap() takes the shader name from the renderer's first material, getByClassName() looks it up in
 * the table. Shaders outside the table can still be wrapped; they get a plain EngineRenderer.
 */
#include "display/renderers/shader_factory.h"

#include "core/data/log.h"
#include "display/renderers/vertical_deform_shader.h"
#include "display/renderers/wind_gust_shader.h"

namespace wrenholt {
namespace {

struct Driver {
    std::string_view className;
    std::string_view shader;
};
// The class names are compared letter by letter, so their spelling must stay the same as where
// they are used, "PartilesAlphaBlendedShader" included. They needn't resemble the shader:
// "OceanWaterWavesFilter" leads to RiverWater, and "TextureTilingFilter" to Water.
constexpr Driver drivers[] = {
    {"AlphaShader", "Nimbrel Works/Unlit/AlphaShader"},
    {"CutOffShader", "Nimbrel Works/Unlit/CutOffShader"},
    {"WindGustShader", "Nimbrel Works/Unlit/WindGust"},
    {"TextureShader", "Nimbrel Works/Unlit/Texture"},
    {"DirtShader", "Nimbrel Works/Unlit/Dirt"},
    {"TextureTilingFilter", "Nimbrel Works/Unlit/Water"},
    {"TextureTilingSimpleFilter", "Nimbrel Works/Unlit/TextureTilingSimple"},
    {"TextureTilingAlphaMapFilter", "Nimbrel Works/Unlit/TextureTilingAlphaMap"},
    {"VerticalDeformAlphaShader", "Nimbrel Works/Unlit/VerticalDeformAlpha"},
    {"VerticalDeformCutoffShader", "Nimbrel Works/Unlit/VerticalDeformCutoff"},
    {"OceanWaterFilter", "Nimbrel Works/Unlit/OceanWater"},
    {"OceanWaterWavesFilter", "Nimbrel Works/Unlit/RiverWater"},
    {"ParticlesAdditiveShader", "Nimbrel Works/Unlit/ParticlesAdditive"},
    {"PartilesAlphaBlendedShader", "Nimbrel Works/Unlit/PartilesAlphaBlended"},
    {"ImageGreyShader", "Nimbrel Works/Unlit/ImageGreyFilter"},
    {"ImageBlackShader", "Nimbrel Works/Unlit/ImageBlackFilter"},
    {"ColorFilterShader", "Nimbrel Works/Unlit/ColorFilterShader"},
    {"OsteonSkeleton", "Osteon/Skeleton"},
};

constexpr float lessOrEqual = 4;

// The sea takes no tint.
class OceanWaterFilter final : public EngineRenderer {
public:
    using EngineRenderer::EngineRenderer;
    // setColor() ends here too, so a highlight writes its colour but leaves it switched off.
    void setColorActive(bool) override { EngineRenderer::setColorActive(false); }
};

// Water is as it is, whatever the material was that it takes the place of.
void makeWatery(EngineRenderer& driver) {
    const tessel::CommonProperties& common = tessel::CommonProperties::get();
    const std::string& shaderName = driver.shader().name();
    // The slash makes the whole last part of the name count, not just its ending.
    const bool isSea = shaderName.ends_with("/OceanWater"), isWaves = shaderName.ends_with("/RiverWater");
    if (isSea || isWaves) driver.set(common.depthTest, lessOrEqual);
    if (isWaves) driver.set(common.depthWrite, 0.0f);
    // Goes through readMeta() because that replaces the remembered alphas as well; a plain set()
    // would be lost at the next fade. The sea gets 0.7, the other one 0.8.
    if (isSea || shaderName.ends_with("/TextureTilingAlphaMap"))
        driver.readMeta(tessel::Json::object({{"alpha", isSea ? 0.7 : 0.8}}));
}

std::unique_ptr<EngineRenderer> make(tessel::Renderer& renderer, std::string_view shaderName) {
    auto shader = tessel::Shaders::instance().find(shaderName);
    if (shaderName == "Nimbrel Works/Unlit/WindGust")
        return std::make_unique<WindGustShader>(renderer, std::move(shader));
    // The prefix covers both the alpha and the cutoff variant. These and the wind driver return
    // before makeWatery(), which has nothing for them.
    if (shaderName.starts_with("Nimbrel Works/Unlit/VerticalDeform"))
        return std::make_unique<VerticalDeformShader>(renderer, std::move(shader));
    std::unique_ptr<EngineRenderer> driver =
        shaderName.ends_with("/OceanWater") ? std::make_unique<OceanWaterFilter>(renderer, std::move(shader))
                                            : std::make_unique<EngineRenderer>(renderer, std::move(shader));
    // Comes after construction, so that its settings win over what was copied from the old
    // materials.
    makeWatery(*driver);
    return driver;
}

}  // namespace

std::unique_ptr<EngineRenderer> ShaderFactory::wrap(tessel::Renderer& renderer) {
    const auto& materials = renderer.materials();
    // The first material speaks for all: the driver gives its shader to every other material of
    // the renderer.
    if (materials.empty() || !materials[0]) return nullptr;
    return make(renderer, materials[0]->shader().name());
}

std::unique_ptr<EngineRenderer> ShaderFactory::getByClassName(tessel::Renderer& renderer,
                                                              std::string_view className) {
    const auto* driver = std::ranges::find(drivers, className, &Driver::className);
    if (driver != std::end(drivers)) return make(renderer, driver->shader);
    Log::w(fmt::format("Dont know about: {}", className));
    return nullptr;
}

}  // namespace wrenholt
