/*
 * Reads colours from names or hexadecimal digits and writes them back as digits. Reading tries the
 * names first, then brings each accepted length to eight digits, so that one conversion serves
 * them all. Writing takes the packed colour apart byte by byte.
 */
#include "tessel/data/html_color.h"

#include <fmt/format.h>

#include "tessel/base/enums.h"
#include "tessel/data/numbers.h"

namespace tessel {

namespace {

struct NamedColor {
    std::string_view name;
    uint32_t rgb;
};
constexpr NamedColor namedColors[] = {
    {"aqua", 0x00FFFF},    {"black", 0x000000},    {"blue", 0x0000FF},      {"brown", 0xA52A2A},
    {"cyan", 0x00FFFF},    {"darkblue", 0x00008B}, {"fuchsia", 0xFF00FF},   {"green", 0x008000},
    {"grey", 0x808080},    {"gray", 0x808080},     {"lightblue", 0xADD8E6}, {"lime", 0x00FF00},
    {"magenta", 0xFF00FF}, {"maroon", 0x800000},   {"navy", 0x000080},      {"olive", 0x808000},
    {"orange", 0xFFA500},  {"purple", 0x800080},   {"red", 0xFF0000},       {"silver", 0xC0C0C0},
    {"teal", 0x008080},    {"white", 0xFFFFFF},    {"yellow", 0xFFFF00},
};

}  // namespace

std::optional<Color> readHtmlColor(std::string_view text) {
    for (const NamedColor& named : namedColors)
        if (equalIgnoringCase(text, named.name)) return colorFrom(named.rgb);
    if (!text.starts_with('#') || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        return std::nullopt;

    std::string digits;
    for (char digit : text.substr(1))
        digits.append(text.size() <= 5 ? 2 : 1, digit);
    if (digits.size() == 6) digits += "FF";
    auto rgba = digits.size() == 8 ? readHex(digits) : std::nullopt;
    if (!rgba) return std::nullopt;
    // The lowest byte is the opacity: FF880080 gives the colour FF8800 and 128 / 255, about 0.5.
    return colorFrom(*rgba >> 8, (*rgba & 0xFF) / 255.0f);
}

std::string htmlText(const Color& color) {
    uint32_t bytes = packed(color);
    // The lowest byte is written first, so 0x800088FF becomes "#FF880080".
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", bytes & 0xFF, bytes >> 8 & 0xFF, bytes >> 16 & 0xFF,
                       bytes >> 24);
}

}  // namespace tessel
