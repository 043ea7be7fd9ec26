// Pixels as picture files. Their channels go from 0 to 1; those that nothing painted have an alpha below 0.
#pragma once

#include <string>
#include <vector>

#include "tessel/math/vector.h"

namespace wrenholt::models {

std::string pngFrom(int width, int height, const std::vector<tessel::Vec4>& pixels);
std::string jpegFrom(int width, int height, const std::vector<tessel::Vec4>& pixels);

}  // namespace wrenholt::models
