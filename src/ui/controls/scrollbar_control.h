// A long text, or anything else that is higher than its mask, with a bar beside it whose thumb follows it and
// can be dragged. The bar's view has "Back" and "Slider"; they are only seen while there is something to
// scroll.
//
//     scroll_.emplace(text_, getChild("Mask"), getChild("Scrollbar"));   // {"use": "mask"}, {"use":
//     "scrollbar"}
//
//     text_->setHeight(text_->boundsMaxSize().y);
//     scroll_->onContentUpdated();
//     scroll_->setDefaultPosition(Align::UpperCenter);
#pragma once

#include "ui/controls/scrollable_area_base.h"

namespace wrenholt {

class ScrollbarControl : public ScrollableAreaBase {
public:
    ScrollbarControl(const Ref<IJXObject>& content, const Ref<IJXObject>& mask, const Ref<IJXObject>& slider,
                     float scrollWheelSpeed = USUAL_WHEEL_SPEED);
    ~ScrollbarControl() override { showBar(false); }

    // The thumb stays where it is, and the content goes by it.
    void onContentUpdated() override;
    bool sliderInActiveState() const { return travel().y > 0; }

private:
    void showBar(bool shown);
    float sliderTravel() const { return (backSlider_->height() - slider_->height()) / 2; }
    // The thumb's way for each unit of the content's.
    float scrollFactor() const override;
    void onContentMoved() override;

    Ref<IJXObject> backSlider_, slider_;
};

}  // namespace wrenholt
