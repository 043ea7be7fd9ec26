// The triangles of a mesh, sorted into boxes within boxes, so that a ray only looks at those near it.
// They are sorted when the first ray asks.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "tessel/gfx/mesh.h"

namespace tessel {

class TriangleTree {
public:
    explicit TriangleTree(std::shared_ptr<const Mesh> mesh) : mesh_(std::move(mesh)) {}

    const std::shared_ptr<const Mesh>& mesh() const { return mesh_; }
    // The distance to the first triangle that the ray meets.
    std::optional<float> nearest(const Ray& ray);

private:
    // The triangles of a node stand side by side. Its parts follow it; `next` is the first node after them.
    struct Node {
        Box box;
        uint32_t next = 0;
        uint32_t firstTriangle = 0;
        uint32_t triangleCount = 0;  // 0 for a node with parts
    };
    struct Triangle {
        Vec3 a, b, c;

        Vec3 middle() const { return (a + b + c) / 3.0f; }
    };

    void sort();
    void addNode(size_t first, size_t end);

    std::shared_ptr<const Mesh> mesh_;
    std::vector<Triangle> triangles_;
    std::vector<Node> nodes_;
};

}  // namespace tessel
