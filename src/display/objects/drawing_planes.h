// Frames painted flat on the ground of the estate: around a chosen object, and the grid under one that is
// being placed. What stands in front hides them but for a faint shine.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

// Sizes are in tiles. Both are one world unit long and wide until they are scaled.
Ref<IJXObject> makeSelection(uint32_t color, int width, int height);
Ref<IJXObject> makePlacementGrid(uint32_t color, int width, int height);
// Closed lines through these points of the ground, over all that stands there. A greater order covers a less.
Ref<IJXObject> makeOutlines(uint32_t color, const std::vector<std::vector<Vec2>>& outlines, int order);

}  // namespace wrenholt
