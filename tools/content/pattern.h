// Textures that repeat without a seam, made of noise: soil, water, waves. A recipe is a JSON text:
//   {
//     "size": 256,
//     "seed": 7,
//     "noise": [{"cells": 4, "amount": 1}, {"cells": [8, 16], "amount": 0.5, "kind": "ridges"}],
//     "make": "colors",                  or "normals", "alpha"
//     "colors": ["soil shade", "soil"],  from the lowest to the highest; names of the palette or #RRGGBB
//     "contrast": 1.5,
//     "strength": 2,                     how steep the normals are
//     "rim": 0.2                         no repeating, but a patch that fades out towards its rim
//   }
// "cells" are the waves along the picture, in both directions or across and down. The kinds are "soft",
// "ridges" (thin bright lines) and "stones" (round spots with dark joints).
#pragma once

#include <string_view>

#include "picture.h"

namespace wrenholt {

Picture drawPattern(std::string name, std::string_view recipe, std::string_view palette);

}  // namespace wrenholt
