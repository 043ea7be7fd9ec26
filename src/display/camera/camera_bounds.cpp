/*
 * Turns a polygon into edges with inward normals once, then sums up for each view how far it
 * sticks out of them.
 */
#include "display/camera/camera_bounds.h"

namespace wrenholt {

CameraBounds::CameraBounds(const std::vector<Vec2>& corners) {
    if (corners.empty()) return;
    Vec2 least = corners[0], greatest = corners[0];
    for (const Vec2& corner : corners) {
        least = glm::min(least, corner);
        greatest = glm::max(greatest, corner);
    }
    const Vec2 center = (least + greatest) * 0.5f;
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec2 corner = corners[i], side = corners[(i + 1) % corners.size()] - corner;
        // A corner given twice has no direction, and normalizing it would give NaN.
        if (side == Vec2(0)) continue;
        Vec2 inward = glm::normalize(Vec2(-side.y, side.x));
        // Turned towards the middle of the box around the corners, so they may run either way
        // round.
        if (glm::dot(inward, center - corner) < 0) inward = -inward;
        edges_.push_back({inward, -glm::dot(inward, corner)});
    }
}

Vec2 CameraBounds::pushFor(const Vec2& left, const Vec2& right) const {
    Vec2 push(0);
    for (const Edge& edge : edges_) {
        const Vec2& end = edge.inward.x + edge.inward.y > 0 ? left : right;
        // An edge at x = 5 with inward (1, 0) has distance -5, so an end at x = 3 gives -2 and a
        // push of 2.
        push -= edge.inward * std::min(glm::dot(edge.inward, end) + edge.distance, 0.0f);
    }
    return push;
}

}  // namespace wrenholt
