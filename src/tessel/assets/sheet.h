// The text that tells where on a sheet its sprites are. Lines that begin with "#" or ":" are no sprites; the
// others hold a sprite each, counted from the upper left of the sheet, with the pivot from the lower left:
//
//     name;left;top;width;height;pivot x;pivot y;border left;right;top;bottom
#pragma once

#include <string_view>
#include <vector>

#include "tessel/gfx/texture.h"

namespace tessel {

// In the order of the text, still without their texture. A line that makes no sense, or reaches beyond the
// sheet, is logged and gives an empty sprite, so that the others keep their numbers.
std::vector<Sprite> readSprites(std::string_view sheet, std::string_view description, const Vec2& size);

}  // namespace tessel
