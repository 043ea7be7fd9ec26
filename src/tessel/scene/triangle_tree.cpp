/*
 * Finds the nearest hit of a ray by walking a tree of boxes that lies flat in nodes_. The first
 * call to nearest() copies the triangles out of the mesh and builds the tree by halving them again
 * and again. A parent comes right before its parts, so the walk needs no stack: it steps to the
 * next node or jumps past a whole subtree.
 */
#include "tessel/scene/triangle_tree.h"

namespace tessel {

std::optional<float> TriangleTree::nearest(const Ray& ray) {
    if (nodes_.empty()) sort();
    std::optional<float> nearest;
    for (uint32_t i = 0; i < nodes_.size();) {
        const Node& node = nodes_[i];
        const std::optional<float> reached = hit(ray, node.box);
        // A box that starts farther away than the best hit can't hold a nearer one, so its whole
        // subtree is skipped.
        if (!reached || (nearest && *reached > *nearest)) {
            i = node.next;
            continue;
        }
        for (uint32_t t = node.firstTriangle; t < node.firstTriangle + node.triangleCount; t++) {
            const std::optional<float> distance = hit(ray, triangles_[t].a, triangles_[t].b, triangles_[t].c);
            if (distance && (!nearest || *distance < *nearest)) nearest = distance;
        }
        i++;
    }
    return nearest;
}

void TriangleTree::sort() {
    const std::vector<Vertex>& vertices = mesh_->vertices();
    const std::vector<uint32_t>& corners = mesh_->triangles();
    triangles_.reserve(corners.size() / 3);
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        triangles_.push_back({vertices[corners[i]].position, vertices[corners[i + 1]].position,
                              vertices[corners[i + 2]].position});
    addNode(0, triangles_.size());
}

// Ten triangles split into 0-5 and 5-10, then into 0-2, 2-5, 5-7 and 7-10, the ends not included.
// That makes seven nodes; the first half is node 1, and its `next` is 4.
void TriangleTree::addNode(size_t first, size_t end) {
    constexpr size_t fewest = 4;
    const size_t place = nodes_.size();
    Node& node = nodes_.emplace_back();
    Box middles;
    for (size_t i = first; i < end; i++) {
        const Triangle& triangle = triangles_[i];
        for (const Vec3& corner : {triangle.a, triangle.b, triangle.c})
            node.box.add(corner);
        middles.add(triangle.middle());
    }
    if (end - first <= fewest) {
        node.firstTriangle = first;
        node.triangleCount = end - first;
    } else {
        const Vec3 size = middles.size();
        const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
        const size_t half = (first + end) / 2;
        std::nth_element(triangles_.begin() + first, triangles_.begin() + half, triangles_.begin() + end,
                         [axis](const Triangle& one, const Triangle& other) {
                             return one.middle()[axis] < other.middle()[axis];
                         });
        addNode(first, half);
        addNode(half, end);
    }
    // By index, because the calls above may have moved the nodes and left `node` dangling.
    nodes_[place].next = nodes_.size();
}

}  // namespace tessel
