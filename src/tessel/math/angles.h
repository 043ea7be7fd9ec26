// Euler angles in degrees, turned about z, then x, then y. Yaw (y) turns +z towards +x, positive pitch (x)
// looks down, a positive roll (z) is counter-clockwise on the screen.
#pragma once

#include "tessel/math/vector.h"

namespace tessel {

Mat4 rotationFrom(const Vec3& angles);
Vec3 anglesFrom(const Mat4& rotation);  // of a matrix without scale

// Angles that turn +z to `direction`, with +y as far up as can be.
Vec3 anglesTowards(const Vec3& direction);

// The matrix of a place: scaled, then turned, then moved.
Mat4 placeMatrix(const Vec3& position, const Vec3& angles, const Vec3& scale);

}  // namespace tessel
