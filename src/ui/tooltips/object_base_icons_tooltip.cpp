/*
 * Turns an object's descriptor into a bubble with pictures, and a tap on a picture into a call to
 * its object. Each refresh asks for the descriptor anew, and either puts the bubble away or picks
 * the panel for its type, fills the row and lets it appear. The row and the animations come from
 * ObjectBaseStaticTooltip.
 */
#include "ui/tooltips/object_base_icons_tooltip.h"

#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

// ---- A picture ----

void TooltipItemIcon::initResourcesIcon() {
    textCount_ = getTextField("textCount");
    setImageHolder(getChild("anchorImage"));
    setMouseOverObject(loadedView());
}

void TooltipItemIcon::onRefresh() {
    loadImage(data().itemMeta ? GameItemIconBaseDataEntity(*data().itemMeta).iconBundleUrl() : "", {75, 75});
    textCount_->setText(data().text);
}

void TooltipItemIcon::onMouseClick() {
    // What the object does may be the end of this icon, and of itself.
    const TooltipItemInfo item = data();
    // Pictures that name no object ignore taps, and so do those in a scene that isn't the
    // player's.
    if (!item.relatedObject || !UserManager::instance().sceneOwner()->isPlayer()) return;
    const std::shared_ptr<ObjectBase> life = item.relatedObject->weak_from_this().lock();
    item.relatedObject->executeTooltipAction(item);
}

// ---- The bubble ----

void ObjectBaseIconsTooltip::initTooltipResources() {
    askMovie_ = rootView()->getChild("AskPanel");
    rewardMovie_ = rootView()->getChild("RewardPanel");
    notificationMovie_ = rootView()->getChild("NotificationPanel");
    initBubble(iconsPanel_, {"AskContainer", "RewardContainer"});
}

void ObjectBaseIconsTooltip::onRefresh(bool) {
    const auto descriptor = object().getTooltipIconsDescriptor();
    if (!descriptor) return hideViewAnimation();
    // This may destroy the tooltip, hence the return. A bubble that isn't frozen gets past here
    // only with a tool in use.
    if (!descriptor->isFrozen && !hasUserAction()) return object().objectUI()->hideIconsTooltip();
    // Gone at once, without the animation; a later refresh brings it back when nothing stands in
    // its way.
    if (!isTooltipShouldBeDisplayed()) return stopForceAnim();
    applyType(descriptor->type);
    setupIconsPanel(iconsPanel_, descriptor->items);
    startViewAnimation();
}

bool ObjectBaseIconsTooltip::onTryHide() const {
    const auto descriptor = object().getTooltipIconsDescriptor();
    return !descriptor || !descriptor->isFrozen;
}

void ObjectBaseIconsTooltip::applyType(ObjectBaseIconsTooltipType type) {
    using enum ObjectBaseIconsTooltipType;
    askMovie_->setActive(type == Ask);
    rewardMovie_->setActive(type == Reward);
    notificationMovie_->setActive(type == Notification);
    // A notification hides the row, though setupIconsPanel() still fills it.
    iconsPanelAnchor()->setActive(type != Notification);
}

}  // namespace wrenholt
