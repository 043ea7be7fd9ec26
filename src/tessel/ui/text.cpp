#include "tessel/ui/text.h"

#include "tessel/font/fonts.h"
#include "tessel/ui/canvas.h"

namespace tessel {
namespace {

// Letters larger than this are drawn at this size and stretched.
constexpr float largestLetters = 400;

float pixelsPerUnit() {
    return Canvas::main() ? Canvas::main()->scaleFactor() : 1;
}

// Letters are drawn for the place within a pixel where they start, so that they are crisp without moving from
// where they were measured. The larger they are, the less of that can be seen.
float stepsPerPixel(float size) {
    return size < 24 ? 4 : size < 48 ? 2 : 1;
}

// Where and how a letter is drawn, in pixels from the element's pivot.
struct Stamp {
    GlyphKey key;
    Vec2 pen;
    float stretch;
    Color color;
};

Stamp stampOf(const TextGlyph& glyph, const Vec2& pen, float scale, const Color& textColor) {
    const float size = std::min(glyph.size * scale, largestLetters);
    const float steps = stepsPerPixel(size);
    const float x = std::round(pen.x * steps) / steps;
    const GlyphLook look = {glyph.glyph, static_cast<int>(std::round(size * 64)),
                            static_cast<int>((x - std::floor(x)) * 64), glyph.bold, glyph.italic};
    Color color = textColor;
    if (glyph.color) (color = *glyph.color).a *= textColor.a;
    return {{glyph.font, look}, Vec2(std::floor(x), std::round(pen.y)), glyph.size * scale / size, color};
}

// What of a part of a texture remains when its place is cut.
void cut(Rect& place, Rect& uv, const Rect& area) {
    const Vec2 low = glm::clamp(place.position, area.position, area.end());
    const Vec2 high = glm::clamp(place.end(), area.position, area.end());
    const Vec2 scale = uv.size / place.size;
    uv = {uv.position + (low - place.position) * scale, (high - low) * scale};
    place = {low, high - low};
}

}  // namespace

void Text::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    changed_ = true;
    rebuild();
}

void Text::setStyle(const TextStyle& style) {
    if (style == style_) return;
    style_ = style;
    changed_ = true;
    rebuild();
}

void Text::setView(std::optional<View> view) {
    if (view == view_) return;
    changed_ |= view.has_value() != view_.has_value();
    view_ = std::move(view);
    rebuild();
}

const TextLayout& Text::layout() const {
    const Vec2 box = element().size();
    const uint32_t fonts = Fonts::instance().version();
    if (changed_ || box != laidOutFor_ || fonts != fonts_) {
        TextStyle style = style_;
        style.truncate &= !view_;  // what moves in its rectangle leaves nothing out
        layout_ = TextLayout(text_, style, box);
        laidOutFor_ = box;
        fonts_ = fonts;
        changed_ = false;
    }
    return layout_;
}

float Text::widthOf(std::string_view text, const Vec2& box) const {
    return TextLayout(text, style_, box).widthUnbroken();
}

bool Text::outdated() const {
    return pixelsPerUnit() != builtFor_ || Fonts::instance().version() != builtWith_;
}

void Text::build(FlatMesh& mesh) const {
    const float scale = builtFor_ = pixelsPerUnit();
    builtWith_ = Fonts::instance().version();
    const TextLayout& layout = this->layout();
    Rect area = element().rect();
    const Vec2 corner = Vec2(area.position.x, area.end().y) + (view_ ? view_->shift : Vec2(0));

    std::vector<Stamp> stamps;
    std::vector<GlyphKey> keys{whiteSpot};
    for (const TextLine& line : layout.lines()) {
        for (size_t i = line.firstGlyph; i < line.endGlyph; i++) {
            const TextGlyph& glyph = layout.glyphs()[i];
            if (!glyph.font || !(glyph.size > 0)) continue;
            stamps.push_back(stampOf(glyph, (corner + glyph.place) * scale, scale, color()));
            keys.push_back(stamps.back().key);
        }
    }
    page_ = Fonts::instance().atlas().pageWith(keys);

    // A single line is cut at its ends only: many boxes are a little lower than their letters.
    if (layout.lines().size() == 1) area = {area.position - Vec2(0, area.size.y), area.size * Vec2(1, 3)};
    auto add = [&](Rect place, Rect uv, const Color& color) {
        if (view_) cut(place, uv, area);
        if (place.size.x > 0 && place.size.y > 0) mesh.addRect(place, uv, color);
    };
    if (view_)
        for (const Bar& bar : view_->bars)
            add({corner + bar.place.position, bar.place.size}, {page_->find(whiteSpot)->uv.center(), Vec2(0)},
                bar.color);
    for (const Stamp& stamp : stamps) {
        const DrawnGlyph* drawn = page_->find(stamp.key);
        if (!drawn) continue;
        const Vec2 low = stamp.pen + drawn->place.position * stamp.stretch;
        add({low / scale, drawn->place.size * stamp.stretch / scale}, drawn->uv, stamp.color);
    }
}

}  // namespace tessel
