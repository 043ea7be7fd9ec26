/*
 * Encodes rows of float pixels, top row first, as PNG or JPEG in memory. Both need width times
 * height pixels and turn them into bytes first; PNG keeps the alpha, JPEG drops it.
 */
#include "models/image_file.h"

#include <cstdio>
#include <cstdlib>
#include <jpeglib.h>
#include <png.h>
#include <stdexcept>

namespace wrenholt::models {

namespace {

// Unpainted pixels get one muted color with zero alpha. In a JPEG that color is what shows, since
// only three channels are taken.
std::vector<uint8_t> bytesOf(const std::vector<tessel::Vec4>& pixels, int channels) {
    std::vector<uint8_t> bytes;
    bytes.reserve(pixels.size() * channels);
    for (const tessel::Vec4& pixel : pixels) {
        const tessel::Vec4 color =
            pixel.a < 0 ? tessel::Vec4(0.5f, 0.5f, 0.4f, 0) : glm::clamp(pixel, 0.0f, 1.0f);
        for (int i = 0; i < channels; i++)
            bytes.push_back(static_cast<uint8_t>(color[i] * 255 + 0.5f));
    }
    return bytes;
}

}  // namespace

std::string pngFrom(int width, int height, const std::vector<tessel::Vec4>& pixels) {
    const std::vector<uint8_t> bytes = bytesOf(pixels, 4);
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = width;
    image.height = height;
    image.format = PNG_FORMAT_RGBA;
    // This is an upper bound for the memory. Writing sets the size to what was really used, and
    // the string is then cut to it.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, bytes.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    file.resize(size);
    return file;
}

std::string jpegFrom(int width, int height, const std::vector<tessel::Vec4>& pixels) {
    constexpr int quality = 84;
    std::vector<uint8_t> bytes = bytesOf(pixels, 3);
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* file = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &file, &size);
    jpeg.image_width = width;
    jpeg.image_height = height;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    // The defaults depend on the color space set above and overwrite quality and sampling, so they
    // must come between the two.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    // Neighbours on the page often have quite different colors: keep these as sharp as the light.
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;
    jpeg.optimize_coding = TRUE;
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        JSAMPROW row = bytes.data() + static_cast<size_t>(jpeg.next_scanline) * width * 3;
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    // libjpeg allocated this buffer and leaves it to the caller to free. The size is final only
    // after compression has finished.
    std::string result(reinterpret_cast<char*>(file), size);
    jpeg_destroy_compress(&jpeg);
    std::free(file);
    return result;
}

}  // namespace wrenholt::models
