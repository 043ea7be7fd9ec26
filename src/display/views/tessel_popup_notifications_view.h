// A short text that appears somewhere for a moment, with a glow in the colour of what it tells. Words stand
// on a plate, as they may appear over others; the change of a number needs none.
#pragma once

#include "display/views/popup_view.h"

namespace wrenholt {

class TesselPopupNotificationsView final : public PopupView {
public:
    TesselPopupNotificationsView()
        : PopupView("PopupNotificationsViewRoot", "PopupNotificationsView",
                    "windows/PopupNotifications.json") {}

    void setText(const std::string& text);
    void setColor(uint32_t color);  // 0 is the usual one

private:
    void initResources() override;
    void update();

    std::string text_;
    uint32_t color_ = 0xFF0000;
    Ref<TesselTextFieldJXObject> textView_;
    Ref<IJXObject> plate_;
};

}  // namespace wrenholt
