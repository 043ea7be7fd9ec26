/*
 * Blends two colours over a text by where each vertex lies in the box around them all.
 */
#include "display/views/text_gradient.h"

namespace wrenholt {

using namespace tessel;

void TextGradient::change(FlatMesh& mesh) const {
    Box box;
    for (const Vertex& vertex : mesh.vertices)
        box.add(vertex.position);
    const bool across = type_ == TextGradientStyle::Horizontal;
    const int axis = across ? 0 : 1;
    // The least length avoids a division by zero.
    const float length = std::max(box.max[axis] - box.min[axis], 1e-3f);
    // The first colour is on the left, or at the top.
    const Vec4 from = toVec4(across ? start_ : end_), to = toVec4(across ? end_ : start_);
    for (Vertex& vertex : mesh.vertices) {
        // With an offset of 0.25, a vertex halfway gets a quarter of the blend.
        const float way = (vertex.position[axis] - box.min[axis]) / length - offset_;
        const Vec4 color = glm::mix(from, to, std::clamp(way, 0.0f, 1.0f));
        // The vertex's own opacity still counts.
        vertex.color = packed({color.r, color.g, color.b, color.a * (vertex.color >> 24) / 255});
    }
}

}  // namespace wrenholt
