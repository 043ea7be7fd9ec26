// What surfaces look like before light falls on them: colors in three tones and patterns such as wood,
// shingles or leaves, which also have some depth for the light to catch.
#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

#include "models/random.h"

namespace wrenholt::models {

using Json = nlohmann::ordered_json;

// A color in the shade, by itself, and in the sun, as seen on the screen: 0 to 1.
struct Tones {
    Vec3 shade = Vec3(0.5f), main = Vec3(0.7f), light = Vec3(0.9f);

    // `light` is 0 in the deepest corner, about 0.35 in the shade, 1 in the sun.
    Vec3 at(float light) const;
};

// A place on a surface that is being painted.
struct Spot {
    Vec2 place;  // on the chart, in units
    Vec2 size;   // of the chart
    Vec3 position;
    uint32_t seed;  // of the chart
};

// What a pattern adds to a spot.
struct Mark {
    float tone = 0;    // lighter or darker, in shares of the light
    float height = 0;  // out of the surface, in units
    float other = 0;   // how much of the second color shows
};

using Pattern = Mark (*)(const Spot& spot);

struct Paint {
    Tones foot, top;  // it goes from one to the other over the height of the shape
    Tones other;
    Pattern pattern = nullptr;
    float size = 1;       // of the pattern
    bool across = false;  // the pattern runs the other way
    float relief = 1;
    float vary = 0.05f;  // how much two shapes of this paint differ
    float shine = 0;
    float glow = 0;  // light of its own
    float alpha = 1;
    float round = -1;  // of edges; below 0: an eighth of the shorter side
    float tile = 0;    // above 0: an endless picture that repeats after so many units, without painted light
    float snow = 1;    // how much of it stays in winter
    bool evergreen = false;
    std::optional<Tones> inWinter;  // under the snow: ponds freeze and flowers wither
    std::string name;

    Mark markAt(Spot spot) const;
};

// The paints of a recipe, found by name. A name may also be a color of the palette, or "#RRGGBB".
class Paints {
public:
    Paints(const Json& palette, const Json& paints);

    uint32_t find(const std::string& name);
    const Paint& operator[](uint32_t paint) const { return paints_[paint]; }
    void define(const std::string& name, const Json& paint);

private:
    Tones tonesOf(const std::string& color) const;
    Paint read(const std::string& name, const Json& paint);

    Json palette_;
    Json common_;  // paints that are there for everybody, made when first needed
    std::map<std::string, uint32_t> places_;
    std::vector<Paint> paints_;
};

}  // namespace wrenholt::models
