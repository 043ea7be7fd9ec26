// What the seasons make of a model: snow lies on whatever looks up, leaves turn, trees are in blossom. Shapes
// and light stay, so a season is only another picture of the same charts. Summer is what the recipes
// describe.
#pragma once

#include "models/paint.h"

namespace wrenholt::models {

// A dot of a surface, as summer has painted it.
struct Weathered {
    Vec3 position;
    float up = 0;        // 1 where it faces the sky, 0 on walls
    float open = 1;      // how much of the sky reaches it
    float light = 0;     // as in Tones::at()
    float softly = 0;    // the same without the pattern, which snow hides
    bool thin = false;   // a leaf or a blade
    uint32_t model = 0;  // each kind of tree turns in its own way
};

struct Season {
    std::string name;
    Vec3 (*colorOf)(const Vec3& summer, const Paint& paint, const Weathered& dot);
    Vec3 shadow;    // the color of shadows on the ground
    bool hasIcons;  // lists and windows show things as they look then
};

const std::vector<Season>& otherSeasons();

// Which one a model is made for, by its name: "scarecrow_winter". Null for what stands there all year. Saint
// Valentine's day is in winter.
const Season* seasonIn(const std::string& name);

}  // namespace wrenholt::models
