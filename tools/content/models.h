// Makes 3D models out of recipes: texts that say which shapes a thing is made of, where they stand and how
// they are painted. content/models/README.md explains the language.
//
// A recipe describes a family of models that share one picture. The light is painted into that picture, so
// that a model looks round and warm though nothing lights it in the game.
#pragma once

#include <nlohmann/json.hpp>
#include <vector>

#include "built_file.h"

namespace wrenholt {

// One binary glTF file for each model, named as in the recipe with the ending ".glb", and the pictures of
// those that want an icon, below "items/". `recipe` holds the
// colors of the palette under "palette". Throws std::runtime_error that names the model and the mistake.
// Calls may run side by side.
std::vector<BuiltFile> buildModels(const nlohmann::ordered_json& recipe);

}  // namespace wrenholt
