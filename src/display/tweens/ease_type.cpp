/*
 * Calculates where a value is on its way from start to end. A curve takes the share of the time,
 * from 0 to 1, and gives the share of the way; ease() finds it in a table by the number of the
 * EaseType and stretches it over start and end. Eases that need `mult`, or go by angles, are
 * worked out in its switch instead.
 */
#include "display/tweens/ease_type.h"

#include <cmath>
#include <numbers>

namespace wrenholt {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// ---- Curves from 0 to 1 that gather speed ----

float linear(float share) {
    return share;
}
template <int exponent>
float power(float share) {
    return std::pow(share, static_cast<float>(exponent));
}
float sine(float share) {
    return 1 - std::cos(share * pi / 2);
}
float expo(float share) {
    return std::exp2(10 * (share - 1));
}
float circ(float share) {
    return 1 - std::sqrt(1 - share * share);
}
float elastic(float share) {
    constexpr float period = 0.3f;
    // The quarter period puts the sine at -1 when share is 1, so that the curve arrives at exactly
    // 1.
    return -expo(share) * std::sin((share - 1 - period / 4) * 2 * pi / period);
}
// Takes a run-up first: a longer one where there is half the time.
float runUp(float share, float length) {
    // Stays below 0 until share reaches length / (length + 1). With 1.70158 that is at about 0.63,
    // and the lowest point is about -0.1.
    return share * share * ((length + 1) * share - length);
}
float back(float share) {
    return runUp(share, 1.70158f);
}
float halfBack(float share) {
    return runUp(share, 1.70158f * 1.525f);
}

// ---- The same the other way round, and one after the other ----

using Curve = float (*)(float);

template <Curve curve>
float out(float share) {
    return 1 - curve(1 - share);
}
template <Curve curve>
float inOut(float share) {
    return share < 0.5f ? curve(2 * share) / 2 : 1 - curve(2 - 2 * share) / 2;
}

// A ball that falls and comes to rest after three jumps.
float fall(float share) {
    // The arcs meet at height 1. The second has 0.75 in its middle, and half a landing away from
    // there 7.5625 * 0.1818 * 0.1818 adds the missing 0.25.
    constexpr float steepness = 7.5625f, landing = 1 / 2.75f;
    const auto jump = [share](float middle, float height) {
        const float away = share - middle * landing;
        return steepness * away * away + height;
    };
    if (share < landing) return jump(0, 0);
    if (share < 2 * landing) return jump(1.5f, 0.75f);
    if (share < 2.5f * landing) return jump(2.25f, 0.9375f);
    return jump(2.625f, 0.984375f);
}
// fall() is already the curve for easeOutBounce, so turning it round with out() gives the one for
// easeInBounce.
constexpr Curve bounce = out<fall>;

float spring(float share) {
    return 1 - std::pow(1 - share, 2.2f) * std::cos(share * share * 3 * pi);
}

// ---- Those that know no end ----

float tremble(float share) {
    return -2.5f * std::sin(50 * share);
}
float swing(float share) {
    return std::exp2(-10 * share) * std::sin(share * 2 * pi / 0.3f);
}

// In the order of EaseType.
constexpr Curve curves[] = {
    linear,
    nullptr,
    out<back>,
    inOut<halfBack>,
    back,
    out<power<2>>,
    power<2>,
    inOut<power<2>>,
    sine,
    expo,
    out<expo>,
    power<4>,
    out<power<4>>,
    fall,
    bounce,
    inOut<sine>,
    nullptr,
    power<3>,
    out<power<3>>,
    inOut<power<3>>,
    inOut<power<4>>,
    power<5>,
    out<power<5>>,
    inOut<power<5>>,
    out<sine>,
    inOut<expo>,
    circ,
    out<circ>,
    inOut<circ>,
    inOut<bounce>,
    elastic,
    out<elastic>,
    inOut<elastic>,
    spring,
};

}  // namespace

float ease(float start, float end, float share, EaseType type, float mult) {
    // tremble() doesn't come to rest by itself, and circ() and spring() have no real value beyond
    // 1, so the end is returned directly.
    if (share >= 1) return end;
    switch (type) {
        case EaseType::yoyo:
            return (start + end) / 2 + mult * tremble(share);
        case EaseType::pingPong:
            return start + (end - start) * (1 - std::cos(2 * pi * mult * share)) / 2;
        case EaseType::punch:
            return start + mult * swing(share);
        case EaseType::clerp:
            // From 350 to 10 the remainder of -340 is 20, so half way gives 360 and not 180.
            return start + std::remainder(end - start, 360.0f) * share;
        default:
            const auto number = static_cast<size_t>(type);
            // A number beyond the table, which a negative one becomes too, stays at the start.
            return number < std::size(curves) ? start + (end - start) * curves[number](share) : start;
    }
}

}  // namespace wrenholt
