/*
 * Packs pictures into one sheet and describes where each lies. arranged lays them out in rows for
 * a given width, smallest tries the widths and keeps the result with the least area, and sheet
 * then copies the pixels and writes the description. Nothing is drawn before the layout is
 * settled, and pictures and places are matched by index throughout.
 */
#include <algorithm>
#include <fmt/ranges.h>
#include <numeric>
#include <optional>
#include <stdexcept>

#include "picture.h"

namespace wrenholt {
namespace {

struct Place {
    int x = 0;
    int y = 0;
};

struct Arrangement {
    int width = 0;
    int height = 0;
    std::vector<Place> places;
};

// So far apart that small versions of the sheet don't mix neighbours.
constexpr int gap = 8;
constexpr int largest = 2048;

// Its edge goes on a little beyond it, so that stretching doesn't fade it out.
void place(Picture& sheet, const Picture& picture, Place place) {
    // Twice this is less than the gap, so the widened edges of neighbours don't overlap, and since
    // places keep a gap from the sheet's edge, the writes stay within it.
    constexpr int beyond = 2;
    for (int y = -beyond; y < picture.height + beyond; y++) {
        for (int x = -beyond; x < picture.width + beyond; x++) {
            const uint8_t* pixel =
                picture.at(std::clamp(x, 0, picture.width - 1), std::clamp(y, 0, picture.height - 1));
            std::copy_n(pixel, 4, sheet.at(place.x + x, place.y + y));
        }
    }
}

// In rows, the highest pictures first.
std::optional<Arrangement> arranged(const std::vector<Picture>& pictures, int width) {
    // Indices are sorted instead of the pictures, so that places[i] still belongs to pictures[i].
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return pictures[a].height > pictures[b].height; });

    Arrangement result{width, 0, std::vector<Place>(pictures.size())};
    int x = gap, y = gap, rowHeight = 0;
    for (size_t i : order) {
        const Picture& picture = pictures[i];
        if (x + picture.width + gap > width) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        // Even an empty row is too narrow for this picture, so this width is out of the question.
        if (x + picture.width + gap > width) return {};
        result.places[i] = {x, y};
        x += picture.width + gap;
        rowHeight = std::max(rowHeight, picture.height);
    }
    // Rounded up to a multiple of 4: a single row 33 high needs 8 + 33 + 8 = 49 and gets 52.
    result.height = (y + rowHeight + gap + 3) / 4 * 4;
    if (result.height > largest) return {};
    return result;
}

Arrangement smallest(const std::vector<Picture>& pictures) {
    std::optional<Arrangement> best;
    for (int width = 64; width <= largest; width += 64) {
        std::optional<Arrangement> next = arranged(pictures, width);
        // Of equal areas the narrower stays, since it is tried first.
        if (next && (!best || next->width * next->height < best->width * best->height)) best = next;
    }
    if (!best) throw std::runtime_error("The pictures don't fit into one sheet: make two folders of them");
    return *best;
}

}  // namespace

std::vector<BuiltFile> sheet(const std::string& name, std::vector<Picture> pictures) {
    // This must come before the arranging, since places go by index. It also makes the sheet
    // independent of the order in which pictures with different names come in.
    std::sort(pictures.begin(), pictures.end(), [](auto& a, auto& b) { return a.name < b.name; });
    Arrangement arrangement = smallest(pictures);
    Picture all = blankPicture(name, arrangement.width, arrangement.height);
    std::string description = fmt::format(
        "# name;left;top;width;height;pivot x;pivot y;border left;right;top;bottom\n:size={}x{}\n", all.width,
        all.height);
    for (size_t i = 0; i < pictures.size(); i++) {
        const Picture& picture = pictures[i];
        auto [left, top] = arrangement.places[i];
        place(all, picture, {left, top});
        description +=
            fmt::format("{};{};{};{};{};{};{};{}\n", picture.name, left, top, picture.width, picture.height,
                        picture.pivot[0], picture.pivot[1], fmt::join(picture.border, ";"));
    }
    return {{name + ".png", png(all)}, {name + ".tpsheet", description}};
}

}  // namespace wrenholt
