/*
 * One window serves three kinds of goods, and they end differently. Steps go straight into the
 * current game, by buySteps. Buffs and lives go into a stock, and the window closes once a refresh
 * finds more there than when it opened. wayToPay picks what the player is offered, and each
 * refresh asks it again, because tickets and adverts can come while the window is open. When a
 * life was on sale, its removal from the scene decides which window follows.
 */
#include "minigames/combinations/windows/combinations_buy_item_window.h"

#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/combinations/windows/combinations_shop_item_icon.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void CombinationsBuyItemWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("CombinationBuyItemText"));
    setupButton("CloseButton", &CombinationsBuyItemWindow::closeWindowHandler);
    setupButton("BuyForVideoButton", &CombinationsBuyItemWindow::buyForVideoItem);
    setupButton("VideoButton", &CombinationsBuyItemWindow::viewStepsVideo,
                RewardedVideoManager::instance().buttonText());
    setupButton("BuyForVideoButton2", &CombinationsBuyItemWindow::viewItemVideo,
                RewardedVideoManager::instance().buttonText());
    for (const char* button : {"VideoButton", "BuyForVideoButton2"})
        ButtonHelper::setupButtonImage(getChild(button),
                                       SeasonsManager::instance().giveCorrectVideoIconPath());
}

void CombinationsBuyItemWindow::initBeforeShow() {
    // An unknown name gives the empty item instead of null, so the rest of the window can use
    // itemMeta_ without checks. It must be set before stock(), which asks for its kind.
    itemMeta_ = &ItemMeta::orNone(itemNamed(parameters().get("itemName")));
    purchasedQuantity_ = parameters().get("itemQuantity", 1);
    isPaid_ = isWatchingForSteps_ = false;
    stockBefore_ = stock();
    getTextField("ItemNameText")->setText(itemMeta_->description);
    getTextField("ItemDescriptionText")->setText(itemMeta_->descriptionText);
    itemImage_.show(ResourcePaths::getUrlById(itemMeta_->id), getChild("ItemImageAnchor"), {145, 145});
    // The price is for the whole purchase: 5 pieces at 3 each show 15.
    const auto price =
        static_cast<float>(GameShopUtils::getPremiumCurrencyCost(*itemMeta_) * purchasedQuantity_);
    for (const char* button : {"BuyForPremiumButton", "BuyForPremiumButton2"})
        ButtonHelper::setupPremiumButton(getChild(button), this, &CombinationsBuyItemWindow::buyForPremium,
                                         price);
}

// One way to pay, or the choice between diamonds and a video.
std::string_view CombinationsBuyItemWindow::wayToPay() const {
    const CombinationsGame& game = currentCombinationsGame();
    const ItemMeta* ticket = isSteps() ? game.buyStepsForVideoItem() : nullptr;
    // An empty answer matches no button, so all of them are hidden while a paid life is on its
    // way.
    if (isPaid_) return {};
    // Tickets that the player already has come before diamonds and videos. Only steps can be paid
    // this way, since ticket is null for anything else.
    if (ticket && StorageManager::instance().isEnoughItem(ticket->id, game.buyStepsForVideoCost()))
        return "BuyForVideoButton";
    if (!game.isVideoEnable() || !RewardedVideoManager::instance().canViewAd()) return "BuyForPremiumButton";
    if (!isSteps()) return "BuyPremiumVideoPanel";
    // A video for steps brings the ticket and not the steps, so without a ticket item only
    // diamonds are left.
    return ticket ? "VideoButton" : "BuyForPremiumButton";
}

void CombinationsBuyItemWindow::onRefreshWindow() {
    // With no lives at opening, the first one to arrive makes 1 > 0 and closes the window. Steps
    // never get here, as their stock is 0 both times.
    if (stock() > stockBefore_) return closeWindow();
    const std::string_view way = wayToPay();
    // The video has brought enough tickets, so the steps are bought without another tap. If the
    // cost is higher than what has come, the window goes on waiting.
    if (isWatchingForSteps_ && way == "BuyForVideoButton") return buyForVideoItem();
    for (const char* name :
         {"BuyForPremiumButton", "BuyForVideoButton", "VideoButton", "BuyPremiumVideoPanel"})
        getChild(name)->setActive(way == name);
    const CombinationsGame& game = currentCombinationsGame();
    const ItemMeta* ticket = game.buyStepsForVideoItem();
    if (!ticket) return;
    ButtonHelper::setupButtonLabel(getChild("BuyForVideoButton"),
                                   std::to_string(game.buyStepsForVideoCost()));
    ButtonHelper::setupButtonImage(getChild("BuyForVideoButton"), ResourcePaths::getUrlById(ticket->id));
}

bool CombinationsBuyItemWindow::isLives() const {
    return itemMeta_->itemName == ResourceNames::MINI_GAME_COMBINATION_LIVE;
}

int64_t CombinationsBuyItemWindow::stock() const {
    // Steps belong to a running game and are not kept in stock.
    return isSteps() ? 0 : RewardManager::instance().getResourceGetter(*itemMeta_);
}

void CombinationsBuyItemWindow::buyForPremium() {
    // If the purchase is refused, the window stays open as it was.
    if (!CombinationsShopItemIcon::canBuy(*itemMeta_, purchasedQuantity_)) return;
    if (isSteps())
        currentCombinationsGame().buySteps(purchasedQuantity_, false);
    else
        GameShopUtils::buyPseudoItem(*itemMeta_, purchasedQuantity_);
    // A life may arrive later, so the window waits for it with its buttons hidden. Steps and buffs
    // close it at once.
    isPaid_ = isLives();
    isPaid_ ? refreshWindow() : closeWindow();
}

void CombinationsBuyItemWindow::buyForVideoItem() {
    // Cleared before buying, so that a refresh during the purchase cannot buy a second time.
    isWatchingForSteps_ = false;
    if (!isSteps()) return;
    currentCombinationsGame().buySteps(purchasedQuantity_, true);
    closeWindow();
}

// The window stays, and then takes the steps for what the video has brought.
void CombinationsBuyItemWindow::viewStepsVideo() {
    isWatchingForSteps_ = true;
    RewardedVideoManager::instance().viewAd("combinations_steps");
}

// What it brings comes later, and then the window goes.
void CombinationsBuyItemWindow::viewItemVideo() {
    // The window may be gone before the video ends, and whileAlive then drops the call.
    RewardedVideoManager::instance().viewAd(itemMeta_->itemName, {},
                                            whileAlive(this, [this] { closeWindow(); }));
}

// Who has a life by now may begin, and nobody can play without one.
void CombinationsBuyItemWindow::onWindowRemoveFromScene() {
    // Buffs and steps lead to no other window, and neither does a life bought during a game.
    if (!isLives() || currentCombinationsGame().isPlayed()) return;
    if (player().miniGameCombinationsLives > 0)
        WindowProvider::showWindow(Windows::CombinationStartWindow);
    else
        WindowProvider::closeWindow(Windows::CombinationsWindow);
}

}  // namespace wrenholt
