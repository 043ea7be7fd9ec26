// One line of texts that look different, such as a number between two words:
//
//     price_.emplace(getChild("PriceText"), 3);
//     price_->setText({"for ", "25", " diamonds"});
//
// The layout has them as "TextFieldPart_1" and so on, each with its own look, and "TextSimpleView" for the
// times when a single text says it all.
#pragma once

#include <span>

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class MultipartTextField {
public:
    MultipartTextField(const Ref<IJXObject>& resource, int partsCount);

    // Throws ArgumentError unless there is one for each part.
    void setText(std::span<const std::string> values);
    void setText(std::initializer_list<std::string> values) {
        setText(std::span(values.begin(), values.size()));
    }
    void setTextSimple(std::string_view text);
    // Where the line stands in its parent: MiddleLeft, MiddleCenter or MiddleRight.
    void setAlign(Align align) { align_ = align; }

    // Counted from 1. To change its colour or format.
    const Ref<TesselTextFieldJXObject>& part(int number) const { return parts_.at(number - 1); }
    // Whether the parts are shown, and not the single text. At first neither is chosen.
    bool isMultiActive() const { return isMultiActive_; }
    bool active() const { return resource_->active(); }
    void setActive(bool active) { resource_->setActive(active); }

private:
    static constexpr float CORRECTION_FACTOR = 1.09f;  // the parts need some air between them

    enum class Mode { simple, multi };
    void switchMode(Mode mode);

    Ref<IJXObject> resource_;
    std::vector<Ref<TesselTextFieldJXObject>> parts_;
    Ref<TesselTextFieldJXObject> simpleText_;
    bool isMultiActive_ = false;
    Align align_ = Align::MiddleCenter;
};

}  // namespace wrenholt
