/*
 * Collects drawn glyphs on texture pages so that one text needs one page. Its glyphs are looked
 * for on the current page, then on older ones, then added to the current page, and only then does
 * a new page begin. The atlas itself keeps only the current page alive; older ones last as long as
 * somebody else holds them. Glyphs are never moved on a page, so their places stay valid.
 */
#include "tessel/font/glyph_atlas.h"

#include "tessel/base/log.h"

namespace tessel {
namespace {

constexpr int smallestPage = 1024;
constexpr int largestPage = 4096;
// Between neighbours, which would else shine into each other where a text is drawn smaller than it was made.
constexpr int gap = 2;

Bitmap whitePixels(const GlyphBitmap& glyph) {
    Bitmap bitmap = {glyph.width, glyph.height, {}};
    bitmap.pixels.reserve(glyph.coverage.size());
    // Coverage starts with the top row, the bitmap with the bottom one. A coverage of 128 becomes
    // 0x80FFFFFF.
    for (int row = glyph.height - 1; row >= 0; row--)
        for (int column = 0; column < glyph.width; column++)
            bitmap.pixels.push_back(0xFFFFFF | glyph.coverage[row * glyph.width + column] << 24);
    return bitmap;
}

bool hasAll(const GlyphPage& page, std::span<const GlyphKey> glyphs) {
    return std::ranges::all_of(glyphs, [&](const GlyphKey& key) { return page.find(key); });
}

bool addAll(GlyphPage& page, std::span<const GlyphKey> glyphs) {
    return std::ranges::all_of(glyphs, [&](const GlyphKey& key) { return page.add(key); });
}

}  // namespace

GlyphPage::GlyphPage(int size)
    : texture_(std::make_shared<Texture>("glyphs", Bitmap::filled(size, size, {1, 1, 1, 0}), Wrap::clamp)) {}

const DrawnGlyph* GlyphPage::find(const GlyphKey& key) const {
    const auto found = glyphs_.find(key);
    return found == glyphs_.end() ? nullptr : &found->second;
}

// Rows hold glyphs of about one height, so little room is lost above them.
GlyphPage::Row* GlyphPage::rowFor(int width, int height) {
    // For a height of 20, gap included, rows of 20 to 27 will do.
    for (Row& row : rows_)
        if (row.height >= height && row.height <= height + height / 4 + 2 &&
            row.end + width <= texture_->width())
            return &row;
    if (top_ + height > texture_->height() || width > texture_->width()) return nullptr;
    rows_.push_back({top_, height, 0});
    top_ += height;
    return &rows_.back();
}

bool GlyphPage::add(const GlyphKey& key) {
    if (find(key)) return true;
    const auto& [font, look] = key;
    const GlyphBitmap glyph =
        font ? font->draw(look) : GlyphBitmap{4, 4, 0, 0, std::vector<uint8_t>(16, 255)};
    DrawnGlyph drawn;
    // Blanks take no room but are still entered below, so that find() knows them.
    if (!glyph.coverage.empty()) {
        Row* row = rowFor(glyph.width + gap, glyph.height + gap);
        if (!row) return false;
        const Vec2 corner(row->end, row->bottom), size(glyph.width, glyph.height);
        row->end += glyph.width + gap;
        texture_->setBlock(static_cast<int>(corner.x), static_cast<int>(corner.y), whitePixels(glyph));
        texture_->upload();
        // The lower edge: with top 10 and height 14 it lies 4 below the baseline.
        drawn.place = {Vec2(glyph.left, glyph.top - glyph.height), size};
        drawn.uv = {corner / texture_->size(), size / texture_->size()};
    }
    glyphs_.emplace(key, drawn);
    return true;
}

std::shared_ptr<const GlyphPage> GlyphAtlas::pageWith(std::span<const GlyphKey> glyphs) {
    if (current_ && hasAll(*current_, glyphs)) return current_;
    // lock() gives null for a page that is gone, so those are dropped first.
    std::erase_if(older_, [](const auto& page) { return page.expired(); });
    for (const auto& older : older_)
        if (const auto page = older.lock(); hasAll(*page, glyphs)) return page;
    if (current_ && addAll(*current_, glyphs)) return current_;

    if (current_) older_.push_back(std::exchange(current_, nullptr));
    // A page that proves too small is dropped, and the text starts again on one twice as wide and
    // high. The largest keeps the glyphs before the first that did not fit.
    for (int size = smallestPage; size <= largestPage; size *= 2) {
        current_ = std::make_shared<GlyphPage>(size);
        if (addAll(*current_, glyphs)) return current_;
    }
    logWarning("A text is too large to be drawn whole");
    return current_;
}

}  // namespace tessel
