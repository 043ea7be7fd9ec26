// Drawn glyphs: white with alpha, like any white picture. They stand on pages, which are textures; all glyphs
// of one text are on the same page, so that it is drawn in one go. A full page is followed by a new one and
// goes with the last text that uses it.
#pragma once

#include <map>
#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "tessel/font/font.h"
#include "tessel/gfx/texture.h"

namespace tessel {

using GlyphKey = std::pair<const Font*, GlyphLook>;
// For bars behind the letters.
inline constexpr GlyphKey whiteSpot = {nullptr, {}};

struct DrawnGlyph {
    Rect place;  // in pixels, from the pen on the baseline; empty for blanks
    Rect uv;
};

class GlyphPage {
public:
    explicit GlyphPage(int size);

    const std::shared_ptr<Texture>& texture() const { return texture_; }
    const DrawnGlyph* find(const GlyphKey& key) const;
    // False when the page is full.
    bool add(const GlyphKey& key);

private:
    struct Row {
        int bottom;
        int height;
        int end;  // where the next glyph goes
    };

    Row* rowFor(int width, int height);

    std::shared_ptr<Texture> texture_;
    std::map<GlyphKey, DrawnGlyph> glyphs_;
    std::vector<Row> rows_;
    int top_ = 0;  // of the last row
};

class GlyphAtlas {
public:
    // A page with all these glyphs; hold it as long as it is drawn from. What is too large for any page is
    // missing on it.
    std::shared_ptr<const GlyphPage> pageWith(std::span<const GlyphKey> glyphs);

private:
    std::shared_ptr<GlyphPage> current_;
    std::vector<std::weak_ptr<GlyphPage>> older_;
};

}  // namespace tessel
