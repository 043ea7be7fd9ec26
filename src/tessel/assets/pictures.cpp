#include "tessel/assets/pictures.h"

#include <atomic>
#include <csetjmp>
#include <cstdio>
#include <jpeglib.h>
#include <png.h>

#include "tessel/base/errors.h"
#include "tessel/base/jobs.h"

namespace tessel {
namespace {

std::atomic<Decoding> decoding = Decoding::atOnce;

enum class Part { size, all };

struct PngImage : png_image {
    PngImage() : png_image{.version = PNG_IMAGE_VERSION} {}
    ~PngImage() { png_image_free(this); }
    PngImage(const PngImage&) = delete;
};

// Both kinds are decoded straight into the bitmap: fresh memory is most of what a picture costs.
Bitmap readPng(std::string_view file, uint64_t most, Part part) {
    PngImage image;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) throw FormatError(image.message);
    if (uint64_t(image.width) * image.height > most) throw FormatError("it is too large");
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap{int(image.width), int(image.height), {}};
    if (part == Part::size) return bitmap;
    bitmap.pixels.resize(size_t(image.width) * image.height);
    const int lowestRowFirst = -int(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), lowestRowFirst, nullptr))
        throw FormatError(image.message);
    return bitmap;
}

// The library reports a fault by a call that must not return.
struct JpegReader {
    JpegReader() {
        jpeg.err = jpeg_std_error(&errors);
        errors.error_exit = [](j_common_ptr jpeg) {
            std::longjmp(static_cast<JpegReader*>(jpeg->client_data)->fault, 1);
        };
        errors.output_message = [](j_common_ptr) {};
        jpeg.client_data = this;
    }
    ~JpegReader() { jpeg_destroy_decompress(&jpeg); }

    bool read(std::string_view file, uint64_t most, Part part) {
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

}  // namespace

void setDecoding(Decoding when) {
    decoding = when;
}

Bitmap openPicture(std::string_view name, std::string_view file, uint64_t most) {
    if (decoding == Decoding::atOnce) return readPicture(name, file, most);
    Bitmap bitmap = read(name, file, most, Part::size);
    const size_t count = size_t(bitmap.width) * bitmap.height;
    if (count == 0) return {};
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

void readPicture(std::string name, std::string file, std::function<void(Bitmap)> done) {
    Jobs::instance().run([name = std::move(name), file = std::move(file)] { return readPicture(name, file); },
                         std::move(done));
}

}  // namespace tessel
