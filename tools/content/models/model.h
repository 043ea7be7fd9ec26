// A model as a recipe describes it: parts with names and pivots, made of painted solids.
#pragma once

#include "models/paint.h"
#include "models/solid.h"

namespace wrenholt::models {

// One more of a thing that is painted once, with its light and its shadow. So it is never turned.
struct Prop {
    std::string name;
    Vec3 at;
    Vec3 size;
};

struct Part {
    std::string name;
    int parent = -1;
    Vec3 pivot = Vec3(0);  // in the model's space, like everything else
    Solid solid;
    std::vector<Prop> props;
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
    bool isProp = false;  // stands in other models, and has no file of its own
    std::string icon;     // below items/; empty without one
};

// Reads all models of a recipe. Their charts point into `paints`.
std::vector<Model> readModels(const Json& recipe, Paints& paints);

}  // namespace wrenholt::models
