// Compares vectors that were computed: EXPECT_TRUE(near(camera.worldToScreen(point), {960, 540, 10})).
#pragma once

#include <gtest/gtest.h>

#include "tessel/math/vector.h"

namespace tessel {

// Measures the straight distance, not each coordinate: 0.00008 off in both x and y makes about
// 0.000113, which fails by default, as does any NaN.
inline testing::AssertionResult near(const Vec3& value, const Vec3& expected, float tolerance = 1e-4f) {
    if (glm::distance(value, expected) <= tolerance) return testing::AssertionSuccess();
    return testing::AssertionFailure() << fmt::format("({}, {}, {}) is not ({}, {}, {})", value.x, value.y,
                                                      value.z, expected.x, expected.y, expected.z);
}

}  // namespace tessel
