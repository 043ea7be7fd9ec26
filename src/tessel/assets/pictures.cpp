#include "tessel/assets/pictures.h"

#include <csetjmp>
#include <cstdio>
#include <jpeglib.h>
#include <png.h>

#include "tessel/base/errors.h"
#include "tessel/base/jobs.h"

namespace tessel {
namespace {

// Both kinds are decoded straight into the bitmap: fresh memory is most of what a picture costs.
Bitmap readPng(std::string_view file, uint64_t most) {
    png_image image{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) throw FormatError(image.message);
    if (uint64_t(image.width) * image.height > most) {
        png_image_free(&image);
        throw FormatError("it is too large");
    }
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap{int(image.width), int(image.height),
                  RawVector<uint32_t>(size_t(image.width) * image.height)};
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

    bool read(std::string_view file, uint64_t most) {
        if (setjmp(fault)) return false;
        jpeg_create_decompress(&jpeg);
        jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(file.data()), file.size());
        jpeg_read_header(&jpeg, TRUE);
        if (uint64_t(jpeg.image_width) * jpeg.image_height > most) return false;
        jpeg.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg);
        bitmap.width = int(jpeg.output_width);
        bitmap.height = int(jpeg.output_height);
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

Bitmap readJpeg(std::string_view file, uint64_t most) {
    JpegReader reader;
    if (!reader.read(file, most)) throw FormatError("it is damaged or too large");
    return std::move(reader.bitmap);
}

}  // namespace

Bitmap readPicture(std::string_view name, std::string_view file, uint64_t most) {
    try {
        if (file.starts_with("\x89PNG")) return readPng(file, most);
        if (file.starts_with("\xFF\xD8")) return readJpeg(file, most);
        throw FormatError("it is neither PNG nor JPEG");
    } catch (const FormatError& error) {
        logError("Can't read the picture {}: {}", name, error.what());
        return {};
    }
}

void readPicture(std::string name, std::string file, std::function<void(Bitmap)> done) {
    Jobs::instance().run([name = std::move(name), file = std::move(file)] { return readPicture(name, file); },
                         std::move(done));
}

}  // namespace tessel
