#include "ui/controls/popup_notifications.h"

#include "display/tweens/jx_tween.h"
#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {
namespace {

constexpr float rise = 70;
constexpr uint32_t usualColor = 0x4F2D17;  // for 0

TextFormat formatFor(uint32_t color) {
    TextFormat format(32, "/font/Tahoma-Bold-Ex.otf", Align::MiddleCenter, "#FFFBEF", HorWrapMode::Wrap);
    format.outline = {2.5f, 2.5f, fmt::format("#{:06X}", color ? color : usualColor)};
    return format;
}

}  // namespace

void PopupNotifications::CreateAndShow(const std::string& text, const Vec2& place,
                                       const Ref<IJXObject>& parent, uint32_t color, float seconds,
                                       Repeated repeated) {
    // Each is called by its text, so that it can be found.
    const auto isSame = [&](const Ref<IJXObject>& shown) { return shown->name() == text; };
    if (repeated == Repeated::left && std::ranges::any_of(parent->children(), isSame)) return;

    const auto notification = IJXObject::make<TesselTextFieldJXObject>(text, formatFor(color));
    notification->setWidth(800);
    notification->setHeight(160);
    notification->setText(text);
    notification->setEnable(false);
    notification->setPosition(place.x, place.y);
    parent->addChild(notification);
    JXTween::to(notification, seconds)
        .y(place.y, place.y + rise)
        .alpha(1, 0, EaseType::easeInBack)
        .finishWhenKilled()
        .onComplete([notification] { notification->destroy(); });
}

}  // namespace wrenholt
