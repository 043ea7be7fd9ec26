/*
 * Turns a model's renderers into parts of a picture. When added, it takes over their meshes,
 * materials and bones and removes them and the colliders. Each build then places the vertices of
 * all parts, one after the other, as seen from the element, and paint() cuts that one list up
 * again. So both must go through parts_ in the same order and count every part, shown or not.
 */
#include "tessel/ui/flat_model.h"

#include "tessel/scene/collider.h"

namespace tessel {
namespace {

// Decides both the order of the parts and whether paint() passes their material on.
bool hidesOthers(const Material& material) {
    return material.number(CommonProperties::get().depthWrite) != 0;
}

Vec3 moved(const Vec3& point, const VertexBones& by, const std::vector<Mat4>& pose) {
    Vec3 place(0);
    // A weighted mean of where each bone puts the point: weights 0.75 and 0.25 with places x = 0
    // and x = 4 give 1.
    for (int i = 0; i < 4; i++)
        if (by.weights[i] != 0) place += transformPoint(pose[by.bones[i]], point) * by.weights[i];
    return place;
}

}  // namespace

// ---- The model ----

void FlatModel::added() {
    Graphic::added();
    for (Renderer* renderer : object().getAllBelow<Renderer>())
        take(*renderer);
    // What writes no depth is painted over the rest; within both groups the order found is kept.
    std::ranges::stable_partition(parts_, [](const Part& part) { return hidesOthers(*part.material); });
    for (Collider* collider : object().getAllBelow<Collider>())
        collider->object().remove(*collider);
}

void FlatModel::take(Renderer& renderer) {
    Part part{.object = renderer.object()};
    if (const auto* plain = dynamic_cast<MeshRenderer*>(&renderer)) part.mesh = plain->mesh();
    if (const auto* skinned = dynamic_cast<SkinnedRenderer*>(&renderer)) {
        part.mesh = skinned->mesh();
        part.bones = skinned->bones();
        part.rest = skinned->rest();
    }
    const MaterialList& materials = renderer.materials();
    // Each push stores a copy, so one part serves for all materials. An empty slot is left out: of
    // three materials with the second null, places 0 and 2 remain. Without a mesh there are no
    // parts.
    for (part.place = 0; part.mesh && part.place < materials.size(); part.place++)
        if ((part.material = materials[part.place])) parts_.push_back(part);
    renderer.object().remove(renderer);
}

void FlatModel::copied(const Copies& copies) {
    // The handles came over from the original and still name its objects and bones.
    for (Part& part : parts_) {
        part.object = copies.of(part.object.get());
        for (Handle<Object>& bone : part.bones)
            bone = copies.of(bone.get());
    }
}

// ---- Its triangles ----

// Within the element, as that may be scaled to nothing in the window. From here on the part's next move is
// noticed.
Mat4 FlatModel::placeOf(const Object& part) const {
    Mat4 place(1);
    for (const Object* above = &part; above && above != &object(); above = above->parent()) {
        // Parents multiply from the left: a part at x = 2 below one at x = 10 with scale 3 lands
        // at 10 + 3 x 2 = 16. The model's own object is left out.
        place = above->transform().matrixInParent() * place;
        above->transform().contentSeen();
    }
    return place;
}

std::vector<Mat4> FlatModel::poseOf(const Part& part) const {
    // A part whose object is gone gets a zero matrix but keeps its vertices, so the counting in
    // paint() still fits. A lost bone falls back to the part's own place.
    const Mat4 place = part.object ? placeOf(*part.object) : Mat4(0);
    std::vector<Mat4> pose;
    for (size_t i = 0; i < part.bones.size(); i++)
        pose.push_back(part.bones[i] ? placeOf(*part.bones[i]) * part.rest[i] : place);
    if (pose.empty()) pose.push_back(place);
    return pose;
}

// Only the vertices: the triangles stay those of the parts.
void FlatModel::build(FlatMesh& mesh) const {
    for (const Part& part : parts_) {
        const std::vector<Mat4> pose = poseOf(part);
        const std::span<const Vertex> vertices = part.mesh->part(part.place).vertices;
        for (size_t i = 0; i < vertices.size(); i++) {
            Vertex vertex = vertices[i];
            vertex.position = part.bones.empty()
                                  ? transformPoint(pose[0], vertex.position)
                                  : moved(vertex.position, part.mesh->bonesOf(part.place)[i], pose);
            mesh.vertices.push_back(vertex);
        }
    }
}

// The element takes the mark away once it knows the room that all this takes, which comes before painting.
bool FlatModel::outdated() const {
    return object().transform().contentChanged();
}

void FlatModel::paint(Painter& painter, const Mat4& matrix, float alpha) const {
    const Vertex* next = mesh().vertices.data();
    painter.beginSolid();
    for (const Part& part : parts_) {
        const Triangles triangles = part.mesh->part(part.place);
        // Steps on before a hidden part is skipped, or the next one would get its vertices: after
        // parts of 100 and 40, the third starts at 140 in any case.
        const std::span vertices(std::exchange(next, next + triangles.vertices.size()),
                                 triangles.vertices.size());
        if (!part.object || !part.object->activeInTree()) continue;
        const Texture* picture = part.material->texture(CommonProperties::get().mainTexture).get();
        painter.add({vertices, triangles.triangles, picture,
                     hidesOthers(*part.material) ? nullptr : part.material.get(), triangles.firstVertex},
                    matrix, alpha);
    }
    painter.endSolid();
}

}  // namespace tessel
