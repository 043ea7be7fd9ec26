// Arithmetic with floats that the standard library, glm and tessel/data/numbers.h lack. Angles are in
// degrees.
#pragma once

#include "tessel/math/vector.h"

namespace wrenholt {

// Whether the two are equally far from 0, but for a hundred-thousandth: -2 equals 2.
bool isRoundEqual(float one, float other);
bool isRoundEqual(const tessel::Vec3& one, const tessel::Vec3& other);

class MathHelper {
public:
    // Halves go to the even neighbour. What no int can hold becomes the nearest one that it can.
    static int RoundToInt(float value);
    static int CeilToInt(float value);
    static int FloorToInt(float value);

    static float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }
    // Differs by no more than rounding would make it.
    static bool AlmostEqual(float a, float b);

    // Between `a` at 0 and `b` at 1, and never beyond.
    static float Lerp(float a, float b, float t);
    // How far the value is on the way from `a` to `b`: 0 to 1.
    static float InverseLerp(float a, float b, float value);
    // Like Lerp, but starts and ends gently.
    static float SmoothStep(float from, float to, float t);
    static float MoveTowards(float current, float target, float maxDelta);

    // What remains above a whole number of lengths: -1 of 360 gives 359.
    static float Repeat(float t, float length);
    // Goes from 0 up to the length, and back.
    static float PingPong(float t, float length);
    // The shortest turn, above -180 and up to 180.
    static float DeltaAngle(float current, float target);
    static float LerpAngle(float a, float b, float t);
    static float MoveTowardsAngle(float current, float target, float maxDelta);

    // Bends the way from 0 to `absmax`, on both sides. Values beyond stay.
    static float Gamma(float value, float absmax, float gamma);
};

}  // namespace wrenholt
