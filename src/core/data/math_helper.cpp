/*
 * Rounding, comparing and blending of numbers and angles in degrees. The angle functions first
 * find the shortest turn and then use the plain ones, which rest on Repeat() and Lerp().
 */
#include "core/data/math_helper.h"

#include <limits>

#include "tessel/data/numbers.h"

namespace wrenholt {

// Casting a double outside the range of int is undefined, so the value is clamped first; a double
// holds both limits exactly. NaN gives 0.
static int toInt(double value) {
    constexpr double least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, least, most));
}

bool isRoundEqual(float one, float other) {
    return std::abs(std::abs(one) - std::abs(other)) < 0.00001;
}

bool isRoundEqual(const tessel::Vec3& one, const tessel::Vec3& other) {
    return isRoundEqual(one.x, other.x) && isRoundEqual(one.y, other.y) && isRoundEqual(one.z, other.z);
}

int MathHelper::RoundToInt(float value) {
    // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    return toInt(tessel::roundHalfToEven(value));
}
int MathHelper::CeilToInt(float value) {
    return toInt(std::ceil(value));
}
int MathHelper::FloorToInt(float value) {
    return toInt(std::floor(value));
}

bool MathHelper::AlmostEqual(float a, float b) {
    // The tolerance grows with the larger value, about 0.001 at 1000; near zero the tiny fixed
    // minimum below takes over.
    const float allowed = 0.000001f * std::max(std::abs(a), std::abs(b));
    return std::abs(b - a) < std::max(allowed, 8 * std::numeric_limits<float>::min());
}

float MathHelper::Lerp(float a, float b, float t) {
    return (b - a) * std::clamp(t, 0.0f, 1.0f) + a;
}

float MathHelper::InverseLerp(float a, float b, float value) {
    // An empty range would otherwise divide by zero.
    if (a == b) return 0;
    return std::clamp((value - a) / (b - a), 0.0f, 1.0f);
}

float MathHelper::SmoothStep(float from, float to, float t) {
    const float way = std::clamp(t, 0.0f, 1.0f);
    // Flat at both ends: a quarter of the way gives 0.0625 * 2.5, about 0.16.
    return Lerp(from, to, way * way * (3 - 2 * way));
}

float MathHelper::MoveTowards(float current, float target, float maxDelta) {
    const float distance = target - current;
    return std::abs(distance) <= maxDelta ? target : current + Sign(distance) * maxDelta;
}

float MathHelper::Repeat(float t, float length) {
    // Rounding down rather than towards zero brings negative values into the range too: -30 with
    // length 360 gives 330.
    return t - std::floor(t / length) * length;
}

float MathHelper::PingPong(float t, float length) {
    // Rises to length and falls again: 7 with length 5 gives 5 - |7 - 5| = 3.
    return length - std::abs(Repeat(t, 2 * length) - length);
}

float MathHelper::DeltaAngle(float current, float target) {
    const float turn = Repeat(target - current, 360);
    // The result lies above -180 and up to 180: from 350 to 10 it is 20, from 10 to 350 it is -20.
    return turn > 180 ? turn - 360 : turn;
}

float MathHelper::LerpAngle(float a, float b, float t) {
    // The result isn't wrapped: halfway from 350 to 10 is 360, not 0.
    return Lerp(a, a + DeltaAngle(a, b), t);
}

float MathHelper::MoveTowardsAngle(float current, float target, float maxDelta) {
    return MoveTowards(current, current + DeltaAngle(current, target), maxDelta);
}

float MathHelper::Gamma(float value, float absmax, float gamma) {
    const float size = std::abs(value);
    // The power is taken of the size alone and the sign put back, as a negative base with a
    // fractional exponent gives NaN. Sizes above absmax pass unchanged.
    return size > absmax ? value : std::copysign(absmax * std::pow(size / absmax, gamma), value);
}

}  // namespace wrenholt
