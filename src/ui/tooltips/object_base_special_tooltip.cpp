/*
 * Shows an object's offers in a bubble, by the same steps as the object's own bubble: ask for the
 * descriptor, put the bubble away or fill the row, then let it appear.
 */
#include "ui/tooltips/object_base_special_tooltip.h"

#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"

namespace wrenholt {

void SpecialTooltipItemIcon::initResourcesIcon() {
    setImageHolder(getChild("anchorImage"));
    setMouseOverObject(loadedView());
}

void SpecialTooltipItemIcon::onMouseClick() {
    if (data()) data()->openSpecificShopWindow();
}

void ObjectBaseSpecialTooltip::onRefresh(bool) {
    const auto descriptor = object().getSpecialTooltipDescriptor();
    if (!descriptor) return hideViewAnimation();
    GameObjectUI& ui = *object().objectUI();
    // May destroy the tooltip, so nothing follows it.
    if (!descriptor->isFrozen && !hasUserAction()) return ui.hideSpecialTooltip();
    if (!isTooltipShouldBeDisplayed() || ui.isPostWithGiftTooltipDisplayed()) return stopForceAnim();
    setupIconsPanel(specialPanel_, descriptor->items);
    startViewAnimation();
}

bool ObjectBaseSpecialTooltip::onTryHide() const {
    const auto descriptor = object().getSpecialTooltipDescriptor();
    return !descriptor || !descriptor->isFrozen;
}

void ObjectBaseSpecialTooltip::alignView() {
    // Asked anew at each alignment, so this bubble comes down when the one below it goes.
    alignAbove(object().objectUI()->iconsTooltipHeight());
}

}  // namespace wrenholt
