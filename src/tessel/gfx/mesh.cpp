/*
 * Checks triangle data once, when a mesh is made, and works out its boxes and, for each part, the
 * range of vertices that its indices touch. part() and bonesOf() cut their spans by the same
 * range, so vertices and bones match place for place. merge(), planeMesh() and boxMesh() go
 * through the same constructor.
 */
#include "tessel/gfx/mesh.h"

#include "tessel/base/errors.h"

namespace tessel {
namespace {

void check(const MeshData& data) {
    const auto wrong = [&](std::string_view what) {
        return ArgumentError(fmt::format("The mesh '{}' has {}", data.name, what));
    };
    // Added as size_t: in 32 bits a part from 0xFFFFFFFF with a count of 1 would wrap to 0 and
    // pass.
    for (const SubMesh& part : data.parts)
        if (size_t{part.first} + part.count > data.triangles.size()) throw wrong("a part without triangles");
    for (const uint32_t index : data.triangles)
        if (index >= data.vertices.size()) throw wrong("a triangle without a vertex");
    if (!data.bones.empty() && data.bones.size() != data.vertices.size())
        throw wrong("vertices without bones");
}

std::vector<Box> boxesOfBones(const MeshData& data) {
    std::vector<Box> boxes;
    for (size_t i = 0; i < data.bones.size(); i++) {
        for (int k = 0; k < 4; k++) {
            // Unused places name bone 0 by default, whose box would otherwise grow around vertices
            // that it doesn't move.
            if (data.bones[i].weights[k] == 0) continue;
            const size_t bone = data.bones[i].bones[k];
            if (bone >= boxes.size()) boxes.resize(bone + 1);
            boxes[bone].add(data.vertices[i].position);
        }
    }
    return boxes;
}

}  // namespace

Mesh::Mesh(MeshData data) : data_(std::move(data)) {
    if (data_.parts.empty()) data_.parts.push_back({0, static_cast<uint32_t>(data_.triangles.size())});
    // Has to come before the boxes and ranges, which take counts and indices as they are.
    check(data_);
    for (const Vertex& vertex : data_.vertices)
        box_.add(vertex.position);
    boneBoxes_ = boxesOfBones(data_);

    for (const SubMesh& part : data_.parts) {
        const auto indices = std::span(data_.triangles).subspan(part.first, part.count);
        VertexRange& range = ranges_.emplace_back();
        // An empty part keeps the range 0 to 0, since minmax needs at least one element.
        if (indices.empty()) continue;
        const auto [first, last] = std::ranges::minmax(indices);
        // Indices 7, 5, 9 give 5 to 10, the end being exclusive.
        range = {first, last + 1};
    }
}

Mesh::~Mesh() = default;

// Indices stay as they are, and firstVertex says what to take off them. The spans point into the
// mesh and end with it.
Triangles Mesh::part(size_t part) const {
    if (part >= ranges_.size()) return {};
    const VertexRange range = ranges_[part];
    return {std::span(data_.vertices).subspan(range.first, range.end - range.first),
            std::span(data_.triangles).subspan(data_.parts[part].first, data_.parts[part].count),
            range.first};
}

// The part must exist here, and the mesh must have bones.
std::span<const VertexBones> Mesh::bonesOf(size_t part) const {
    const VertexRange range = ranges_[part];
    return std::span(data_.bones).subspan(range.first, range.end - range.first);
}

std::shared_ptr<Mesh> merge(std::string name, const std::vector<MeshPiece>& pieces) {
    MeshData merged{.name = std::move(name)};
    size_t vertices = 0, indices = 0;
    for (const MeshPiece& piece : pieces) {
        const Triangles part = piece.mesh->part(piece.part);
        vertices += part.vertices.size();
        indices += part.triangles.size();
    }
    merged.vertices.reserve(vertices);
    merged.triangles.reserve(indices);
    for (const MeshPiece& piece : pieces) {
        const Triangles part = piece.mesh->part(piece.part);
        // May wrap below zero, which the addition undoes: with 10 vertices merged and a
        // firstVertex of 25 the shift is -15 modulo 2^32, and index 27 becomes 12.
        const uint32_t shift = merged.vertices.size() - part.firstVertex;
        for (const uint32_t index : part.triangles)
            merged.triangles.push_back(index + shift);
        for (const Vertex& vertex : part.vertices)
            merged.vertices.push_back(
                {transformPoint(piece.matrix, vertex.position), vertex.uv, vertex.color});
    }
    return std::make_shared<Mesh>(std::move(merged));
}

std::shared_ptr<Mesh> planeMesh(float width, float length) {
    const float x = width / 2, z = length / 2;
    return std::make_shared<Mesh>(MeshData{
        .name = "plane",
        .vertices = {{{-x, 0, -z}, {0, 0}}, {{x, 0, -z}, {1, 0}}, {{x, 0, z}, {1, 1}}, {{-x, 0, z}, {0, 1}}},
        .triangles = {0, 2, 1, 0, 3, 2}});
}

std::shared_ptr<Mesh> boxMesh(const Vec3& size) {
    MeshData box{.name = "box"};
    for (int axis = 0; axis < 3; axis++) {
        for (const float side : {-0.5f, 0.5f}) {
            // Each side has four vertices of its own, because a corner of the box takes other
            // texture coordinates on each side it belongs to.
            const uint32_t first = box.vertices.size();
            for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
                Vec3 place;
                place[axis] = side;
                // Pictures stand upright on the four walls.
                place[axis == 0 ? 2 : 0] = corner.x - 0.5f;
                place[axis == 1 ? 2 : 1] = corner.y - 0.5f;
                box.vertices.push_back({place * size, corner});
            }
            for (const uint32_t corner : {0, 2, 1, 0, 3, 2})
                box.triangles.push_back(first + corner);
        }
    }
    return std::make_shared<Mesh>(std::move(box));
}

}  // namespace tessel
