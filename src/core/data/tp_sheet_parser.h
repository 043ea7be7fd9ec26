// Reads what a packer of sprites writes beside its picture (".tpsheet"): the size of the picture, and where
// each sprite lies in it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

struct SpriteInfo {
    std::string name;
    Rectangle rect;
    float pivotX = 0, pivotY = 0;
    Rectangle scale;  // within the sprite, what grows when it is stretched
};

struct SpriteSheetInfo {
    Size textureSize;
    std::vector<SpriteInfo> sprites;
};

class TPSheetParser {
public:
    // Throws FormatError if the text has no size or a line that is no sprite.
    static SpriteSheetInfo parse(std::string_view tpSheetData);
};

}  // namespace wrenholt
