/*
 * Turns the solid parts of many display objects into a single object with one mesh for each
 * material. A walk over the trees sorts the mesh parts into groups by material, each group is
 * merged into a mesh, and a new root gets one child for each mesh. The walk and the making of the
 * result deal with scene objects, while the merging between them needs only the groups, which is
 * why it can run on another thread. Groups and meshes are matched by position alone, so both have
 * to keep the order of the walk.
 */
#include "display/objects/tessel_3d_jx_object.h"
#include "display/objects/tessel_game_object_provider.h"
#include "tessel/base/jobs.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

using namespace tessel;

namespace {

struct MaterialPieces {
    std::shared_ptr<Material> material;
    std::vector<MeshPiece> pieces;
};
// By the material that all copies go back to, in the order in which they are met.
using PiecesByMaterial = OrderedMap<uint64_t, MaterialPieces>;

// Each model brings materials of its own, but those of one page of pictures look the same.
uint64_t groupOf(const Material& material, const PiecesByMaterial& found) {
    // The origin is looked up first, so copies of a material that opened a group skip the
    // comparison of looks. If origin 7 looks like the group of origin 3, the answer is 3, and no
    // group 7 is made.
    if (found.contains(material.originId())) return material.originId();
    const Look& look = material.look();
    for (const auto& [origin, group] : found) {
        const Look& other = group.material->look();
        // A merged mesh is drawn with one material, so whatever would show a difference has to
        // agree.
        if (look.sharesCallWith(other) && look.tint == other.tint && look.tiling == other.tiling &&
            material.queue() == group.material->queue())
            return origin;
    }
    return material.originId();
}

void collect(const Ref<IJXObject>& view, PiecesByMaterial& found) {
    // Null and objects of another kind end the walk here, with everything below them.
    const auto solid = view.as<Tessel3DJXObject>();
    if (!solid) return;
    if (const auto mesh = solid->mesh()) {
        const MaterialList& materials = solid->sourceMaterials();
        // The two counts may differ, and the surplus of either is left out: with two materials and
        // three parts, part 2 isn't merged.
        for (size_t part = 0; part < std::min(materials.size(), mesh->parts().size()); part++) {
            if (!materials[part]) continue;
            // The key is worked out before the entry is made, and the material is set right after,
            // so groupOf() never meets a group without one.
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
    // The iterator moves on once for each mesh, so the meshes must come from these same groups.
    // Without any, the root is returned with no children.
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
    // The trees are walked before this returns; the later steps go by the pieces and no longer by
    // the objects.
    const auto found = std::make_shared<const PiecesByMaterial>(piecesOf(objects));
    Jobs::instance().run(
        [pieces = found.get(), meshName] { return mergePieces(*pieces, meshName); },
        whileAlive(&owner, [=](const Meshes& meshes) { onMerged(makeMerged(*found, meshes, meshName)); }));
}

}  // namespace wrenholt
