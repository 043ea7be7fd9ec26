// A text on the canvas. It stands in the rectangle of its element and is laid out when somebody asks for it
// or it is drawn, so a read sees every write before it, hidden or not. Writing what is there already costs
// nothing.
//
//     Text& title = object.add<Text>("Harvest", TextStyle{.font = &fonts.find("TAHOMA"), .size = 34});
//     Element::of(object).setWidth(title.preferredWidth());
//
// Letters are drawn at the real pixels of the screen, but measured without rounding.
#pragma once

#include "tessel/font/glyph_atlas.h"
#include "tessel/font/text_layout.h"
#include "tessel/ui/graphic.h"

namespace tessel {

class Text : public Graphic {
public:
    explicit Text(std::string text = {}, const TextStyle& style = {})
        : text_(std::move(text)), style_(style) {}

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    const TextStyle& style() const { return style_; }
    void setStyle(const TextStyle& style);

    // Its lines and letters as they stand now, seen from the upper left corner of the rectangle.
    const TextLayout& layout() const;
    // How wide another text would be here if only line feeds broke its lines, in a box of this size.
    float widthOf(std::string_view text, const Vec2& box) const;

    // At the size of letters that best fit takes, if that is on.
    float preferredWidth() const override { return layout().widthUnbroken(); }
    float preferredHeight() const override { return layout().size().y; }

    std::shared_ptr<Texture> texture() const override { return page_ ? page_->texture() : nullptr; }
    bool crisp() const override { return true; }
    std::shared_ptr<Component> copy() const override { return std::make_shared<Text>(*this); }

    // For typing: moves the text within its rectangle, where it is cut off from then on, and lays coloured
    // bars behind the letters. Bars count like the places of the layout.
    struct Bar {
        Rect place;
        Color color;

        bool operator==(const Bar&) const = default;
    };
    struct View {
        Vec2 shift = Vec2(0);
        std::vector<Bar> bars;

        bool operator==(const View&) const = default;
    };
    const std::optional<View>& view() const { return view_; }
    void setView(std::optional<View> view);

private:
    void build(FlatMesh& mesh) const override;
    bool outdated() const override;

    std::string text_;
    TextStyle style_;
    std::optional<View> view_;

    mutable bool changed_ = true;  // since it was laid out
    mutable Vec2 laidOutFor_ = Vec2(0);
    mutable uint32_t fonts_ = 0;  // the version of the fonts that it was laid out with
    mutable TextLayout layout_;
    mutable float builtFor_ = 0;  // pixels for each UI unit
    mutable uint32_t builtWith_ = 0;
    mutable std::shared_ptr<const GlyphPage> page_;
};

}  // namespace tessel
