/*
 * Fills a box from the descriptor and moves it with the pointer from frame to frame. Unlike
 * placeCenter(), place() sets no scale and works with the upper left corner of the box, not with
 * its middle.
 */
#include "ui/popups/object_base_popup_text.h"

#include "core/startup/screen_helper.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "ui/popups/popups_controller.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

std::unique_ptr<PopupView> ObjectBasePopupText::getFreePopupView() const {
    return PopupsController::instance().take<TesselObjectBasePopupTextView>();
}

bool ObjectBasePopupText::fill(PopupView& view) const {
    const ObjectBasePopupDescriptor descriptor = getDescriptor_();
    static_cast<TesselObjectBasePopupTextView&>(view).setDescriptor(descriptor);
    return !descriptor.headerText.empty();
}

void ObjectBasePopupText::place(PopupView& view) {
    const Vec2 size =
        Vec2(view.backView()->width(), view.backView()->height()) * ScreenHelper::getScaledValue(1);
    const Vec2 screen = tessel::Screen::instance().size();
    Vec2 corner = tessel::Input::instance().pointer();  // the upper left one
    corner.x += alignAmong({Align::LowerLeft, Align::LowerRight}) == Align::LowerLeft ? -size.x : size.x;
    if (corner.x < 0) corner.x = SHIFT;
    if (corner.x + size.x > screen.x) corner.x = screen.x - size.x - SHIFT;
    // The box reaches down from the corner: at 60 with a height of 100 it would end at -40, so the
    // corner goes up to 103.
    if (corner.y - size.y < 0) corner.y = size.y + SHIFT;
    // Comes last, so a box higher than the screen keeps its top in sight.
    if (corner.y > screen.y) corner.y = screen.y - SHIFT;
    view.view()->setWorldPosition(corner.x, corner.y);
}

Ref<IJXObject> ObjectBasePopupText::container() const {
    return UIContext::instance().staticsTooltips;
}

}  // namespace wrenholt
