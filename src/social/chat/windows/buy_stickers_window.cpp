/*
 * Shows one sticker and lets the player get it, either by paying or by going to the season pass.
 * The sticker comes in as a parameter before the window is shown, and the refresh then draws its
 * picture and picks the button from its item and its price.
 */
#include "social/chat/windows/buy_stickers_window.h"

#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "social/chat/chat_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void BuyStickersWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("chat_buy_sticker_title"));
    setupButton("CloseButton", &BuyStickersWindow::closeWindowHandler);
    setupButton("BuyForPremiumButton", &BuyStickersWindow::buy, {}, {.needsPause = true});
    setupButton("GetFromSeasonPassButton", &BuyStickersWindow::openSeasonPass, localized("btnGet2"));
}

void BuyStickersWindow::initBeforeShow() {
    stickerItemData_ = parameters().get("stickerItemData", StickerItemData());
}

void BuyStickersWindow::onRefreshWindow() {
    const ItemMeta& item = *stickerItemData_.itemMeta;
    stickerItem_.show(ResourcePaths::getItemBundleSpecificUrl(item.iconName), getChild("StickerAnchor"),
                      STICKER_IMAGE_SIZE);
    const std::optional<RewardItem> cost = stickerItemData_.costItem();
    const Ref<IJXObject> buy = getChild("BuyForPremiumButton");
    getChild("GetFromSeasonPassButton")->setActive(item.isSeasonPassReward());
    // A prize of the season gets the season button alone, even if it has a price. What is neither
    // a prize nor sold gets none of the two.
    buy->setActive(!item.isSeasonPassReward() && cost);
    if (!cost) return;
    // The price is below 0, so -25 is written as 25.
    ButtonHelper::setupButtonLabel(buy, std::to_string(std::llround(-cost->requiredQuantity)));
    ButtonHelper::setupButtonImage(buy, ResourcePaths::getItemBundleSpecificUrl(cost->meta->iconName),
                                   CURRENCY_ICON_SIZE);
}

void BuyStickersWindow::buy() {
    if (ChatManager::buySticker(stickerItemData_)) closeWindow();
}

void BuyStickersWindow::openSeasonPass() {
    closeWindow();
    SeasonPassManager::instance().openWindow();
}

}  // namespace wrenholt
