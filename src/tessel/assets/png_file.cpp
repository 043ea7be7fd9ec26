#include "tessel/assets/png_file.h"

#include <SDL_image.h>

#include "tessel/base/log.h"

namespace tessel {

bool writePng(const std::filesystem::path& file, const Bitmap& picture) {
    // The file's rows go from the top down.
    std::vector<uint32_t> pixels;
    pixels.reserve(picture.pixels.size());
    for (int row = picture.height; row-- > 0;) {
        const auto start = picture.pixels.begin() + ptrdiff_t(row) * picture.width;
        pixels.insert(pixels.end(), start, start + picture.width);
    }
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.width, picture.height, 32,
                                           picture.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
    logError("Can't write the picture {}: {}", file.string(), SDL_GetError());
    return false;
}

}  // namespace tessel
