/*
 * Keeps text and colour until the layout is loaded, so both may be set before that;
 * initResources() then applies them through update().
 */
#include "display/views/tessel_popup_notifications_view.h"

namespace wrenholt {

void TesselPopupNotificationsView::initResources() {
    textView_ = loadedView()->getChild<TesselTextFieldJXObject>("TextField");
    plate_ = loadedView()->getChild("Plate");
    setBackView(plate_);
    view()->setActive(true);
    update();
}

void TesselPopupNotificationsView::setText(const std::string& text) {
    text_ = text;
    update();
}

void TesselPopupNotificationsView::setColor(uint32_t color) {
    constexpr uint32_t usualColor = 0x4F2D17;
    color_ = color ? color : usualColor;
    update();
}

void TesselPopupNotificationsView::update() {
    if (!isInitialized()) return;
    TextFormat format = textView_->textFormat();
    // Six digits with leading zeros: 0x0000FF becomes "#0000FF", not "#FF".
    format.outline = {2, 2, fmt::format("#{:06X}", color_)};
    textView_->setTextFormat(format);
    constexpr float maxWidth = 760;
    constexpr size_t longestNumber = 14;
    wrapAround({{textView_, text_}}, maxWidth, tessel::Vec4(30, 12, 30, 10));
    // 14 bytes still stand without the plate, 15 get it. size() counts bytes, so letters that take
    // several get there sooner.
    plate_->setActive(text_.size() > longestNumber);
}

}  // namespace wrenholt
