// One font. It has its name from the start and takes its file when that arrives; until then, and when the
// file is damaged, it has no glyphs and others draw its texts. All measures are shares of the text's size,
// never rounded, so a text is as wide on every screen.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "tessel/base/handle.h"

namespace tessel {

// How much of each pixel a glyph covers, row by row from the top.
struct GlyphBitmap {
    int width = 0;
    int height = 0;
    int left = 0;  // from the pen to the first column
    int top = 0;   // from the baseline up to the first row
    std::vector<uint8_t> coverage;
};

// What a glyph looks like, apart from its colour.
struct GlyphLook {
    uint32_t glyph = 0;
    int size = 0;   // in 64ths of a pixel
    int shift = 0;  // how far it is moved right within its pixel, in 64ths of one
    bool bold = false;
    bool italic = false;

    auto operator<=>(const GlyphLook&) const = default;
};

class Font : public Trackable {
public:
    explicit Font(std::string name);
    ~Font() override;

    const std::string& name() const { return name_; }
    bool loaded() const { return face() != nullptr; }
    // Takes the content of a font file. A damaged one is logged and changes nothing.
    bool load(std::string file);
    // The same with a file that is opened when the font is first used. It must stay as it is: those of far
    // scripts are large, so only the glyphs that are drawn are read.
    void loadLater(std::string path) { path_ = std::move(path); }

    // 0 for what the font has no glyph for.
    uint32_t glyph(char32_t character) const;
    float advance(uint32_t glyph) const;
    float kerning(uint32_t left, uint32_t right) const;
    // Whether its letters are bold already, so that a bold text needs nothing more.
    bool bold() const;
    // Another font that has the bold letters of this one, if any.
    const Font* boldFont() const { return boldFont_; }
    void setBoldFont(const Font* font) { boldFont_ = font; }

    GlyphBitmap draw(const GlyphLook& look) const;

private:
    struct Face;

    const Face* face() const;
    bool take(std::unique_ptr<const Face> face) const;

    std::string name_;
    const Font* boldFont_ = nullptr;
    mutable std::string path_;  // of a file that is still to be read
    mutable std::unique_ptr<const Face> face_;
};

}  // namespace tessel
