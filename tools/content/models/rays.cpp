/*
 * Finds the nearest triangle along a ray without trying them all. The constructor copies the
 * triangles and sorts them into a tree of boxes, halving them until at most four are left;
 * distance() then walks the tree and skips each box that the ray misses or that lies beyond the
 * best hit so far. Nothing changes after construction, so the solid may go away.
 */
#include "models/rays.h"

#include <algorithm>
#include <cmath>

namespace wrenholt::models {

Rays::Rays(const Solid& solid) {
    for (const auto& [a, b, c] : solid.triangles) {
        const Vec3& corner = solid.corners[a].position;
        triangles_.push_back(
            {corner, solid.corners[b].position - corner, solid.corners[c].position - corner});
    }
    if (!triangles_.empty()) grow(0, triangles_.size());
}

void Rays::grow(uint32_t first, uint32_t count) {
    // An index and not a reference, since the calls below add branches and may move the whole
    // vector.
    const size_t self = branches_.size();
    Branch branch{Vec3(1e9f), Vec3(-1e9f)};
    Vec3 low(1e9f), high(-1e9f);
    for (uint32_t i = first; i < first + count; i++) {
        const Triangle& triangle = triangles_[i];
        for (const Vec3& point :
             {triangle.corner, triangle.corner + triangle.a, triangle.corner + triangle.b}) {
            branch.low = glm::min(branch.low, point);
            branch.high = glm::max(branch.high, point);
        }
        // The box covers whole triangles, but the halves are parted by their middles, so the axis
        // is where those are spread widest.
        low = glm::min(low, triangle.middle());
        high = glm::max(high, triangle.middle());
    }
    branches_.push_back(branch);
    if (count <= 4) {
        branches_[self].first = first;
        branches_[self].count = count;
        return;
    }
    const Vec3 size = high - low;
    const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    branches_[self].axis = axis;
    const auto begin = triangles_.begin() + first;
    // Only this range is put in a new order, so the ranges of finished branches stay right.
    // Parting by count and not by place ends even when all middles coincide.
    std::nth_element(begin, begin + count / 2, begin + count,
                     [axis](const Triangle& one, const Triangle& other) {
                         return one.middle()[axis] < other.middle()[axis];
                     });
    grow(first, count / 2);
    // The first half has just been added right behind this branch. This is never 0, which is how
    // distance() tells boxes of boxes from boxes of triangles.
    branches_[self].second = branches_.size();
    grow(first + count / 2, count - count / 2);
}

float Rays::distance(const Vec3& from, const Vec3& direction, float farthest) const {
    if (branches_.empty()) return farthest;
    // Without the tiny addition, a 0 in the direction would give infinity, and infinity times 0 is
    // not a number.
    const Vec3 inverse = 1.0f / (direction + Vec3(1e-9f));
    // Each level leaves at most one more branch waiting, and halving keeps the tree to about 30
    // levels, so 64 places are enough.
    uint32_t waiting[64];
    int count = 1;
    waiting[0] = 0;
    while (count > 0) {
        const uint32_t place = waiting[--count];
        const Branch& branch = branches_[place];
        const Vec3 one = (branch.low - from) * inverse, other = (branch.high - from) * inverse;
        const Vec3 in = glm::min(one, other), out = glm::max(one, other);
        const float enter = std::max({in.x, in.y, in.z, 0.0f});
        if (enter > std::min({out.x, out.y, out.z, farthest})) continue;
        if (branch.second) {
            // The nearer half first: what it holds often hides the other.
            const bool turned = direction[branch.axis] < 0;
            // The last one put down is taken up first, so the nearer half goes second.
            waiting[count++] = turned ? place + 1 : branch.second;
            waiting[count++] = turned ? branch.second : place + 1;
            continue;
        }
        for (uint32_t i = branch.first; i < branch.first + branch.count; i++) {
            const Triangle& triangle = triangles_[i];
            const Vec3 side = glm::cross(direction, triangle.b);
            const float turn = glm::dot(triangle.a, side);
            // The ray runs along the triangle, or the triangle has no area.
            if (std::abs(turn) < 1e-12f) continue;
            const Vec3 offset = from - triangle.corner;
            const float u = glm::dot(offset, side) / turn;
            if (u < 0 || u > 1) continue;
            const Vec3 across = glm::cross(offset, triangle.a);
            const float v = glm::dot(direction, across) / turn;
            if (v < 0 || u + v > 1) continue;
            const float distance = glm::dot(triangle.b, across) / turn;
            if (distance > 0 && distance < farthest) farthest = distance;
        }
    }
    return farthest;
}

}  // namespace wrenholt::models
