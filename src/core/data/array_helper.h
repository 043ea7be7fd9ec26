// Numbers that definitions keep in one text.
#pragma once

#include <string_view>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class ArrayHelper {
public:
    // Pieces that are no numbers are left out.
    static std::vector<float> numberArrayFromString(std::string_view text, char delimiter = ',');
    // From the first numbers of the text; 0 for what it lacks.
    static Vec2 vec2FromString(std::string_view text, char delimiter = ',');
    static Vec3 vec3FromString(std::string_view text, char delimiter = ',');
};

}  // namespace wrenholt
