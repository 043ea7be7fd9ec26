/*
 * Shows the summed rewards of the season as cards in a scrolling list. The card's view holds a
 * golden and a plain container, and a refresh fills both but shows the one that isGoldReward
 * picks. Rays turn behind golden rewards only, and they are ended when the card is reused for a
 * plain one or removed.
 */
#include "economy/season_pass/windows/season_pass_all_rewards_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

void SeasonPassRewardsListItemIcon::initResourcesIcon() {
    setImageHolder(getChild("RewardItemAnchor"));
    getChild("RewardItemLockedIcon")->setActive(false);
    ButtonHelper::setupButtonLabel(getChild("TakeRewardButton"), localized("btnTake"));
}

void SeasonPassRewardsListItemIcon::onRefresh() {
    const ItemMeta& item = *data().itemMeta;
    // The name is found from the card and not from the container, so it has to be switched
    // separately.
    const auto show = [&](const char* container, const char* name, bool isShown) {
        getChild(container)->setActive(isShown);
        getChild(container)
            ->getChild<TesselTextFieldJXObject>("RewardItemQuantity")
            ->setText(std::to_string(data().quantity));
        getChild(name)->setActive(isShown);
        getTextField(name)->setWrapAndFitText(item.description);
    };
    // The two calls get opposite flags, so exactly one container and its name are visible.
    show("GoldenRewardContainer", "GoldenRewardItemName", data().isGoldReward);
    show("RewardContainer", "RewardItemName", !data().isGoldReward);
    getChild("TakeRewardButton")->setActive(data().canTakeReward);
    showGoldenColors(item, loadedView(), "RewardItem", getTextField("GoldenRewardItemName"));
    // A reused card may still have rays turning from a golden reward; onRemoveFromScene is called
    // here just to end them.
    data().isGoldReward ? turnRays(getChild("RewardItemBackgroundEffect")) : onRemoveFromScene();
    loadImage(ResourcePaths::getUrlById(item.id), {85, 85});
}

void SeasonPassRewardsListItemIcon::onRemoveFromScene() {
    JXTween::killAllOf(getChild("RewardItemBackgroundEffect"));
}

void SeasonPassAllRewardsWindow::initWindowResources() {
    getTextField("WindowTitleText")->setText(localized("allSeasonPassRewardsButtonLabel"));
    setupButton("CloseButton", &SeasonPassAllRewardsWindow::closeWindowHandler);
    attachWithArrows(rewardsList_, loadedView(), "RewardsList");
}

}  // namespace wrenholt
