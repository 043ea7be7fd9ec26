// A short text that follows the pointer while that rests on a control. Windows, icons and panels get theirs
// by setTooltip(); anybody else keeps one as a member:
//
//     hint_.emplace(stepView, text, HintSettings{Align::UpperRight, 0.2f});
//
// On a touch screen it comes when the finger has rested for a while, and stands clear of it. One without a
// control is shown and hidden by its owner.
#pragma once

#include "ui/popups/popup.h"

namespace wrenholt {

class PopupText final : public Popup {
public:
    static constexpr float TOUCH_SCREEN_POPUP_DELAY = 0.8f;

    PopupText(const Ref<IJXObject>& overObject, HintText text, const HintSettings& settings = {});

    // If it is shown, it stays, so that a window may write its hints at every refresh.
    void setText(HintText text, const HintSettings& settings);

private:
    std::unique_ptr<PopupView> getFreePopupView() const override;
    bool fill(PopupView& view) const override;
    void place(PopupView& view) override;
    float showDelay() const override;

    HintText text_;
};

}  // namespace wrenholt
