#include "display/objects/tessel_game_object_provider.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/objects/drawing_planes.h"
#include "display/objects/tessel_2d_jx_object.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "tessel/base/jobs.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

using namespace tessel;

Ref<IJXObject> TesselGameObjectProvider::createUIEmpty(std::string name) {
    return IJXObject::make<TesselUIJXObject>(std::move(name));
}

namespace {

Align persianAlign(std::string_view name, const TextFormat& format) {
    constexpr std::string_view numbers[] = {"count_text", "reqQuantityText", "TextTime",
                                            "TextStorageQuantity"};
    if (LocalizationManager::getSpecificArabWord(name)) return Align::MiddleRight;
    if (std::ranges::count(numbers, name) > 0) return Align::MiddleLeft;
    if (name == "level_text" && format.lineSpacing == 1.1f) return Align::MiddleRight;
    if (format.align == Align::TopLeft) return Align::TopRight;
    return format.align == Align::UpperLeft ? Align::UpperRight : format.align;
}

}  // namespace

Ref<TesselTextFieldJXObject> TesselGameObjectProvider::createUITextField(std::string name,
                                                                         TextFormat textFormat) {
    if (GameContext::text && GameContext::text->isPersianLanguage())
        textFormat.align = persianAlign(name, textFormat);
    return IJXObject::make<TesselTextFieldJXObject>(std::move(name), std::move(textFormat));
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

namespace {

// The rings of a ball, whose halves are pulled apart.
std::shared_ptr<Mesh> capsuleMesh() {
    constexpr uint32_t sides = 16, ringsOfHalf = 5, row = sides + 1;
    MeshData capsule{.name = "capsule"};
    for (uint32_t ring = 0; ring < 2 * ringsOfHalf; ring++) {
        const bool isUpper = ring >= ringsOfHalf;
        const float rise = glm::radians(90.0f) * (static_cast<float>(ring - isUpper) / (ringsOfHalf - 1) - 1);
        const float y = (std::sin(rise) + (isUpper ? 1.0f : -1.0f)) / 2, radius = std::cos(rise) / 2;
        for (uint32_t side = 0; side <= sides; side++) {
            const float share = static_cast<float>(side) / sides, turn = glm::radians(360.0f) * share;
            capsule.vertices.push_back(
                {{radius * std::cos(turn), y, radius * std::sin(turn)}, {share, (y + 1) / 2}});
            if (ring == 0 || side == 0) continue;
            const uint32_t last = ring * row + side;
            for (const uint32_t back : {row + 1, 1u, row, row, 1u, 0u})
                capsule.triangles.push_back(last - back);
        }
    }
    return std::make_shared<Mesh>(std::move(capsule));
}

}  // namespace

Ref<IJXObject> TesselGameObjectProvider::create3DCapsule(std::string name) {
    const auto material =
        std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
    material->set(CommonProperties::get().depthWrite, 1.0f);
    const std::shared_ptr<Mesh> mesh = capsuleMesh();
    const Ref<IJXObject> capsule = create3DEmpty(std::move(name));
    Object& body = Object::make("body");
    body.add<MeshRenderer>(mesh, MaterialList{material});
    body.add<MeshCollider>(mesh);
    capsule->addChild(IJXObject::wrap<Tessel3DJXObject>(body));
    return capsule;
}

std::shared_ptr<ObjectBaseModel> TesselGameObjectProvider::create3DEmptyModel(const std::string& id,
                                                                              const Json& meta) {
    const auto view = create3DEmpty("EmptyModelRoot_" + id).as<WorldJXObject>();
    return std::make_shared<TesselObjectBaseModel3D>(view, id, meta);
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

// Each model brings materials of its own, but those of one page of pictures look the same.
uint64_t groupOf(const Material& material, const PiecesByMaterial& found) {
    if (found.contains(material.originId())) return material.originId();
    const Look& look = material.look();
    for (const auto& [origin, group] : found) {
        const Look& other = group.material->look();
        if (look.sharesCallWith(other) && look.tint == other.tint && look.tiling == other.tiling &&
            material.queue() == group.material->queue())
            return origin;
    }
    return material.originId();
}

void collect(const Ref<IJXObject>& view, PiecesByMaterial& found) {
    const auto solid = view.as<Tessel3DJXObject>();
    if (!solid) return;
    if (const auto mesh = solid->mesh()) {
        const MaterialList& materials = solid->sourceMaterials();
        for (size_t part = 0; part < std::min(materials.size(), mesh->parts().size()); part++) {
            if (!materials[part]) continue;
            MaterialPieces& group = found[groupOf(*materials[part], found)];
            group.material = materials[part];
            group.pieces.push_back({mesh, part, solid->object().transform().matrix()});
        }
    }
    for (const Ref<IJXObject>& child : solid->children())
        collect(child, found);
}

PiecesByMaterial piecesOf(const std::vector<Ref<IJXObject>>& objects) {
    PiecesByMaterial found;
    for (const Ref<IJXObject>& object : objects)
        collect(object, found);
    return found;
}

using Meshes = std::vector<std::shared_ptr<Mesh>>;

// One for each material. Any thread may do this.
Meshes mergePieces(const PiecesByMaterial& found, const std::string& meshName) {
    Meshes meshes;
    for (const auto& [origin, group] : found)
        meshes.push_back(merge(meshName + "_SubMesh", group.pieces));
    return meshes;
}

Ref<IJXObject> makeMerged(const PiecesByMaterial& found, const Meshes& meshes, const std::string& meshName) {
    const Ref<IJXObject> merged = IJXObject::make<Tessel3DJXObject>(meshName);
    auto group = found.begin();
    for (const std::shared_ptr<Mesh>& mesh : meshes) {
        Object& part = Object::make(mesh->name());
        part.add<MeshRenderer>(mesh, MaterialList{(group++)->second.material});
        merged->addChild(IJXObject::wrap<Tessel3DJXObject>(part));
    }
    return merged;
}

}  // namespace

Ref<IJXObject> TesselGameObjectProvider::merge3DObjects(const std::vector<Ref<IJXObject>>& objects,
                                                        const std::string& meshName) {
    const PiecesByMaterial found = piecesOf(objects);
    return makeMerged(found, mergePieces(found, meshName), meshName);
}

// The other thread only borrows the pieces, as their meshes must end on this one.
void TesselGameObjectProvider::merge3DObjectsLater(const std::vector<Ref<IJXObject>>& objects,
                                                   const std::string& meshName, const Trackable& owner,
                                                   std::function<void(const Ref<IJXObject>&)> onMerged) {
    const auto found = std::make_shared<const PiecesByMaterial>(piecesOf(objects));
    Jobs::instance().run(
        [pieces = found.get(), meshName] { return mergePieces(*pieces, meshName); },
        whileAlive(&owner, [=](const Meshes& meshes) { onMerged(makeMerged(*found, meshes, meshName)); }));
}

}  // namespace wrenholt
