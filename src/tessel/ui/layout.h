// Elements that size themselves and each other by what they hold, for panels around texts of any length.
// They run late in every frame, from the outermost object with such a component downwards: all widths first,
// then all heights, because the height of a text depends on its width. A change thus shows in the same frame
// and can be read in the next. Children whose own active flag is off take no room; faded ones do.
#pragma once

#include "tessel/ui/element.h"

namespace tessel {

class LayoutPart : public Component {
protected:
    LayoutPart() : Component(Steps::lateUpdate) {}

    void added() override { Element::of(object()); }
    void lateUpdate(float frameTime) override;
};

// Gives the element the size that its content would like to have.
class SizeFitter final : public LayoutPart {
public:
    std::shared_ptr<Component> copy() const override { return std::make_shared<SizeFitter>(*this); }
};

// Places the children in a row or a column and sizes them, so that together they fill the element.
class LayoutGroup final : public LayoutPart {
public:
    enum class Direction { horizontal, vertical };

    // The padding is left, bottom, right, top.
    explicit LayoutGroup(Direction direction, const Vec4& padding = Vec4(0))
        : direction_(direction), padding_(padding) {}

    Direction direction() const { return direction_; }
    const Vec4& padding() const { return padding_; }
    void setPadding(const Vec4& padding) { padding_ = padding; }

    std::shared_ptr<Component> copy() const override { return std::make_shared<LayoutGroup>(*this); }

private:
    Direction direction_;
    Vec4 padding_;
};

// Says what size the element would like to have, whatever it holds. Negative values say nothing.
class LayoutSize final : public Component {
public:
    bool sizeEnabled() const { return enabled_; }
    void setSizeEnabled(bool enabled) { enabled_ = enabled; }
    const Vec2& least() const { return least_; }
    void setLeast(const Vec2& size) { least_ = size; }
    const Vec2& preferred() const { return preferred_; }
    void setPreferred(const Vec2& size) { preferred_ = size; }

    std::shared_ptr<Component> copy() const override { return std::make_shared<LayoutSize>(*this); }

private:
    bool enabled_ = true;
    Vec2 least_ = Vec2(-1);
    Vec2 preferred_ = Vec2(-1);
};

}  // namespace tessel
