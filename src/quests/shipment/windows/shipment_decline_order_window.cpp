/*
 * Lets the player pay to send a trader's order away, either in coins at once or in loyalty after a
 * bar has run down. The window keeps just the order's id and looks the order up anew through
 * order() at each use, so one that vanished meanwhile is noticed and a refresh closes the window.
 * isPayingLoyalty_ joins the two halves of the loyalty payment: declineByLoyalty sets it, both
 * buttons are dead while it holds, and finishDeclineByLoyalty does nothing without it.
 */
#include "quests/shipment/windows/shipment_decline_order_window.h"

#include "core/startup/shortcuts.h"
#include "guidance/dialogs/characters_helper.h"
#include "platform/users/game_user.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/shipment/windows/shipment_order_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void showDeclinePrice(const Ref<IJXObject>& button, const ItemMeta& currency, int price) {
    ButtonHelper::setupButtonLabel(button, std::to_string(price));
    ButtonHelper::setupButtonImage(button, ResourcePaths::getItemBundleSpecificUrl(currency.iconName));
}

}  // namespace

void ShipmentDeclineOrderWindow::initWindowResources() {
    // Both bars need their children from the window's layout, so they stay empty optionals until
    // here; onRefreshWindow uses them without a check and must come later.
    loyaltyProgressBar_.emplace(getChild("ProgressBarLoyality"), ProgressBarBase::Numbers::shortForm);
    coinsProgressBar_.emplace(getChild("ProgressBarCoins"), ProgressBarBase::Numbers::shortForm);
    getTextField("TextTitle")->setText(localized("ShipmentDeclineWndTitle"));
    getTextField("TextDescription")->setText(localized("ShipmentDeclineWndDesc"));
    setupButton("ButtonClose", &ShipmentDeclineOrderWindow::closeWindowHandler);
    setupButton("ButtonByCoins", &ShipmentDeclineOrderWindow::declineByCoins);
    setupButton("ButtonByLoyalty", &ShipmentDeclineOrderWindow::declineByLoyalty);
    getChild("ButtonByVideo")->setActive(false);
}

void ShipmentDeclineOrderWindow::initBeforeShow() {
    orderID_ = parameters().get("order", -1);
    isPayingLoyalty_ = false;
}

const ShipmentOrderItem* ShipmentDeclineOrderWindow::order() const {
    return ShipmentManager::instance().getOrder(orderID_);
}

void ShipmentDeclineOrderWindow::onRefreshWindow() {
    const ShipmentOrderItem* shown = order();
    if (!shown) return closeWindow();
    const Ref<IJXObject> portrait = getChild("CharacterImageAnchor");
    traderImage_.show(CharactersHelper::instance().getCharacterIconURL(*shown->meta, IconType::TutorWindow),
                      portrait);
    setItemTooltip(portrait, *shown->meta, {Align::UpperLeft, 0});

    const ItemMeta& tradeCoin = ItemMeta::orNone(itemNamed(ResourceNames::SHIPMENT_TOP_POINTS));
    const int64_t coins = player().shipmentTopPoints;
    const int price = shown->coinsDeclineCost();
    showDeclinePrice(getChild("ButtonByCoins"), tradeCoin, price);
    // With too few coins the price becomes the end of the bar: 30 coins at a price of 50 give
    // init(30, 50). From 50 on, the coins are passed alone.
    coins < price ? coinsProgressBar_->init(coins, price) : coinsProgressBar_->init(coins);
    coinsProgressBar_->tryUpdateImage(tradeCoin);

    showDeclinePrice(getChild("ButtonByLoyalty"), shown->loyaltyPointsMeta(), shown->loyaltyDeclineCost());
    loyaltyProgressBar_->tryUpdateImage(shown->loyaltyPointsMeta());
    // Left out while a payment runs, since the points are not taken yet and a refresh would set
    // the moving bar back to them.
    if (!isPayingLoyalty_)
        showLoyaltyPoints(*loyaltyProgressBar_,
                          ShipmentLoyaltyManager::instance().getLoyaltyPoints(shown->factionName()));
}

void ShipmentDeclineOrderWindow::declineByCoins() {
    if (!order() || isPayingLoyalty_) return;
    if (!ShipmentManager::canDeclineByCoins(*order()))
        return WindowProvider::showVuzuvuDialogWindow(localized("notEnoughTradeCoinsMessage"));
    closeWindow();
    ShipmentManager::instance().declineOrderByCoins(*order());
}

void ShipmentDeclineOrderWindow::declineByLoyalty() {
    if (!order() || isPayingLoyalty_) return;
    if (!ShipmentManager::canDeclineByLoyalty(*order()))
        return WindowProvider::showVuzuvuDialogWindow(localized("notEnoughLoyaltyMessage"));
    const ShipmentLoyaltyManager& loyalty = ShipmentLoyaltyManager::instance();
    const int price = order()->loyaltyDeclineCost();
    const int next = loyalty.getLoyaltyNextLevelPoints(loyalty.levelOf(order()->factionName()));
    // Set before either way on, because finishDeclineByLoyalty returns at once when it is false.
    isPayingLoyalty_ = true;
    if (price == 0 || next < 0) return finishDeclineByLoyalty();  // the bar wouldn't move
    // The bar runs to what will be left: 120 points at a price of 20 run down to 100, on the scale
    // of the level held before paying. The points themselves are untouched until the callback
    // declines the order.
    loyaltyProgressBar_->updateProgress(loyalty.getLoyaltyPoints(order()->factionName()) - price, next,
                                        [this] { finishDeclineByLoyalty(); });
}

// Who has closed the window meanwhile has changed his mind.
void ShipmentDeclineOrderWindow::finishDeclineByLoyalty() {
    if (!isPayingLoyalty_ || isClosing()) return;
    closeWindow();
    // The order may have gone while the bar was running, so it is looked up once more.
    if (order()) ShipmentManager::instance().declineOrderByLoyalty(*order());
}

}  // namespace wrenholt
