/*
 * Ties a thumb and the scrolled content together in both directions. Dragging the thumb moves the
 * content through startDrag(), and each clamped move comes back by onContentMoved() to place the
 * thumb.
 */
#include "ui/controls/scrollbar_control.h"

#include "tessel/ui/pointer.h"

namespace wrenholt {

ScrollbarControl::ScrollbarControl(const Ref<IJXObject>& content, const Ref<IJXObject>& mask,
                                   const Ref<IJXObject>& slider, float scrollWheelSpeed)
    : ScrollableAreaBase(content, mask, scrollWheelSpeed),
      backSlider_(slider->getChild("Back")),
      slider_(slider->getChild("Slider")) {
    showBar(false);
    slider_->setY(backSlider_->height() / 2);
    slider_->object().getOrAdd<tessel::QuickTaps>();
    // The content goes against the thumb: at a factor of 0.2, 10 down is 50 up for the content.
    slider_->onMouseDown.add(this, [this] { startDrag({0, -1 / scrollFactor()}); });
    slider_->onMouseUp.add(this, &ScrollbarControl::reset);
    slider->onScroll.add(this, [this](float steps) { onWheel(steps); });
}

void ScrollbarControl::onContentUpdated() {
    showBar(sliderInActiveState());
    if (sliderInActiveState()) {
        // However long the content is, the thumb can be taken hold of.
        const float height =
            std::max(backSlider_->height() * mask()->height() / content()->height(), slider_->width());
        slider_->setHeight(std::min(height, backSlider_->height()));
        // The thumb's height has to be set first, because scrollFactor() is worked out from it.
        content()->setY(-slider_->y() / scrollFactor());
    }
    ScrollableAreaBase::onContentUpdated();
}

void ScrollbarControl::showBar(bool shown) {
    backSlider_->setActive(shown);
    slider_->setActive(shown);
}

float ScrollbarControl::scrollFactor() const {
    // A bar of 200 with a thumb of 50 leaves 75 each way; for a content travel of 375 that is 0.2.
    // A thumb that fills the bar would give 0, by which others divide.
    return sliderInActiveState() && sliderTravel() > 0 ? sliderTravel() / travel().y : SCROLL_FACTOR_DEFAULT;
}

void ScrollbarControl::onContentMoved() {
    if (sliderInActiveState()) slider_->setY(-content()->y() * scrollFactor());
}

}  // namespace wrenholt
