/*
 * Draws a square texture from layers of noise. readHeights adds the layers up into one grid of
 * heights from 0 to 1, and drawPattern then turns each height into a blended colour, a normal or
 * an opacity. The picture repeats because lookups wrap round twice: chance takes cell numbers
 * modulo the grid, and Heights::at takes pixels modulo the size.
 */
#include "pattern.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "json.h"

namespace wrenholt {
namespace {

// A number from 0 to 1 for a cell of the grid, the same after every `across` and `down` cells.
double chance(int x, int y, int across, int down, uint32_t seed) {
    // % keeps the sign in C++, so the second step brings negative cells back: with across at 4, -1
    // becomes 3 and 4 becomes 0.
    uint32_t value = seed * 0x9E3779B9u +
                     static_cast<uint32_t>((x % across + across) % across) * 0x85EBCA6Bu +
                     static_cast<uint32_t>((y % down + down) % down) * 0xC2B2AE35u;
    value = (value ^ value >> 15) * 0x2C1B3C6Du;
    value = (value ^ value >> 12) * 0x297A2D39u;
    return (value ^ value >> 15) / 4294967295.0;
}

// Runs from 0 to 1 with slope and curvature 0 at both ends, so that neighbouring cells meet
// without a crease; 0.5 stays 0.5.
double eased(double t) {
    return t * t * t * (t * (t * 6 - 15) + 10);
}

struct Noise {
    int across = 4;
    int down = 4;
    double amount = 1;
    std::string kind = "soft";
    uint32_t seed = 1;

    // From 0 to 1; u and v from 0 to 1 over the picture.
    double at(double u, double v) const {
        double x = u * across, y = v * down;
        if (kind == "stones") return stones(x, y);
        double value = soft(x, y);
        // Brightest where the soft noise crosses its middle: 0.5 gives 1, 0.25 gives 0.125, and 0
        // or 1 gives 0.
        if (kind == "ridges") return std::pow(1 - std::abs(2 * value - 1), 3);
        return value;
    }

private:
    // Slopes at the corners of the grid, so that no cell shows.
    double soft(double x, double y) const {
        int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
        double u = x - left, v = y - top;
        auto corner = [&](int i, int j) {
            double angle = chance(left + i, top + j, across, down, seed) * 2 * M_PI;
            return std::cos(angle) * (u - i) + std::sin(angle) * (v - j);
        };
        double upper = std::lerp(corner(0, 0), corner(1, 0), eased(u));
        double lower = std::lerp(corner(0, 1), corner(1, 1), eased(u));
        return std::clamp(0.5 + std::lerp(upper, lower, eased(v)) * 0.75, 0.0, 1.0);
    }

    // Each cell holds one point at a random place. The value comes from the gap between the
    // distances to the nearest and the second nearest point, which is 0 halfway between two stones
    // and so makes the joints. The distance uses i and j unwrapped while chance wraps them, which
    // keeps it right across the picture's edge.
    double stones(double x, double y) const {
        int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
        double nearest = 9, second = 9;
        for (int j = top - 1; j <= top + 1; j++) {
            for (int i = left - 1; i <= left + 1; i++) {
                double distance = std::hypot(i + chance(i, j, across, down, seed) - x,
                                             j + chance(i, j, across, down, seed + 77) - y);
                if (distance < nearest) std::swap(distance, nearest);
                second = std::min(second, distance);
            }
        }
        return std::clamp((second - nearest) * 2, 0.0, 1.0);
    }
};

Noise readNoise(const Json& recipe, uint32_t seed) {
    Noise noise;
    const Json& cells = recipe.at("cells");
    noise.across = cells.is_array() ? cells.at(0).get<int>() : cells.get<int>();
    noise.down = cells.is_array() ? cells.at(1).get<int>() : noise.across;
    if (noise.across < 1 || noise.down < 1) throw std::runtime_error("\"cells\" must be above 0");
    noise.amount = recipe.value("amount", 1.0);
    noise.kind = recipe.value("kind", "soft");
    noise.seed = seed;
    return noise;
}

std::array<double, 3> readColor(const std::string& name, const Json& palette) {
    // A name that the palette lacks is taken as the code itself: "#6B4A2F" gives 107, 74 and 47.
    std::string code = palette.value(name, name);
    if (code.size() != 7 || code[0] != '#') throw std::runtime_error("No color \"" + name + "\"");
    unsigned long value = std::stoul(code.substr(1), nullptr, 16);
    auto channel = [&](int place) { return static_cast<double>(value >> place & 0xFF); };
    return {channel(16), channel(8), channel(0)};
}

uint8_t byte(double value) {
    return static_cast<uint8_t>(std::clamp(std::lround(value), 0l, 255l));
}

// The heights of a picture that continues at its opposite edge.
struct Heights {
    int size;
    std::vector<double> values;

    double at(int x, int y) const {
        // One size is added, enough for coordinates down to -size; the normals ask for at most one
        // pixel outside.
        return values[static_cast<size_t>((y + size) % size) * size + (x + size) % size];
    }
};

// Sinks to nothing towards the rim, in a ragged line with round corners.
double faded(double height, double u, double v, double rim) {
    // 0 in the centre, 1 at the middle of an edge and about 1.19 in a corner.
    double outward = std::pow(std::pow(std::abs(2 * u - 1), 4) + std::pow(std::abs(2 * v - 1), 4), 0.25);
    // The noise height is subtracted, which makes the line ragged: with rim 0.2 and outward 0.9,
    // height 0.2 leaves 0.3, eased to 0.16, and height 0.5 leaves nothing.
    return eased(std::clamp((1 - outward) / rim - height, 0.0, 1.0));
}

Heights readHeights(const Json& recipe) {
    Heights heights{recipe.value("size", 256), {}};
    if (heights.size < 1 || heights.size > 2048) throw std::runtime_error("\"size\" goes from 1 to 2048");
    std::vector<Noise> layers;
    uint32_t seed = recipe.value("seed", 1u);
    // Each layer has a seed of its own, so that equal layers don't coincide; a layer put in
    // between changes those after it.
    for (const Json& layer : recipe.at("noise"))
        layers.push_back(readNoise(layer, seed++));

    double contrast = recipe.value("contrast", 1.0), rim = recipe.value("rim", 0.0), total = 0;
    for (const Noise& layer : layers)
        total += layer.amount;
    for (int y = 0; y < heights.size; y++) {
        for (int x = 0; x < heights.size; x++) {
            double u = (x + 0.5) / heights.size, v = (y + 0.5) / heights.size, sum = 0;
            for (const Noise& layer : layers)
                sum += layer.amount * layer.at(u, v);
            double height = std::clamp(0.5 + (sum / total - 0.5) * contrast, 0.0, 1.0);
            heights.values.push_back(rim > 0 ? faded(height, u, v, rim) : height);
        }
    }
    return heights;
}

}  // namespace

Picture drawPattern(std::string name, std::string_view text, std::string_view paletteText) {
    Json recipe = parseJson(text), palette = parseJson(paletteText);
    Heights heights = readHeights(recipe);
    std::string make = recipe.value("make", "colors");
    // Neighbouring heights differ less the finer the picture is, so the factor grows with the
    // size: with strength 1 it is 8 at 256 and 16 at 512.
    double strength = recipe.value("strength", 1.0) * heights.size / 32;
    std::vector<std::array<double, 3>> colors;
    for (const Json& color : recipe.value("colors", Json::array()))
        colors.push_back(readColor(color, palette));
    if (make == "colors" && colors.size() < 2) throw std::runtime_error("\"colors\" needs two or more");

    Picture picture = blankPicture(std::move(name), heights.size, heights.size);
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++) {
            uint8_t* pixel = picture.at(x, y);
            double height = heights.at(x, y);
            pixel[3] = 255;
            if (make == "colors") {
                double place = height * static_cast<double>(colors.size() - 1);
                // The limit keeps low + 1 valid at height 1: with three colours place is 2, low is
                // 1, and the blend ends at the last colour.
                size_t low = std::min(static_cast<size_t>(place), colors.size() - 2);
                for (int c = 0; c < 3; c++) {
                    pixel[c] =
                        byte(std::lerp(colors[low][c], colors[low + 1][c], place - static_cast<double>(low)));
                }
            } else if (make == "normals") {
                // Rows count downwards, so the row below minus the row above leans the normal up
                // where the ground rises towards the bottom. Flat ground gives 128, 128, 255.
                double right = (heights.at(x - 1, y) - heights.at(x + 1, y)) * strength;
                double up = (heights.at(x, y + 1) - heights.at(x, y - 1)) * strength;
                double length = std::hypot(right, up, 1.0);
                pixel[0] = byte(127.5 + 127.5 * right / length);
                pixel[1] = byte(127.5 + 127.5 * up / length);
                pixel[2] = byte(127.5 + 127.5 / length);
            } else if (make == "alpha") {
                std::fill_n(pixel, 3, 255);
                pixel[3] = byte(255 * height);
            } else {
                throw std::runtime_error("Can't make \"" + make + "\": colors, normals or alpha");
            }
        }
    }
    return picture;
}

}  // namespace wrenholt
