/*
 * Makes flat shadow and dirt planes for the estate. Both kinds pass through make, which puts a
 * mesh and a material on a new object and hands it back wrapped and switched off. Materials are
 * made at the first request and meshes once for each size, and later planes share them.
 */
#include "display/models/ground_planes.h"

#include "display/world/world_3d_layers.h"
#include "tessel/assets/resources.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Blending and depth test, by the numbers that shaders know them by.
constexpr float one = 1, sourceAlpha = 5, oneMinusSourceAlpha = 10, less = 2;

std::shared_ptr<Texture> findTexture(const char* name, Wrap wrap) {
    auto texture =
        Resources::instance().find<Texture>(std::string("tilvane/gfx/3d_models/textures_embed/") + name);
    if (texture) texture->setWrap(wrap);
    return texture;
}

// The ground behind keeps 1 minus alpha of its colour. At an alpha of 0.25, a shadow adds a
// quarter of its own colour to three quarters of the ground, while dirt, with a source mode of
// one, adds its colour unscaled.
std::shared_ptr<Material> makeMaterial(const char* shader, std::shared_ptr<Texture> texture,
                                       float sourceMode) {
    const CommonProperties& common = CommonProperties::get();
    auto material = std::make_shared<Material>(Shaders::instance().find(shader));
    material->set(common.mainTexture, std::move(texture));
    material->set(common.sourceMode, sourceMode);
    material->set(common.targetMode, oneMinusSourceAlpha);
    material->set(common.depthTest, less);
    return material;
}

}  // namespace

Ref<WorldJXObject> GroundPlanes::makeShadow(float width, float height) {
    // One material serves all shadows of this object, so a change to it shows on each of them.
    if (!shadow_)
        shadow_ = makeMaterial("Nimbrel Works/Unlit/AlphaShader",
                               findTexture("base_object_shadow", Wrap::clamp), sourceAlpha);
    return make("base_shadow", width, height, shadow_, World3DLayers::SHADOW);
}

Ref<WorldJXObject> GroundPlanes::makeTerrain(float width, float height) {
    if (!terrain_) {
        // Repeating lets the dirt tile where texture coordinates go beyond 1, while the clamped
        // mask holds its edge there instead of starting over.
        terrain_ = makeMaterial("Nimbrel Works/Unlit/Dirt", findTexture("dirt", Wrap::repeat), one);
        terrain_->set("_Mask", findTexture("dirt_mask", Wrap::clamp));
    }
    return make("base_terrain", width, height, terrain_, World3DLayers::DIRT);
}

Ref<WorldJXObject> GroundPlanes::make(const char* name, float width, float height,
                                      const std::shared_ptr<Material>& material, int layer) {
    // A reference to the slot, so that filling it stores the mesh for later calls. Sizes have to
    // match exactly to share one, and 2 by 3 is another plane than 3 by 2.
    std::shared_ptr<const Mesh>& plane = planes_[{width, height}];
    if (!plane) plane = planeMesh(width, height);
    Object& object = Object::make(name);
    object.add<MeshRenderer>(plane, MaterialList{material});
    Ref<WorldJXObject> view = IJXObject::wrap<Tessel3DJXObject>(object);
    view->setLayer(layer);
    // Whoever asked for the plane has to switch it on, once it is placed.
    view->setActive(false);
    return view;
}

}  // namespace wrenholt
