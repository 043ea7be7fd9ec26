/*
 * Shows one reward on a deed's card as a picture and a short amount, and hands a tap on it to the
 * callback in its data.
 */
#include "quests/deeds/windows/daily_deeds_reward_icons.h"

#include "core/data/number_helper.h"

namespace wrenholt {

void DailyDeedsItemRewardIcon::initResourcesIcon() {
    setImageHolder(getChild("ItemIconAnchor"));
    setMouseOverObject(loadedView());
}

void DailyDeedsItemRewardIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), ITEM_ICON_SIZE);
    getTextField("ItemQuantityLabel")->setText("+" + NumberHelper::formatToShortForm(data().count));
    // A reward that can be taken loses its tooltip, including one left from an earlier refresh
    // when it couldn't.
    if (data().canBeTaken)
        resetTooltip(loadedView());
    else
        setItemTooltip(loadedView(), *data().itemMeta);
}

// A copy, as taking the reward gives the icon other data.
void DailyDeedsItemRewardIcon::onMouseClick() {
    if (const auto callback = data().onClickCallback) callback();
}

}  // namespace wrenholt
