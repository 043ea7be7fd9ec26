// Pictures into PNG files: screenshots.
#pragma once

#include <filesystem>

#include "tessel/gfx/texture.h"

namespace tessel {

// False, and a log line, when the file can't be written.
bool writePng(const std::filesystem::path& file, const Bitmap& picture);

}  // namespace tessel
