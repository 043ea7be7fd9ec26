// Boxes along the axes, rays and flat rectangles.
#pragma once

#include <limits>
#include <optional>

#include "tessel/math/vector.h"

namespace tessel {

// A new box is empty and takes the shape of whatever is added first.
struct Box {
    Vec3 min = Vec3(std::numeric_limits<float>::infinity());
    Vec3 max = Vec3(-std::numeric_limits<float>::infinity());

    bool empty() const { return min.x > max.x; }
    Vec3 center() const { return (min + max) * 0.5f; }
    Vec3 size() const { return max - min; }
    void add(const Vec3& point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    void add(const Box& other) {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }
    bool operator==(const Box&) const = default;
};

// Whether they share a point, be it on an edge.
bool overlap(const Box& one, const Box& other);
// The box around a box that was transformed.
Box transformBox(const Mat4& matrix, const Box& box);

struct Ray {
    Vec3 origin = Vec3(0);
    Vec3 direction = Vec3(0, 0, 1);

    Vec3 at(float distance) const { return origin + direction * distance; }
};

// Distances along the ray, in lengths of its direction; 0 when it starts inside.
std::optional<float> hit(const Ray& ray, const Box& box);
// Both sides of a triangle count.
std::optional<float> hit(const Ray& ray, const Vec3& a, const Vec3& b, const Vec3& c);

// A rectangle by its lower left corner and size. A negative size reaches back from the corner.
struct Rect {
    Vec2 position = Vec2(0);
    Vec2 size = Vec2(0);

    Vec2 end() const { return position + size; }
    Vec2 center() const { return position + size * 0.5f; }
    bool contains(const Vec2& point) const;
    bool operator==(const Rect&) const = default;
};

// The flat box around a rectangle.
Box boxAround(const Rect& rect);

}  // namespace tessel
