#include "display/objects/tessel_game_object_provider.h"

#include "display/objects/drawing_planes.h"
#include "display/objects/tessel_2d_jx_object.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

using namespace tessel;

Ref<IJXObject> TesselGameObjectProvider::createUIEmpty(std::string name) {
    return IJXObject::make<TesselUIJXObject>(std::move(name));
}

Ref<IJXObject> TesselGameObjectProvider::create3DEmpty(std::string name) {
    return IJXObject::make<Tessel3DJXObject>(std::move(name));
}

Ref<IJXObject> TesselGameObjectProvider::create2DEmpty(std::string name) {
    return IJXObject::make<Tessel2DJXObject>(std::move(name));
}

Ref<IJXObject> TesselGameObjectProvider::create3DPlane(std::string name) {
    Ref<IJXObject> plane = create3DEmpty(std::move(name));
    plane->object().add<MeshCollider>(planeMesh(1, 1));
    return plane;
}

Ref<IJXObject> TesselGameObjectProvider::create2DPlane(std::string name) {
    Ref<IJXObject> plane = create2DEmpty(std::move(name));
    plane->object().add<BoxCollider>(boxAround({Vec2(-0.5f), Vec2(1)}));
    return plane;
}

Ref<IJXObject> TesselGameObjectProvider::createSelection(uint32_t color, int width, int height) {
    return makeSelection(color, width, height);
}

Ref<IJXObject> TesselGameObjectProvider::createPlacementGrid(uint32_t color, int width, int height) {
    return makePlacementGrid(color, width, height);
}

// ---- Merging ----

namespace {

struct MaterialPieces {
    std::shared_ptr<Material> material;
    std::vector<MeshPiece> pieces;
};
// By the material that all copies go back to, in the order in which they are met.
using PiecesByMaterial = OrderedMap<uint64_t, MaterialPieces>;

void collect(const Ref<IJXObject>& view, PiecesByMaterial& found) {
    const auto solid = view.as<Tessel3DJXObject>();
    if (!solid) return;
    if (const auto mesh = solid->mesh()) {
        const MaterialList& materials = solid->sourceMaterials();
        for (size_t part = 0; part < std::min(materials.size(), mesh->parts().size()); part++) {
            if (!materials[part]) continue;
            MaterialPieces& group = found[materials[part]->originId()];
            group.material = materials[part];
            group.pieces.push_back({mesh, part, solid->object().transform().matrix()});
        }
    }
    for (const Ref<IJXObject>& child : solid->children())
        collect(child, found);
}

}  // namespace

Ref<IJXObject> TesselGameObjectProvider::merge3DObjects(const std::vector<Ref<IJXObject>>& objects,
                                                        const std::string& meshName) {
    PiecesByMaterial found;
    for (const Ref<IJXObject>& object : objects)
        collect(object, found);

    Ref<IJXObject> merged = create3DEmpty(meshName);
    for (const auto& [origin, group] : found) {
        Object& part = Object::make(meshName + "_SubMesh");
        part.add<MeshRenderer>(merge(part.name(), group.pieces), MaterialList{group.material});
        merged->addChild(IJXObject::wrap<Tessel3DJXObject>(part));
    }
    return merged;
}

}  // namespace wrenholt
