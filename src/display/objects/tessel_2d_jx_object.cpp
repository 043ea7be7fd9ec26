/*
 * Dresses flat models in see-through copies of their materials.
 */
#include "display/objects/tessel_2d_jx_object.h"

namespace wrenholt {

using namespace tessel;

MaterialList Tessel2DJXObject::dressed(const MaterialList& loaded) const {
    constexpr float sourceAlpha = 5, oneMinusSourceAlpha = 10, less = 2;
    const CommonProperties& common = CommonProperties::get();
    MaterialList flat;
    for (const auto& material : loaded) {
        if (!material) continue;
        // Changes are made to a copy, as other models may use the loaded material.
        const std::shared_ptr<Material> own = material->copy();
        own->setShader(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
        // With these two modes, a picture of alpha 0.25 gives a quarter of the colour and what
        // lies behind gives three quarters.
        own->set(common.sourceMode, sourceAlpha);
        own->set(common.targetMode, oneMinusSourceAlpha);
        own->set(common.depthTest, less);
        flat.push_back(own);
    }
    return flat;
}

}  // namespace wrenholt
