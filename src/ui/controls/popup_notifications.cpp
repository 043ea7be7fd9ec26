/*
 * Builds a text view, hangs it into the parent and lets one tween move and fade it. The text
 * doubles as the view's name, by which a later call recognises it among the parent's direct
 * children.
 */
#include "ui/controls/popup_notifications.h"

#include "display/tweens/jx_tween.h"
#include "display/views/tessel_popup_notifications_view.h"

namespace wrenholt {
namespace {

// From y = 100 the text ends at 170, however many seconds it takes.
constexpr float rise = 70;

}  // namespace

Ref<IJXObject> PopupNotifications::CreateAndShow(const std::string& text, const Vec2& place,
                                                 const Ref<IJXObject>& parent, uint32_t color, float seconds,
                                                 Repeated repeated) {
    // Each is called by its text, so that it can be found.
    const auto isSame = [&](const Ref<IJXObject>& shown) { return shown->name() == text; };
    // Only the text is compared, not place or colour. The caller gets null then, and no view.
    if (repeated == Repeated::left && std::ranges::any_of(parent->children(), isSame)) return nullptr;

    const auto notification = std::make_shared<TesselPopupNotificationsView>();
    notification->setText(text);
    notification->setColor(color);
    const Ref<IJXObject>& view = notification->view();
    view->setName(text);
    view->setEnable(false);
    view->setPosition(place.x, place.y);
    parent->addChild(view);
    // It lives as long as its tween.
    JXTween::to(view, seconds)
        .y(place.y, place.y + rise)
        .alpha(1, 0, EaseType::easeInBack)
        .onComplete([notification] {});
    return view;
}

}  // namespace wrenholt
