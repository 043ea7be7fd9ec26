// Pictures out of PNG and JPEG files, which come from servers and players too.
#pragma once

#include <cstdint>
#include <string_view>

#include "tessel/gfx/texture.h"

namespace tessel {

// Where nobody may ever look, a texture's picture is only decoded once it is drawn. The engine says so.
enum class Decoding { atOnce, whenDrawn };
void setDecoding(Decoding decoding);

// On any thread. Empty for a damaged file, for any other format, and for a picture so large that nobody can
// have meant it; `name` says in the log which one it was.
constexpr uint64_t mostPixels = uint64_t(8192) * 8192;  // a quarter of a gigabyte in memory
Bitmap readPicture(std::string_view name, std::string_view file, uint64_t most = mostPixels);
// The same for a texture.
Bitmap openPicture(std::string_view name, std::string_view file, uint64_t most = mostPixels);

// Halved until neither side is longer than that.
Bitmap shrunk(Bitmap picture, int longestSide);

}  // namespace tessel
