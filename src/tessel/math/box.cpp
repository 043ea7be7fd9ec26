/*
 * Tests boxes, rays and triangles against each other with edges counted as inside, and builds
 * boxes around other shapes. Empty boxes, whose min is infinite, overlap no finite box, and the
 * functions that calculate with a box turn them away first.
 */
#include "tessel/math/box.h"

#include <algorithm>
#include <cmath>

namespace tessel {

bool overlap(const Box& one, const Box& other) {
    return glm::all(glm::lessThanEqual(one.min, other.max)) &&
           glm::all(glm::lessThanEqual(other.min, one.max));
}

Box transformBox(const Mat4& matrix, const Box& box) {
    // The centre of an empty box would be infinity minus infinity, which is NaN.
    if (box.empty()) return box;
    const Vec3 center = transformPoint(matrix, box.center());
    const Vec3 half = box.size() * 0.5f;
    // Half the size along each world axis: a cube of size 1, turned by 45 degrees about y, reaches
    // 0.707 along x and z.
    const Vec3 reach = glm::abs(Vec3(matrix[0])) * half.x + glm::abs(Vec3(matrix[1])) * half.y +
                       glm::abs(Vec3(matrix[2])) * half.z;
    return {center - reach, center + reach};
}

// Keeps the stretch of the ray that lies between both faces on each axis so far. From z = 0 with
// direction 2, a box from 4 to 6 is entered at 2 and left at 3.
std::optional<float> hit(const Ray& ray, const Box& box) {
    if (box.empty()) return std::nullopt;
    float first = 0;
    float last = std::numeric_limits<float>::infinity();
    for (int axis = 0; axis < 3; axis++) {
        const float start = ray.origin[axis], way = ray.direction[axis];
        // Dividing by 0 would give NaN for a start right on a face.
        if (way == 0) {
            if (start < box.min[axis] || start > box.max[axis]) return std::nullopt;
            continue;
        }
        const float one = (box.min[axis] - start) / way, other = (box.max[axis] - start) / way;
        first = std::max(first, std::min(one, other));
        last = std::min(last, std::max(one, other));
    }
    return first <= last ? std::optional(first) : std::nullopt;
}

std::optional<float> hit(const Ray& ray, const Vec3& a, const Vec3& b, const Vec3& c) {
    // In doubles and with a hair's breadth to spare: no ray may slip through between two triangles.
    using Exact = glm::dvec3;
    constexpr double spare = 1e-9;
    const Exact way = ray.direction, ab = Exact(b) - Exact(a), ac = Exact(c) - Exact(a);
    const Exact across = glm::cross(way, ac);
    // Zero if the ray runs parallel to the triangle or the triangle has no area.
    const double slant = glm::dot(ab, across);
    if (slant == 0) return std::nullopt;
    const Exact toStart = Exact(ray.origin) - Exact(a);
    // The point hit is a + u * ab + v * ac, so it is inside while u and v aren't negative and
    // their sum is at most 1.
    const double u = glm::dot(toStart, across) / slant;
    if (u < -spare || u > 1 + spare) return std::nullopt;
    const Exact other = glm::cross(toStart, ab);
    const double v = glm::dot(way, other) / slant;
    if (v < -spare || u + v > 1 + spare) return std::nullopt;
    const float distance = float(glm::dot(ac, other) / slant);
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}

bool Rect::contains(const Vec2& point) const {
    // Sorts the corners for negative sizes: position 5 with size -3 covers 2 to 5.
    const Vec2 low = glm::min(position, end()), high = glm::max(position, end());
    return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y;
}

Box boxAround(const Rect& rect) {
    Box box;
    box.add(Vec3(rect.position, 0));
    box.add(Vec3(rect.end(), 0));
    return box;
}

}  // namespace tessel
