/*
 * Fills the shop cell of one item and gets that item for the player, by video or by purchase. A
 * refresh rereads quantities and price and decides which of the two buttons is shown. Both ways go
 * through canTake first, which turns away a player whose lives are full. The video dialog has a
 * purchase button too, and that leads back to buy().
 */
#include "minigames/combinations/windows/combinations_shop_item_icon.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "display/views/tessel_rich_text_builder.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void CombinationsShopItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ItemImageAnchor"));
    setupButton("TakeButton", &CombinationsShopItemIcon::offerVideo, localized("btnGet2"));
}

void CombinationsShopItemIcon::onRefresh() {
    const ItemMeta& item = *data();
    loadImage(ResourcePaths::getUrlById(item.id), {145, 145});
    setItemTooltip(imageHolder(), item);
    TesselRichTextBuilder()
        .appendPlain("x", 36)
        .appendPlain(std::to_string(purchasedQuantity()))
        .setTo(getTextField("PurchasedQuantityText"));
    getTextField("AvailableQuantityText")
        ->setText(std::to_string(RewardManager::instance().getResourceGetter(item)));
    // The video needs both the game's consent and an advert that can be viewed. If either is
    // lacking, the price button takes its place, so exactly one of the two is active.
    const bool isForVideo =
        currentCombinationsGame().isVideoEnable() && RewardedVideoManager::instance().canViewAd();
    getChild("TakeButton")->setActive(isForVideo);
    getChild("PremiumButton")->setActive(!isForVideo);
    ButtonHelper::setupPremiumButton(getChild("PremiumButton"), this, &CombinationsShopItemIcon::buy,
                                     static_cast<float>(GameShopUtils::getPremiumCurrencyCost(item)),
                                     {90, 90});
}

// The first positive gain of the item is what one purchase brings, or 0 if there is none. The same
// number is offered as the video's reward.
int CombinationsShopItemIcon::purchasedQuantity() const {
    const std::vector<RewardItem> gains =
        GameShopUtils::getResourceRequirements(*data()).getPositiveRewardsArray();
    return gains.empty() ? 0 : static_cast<int>(gains.front().requiredQuantity);
}

// Lives are the only item with a limit here. With 5 lives of at most 5 the answer is false, with 4
// it is true.
bool CombinationsShopItemIcon::canTake(const ItemMeta& item) {
    if (item.itemName != ResourceNames::MINI_GAME_COMBINATION_LIVE ||
        player().miniGameCombinationsLives < CombinationsGameManager::instance().maxLives())
        return true;
    WindowProvider::showVuzuvuDialogWindow(localized("CombinationLivesAreFull"));
    return false;
}

bool CombinationsShopItemIcon::canBuy(const ItemMeta& item, int quantity) {
    return canTake(item) &&
           GameShopUtils::isEnoughToBuy(item, Command::CREATE, ShowMessage::yes, 0, quantity);
}

void CombinationsShopItemIcon::buy() {
    if (canBuy(*data(), 1)) GameShopUtils::buyPseudoItem(*data());
}

void CombinationsShopItemIcon::offerVideo() {
    const ItemMeta& item = *data();
    if (!canTake(item)) return;
    // The purchase handler uses this icon and is therefore wrapped in whileAlive, while the video
    // handler captures the item's name and doesn't touch the icon.
    showBuyVideoDialogWindow(
        {.rewards = {{item.itemName, purchasedQuantity()}},
         .rewardVideoTitle = localized("RewardedVideoRewardTitle"),
         .rewardVideoDesc = item.description,
         .acceptButton2Desc = localized("btnTakeReward"),
         .premiumButtonPrice = std::to_string(GameShopUtils::getPremiumCurrencyCost(item)),
         .premiumButtonClickHandler = whileAlive(this, [this] { buy(); }),
         .videoHandler = [name = item.itemName] { RewardedVideoManager::instance().viewAd(name); }});
}

}  // namespace wrenholt
