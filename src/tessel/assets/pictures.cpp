/*
 * Decodes PNG through libpng and JPEG through libjpeg into bitmaps of four bytes a pixel, lowest
 * row first. Both ways meet in read(), which picks the decoder, logs a failure and then gives an
 * empty bitmap. readPicture() decodes at once; openPicture() may read just the size and leave the
 * pixels to a function in the bitmap. That choice is a setting shared by all threads.
 */
#include "tessel/assets/pictures.h"

#include <atomic>
#include <csetjmp>
#include <cstdio>
#include <jpeglib.h>
#include <png.h>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

std::atomic<Decoding> decoding = Decoding::atOnce;

// With `size` the readers stop after the header and leave the pixels empty.
enum class Part { size, all };

// Frees what libpng holds on every way out, exceptions included. A copy would free it twice.
struct PngImage : png_image {
    PngImage() : png_image{.version = PNG_IMAGE_VERSION} {}
    ~PngImage() { png_image_free(this); }
    PngImage(const PngImage&) = delete;
};

// Both kinds are decoded straight into the bitmap: fresh memory is most of what a picture costs.
Bitmap readPng(std::string_view file, uint64_t most, Part part) {
    PngImage image;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) throw FormatError(image.message);
    // Multiplied in 64 bits, as 65536 by 65536 would be 0 in 32. The check comes before any memory
    // is taken for the pixels.
    if (uint64_t(image.width) * image.height > most) throw FormatError("it is too large");
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap{int(image.width), int(image.height), {}};
    if (part == Part::size) return bitmap;
    bitmap.pixels.resize(size_t(image.width) * image.height);
    // With a negative stride libpng puts the file's top row last in memory.
    const int lowestRowFirst = -int(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), lowestRowFirst, nullptr))
        throw FormatError(image.message);
    return bitmap;
}

// The library reports a fault by a call that must not return.
struct JpegReader {
    JpegReader() {
        jpeg.err = jpeg_std_error(&errors);
        // The library's own handler would end the program. This one finds its reader through
        // client_data and jumps back into read().
        errors.error_exit = [](j_common_ptr jpeg) {
            std::longjmp(static_cast<JpegReader*>(jpeg->client_data)->fault, 1);
        };
        errors.output_message = [](j_common_ptr) {};
        jpeg.client_data = this;
    }
    ~JpegReader() { jpeg_destroy_decompress(&jpeg); }

    bool read(std::string_view file, uint64_t most, Part part) {
        // The jump from error_exit lands here. It runs no destructors, so the bitmap is a member
        // and not a local of this function.
        if (setjmp(fault)) return false;
        jpeg_create_decompress(&jpeg);
        jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(file.data()), file.size());
        jpeg_read_header(&jpeg, TRUE);
        if (uint64_t(jpeg.image_width) * jpeg.image_height > most) return false;
        bitmap.width = int(jpeg.image_width);
        bitmap.height = int(jpeg.image_height);
        if (part == Part::size) return true;
        jpeg.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg);
        bitmap.pixels.resize(size_t(bitmap.width) * bitmap.height);
        // Rows come from the top down and are stored from the end: with three rows the places are
        // 2, 1, 0.
        for (int row = bitmap.height; row-- > 0;) {
            auto* start = reinterpret_cast<uint8_t*>(&bitmap.pixels[size_t(row) * bitmap.width]);
            jpeg_read_scanlines(&jpeg, &start, 1);
        }
        return true;
    }

    jpeg_decompress_struct jpeg{};
    jpeg_error_mgr errors{};
    std::jmp_buf fault;
    Bitmap bitmap;
};

Bitmap readJpeg(std::string_view file, uint64_t most, Part part) {
    JpegReader reader;
    if (!reader.read(file, most, part)) throw FormatError("it is damaged or too large");
    return std::move(reader.bitmap);
}

// The first bytes decide the kind, whatever the name says.
Bitmap read(std::string_view name, std::string_view file, uint64_t most, Part part) {
    try {
        if (file.starts_with("\x89PNG")) return readPng(file, most, part);
        if (file.starts_with("\xFF\xD8")) return readJpeg(file, most, part);
        throw FormatError("it is neither PNG nor JPEG");
    } catch (const FormatError& error) {
        logError("Can't read the picture {}: {}", name, error.what());
        return {};
    }
}

// The mean of four in each channel.
uint32_t blend(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    // Channels are summed one by one, so none carries into its neighbour. The mean is rounded
    // down: 255, 255, 0 and 0 give 127.
    uint32_t mean = 0;
    for (const int shift : {0, 8, 16, 24}) {
        const auto part = [shift](uint32_t pixel) { return pixel >> shift & 0xFF; };
        mean |= (part(a) + part(b) + part(c) + part(d)) / 4 << shift;
    }
    return mean;
}

// An odd last row or column is dropped, so 5 becomes 2. A side of 1 stays 1, and its pixel is
// taken twice by holding the coordinates within the picture.
Bitmap halved(const Bitmap& picture) {
    Bitmap half{std::max(picture.width / 2, 1), std::max(picture.height / 2, 1), {}};
    half.pixels.resize(size_t(half.width) * half.height);
    const auto pixel = [&](int x, int y) {
        return picture
            .pixels[size_t(std::min(y, picture.height - 1)) * picture.width + std::min(x, picture.width - 1)];
    };
    for (int y = 0, place = 0; y < half.height; y++)
        for (int x = 0; x < half.width; x++)
            half.pixels[place++] = blend(pixel(2 * x, 2 * y), pixel(2 * x + 1, 2 * y),
                                         pixel(2 * x, 2 * y + 1), pixel(2 * x + 1, 2 * y + 1));
    return half;
}

}  // namespace

void setDecoding(Decoding when) {
    decoding = when;
}

Bitmap openPicture(std::string_view name, std::string_view file, uint64_t most) {
    if (decoding == Decoding::atOnce) return readPicture(name, file, most);
    Bitmap bitmap = read(name, file, most, Part::size);
    const size_t count = size_t(bitmap.width) * bitmap.height;
    if (count == 0) return {};
    // The function may run long after this call, so it takes copies of the name and the file. It
    // must give as many pixels as the size already promised.
    bitmap.decode = [=, name = std::string(name), file = std::string(file)] {
        RawVector<uint32_t> pixels = std::move(readPicture(name, file).pixels);
        pixels.resize(count, 0);  // of a damaged file, too
        return pixels;
    };
    return bitmap;
}

Bitmap readPicture(std::string_view name, std::string_view file, uint64_t most) {
    return read(name, file, most, Part::all);
}

// For a limit of 256, 1000 by 300 goes to 500 by 150 and then 250 by 75. The limit must be at
// least 1, since halving never gets below that.
Bitmap shrunk(Bitmap picture, int longestSide) {
    while (std::max(picture.width, picture.height) > longestSide)
        picture = halved(picture);
    return picture;
}

}  // namespace tessel
