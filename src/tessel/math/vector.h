// Vectors and matrices of the whole engine. World axes are left-handed: +x right, +y up, +z forward.
#pragma once

#include <glm/glm.hpp>

namespace tessel {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Mat4 = glm::mat4;

inline Vec3 transformPoint(const Mat4& matrix, const Vec3& point) {
    return Vec3(matrix * Vec4(point, 1));
}
inline Vec3 transformDirection(const Mat4& matrix, const Vec3& direction) {
    return Vec3(matrix * Vec4(direction, 0));
}

}  // namespace tessel
