// The fonts of the system, which the game takes along. Each system's packages put them in a folder of their
// own.
#pragma once

#include <filesystem>

namespace wrenholt {

// "lato/Lato-Medium.ttf" is looked for at Debian's place, and by its bare name elsewhere. Throws a
// ContentError if it isn't installed.
std::filesystem::path installedFont(const std::filesystem::path& path);

}  // namespace wrenholt
