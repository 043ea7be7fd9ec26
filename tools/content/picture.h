// Pictures: drawn from SVG, coloured anew, packed into sheets, written as PNG.
//
// The root of an SVG tells what a sheet needs to know:
//   <svg width="120" height="80" data-border="30 30 24 32" data-pivot="0.5 0">
// data-border: how wide the parts on the left, right, top and bottom are that keep their size when the
// picture is stretched. data-pivot: the point that stays, as shares of the size from the lower left.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "built_file.h"

namespace wrenholt {

// Rows from the top; four bytes a pixel: red, green, blue, alpha, colours not multiplied by alpha.
struct Picture {
    std::string name;
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;
    std::array<int, 4> border{};  // left, right, top, bottom
    std::array<double, 2> pivot{0.5, 0.5};

    uint8_t* at(int x, int y) { return &pixels[4 * (static_cast<size_t>(y) * width + x)]; }
    const uint8_t* at(int x, int y) const { return const_cast<Picture*>(this)->at(x, y); }
};

Picture blankPicture(std::string name, int width, int height);
Picture drawSvg(std::string name, std::string_view svg);

// The SVG in other colours, as the recipe says: {"of": "apple.svg", "colors": {"red": "green"}} puts the
// three tones of one colour of the palette in the place of another's.
std::string recolored(std::string svg, std::string_view recipe, std::string_view palette);

std::string png(const Picture& picture);

// NAME.png with all pictures, and NAME.tpsheet, which tells where each is.
std::vector<BuiltFile> sheet(const std::string& name, std::vector<Picture> pictures);

}  // namespace wrenholt
