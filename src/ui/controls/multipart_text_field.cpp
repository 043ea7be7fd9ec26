/*
 * Lays several text fields side by side as one line, or shows a single field in their stead.
 * Filling the parts measures each, adds up the widths, sets them out from left to right and then
 * moves the whole resource within its parent. The alignment is read only then, so it has to be set
 * before the texts.
 */
#include "ui/controls/multipart_text_field.h"

#include "tessel/base/errors.h"

namespace wrenholt {

MultipartTextField::MultipartTextField(const Ref<IJXObject>& resource, int partsCount) : resource_(resource) {
    for (int number = 1; number <= partsCount; number++) {
        parts_.push_back(
            resource->getChild<TesselTextFieldJXObject>(fmt::format("TextFieldPart_{}", number)));
        parts_.back()->setPivot({0, 0.5f});
    }
    simpleText_ = resource->getChild<TesselTextFieldJXObject>("TextSimpleView");
    simpleText_->setActive(false);
}

void MultipartTextField::setText(std::span<const std::string> values) {
    if (values.size() != parts_.size())
        throw tessel::ArgumentError("MultipartTextField set text failed! Invalid count of arguments!");
    switchMode(Mode::multi);
    float width = 0;
    for (size_t i = 0; i < parts_.size(); i++) {
        parts_[i]->setText(values[i]);
        parts_[i]->setWidth(parts_[i]->boundsMaxSize().x * CORRECTION_FACTOR);
        width += parts_[i]->width();
    }
    resource_->setWidth(width);
    // Widths of 21.8, 43.6 and 65.4 make a line of 130.8, whose parts begin at -65.4, -43.6 and 0.
    // The left pivots from the constructor make each x a left edge.
    float x = -width * 0.5f;
    for (const auto& part : parts_) {
        part->setX(x);
        x += part->width();
    }
    const float room = (resource_->parent()->width() - width) * 0.5f;
    if (align_ == Align::MiddleLeft) resource_->setX(-room);
    if (align_ == Align::MiddleRight) resource_->setX(room);
    if (align_ == Align::MiddleCenter) resource_->setX(0);
}

void MultipartTextField::setTextSimple(std::string_view text) {
    switchMode(Mode::simple);
    // Undoes the shift that an alignment gave the parts.
    resource_->setX(0);
    simpleText_->setText(text);
}

void MultipartTextField::switchMode(Mode mode) {
    isMultiActive_ = mode == Mode::multi;
    for (const auto& part : parts_)
        part->setActive(mode == Mode::multi);
    simpleText_->setActive(mode == Mode::simple);
}

}  // namespace wrenholt
