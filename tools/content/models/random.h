// Chance that comes out the same on every machine: a model made twice is the same model.
#pragma once

#include <cstdint>
#include <string_view>

#include "tessel/math/vector.h"

namespace wrenholt::models {

using tessel::Mat4;
using tessel::Vec2;
using tessel::Vec3;
using tessel::Vec4;

uint32_t mix(uint32_t value);
uint32_t seedFrom(std::string_view text);

class Random {
public:
    explicit Random(uint32_t seed) : state_(seed) {}

    uint32_t next() { return mix(state_ += 0x9E3779B9u); }
    float share() { return (next() >> 8) * 0x1p-24f; }  // 0 to 1
    float around() { return share() * 2 - 1; }          // -1 to 1
    Vec3 around3() {
        const float x = around(), y = around();
        return {x, y, around()};
    }

private:
    uint32_t state_;
};

// Smooth hills and valleys from -1 to 1, about one for each unit.
float noise(const Vec3& point);
// The same with finer ones on top.
float clouds(const Vec3& point);

// The plane or the space strewn with cells, about one for each unit: leaves, stones, clods.
struct Cell {
    float distance;  // to the middle of the nearest cell
    float edge;      // to the border with its neighbour, 0 on it
    uint32_t id;
};
Cell cellAt(const Vec3& point);

}  // namespace wrenholt::models
