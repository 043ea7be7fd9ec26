// A model as a recipe describes it: parts with names and pivots, made of painted solids.
#pragma once

#include "models/paint.h"
#include "models/solid.h"

namespace wrenholt::models {

struct Part {
    std::string name;
    int parent = -1;
    Vec3 pivot = Vec3(0);  // in the model's space, like everything else
    Solid solid;
    Json extras = Json::object();
};

// Where the light comes from. What turns around in the game is lit from above.
enum class Sun { side, above };

struct Model {
    std::string name;
    std::vector<Part> parts;  // the first is the model itself; parents come before their children
    Json clips = Json::object();
    Sun sun = Sun::side;
    bool hasShadow = true;
    std::string icon;  // below items/; empty without one
};

// Reads all models of a recipe. Their charts point into `paints`.
std::vector<Model> readModels(const Json& recipe, Paints& paints);

}  // namespace wrenholt::models
