/*
 * Shows what an unlock item does and costs, and buys it. initBeforeShow takes the item from the
 * window's parameters and fills in texts, picture and costs if it differs from the last one.
 * onRefreshWindow renews only the costs, and buy closes the window whether or not anything was
 * bought.
 */
#include "minigames/bubbles/windows/bubbles_building_unlock_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/bubbles/windows/unlock_costs.h"
#include "ui/windows/season_decorations.h"

namespace wrenholt {

std::vector<RewardItem> unlockCosts(const ItemMeta& unlockItem) {
    std::vector<RewardItem> costs =
        GameShopUtils::getResourceRequirements(unlockItem).getNegativeRewardsArray();
    // A level that has been reached is left out, while one still to be reached stays as a cost.
    // Other goods stay listed even if the player has enough.
    std::erase_if(costs, [](const RewardItem& cost) {
        return cost.meta->itemName == ResourceNames::LEVEL && cost.isEnoughForApply();
    });
    return costs;
}

void BubblesBuildingUnlockWindow::initWindowResources() {
    setupButton("ButtonClose", &BubblesBuildingUnlockWindow::closeWindowHandler);
    setupButton("ButtonComplete", &BubblesBuildingUnlockWindow::buy, localized("btnGood"),
                {.slowTaps = true});
    getTextField("TextItemTitle")->setText(localized("requiredText"));
    getTextField("TextTitle")->setText(localized("BubblesCombBtnText"));
    costs_.attachPanel(getChild("AnchorItem"));
    costs_.attachArrows(getChild("ArrowLeftItems"), getChild("ArrowRightItems"));
    costs_.attachArrowsBackgrounds(getChild("window_arrow_wood_bg_left"),
                                   getChild("window_arrow_wood_bg_right"));
}

void BubblesBuildingUnlockWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) alignSeasonDecorations(loadedView());
}

void BubblesBuildingUnlockWindow::initBeforeShow() {
    const ItemMeta* target = parameters().get<const ItemMeta*>("target");
    // target_ is replaced in the same step as it is compared. Without a target the old one stays,
    // and with the same one the texts and picture are kept.
    if (!target || std::exchange(target_, target) == target) return;
    getTextField("TextMessage")->setText(target->descriptionText);
    getTextField("ObjectTextTitle")->setText(target->description);
    image_.show(ResourcePaths::getItemBundleSpecificUrl(target->iconName), getChild("BuildingImageAnchor"),
                {125, 125});

    const std::vector<RewardItem> costs = unlockCosts(*target);
    costs_.show(costs);
    // Done for a new target only; onRefreshWindow doesn't ask for it.
    costs_.scrollAtDataIndex(pageWithFirstMissing(costs, costs_.itemsPerPage()));
}

void BubblesBuildingUnlockWindow::onRefreshWindow() {
    if (target_) costs_.show(unlockCosts(*target_));
}

// If he lacks something, he is told what.
void BubblesBuildingUnlockWindow::buy(IJXObject& button) {
    // An item that is already unlocked isn't paid for again.
    if (target_ && !UnlockManager::instance().hasUnlock(target_->id)) GameShopUtils::buyPseudoItem(*target_);
    closeWindow(&button);
}

}  // namespace wrenholt
