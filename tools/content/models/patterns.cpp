// The patterns of paints. Each is a small landscape: seams are valleys, boards and leaves are hills.
#include "models/patterns.h"

#include <cmath>

namespace wrenholt::models {

namespace {

// The upper 24 bits of the mixed id fit a float exactly, so the share runs from 0 to just under 1
// and never rounds up to 1.
float shareOf(uint32_t id) {
    return (mix(id) >> 8) * 0x1p-24f;
}

// Some callers pass `from` above `to`, which turns the slope round: step(0.2f, 0, y) is 1 at y = 0
// and 0 from y = 0.2 on. The two must differ, as their difference is divided by.
float step(float from, float to, float value) {
    return glm::smoothstep(from, to, value);
}

Vec3 flat(const Vec2& place, uint32_t seed) {
    return {place, shareOf(seed) * 97};
}

Mark plain(const Spot& spot) {
    return {clouds(spot.position * 1.7f) * 0.05f};
}

// Noise that changes about 17 times faster across than along gives long thin streaks. `wave` bends
// them, and the seed picks another slice of the noise, so two boards don't share their grain.
float grainAt(float along, float across, uint32_t seed) {
    const float wave = noise({along * 0.7f, across * 3, shareOf(seed) * 53});
    return noise({along * 0.9f, across * 15 + wave * 2.5f, shareOf(seed) * 91});
}

// Grain along the longer side.
Mark wood(const Spot& spot) {
    // A square chart counts as lying, with its grain along u.
    const bool upright = spot.size.y > spot.size.x;
    const float along = upright ? spot.place.y : spot.place.x, across = upright ? spot.place.x : spot.place.y;
    const float grain = grainAt(along, across, spot.seed);
    return {grain * 0.09f, grain * 0.006f};
}

// Boards along u, of different lengths and tones.
Mark planks(const Spot& spot) {
    constexpr float width = 0.26f;
    const float row = std::floor(spot.place.y / width), y = spot.place.y / width - row;
    const uint32_t rowId = mix(spot.seed + static_cast<int>(row));
    // Each row has its own board length, from 1.3 to 2.2 units, and its own shift, so that the
    // ends of neighbouring rows seldom line up.
    const float length = 1.3f + shareOf(rowId) * 0.9f, x = spot.place.x / length + shareOf(rowId + 1);
    const float board = std::floor(x);
    const uint32_t id = mix(rowId + static_cast<int>(board) * 7);
    // Both distances are turned back into units before they are compared, otherwise the seams at
    // the ends would be wider than those at the sides: 0.01 of a board 2 units long is 0.02 units.
    const float end = std::min(x - board, 1 - x + board) * length, side = std::min(y, 1 - y) * width;
    const float body = step(0, 0.035f, std::min(end, side));
    const float grain = grainAt(spot.place.x, spot.place.y, id);
    return {(shareOf(id) - 0.5f) * 0.16f + grain * 0.05f - (1 - body) * 0.22f,
            body * 0.025f + grain * 0.003f};
}

Mark bark(const Spot& spot) {
    const Vec3 at = spot.position;
    const float wave = noise(at * Vec3(2, 1.2f, 2)) * 0.8f;
    // The ridge is highest where the noise passes through 0, which happens along lines and not at
    // points. The low factor for y stretches these lines upwards.
    const float ridge = 1 - std::abs(noise(at * Vec3(6, 1.5f, 6) + wave));
    return {(ridge - 0.75f) * 0.22f + noise(at * 2.0f) * 0.06f, ridge * 0.05f};
}

// Leaves in clumps, each light at its upper end and dark where the next one lies over it.
Mark leaves(const Spot& spot) {
    const Vec3 wave = Vec3(noise(spot.position * 3.0f), noise(spot.position * 3.0f + 9.0f), 0) * 0.25f;
    // Two sizes of cells: a clump is about 0.38 units wide and a leaf about 0.14. Leaves take a
    // tone from both ids, so those of one clump stay related.
    const Cell clump = cellAt(spot.position * 2.6f), leaf = cellAt(spot.position * Vec3(7, 5.5f, 7) + wave);
    const float dome = 1 - clump.distance, body = step(0, 0.16f, leaf.edge);
    return {(shareOf(clump.id) - 0.5f) * 0.08f + (shareOf(leaf.id) - 0.5f) * 0.16f + (dome - 0.5f) * 0.12f -
                (1 - body) * 0.10f,
            dome * 0.10f + (1 - leaf.distance) * 0.035f};
}

Mark grass(const Spot& spot) {
    const Vec3 at = spot.position;
    // Tall thin blades come from the low factor for y. `patch` is used twice: it makes the ground
    // lighter and, with the tufts, decides where the second color shows.
    const float patch = clouds(at * 0.7f), blades = noise(at * Vec3(13, 3, 13)), tuft = noise(at * 4.0f);
    return {patch * 0.07f + blades * 0.05f + tuft * 0.04f, blades * 0.012f + tuft * 0.02f,
            step(0.35f, 0.75f, patch + tuft * 0.4f) * 0.35f};
}

// Rows along u, laid from below; each shingle is thickest at its round lower end.
Mark shingles(const Spot& spot) {
    constexpr float height = 0.30f, width = 0.30f;
    const float v = spot.place.y / height;
    auto at = [&](float row) {
        // Odd rows move by half a shingle, so that each seam lies above the middle of a shingle
        // below.
        const float x = spot.place.x / width + std::fmod(row, 2.0f) * 0.5f, column = std::floor(x);
        const float u = (x - column) * 2 - 1, y = v - row;
        const uint32_t id = mix(spot.seed * 31 + static_cast<int>(row) * 977 + static_cast<int>(column));
        // The fourth power keeps the lower end nearly flat in the middle and lifts it by 0.16 at
        // the sides; the id adds up to 0.04 either way. What is returned as y counts from this
        // end, not from the row.
        const float foot = 0.16f * u * u * u * u + (shareOf(id + 5) - 0.5f) * 0.08f;
        return std::tuple(y - foot, 1 - std::abs(u), id);
    };
    float row = std::floor(v);
    auto [y, side, id] = at(row);
    if (y < 0) {
        // Below the round end the row beneath shows, which lies deeper.
        row -= 1;
        // Once is enough: the end is raised by at most 0.20 of a row, so y is at least 0.8 here.
        // Take v = 5.1 at the side of a shingle: y is 0.1 - 0.16 = -0.06, and in row 4 it becomes
        // about 1.1, which is full shadow.
        std::tie(y, side, id) = at(row);
    }
    const float seam = step(0, 0.14f, side), lip = step(0, 0.12f, y);
    const float shadow = step(0.80f, 1.08f, y);
    // The height falls from 0.05 at the lower end to 0.01 at y = 1, which makes the step between
    // rows. About one shingle in ten takes the full 0.35 of the second color.
    return {(shareOf(id) - 0.5f) * 0.20f - (1 - seam) * 0.14f - shadow * 0.20f + (1 - lip) * 0.08f,
            (1 - y * 0.8f) * 0.05f * seam, step(0.86f, 0.9f, shareOf(id + 9)) * 0.35f};
}

Mark stones(const Spot& spot) {
    // The factors make stones about 0.43 units wide and 0.32 high.
    const Vec3 at = flat(spot.place * Vec2(2.3f, 3.1f), spot.seed) * Vec3(1, 1, 0) + Vec3(0, 0, 0.5f);
    const Cell stone = cellAt(at);
    const float body = step(0.02f, 0.13f, stone.edge);
    return {(shareOf(stone.id) - 0.5f) * 0.22f - (1 - body) * 0.16f + noise(spot.position * 9.0f) * 0.03f,
            body * 0.05f + std::min(stone.edge, 0.3f) * 0.08f};
}

Mark bricks(const Spot& spot) {
    constexpr float height = 0.16f, width = 0.36f;
    const float row = std::floor(spot.place.y / height), y = spot.place.y / height - row;
    const float x = spot.place.x / width + std::fmod(row, 2.0f) * 0.5f, column = std::floor(x);
    const uint32_t id = mix(spot.seed + static_cast<int>(row) * 131 + static_cast<int>(column));
    // The way to the nearest joint in units, so that upright and level joints are equally wide.
    const float side = std::min(std::min(y, 1 - y) * height, std::min(x - column, 1 - x + column) * width);
    const float body = step(0.008f, 0.035f, side);
    // Within 0.008 units of the border it is all joint, from 0.035 on all brick. The joint is not
    // darkened but shows 0.8 of the second color.
    return {(shareOf(id) - 0.5f) * 0.2f, body * 0.02f, (1 - body) * 0.8f};
}

// Stalks along v, cut in rows.
Mark straw(const Spot& spot) {
    constexpr float height = 0.55f;
    const float wobble = noise({spot.place.x * 3, spot.place.y * 0.5f, 3}) * 0.12f;
    // The wobble is added before the row is taken, so the cut ends themselves are uneven.
    const float v = spot.place.y / height + wobble, row = std::floor(v), y = v - row;
    // `row * 7` moves to another part of the noise, so that stalks don't run on from one row into
    // the next.
    const float stalk = noise({spot.place.x * 17, spot.place.y * 1.6f + row * 7, shareOf(spot.seed) * 31});
    const float shadow = step(0.78f, 1.0f, y);
    return {stalk * 0.11f - shadow * 0.16f + step(0.2f, 0, y) * 0.08f, (1 - y) * 0.06f + stalk * 0.012f};
}

Mark soil(const Spot& spot) {
    const Cell clod = cellAt(spot.position * 5.0f);
    // Tone comes from the id, the same all over a clod, while the dome gives each clod its height.
    const float dome = 1 - clod.distance;
    return {(shareOf(clod.id) - 0.5f) * 0.14f + clouds(spot.position * 2.0f) * 0.08f, dome * 0.06f};
}

// Scales that lie over each other: feathers, fur, fish, cones.
Mark feathers(const Spot& spot) {
    const Cell feather = cellAt(spot.position * Vec3(7, 9, 7));
    const float dome = 1 - feather.distance;
    return {(shareOf(feather.id) - 0.5f) * 0.06f + (dome - 0.55f) * 0.14f, dome * 0.02f};
}

Mark stripes(const Spot& spot) {
    // `wave` is 1 at the borders of a period of 0.3 units and 0 in its middle. Cut near one half,
    // it gives stripes 0.15 units wide: the second color at x = 0, the first at x = 0.15.
    const float x = spot.place.x / 0.3f, wave = std::abs(x - std::floor(x) - 0.5f) * 2;
    return {noise(spot.position * 3.0f) * 0.03f, 0, step(0.46f, 0.54f, wave)};
}

Mark spots(const Spot& spot) {
    const Cell dot = cellAt(spot.position * 4.0f);
    // In units the radius is a quarter of this, 0.045 to 0.09. The cells fill space, so a surface
    // that cuts one off its middle shows a smaller spot, or none.
    const float radius = 0.18f + shareOf(dot.id) * 0.18f;
    return {noise(spot.position * 3.0f) * 0.03f, 0, step(radius + 0.04f, radius - 0.04f, dot.distance)};
}

}  // namespace

// Made at the first call and kept to the end, so references to it stay good. The seasons look up
// "leaves" and "grass" with at(), which throws if one of these names is gone.
const std::map<std::string, Pattern>& patterns() {
    static const std::map<std::string, Pattern> all = {
        {"plain", plain},     {"wood", wood},   {"planks", planks},     {"bark", bark},
        {"leaves", leaves},   {"grass", grass}, {"shingles", shingles}, {"stones", stones},
        {"bricks", bricks},   {"straw", straw}, {"soil", soil},         {"feathers", feathers},
        {"stripes", stripes}, {"spots", spots},
    };
    return all;
}

}  // namespace wrenholt::models
