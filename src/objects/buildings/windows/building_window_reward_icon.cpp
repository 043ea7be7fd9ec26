/*
 * Shows a reward's picture, hint and count; shared helpers make both texts from the item's meta,
 * the count also from the quantity.
 */
#include "objects/buildings/windows/building_window_reward_icon.h"

#include "economy/rewards/windows/reward_texts.h"

namespace wrenholt {

void BuildingWindowRewardIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {100, 100});
    setTooltip(imageHolder(), rewardHint(*data().itemMeta), {.align = Align::LowerLeft});
    getTextField("TextQuantity")->setText(rewardCountText(*data().itemMeta, data().quantity));
}

}  // namespace wrenholt
