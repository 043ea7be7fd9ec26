#include "tessel/assets/pictures.h"

#include <SDL_image.h>
#include <mutex>

#include "tessel/base/jobs.h"

namespace tessel {
namespace {

// Pixels; more than any screen shows, and a quarter of a gigabyte in memory.
constexpr uint64_t largest = uint64_t(8192) * 8192;

uint32_t bigEndian(std::string_view bytes, size_t at, int count) {
    uint32_t value = 0;
    for (int i = 0; i < count; i++)
        value = value << 8 | (at + i < bytes.size() ? uint8_t(bytes[at + i]) : 0);
    return value;
}

// The number of pixels that the file claims to have, before any memory is spent on them. 0 if it can't tell.
uint64_t pixelsOfPng(std::string_view file) {
    return uint64_t(bigEndian(file, 16, 4)) * bigEndian(file, 20, 4);
}

uint64_t pixelsOfJpeg(std::string_view file) {
    // Segments follow each other, each with its length, until one starts the frame.
    for (size_t at = 2; at + 9 < file.size(); at += 2 + bigEndian(file, at + 2, 2)) {
        while (at + 9 < file.size() && file[at + 1] == '\xFF')
            at++;
        const uint32_t marker = bigEndian(file, at, 2);
        if (marker < 0xFF01) return 0;
        const bool startsFrame =
            marker >= 0xFFC0 && marker <= 0xFFCF && marker != 0xFFC4 && marker != 0xFFC8 && marker != 0xFFCC;
        if (startsFrame) return uint64_t(bigEndian(file, at + 5, 2)) * bigEndian(file, at + 7, 2);
    }
    return 0;
}

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

Surface load(std::string_view file) {
    static std::once_flag ready;
    std::call_once(ready, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });

    const bool png = file.starts_with("\x89PNG"), jpeg = file.starts_with("\xFF\xD8");
    const uint64_t pixels = png ? pixelsOfPng(file) : jpeg ? pixelsOfJpeg(file) : 0;
    SDL_Surface* surface = nullptr;
    if (pixels == 0 || pixels > largest)
        SDL_SetError(png || jpeg ? "it has no sensible size" : "it is neither PNG nor JPEG");
    else if (SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())))
        surface = IMG_LoadTyped_RW(source, 1, png ? "PNG" : "JPG");
    return Surface(surface, SDL_FreeSurface);
}

}  // namespace

Bitmap readPicture(std::string_view name, std::string_view file) {
    Surface surface = load(file);
    if (surface && (surface->format->format != SDL_PIXELFORMAT_RGBA32 || SDL_HasColorKey(surface.get())))
        surface =
            Surface(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!surface) {
        logError("Can't read the picture {}: {}", name, SDL_GetError());
        SDL_TLSCleanup();  // the text of the error, which only SDL's own threads would free
        return {};
    }
    Bitmap bitmap{surface->w, surface->h, {}};
    bitmap.pixels.reserve(size_t(surface->w) * surface->h);
    for (int row = surface->h; row-- > 0;) {
        const auto* start = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) +
                                                              ptrdiff_t(row) * surface->pitch);
        bitmap.pixels.insert(bitmap.pixels.end(), start, start + surface->w);
    }
    return bitmap;
}

void readPicture(std::string name, std::string file, std::function<void(Bitmap)> done) {
    Jobs::instance().run([name = std::move(name), file = std::move(file)] { return readPicture(name, file); },
                         std::move(done));
}

}  // namespace tessel
