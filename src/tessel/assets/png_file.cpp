/*
 * Writes a bitmap as an RGBA file through libpng and logs the library's message if that fails.
 */
#include "tessel/assets/png_file.h"

#include <png.h>

#include "tessel/base/log.h"

namespace tessel {

bool writePng(const std::filesystem::path& file, const Bitmap& picture) {
    png_image image{.version = PNG_IMAGE_VERSION};
    image.width = picture.width;
    image.height = picture.height;
    image.format = PNG_FORMAT_RGBA;
    // The bitmap starts with its lowest row, and the negative stride has libpng begin at the last.
    const int lowestRowFirst = -int(PNG_IMAGE_ROW_STRIDE(image));
    if (png_image_write_to_file(&image, file.c_str(), 0, picture.pixels.data(), lowestRowFirst, nullptr))
        return true;
    logError("Can't write the picture {}: {}", file.string(), image.message);
    return false;
}

}  // namespace tessel
