/*
 * Adds pictures, badges and movement to the text tabs. Every hook runs the base's version first,
 * which handles looks and texts, and then moves or fills its own parts. The large tab raises
 * picture and badge together while hovered or selected; the small one only adds a badge.
 */
#include "ui/icons/window_tab_icon.h"

#include "core/startup/game_context.h"
#include "display/tweens/wrenholt_animation_factory.h"

namespace wrenholt {

void WindowTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    setImageHolder(getChild("anchor_image"));
    redNotificationIcon_ = getChild("NotificationPanel");
    // The resting heights: lift sets positions from these, so selecting a tab that is already
    // raised by the pointer doesn't raise it twice.
    imageY_ = imageHolder()->y();
    redNotificationIconY_ = redNotificationIcon_->y();
}

void WindowTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    const bool hasBadge = data().needNotificationBadge();
    redNotificationIcon_->setActive(hasBadge);
    if (hasBadge) getTextField("NotificationText")->setText(data().getNotificationMessage());
    // An empty tab asks for an empty address, so that it doesn't show the picture its data may
    // name.
    loadImage(data().isEmpty() ? "" : data().tabIconUrl(), {131, 131});
    getChild("DiscountLabel")->setActive(false);
}

void WindowTabIcon::onAddToScene() {
    constexpr float STEP = 0.05f;
    // Index 0 starts at once and index 3 waits 0.15, which makes the jump run along the row.
    jump(iconIndex() * STEP);
}

void WindowTabIcon::onSelect() {
    WrenholtWindowSimpleTabIcon::onSelect();
    lift(HEIGHT_CORRECTION_ON_ACTION);
}

void WindowTabIcon::mouseOverGFX() {
    WrenholtWindowSimpleTabIcon::mouseOverGFX();
    lift(HEIGHT_CORRECTION_ON_ACTION);
    jump(0);
}

void WindowTabIcon::mouseOutGFX() {
    WrenholtWindowSimpleTabIcon::mouseOutGFX();
    // Unselecting comes through here as well, so this also lowers a tab that onSelect raised.
    lift(0);
}

void WindowTabIcon::lift(float height) {
    imageHolder()->setY(imageY_ + height);
    redNotificationIcon_->setY(redNotificationIconY_ + height);
}

void WindowTabIcon::jump(float delay) {
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TAB_JUMP_ANIMATION, {{"delay", delay}})
        ->start(view());
}

void WindowSubTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    const bool hasBadge = data().needNotificationBadge();
    getChild("NotificationContainer")->setActive(hasBadge);
    if (hasBadge) getTextField("NotificationText")->setText(data().getNotificationMessage());
}

}  // namespace wrenholt
