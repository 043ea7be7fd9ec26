// The name of an object of the estate and a word about it, in a box that hangs below the pointer: to its
// left, or with Align::LowerRight to its right. Whoever knows what the pointer is over switches it with
// subscribe() and unSubscribe(). Without a header it shows nothing.
#pragma once

#include "display/views/text_popup_views.h"
#include "ui/popups/popup.h"

namespace wrenholt {

class ObjectBasePopupText final : public Popup {
public:
    using GetDescriptor = std::function<ObjectBasePopupDescriptor()>;

    ObjectBasePopupText(GetDescriptor getDescriptor, const HintSettings& settings)
        : Popup(nullptr, settings), getDescriptor_(std::move(getDescriptor)) {}

private:
    static constexpr float SHIFT = 3;  // pixels from the edges of the screen

    std::unique_ptr<PopupView> getFreePopupView() const override;
    bool fill(PopupView& view) const override;
    void place(PopupView& view) override;
    Ref<IJXObject> container() const override;

    GetDescriptor getDescriptor_;
};

}  // namespace wrenholt
