/*
 * Joins onMouseOver of the control to show() and onMouseOut to hide(). With a mouse the hint
 * stands where its alignment says, kept inside the screen. On a touch screen neither the alignment
 * nor the delay of its settings counts: getPopupTouchPosition() and a fixed delay take their
 * place.
 */
#include "ui/popups/popup_text.h"

#include "core/startup/screen_helper.h"
#include "display/input/touch_support.h"
#include "display/views/text_popup_views.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "ui/popups/popups_controller.h"

namespace wrenholt {
namespace {

// Above the finger if there is room, and towards the middle of the screen.
Vec2 getPopupTouchPosition(const Vec2& half) {
    const tessel::Input& input = tessel::Input::instance();
    const tessel::Touch finger =
        input.touches().empty() ? tessel::Touch{.position = input.pointer()} : input.touches().front();
    // With a half of (100, 30), a distance of 22 and the finger at (300, 300) in the left part,
    // the middle of the hint comes to (422, 352).
    Vec2 shift = half + std::max(ScreenHelper::getScaledDpiValue(22), finger.radius);
    if (!ScreenHelper::isInLeftScreenPart(finger.position.x)) shift.x = -shift.x;
    // On a screen 768 high the same hint over a finger at 700 would reach up to 782, so its middle
    // goes down to 648.
    if (finger.position.y + shift.y + half.y > tessel::Screen::instance().size().y) shift.y = -shift.y;
    return finger.position + shift;
}

}  // namespace

PopupText::PopupText(const Ref<IJXObject>& overObject, HintText text, const HintSettings& settings)
    : Popup(overObject, settings), text_(std::move(text)) {
    if (!overObject) return;
    overObject->onMouseOver.add(this, [this] { show(); });
    overObject->onMouseOut.add(this, [this] { hide(); });
}

void PopupText::setText(HintText text, const HintSettings& settings) {
    text_ = std::move(text);
    settings_ = settings;
    // The delay isn't started again. An empty text hides the hint at the next frame.
    invokeText();
}

std::unique_ptr<PopupView> PopupText::getFreePopupView() const {
    constexpr float maxWidth = 860;
    return PopupsController::instance().take<TesselPopupTextView>("windows/QZPopupView.json", maxWidth);
}

bool PopupText::fill(PopupView& view) const {
    const std::string text = text_();
    static_cast<TesselPopupTextView&>(view).setText(text);
    return !text.empty();
}

void PopupText::place(PopupView& view) {
    const tessel::Input& input = tessel::Input::instance();
    if (isTouchSupported())
        placeCenter(view, getPopupTouchPosition(halfSize(view)));
    else
        placeAtPointer(view, input.pointer());
}

float PopupText::showDelay() const {
    return isTouchSupported() ? TOUCH_SCREEN_POPUP_DELAY : Popup::showDelay();
}

}  // namespace wrenholt
