/*
 * Reads a font through FreeType, measures it and draws its glyphs. Measuring and drawing go
 * through face(), which opens a file left for later on first use; without a usable face the
 * answers are 0, false or empty. Measures come in the font's own units and are divided by its em,
 * while draw() scales to pixels. Both load into the one glyph slot of the FT_Face, which the next
 * load overwrites, so results are copied out at once.
 */
#include "tessel/font/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include "tessel/base/log.h"

namespace tessel {
namespace {

constexpr int boldFrom = 600;  // on the scale on which regular is 400 and bold is 700

}  // namespace

struct Font::Face {
    std::string content;  // FreeType reads from it as long as the face lives
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    bool bold = false;
    // Asked for again and again while lines are broken.
    mutable std::unordered_map<char32_t, uint32_t> glyphs;
    mutable std::unordered_map<uint32_t, float> advances;

    // With a path instead of the content only what is used of the file is ever read.
    Face(std::string given, const std::string& path) : content(std::move(given)) {
        if (FT_Init_FreeType(&library)) return;
        const auto* bytes = reinterpret_cast<const FT_Byte*>(content.data());
        const FT_Error error =
            path.empty() ? FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(content.size()), 0, &face)
                         : FT_New_Face(library, path.c_str(), 0, &face);
        if (error) face = nullptr;
        if (!face) return;
        const auto* weights = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
        // Semi-bold counts as bold too. The style flag serves fonts without an OS/2 table.
        bold = weights ? weights->usWeightClass >= boldFrom : (face->style_flags & FT_STYLE_FLAG_BOLD) != 0;
    }
    ~Face() {
        if (library) FT_Done_FreeType(library);  // and the face with it
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    // share() divides by units_per_EM, and characters are looked up in the charmap.
    bool usable() const { return face && FT_IS_SCALABLE(face) && face->units_per_EM > 0 && face->charmap; }
    float share(FT_Pos units) const { return static_cast<float>(units) / face->units_per_EM; }
};

Font::Font(std::string name) : name_(std::move(name)) {}
Font::~Font() = default;

bool Font::load(std::string file) {
    if (!take(std::make_unique<const Face>(std::move(file), ""))) return false;
    // Else face() would replace the new file with the one that was to be read later.
    path_.clear();
    return true;
}

bool Font::take(std::unique_ptr<const Face> face) const {
    if (!face->usable()) {
        logWarning("The file of the font {} is missing or damaged", name_);
        return false;
    }
    // The remembered glyphs and advances go with the old face, as they belong to its file.
    face_ = std::move(face);
    return true;
}

const Font::Face* Font::face() const {
    // The path is emptied before the file is opened, so a damaged one is tried and logged once.
    if (!path_.empty()) take(std::make_unique<const Face>("", std::exchange(path_, {})));
    return face_.get();
}

uint32_t Font::glyph(char32_t character) const {
    if (!face()) return 0;
    const auto [found, isNew] = face_->glyphs.try_emplace(character);
    if (isNew) found->second = FT_Get_Char_Index(face_->face, character);
    return found->second;
}

float Font::advance(uint32_t glyph) const {
    if (!face()) return 0;
    const auto [found, isNew] = face_->advances.try_emplace(glyph);
    // In font units: 1229 with 2048 to the em gives 0.6. A glyph that fails to load keeps 0.
    if (isNew && !FT_Load_Glyph(face_->face, glyph, FT_LOAD_NO_SCALE))
        found->second = face_->share(face_->face->glyph->metrics.horiAdvance);
    return found->second;
}

float Font::kerning(uint32_t left, uint32_t right) const {
    FT_Vector kerning = {};
    if (!face() || !FT_HAS_KERNING(face_->face) ||
        FT_Get_Kerning(face_->face, left, right, FT_KERNING_UNSCALED, &kerning))
        return 0;
    return face_->share(kerning.x);
}

bool Font::bold() const {
    return face() && face_->bold;
}

GlyphBitmap Font::draw(const GlyphLook& look) const {
    if (!this->face()) return {};
    // At 72 dpi a point is a pixel, so a size of 1280 is 20 pixels.
    const FT_Face face = face_->face;
    // The light hinter moves nothing sideways, so letters keep the distances that were measured.
    if (FT_Set_Char_Size(face, look.size, look.size, 72, 72) ||
        FT_Load_Glyph(face, look.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return {};

    FT_Outline& outline = face->glyph->outline;
    if (look.bold && !face_->bold) {
        // At 28 pixels, a size of 1792, strength is 64: one pixel wider and half a pixel higher.
        // FreeType lets the outline grow to the right and up, so half of that is taken back to
        // keep the letter centred.
        const FT_Pos strength = look.size / 28;
        FT_Outline_EmboldenXY(&outline, strength, strength / 2);
        FT_Outline_Translate(&outline, -strength / 2, -strength / 4);
    }
    if (look.italic) {
        // A point 10 pixels above the baseline moves about 2.1 pixels to the right; the baseline
        // stays.
        const FT_Matrix slant = {0x10000, 0x3700, 0, 0x10000};  // about 12 degrees
        FT_Outline_Transform(&outline, &slant);
    }
    FT_Outline_Translate(&outline, look.shift, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};

    const FT_Bitmap& drawn = face->glyph->bitmap;
    GlyphBitmap bitmap = {static_cast<int>(drawn.width),
                          static_cast<int>(drawn.rows),
                          face->glyph->bitmap_left,
                          face->glyph->bitmap_top,
                          {}};
    bitmap.coverage.reserve(static_cast<size_t>(bitmap.width) * bitmap.height);
    for (int row = 0; row < bitmap.height; row++) {
        // pitch is the distance between rows in memory, which can be larger than the width.
        const uint8_t* from = drawn.buffer + static_cast<ptrdiff_t>(row) * drawn.pitch;
        bitmap.coverage.insert(bitmap.coverage.end(), from, from + bitmap.width);
    }
    return bitmap;
}

}  // namespace tessel
