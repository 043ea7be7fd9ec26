/*
 * Turns angles into matrices and back. The third column of a rotation is where +z goes, and
 * anglesFrom() reads pitch and yaw from it, as rotationFrom() has put them there.
 */
#include "tessel/math/angles.h"

#include <cmath>

namespace tessel {

Mat4 rotationFrom(const Vec3& angles) {
    const Vec3 turn = glm::radians(angles);
    const float cx = std::cos(turn.x), sx = std::sin(turn.x);
    const float cy = std::cos(turn.y), sy = std::sin(turn.y);
    const float cz = std::cos(turn.z), sz = std::sin(turn.z);
    return Mat4(Vec4(cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz, 0),
                Vec4(-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz, 0),
                Vec4(sy * cx, -sx, cy * cx, 0), Vec4(0, 0, 0, 1));
}

Vec3 anglesFrom(const Mat4& rotation) {
    // Rounding can leave this just outside of -1 to 1, where asin() gives NaN.
    const float sinPitch = glm::clamp(-rotation[2].y, -1.0f, 1.0f);
    Vec3 angles;
    angles.x = std::asin(sinPitch);
    if (std::abs(sinPitch) < 0.99999f) {
        angles.y = std::atan2(rotation[2].x, rotation[2].z);
        angles.z = std::atan2(rotation[0].y, rotation[1].y);
    } else {
        // Looking straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
        angles.y = std::atan2(-rotation[0].z, rotation[0].x);
        angles.z = 0;
    }
    return glm::degrees(angles);
}

Vec3 anglesTowards(const Vec3& direction) {
    const float flat = std::hypot(direction.x, direction.z);
    if (flat == 0 && direction.y == 0) return Vec3(0);
    // With zeros of either sign, atan2() could also give half a turn.
    const float yaw = flat == 0 ? 0 : std::atan2(direction.x, direction.z);
    return glm::degrees(Vec3(std::atan2(-direction.y, flat), yaw, 0));
}

Mat4 placeMatrix(const Vec3& position, const Vec3& angles, const Vec3& scale) {
    Mat4 matrix = angles == Vec3(0) ? Mat4(1) : rotationFrom(angles);
    // Scaling columns acts before the turn, along the axes of the thing itself.
    matrix[0] *= scale.x;
    matrix[1] *= scale.y;
    matrix[2] *= scale.z;
    matrix[3] = Vec4(position, 1);
    return matrix;
}

}  // namespace tessel
