// How a text looks and where it stands in its box. The names and numbers of the enumerations are those that
// layouts are written with.
#pragma once

#include <cstdint>

#include "tessel/math/vector.h"

namespace tessel {

class Font;

enum class Align {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
    Top,
    Left,
    Right,
    Center,
    Flush,
    Bottom,
    Capline,
    Midline,
    Baseline,
    Justified,
    TopLeft,
    TopFlush,
    TopRight,
    TopJustified,
    TopGeoAligned,
    BottomLeft,
    BottomFlush,
    BottomRight,
    BottomJustified,
    BottomGeoAligned,
    CaplineLeft,
    CaplineFlush,
    CaplineRight,
    CaplineJustified,
    CaplineGeoAligned,
    MidlineLeft,
    MidlineFlush,
    MidlineRight,
    MidlineJustified,
    MidlineGeoAligned,
    BaselineLeft,
    BaselineFlush,
    BaselineRight,
    BaselineJustified,
    BaselineGeoAligned,
    CenterGeoAligned,
};

// Where a text with this alignment stands: x from 0, left, to 1, right; y from 0, top, to 1, bottom. What
// would stretch its lines starts at the left instead.
Vec2 standing(Align align);

// Those from Highlight on look normal.
enum class FontStyle {
    Normal,
    Bold,
    Italic,
    BoldAndItalic,
    Highlight,
    Subscript,
    Underline,
    Superscript,
    Strikethrough,
    LowerCase,
    SmallCaps,
    UpperCase,
};

struct TextStyle {
    const Font* font = nullptr;  // null: the first fallback font
    float size = 14;
    FontStyle style = FontStyle::Normal;
    Align align = Align::UpperLeft;
    bool markup = true;

    // Factors on the usual distances.
    float characterSpacing = 1;
    float wordSpacing = 1;
    float lineSpacing = 1;
    float paragraphSpacing = 1;

    bool wrap = false;
    bool truncate = false;  // leaves out the lines that the box is too low for, but never the first

    // Takes the largest whole size between these at which the text fits its box, words unbroken.
    // Sizes in the text's marks grow and shrink along.
    bool bestFit = false;
    int leastSize = 0;
    int greatestSize = 0;

    bool operator==(const TextStyle&) const = default;
};

}  // namespace tessel
