// Triangles with texture coordinates and colours, cut into sub-meshes that each take a material of their
// own. A mesh never changes once it is made, so it can be shared by any number of objects and made on any
// thread. There are no normals: every shader is unlit, and both sides of a triangle are drawn.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "tessel/base/handle.h"
#include "tessel/math/box.h"

namespace tessel {

struct Vertex {
    Vec3 position = Vec3(0);
    Vec2 uv = Vec2(0);
    uint32_t color = 0xFFFFFFFF;  // packed()
};

// The bones that move a vertex, and how much each. The weights add up to 1.
struct VertexBones {
    std::array<uint8_t, 4> bones = {};
    Vec4 weights = Vec4(0);
};

// A part of the triangles: `count` indices from `first` on.
struct SubMesh {
    uint32_t first = 0;
    uint32_t count = 0;
};

struct MeshData {
    std::string name;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    std::vector<SubMesh> parts;      // empty: one part with everything
    std::vector<VertexBones> bones;  // empty, or one for each vertex
};

// Some vertices, and triangles whose indices count from the first of them on.
struct Triangles {
    std::span<const Vertex> vertices;
    std::span<const uint32_t> triangles;
    uint32_t firstVertex = 0;  // the index that names vertices[0]
};

class Mesh : public Trackable {
public:
    explicit Mesh(MeshData data);  // throws ArgumentError when an index points nowhere
    ~Mesh() override;

    const std::string& name() const { return data_.name; }
    const std::vector<Vertex>& vertices() const { return data_.vertices; }
    const std::vector<uint32_t>& triangles() const { return data_.triangles; }
    const std::vector<SubMesh>& parts() const { return data_.parts; }
    const std::vector<VertexBones>& bones() const { return data_.bones; }
    const Box& box() const { return box_; }
    // For each bone the box around all that it moves, at rest.
    const std::vector<Box>& boneBoxes() const { return boneBoxes_; }
    // The triangles of a part with just the vertices that they need.
    Triangles part(size_t part) const;
    std::span<const VertexBones> bonesOf(size_t part) const;  // of the same vertices

private:
    friend class MeshBuffers;

    struct VertexRange {
        uint32_t first = 0;
        uint32_t end = 0;
    };

    MeshData data_;
    Box box_;
    std::vector<Box> boneBoxes_;
    std::vector<VertexRange> ranges_;                     // one for each part
    mutable std::shared_ptr<class MeshBuffers> buffers_;  // on the graphics card, made when first drawn
};

struct MeshPiece {
    std::shared_ptr<const Mesh> mesh;
    size_t part = 0;
    Mat4 matrix = Mat4(1);
};

// One mesh out of many pieces, each moved by its matrix. It has a single part.
std::shared_ptr<Mesh> merge(std::string name, const std::vector<MeshPiece>& pieces);

// A flat rectangle on the ground, in x and z around the origin, facing up.
std::shared_ptr<Mesh> planeMesh(float width, float length);
// A box around the origin; every side shows the whole picture.
std::shared_ptr<Mesh> boxMesh(const Vec3& size);

}  // namespace tessel
