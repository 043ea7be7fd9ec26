// Colours with alpha, each channel from 0 to 1.
#pragma once

#include <cstdint>

#include "tessel/math/vector.h"

namespace tessel {

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
};

// From 0xRRGGBB; higher bits do not count.
constexpr Color colorFrom(uint32_t rgb, float alpha = 1) {
    return {((rgb >> 16) & 0xFF) / 255.0f, ((rgb >> 8) & 0xFF) / 255.0f, (rgb & 0xFF) / 255.0f, alpha};
}

inline Color operator*(const Color& one, const Color& other) {
    return {one.r * other.r, one.g * other.g, one.b * other.b, one.a * other.a};
}

inline Vec4 toVec4(const Color& color) {
    return {color.r, color.g, color.b, color.a};
}

// Four bytes in the order red, green, blue, alpha, as vertices and pixels hold them. Clamped.
uint32_t packed(const Color& color);

}  // namespace tessel
