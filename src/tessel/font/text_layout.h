// Where each letter of a text stands. Works without a screen, and comes out the same on every one.
//
//     TextLayout layout("Build a <b>barn</b>", style, {300, 0});
//     float height = layout.size().y;
//
// A box that is not wider than 0 breaks no lines, and one that is not higher than 0 sets no limit. Lines are
// equally high in all fonts, so a window that was laid out in one language holds in the others. Texts run
// from left to right; places count from the upper left corner of the box, with y up.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "tessel/font/text_style.h"
#include "tessel/math/box.h"
#include "tessel/math/color.h"

namespace tessel {

struct TextGlyph {
    const Font* font = nullptr;  // null: nothing to draw
    uint32_t glyph = 0;
    Vec2 place = Vec2(0);  // of the pen, on the baseline
    float advance = 0;
    float size = 0;
    bool bold = false;
    bool italic = false;
    std::optional<Color> color;  // if a mark gives it one

    // The character, in UTF-16 units of the text.
    uint32_t index = 0;
    uint32_t units = 1;
};

struct TextLine {
    // The characters without the blanks at the end, in UTF-16 units of the text.
    size_t begin = 0;
    size_t end = 0;
    Rect rect;
    // All its glyphs, the blanks at the end too.
    size_t firstGlyph = 0;
    size_t endGlyph = 0;
    bool endsParagraph = false;
};

class TextLayout {
public:
    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, const Vec2& box);

    const std::vector<TextLine>& lines() const { return lines_; }
    const std::vector<TextGlyph>& glyphs() const { return glyphs_; }
    // What all lines take, those too that were left out.
    const Vec2& size() const { return size_; }
    // The widest line if only line feeds broke lines.
    float widthUnbroken() const { return widthUnbroken_; }
    // The size of letters that was taken.
    float fontSize() const { return fontSize_; }

    // For typing: the line of no width before a character, and the character whose front is nearest.
    Rect caret(size_t index) const;
    size_t characterAt(const Vec2& point) const;

private:
    void place(const Vec2& standing, const Vec2& box);

    std::vector<TextLine> lines_;
    std::vector<TextGlyph> glyphs_;
    Vec2 size_ = Vec2(0);
    float widthUnbroken_ = 0;
    float fontSize_ = 0;
    size_t length_ = 0;  // of the text, in UTF-16 units
};

// Whether the font itself knows every character, without the help of others.
bool knows(const Font& font, std::string_view text);

}  // namespace tessel
