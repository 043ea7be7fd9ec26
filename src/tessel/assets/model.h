// Models out of binary glTF files, as templates: a tree of objects outside the scene with meshes, materials,
// clips and bones, only there to be copied.
//
// glTF is right-handed, so its x is turned round: what looked along +z still does. What glTF doesn't know
// stands in `extras`:
//
//     material   "shader": its name; "properties": {"_Alpha": 0.5, "_Speed1": [0, 1]}; "queue": a number
//     node       "active": false; "collider": "mesh" or {"min": [x, y, z], "max": [x, y, z]} in glTF's own x;
//                "particles": settings as in scene/particle_settings.h, with "material", its number
//     animation  "events": [{"time": 0.5, "handler": "step", "text": "left"}]
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "tessel/scene/object.h"

namespace tessel {

// A model that is read and only needs the main thread to become objects.
struct ModelFile;

// On any thread. Null for a damaged file, which is logged.
std::shared_ptr<ModelFile> readModel(std::string name, std::string_view file);

// On the main thread, once for each file. Names, order, activity and clip names are those of the file; the
// template itself has the model's name. Models share textures that have the same name and content.
std::shared_ptr<Object> makeTemplate(ModelFile& file);

}  // namespace tessel
