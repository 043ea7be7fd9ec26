/*
 * Turns SVG text into pixels and pixels into PNG bytes. recolored works on the text and so has to
 * come before drawSvg, which renders with librsvg into a cairo surface and stores RGBA, four bytes
 * a pixel, with colours not multiplied by alpha. png then fills in the colours of invisible pixels
 * on a copy and encodes that copy in memory.
 */
#include "picture.h"

#include <cmath>
#include <librsvg/rsvg.h>
#include <memory>
#include <png.h>
#include <regex>
#include <sstream>
#include <stdexcept>

#include "json.h"

namespace wrenholt {
namespace {

// An absent attribute leaves the values as they were. Too few numbers throw, and those beyond
// count are ignored.
template <class Value, size_t count>
void readAttribute(const std::string& root, const char* name, std::array<Value, count>& values) {
    std::smatch match;
    if (!std::regex_search(root, match, std::regex(std::string(name) + "=[\"']([^\"']*)[\"']"))) return;
    std::istringstream numbers(match[1]);
    // Reads decimals with a point, whatever the program's global locale is.
    numbers.imbue(std::locale::classic());
    for (Value& value : values)
        numbers >> value;
    if (!numbers)
        throw std::runtime_error(std::string(name) + " needs " + std::to_string(count) + " numbers");
}

// Textures are smoothed and shrunk on the screen, which mixes in the colours of pixels that can't be seen.
// So these take the colours of their neighbours, a few pixels far.
void spreadColors(Picture& picture) {
    constexpr int reach = 6;
    std::vector<uint8_t> known(picture.pixels.size() / 4);
    for (size_t i = 0; i < known.size(); i++)
        known[i] = picture.pixels[4 * i + 3] > 0;
    for (int step = 0; step < reach; step++) {
        // A step looks only at pixels known before it; testing `known` instead would let colours
        // run on along the scan within one step, past the reach.
        std::vector<uint8_t> before = known;
        for (int y = 0; y < picture.height; y++) {
            for (int x = 0; x < picture.width; x++) {
                if (before[static_cast<size_t>(y) * picture.width + x]) continue;
                int sum[3] = {}, count = 0;
                for (int v = std::max(0, y - 1); v <= std::min(picture.height - 1, y + 1); v++) {
                    for (int u = std::max(0, x - 1); u <= std::min(picture.width - 1, x + 1); u++) {
                        if (!before[static_cast<size_t>(v) * picture.width + u]) continue;
                        for (int c = 0; c < 3; c++)
                            sum[c] += picture.at(u, v)[c];
                        count++;
                    }
                }
                if (count == 0) continue;
                for (int c = 0; c < 3; c++)
                    picture.at(x, y)[c] = static_cast<uint8_t>(sum[c] / count);
                known[static_cast<size_t>(y) * picture.width + x] = 1;
            }
        }
    }
}

std::string lower(std::string text) {
    for (char& letter : text)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

}  // namespace

Picture blankPicture(std::string name, int width, int height) {
    Picture picture{std::move(name), width, height};
    // New bytes are 0, so the picture starts transparent; drawSvg relies on this where it skips
    // pixels.
    picture.pixels.resize(static_cast<size_t>(width) * height * 4);
    return picture;
}

Picture drawSvg(std::string name, std::string_view svg) {
    GError* error = nullptr;
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
        g_object_unref);
    auto fail = [&] {
        // Copied first, because g_clear_error frees the message.
        std::string reason = error ? error->message : "not drawable";
        g_clear_error(&error);
        throw std::runtime_error(reason);
    };
    if (!handle) fail();

    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) || width < 1 || height < 1 ||
        width > 4096 || height > 4096) {
        throw std::runtime_error("The svg needs a width and a height in pixels, up to 4096");
    }
    // Rounded up so that nothing is cut off: 20.5 gives 21 pixels, while the drawing area below
    // keeps 20.5 and with it the scale.
    Picture picture = blankPicture(std::move(name), static_cast<int>(std::ceil(width)),
                                   static_cast<int>(std::ceil(height)));
    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.width, picture.height),
        cairo_surface_destroy);
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), cairo_destroy);
    RsvgRectangle area{0, 0, width, height};
    if (!rsvg_handle_render_document(handle.get(), context.get(), &area, &error)) fail();
    // Finishes pending drawing, which cairo requires before the pixels are read directly.
    cairo_surface_flush(surface.get());

    const unsigned char* rows = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < picture.height; y++) {
        auto* row = reinterpret_cast<const uint32_t*>(rows + static_cast<ptrdiff_t>(y) * stride);
        for (int x = 0; x < picture.width; x++) {
            uint32_t alpha = row[x] >> 24;
            if (alpha == 0) continue;
            uint8_t* pixel = picture.at(x, y);
            for (int c = 0; c < 3; c++) {
                // cairo stores colours multiplied by alpha, and PNG wants them without. This
                // divides it out, rounded: a stored 64 at alpha 128 gives (64 * 255 + 64) / 128 =
                // 128. The shifts of 16, 8 and 0 pick red, green and blue.
                pixel[c] = static_cast<uint8_t>(((row[x] >> (16 - 8 * c) & 0xFF) * 255 + alpha / 2) / alpha);
            }
            pixel[3] = static_cast<uint8_t>(alpha);
        }
    }

    std::string text(svg);
    size_t start = text.find("<svg");
    // Only the root's opening tag, so that attributes of inner elements aren't taken for its own.
    std::string root = text.substr(start, text.find('>', start) - start);
    readAttribute(root, "data-border", picture.border);
    readAttribute(root, "data-pivot", picture.pivot);
    if (picture.border[0] + picture.border[1] > picture.width ||
        picture.border[2] + picture.border[3] > picture.height) {
        throw std::runtime_error("data-border is larger than the picture");
    }
    return picture;
}

std::string recolored(std::string svg, std::string_view recipe, std::string_view palette) {
    Json colors = parseJson(palette);
    auto code = [&](const std::string& name) {
        if (!colors.contains(name)) throw std::runtime_error("No color \"" + name + "\" in the palette");
        return colors[name].get<std::string>();
    };
    std::map<std::string, std::string> changes;
    Json swaps = parseJson(recipe).at("colors");
    for (const auto& [from, to] : swaps.items()) {
        // A swap covers three tones, so {"red": "blue"} needs "red light", "red" and "red shade"
        // in the palette, and the same for blue; code throws otherwise.
        for (const char* tone : {" light", "", " shade"}) {
            // The keys are in lower case, as the lookup below is, so that #AABBCC and #aabbcc
            // match alike.
            changes[lower(code(from + tone))] = code(to.get<std::string>() + tone);
        }
    }

    std::string result;
    // The word boundary keeps the first six digits of an eight-digit colour from matching.
    std::regex anyColor("#[0-9a-fA-F]{6}\\b");
    auto rest = svg.cbegin();
    // One pass over the original text: replaced colours aren't looked at again, so red to blue and
    // blue to red can be swapped together.
    for (std::sregex_iterator match(svg.begin(), svg.end(), anyColor), end; match != end; ++match) {
        result.append(rest, (*match)[0].first);
        auto change = changes.find(lower(match->str()));
        result += change == changes.end() ? match->str() : change->second;
        rest = (*match)[0].second;
    }
    return result.append(rest, svg.cend());
}

std::string png(const Picture& original) {
    Picture picture = original;
    spreadColors(picture);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    // size goes in as the room available and comes out as the length written, to which the string
    // is then cut.
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, picture.pixels.data(), 0, nullptr)) {
        throw std::runtime_error(image.message);
    }
    bytes.resize(size);
    return bytes;
}

}  // namespace wrenholt
