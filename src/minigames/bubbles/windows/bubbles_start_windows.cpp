/*
 * Runs the two prompts that come before a game: a plain question whether to start, and a shop that
 * turns into that question once the item has arrived. Each refresh first closes the window if the
 * day is being renewed, and otherwise calls showPrompt, which the shop overrides. Starting leaves
 * the game's window open, while any other way of closing takes it along unless a game is being
 * played. The shop learns of a purchase by comparing the stock with what it noted before it was
 * shown, not from the purchase call.
 */
#include "minigames/bubbles/windows/bubbles_start_windows.h"

#include "core/resources/resource_paths.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "objects/model/item_meta.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- What both have ----

BubblesPromptWindow::BubblesPromptWindow(std::string_view name)
    : UIWindow({.resourcePath = fmt::format("windows/{}.json", name), .needPlaySoundClose = false}) {}

void BubblesPromptWindow::initWindowResources() {
    setupButton("GreenButton", &BubblesPromptWindow::start, localized("startText"));
    setupButton("CloseButton", &BubblesPromptWindow::closeWindowHandler);
}

void BubblesPromptWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) alignSeasonDecorations(loadedView());
}

// The day may end behind it.
void BubblesPromptWindow::onRefreshWindow() {
    if (bubblesGame().isDailyRefreshState()) return closeWindow();
    showPrompt();
}

void BubblesPromptWindow::showStart() {
    const ItemMeta& life = *itemNamed(ResourceNames::MINI_GAME_BUBBLE_LIVE);
    getTextField("TitulText")->setText(localized("startBubbleGame"));
    showItem(life, "\n" + localized("BubblesGiveLivesText"));
    getTextField("ItemCountText")->setText("-1");
    getChild("ItemLabel")->setActive(true);
    getChild("GreenButton")->setActive(true);
}

void BubblesPromptWindow::showItem(const ItemMeta& item, const std::string& hint) {
    icon_.show(ResourcePaths::getItemBundleSpecificUrl(item.iconName), getChild("ItemIcon"));
    setTooltip(getChild("ItemIcon"), item.description + "\n" + item.descriptionText + hint,
               {.align = Align::UpperLeft});
}

void BubblesPromptWindow::start() {
    // The game is started first, and the base method is then called by name to pass by the
    // override below, which would close the game's window too if the play state had not been
    // reached yet.
    bubblesGame().startGame();
    UIWindow::closeWindow();
}

void BubblesPromptWindow::closeWindow(const Ref<IJXObject>& caller) {
    UIWindow::closeWindow(caller);
    if (!bubblesGame().isPlayState()) WindowProvider::closeWindow(Windows::BubblesWindow);
}

// ---- The shop ----

void BubbleStartBoostBuyWindow::initWindowResources() {
    BubblesPromptWindow::initWindowResources();
    setupButton("VideoGreenButton", &BubbleStartBoostBuyWindow::watchVideo,
                RewardedVideoManager::instance().buttonText());
    videoIcon_.show(ResourcePaths::getItemBundleSpecificUrl("shop/video.png"), getChild("ButtonVideo"));
}

void BubbleStartBoostBuyWindow::initBeforeShow() {
    item_ = parameters().get<const ItemMeta*>("itemMeta");
    videoRewardAvailable_ = parameters().get("videoRewardAvailable", true);
    // Noted before the window is shown, so that whatever arrives later counts as bought.
    if (item_) stock_ = RewardManager::instance().getResourceGetter(*item_);
}

// What was bought comes with its command, which may have to wait for its turn.
void BubbleStartBoostBuyWindow::showPrompt() {
    // With a stock of 0 at the opening, a delivery of one gives 1 > 0. During a game the window
    // just closes; before one, item_ is dropped and the same window goes on to ask about the
    // start.
    if (item_ && RewardManager::instance().getResourceGetter(*item_) > stock_) {
        if (bubblesGame().isPlayState()) return closeWindow();
        item_ = nullptr;
    }
    // The shop and the question use different children of one layout, so all are hidden before
    // either turns on its own.
    for (const char* name : {"ItemName", "ItemDescription", "GreenButton", "BlueButton", "ItemLabel",
                             "VideoGreenButton", "VideoBlueButton"})
        getChild(name)->setActive(false);
    if (!item_) return showStart();

    const bool withVideo = videoRewardAvailable_ && BubblesGameManager::isVideoEnable();
    // One of two purchase buttons is used, depending on whether the video button is shown as well;
    // the other stays hidden.
    const Ref<IJXObject> button = getChild(withVideo ? "BlueButton" : "VideoBlueButton");
    ButtonHelper::setupPremiumButton(button, this, &BubbleStartBoostBuyWindow::buy,
                                     static_cast<float>(GameShopUtils::getPremiumCurrencyCost(*item_)),
                                     {90, 90});
    button->setActive(true);
    getChild("VideoGreenButton")->setActive(withVideo);
    showItem(*item_, "");
    getTextField("TitulText")
        ->setText(tessel::formatText(localized("notEnoughRes"), localized("craftResError")));
    getTextField("ItemName")->setText(item_->description);
    getTextField("ItemDescription")->setText(item_->descriptionText);
    getChild("ItemName")->setActive(true);
    getChild("ItemDescription")->setActive(true);
}

// If he can't pay, he is told, and the window stays.
void BubbleStartBoostBuyWindow::buy() {
    GameShopUtils::buyPseudoItem(*item_);
}

void BubbleStartBoostBuyWindow::watchVideo() {
    // closeWindow is the prompt's own override here, so outside a game this leaves the game's
    // window as well.
    RewardedVideoManager::instance().viewAd(item_ ? item_->itemName : ResourceNames::MINI_GAME_BUBBLE_LIVE);
    closeWindow();
}

}  // namespace wrenholt
