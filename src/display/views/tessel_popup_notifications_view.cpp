#include "display/views/tessel_popup_notifications_view.h"

namespace wrenholt {

void TesselPopupNotificationsView::initResources() {
    textView_ = loadedView()->getChild<TesselTextFieldJXObject>("TextField");
    setBackView(textView_);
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
    textView_->setText(text_);
    TextFormat format = textView_->textFormat();
    format.outline = {2, 2, fmt::format("#{:06X}", color_)};
    textView_->setTextFormat(format);
}

}  // namespace wrenholt
