// Packed files: gzip for texts, zip for bundles. The same input always gives the same bytes.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "built_file.h"

namespace wrenholt {

std::string gzip(std::string_view text);
std::string zip(const std::vector<BuiltFile>& files);

}  // namespace wrenholt
