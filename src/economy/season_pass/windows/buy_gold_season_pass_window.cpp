/*
 * Fills the window that sells the golden pass. Setup binds texts, list arrows and buttons once; a
 * refresh then switches both purchase buttons off, asks for the pack and lets the price methods
 * switch on what applies. A pack with a payment item goes through showRealPrice, one without
 * through showGamePrice, and both hand a found amount to showPrice. Purchases and videos are
 * passed on to SeasonPassManager and RVMonetizationManager.
 */
#include "economy/season_pass/windows/buy_gold_season_pass_window.h"

#include "core/localization/language_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/shop_item.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "tessel/data/format.h"

namespace wrenholt {

void GoldSeasonPassRewardItemIcon::onRefresh() {
    getTextField("RewardItemNameText")->setWrapAndFitText(data()->description);
    loadImage(ResourcePaths::getUrlById(data()->id), {125, 125});
}

void BuyGoldSeasonPassWindow::initWindowResources() {
    using Window = BuyGoldSeasonPassWindow;
    getTextField("WindowTitleText")->setText(localized("buyGoldSeasonPassWindowTitleText"));
    getTextField("BuyPassDescriptionText")->setText(localized("buyGoldSeasonPassMotivationText"));
    // Only the wording is set here; the running time goes to "TimerText", which showSeasonTime
    // writes.
    getTextField("TimerDescriptionText")->setText(tessel::formatText(localized("timeRemaining"), ""));
    // The optional is empty until this line, and the price and sale methods dereference it, so it
    // must be filled before the first refresh. The 4 matches the four strings that showPrice
    // passes.
    textPrice_.emplace(getChild("fields_container"), 4);
    attachWithArrows(rewardsList_, loadedView(), "RewardsList");
    rewardsList_.attachArrowsBackgrounds(getChild("RewardsListLeftArrowBackground"),
                                         getChild("RewardsListRightArrowBackground"));
    setupButton("CloseButton", &Window::closeWindowHandler);
    buyButton_ = setupButton("premium_button_big", &Window::buy, {}, {.externalAction = true});
    videoButton_ = setupButton("RVMonetizationButton", &Window::watchVideo, {}, {.externalAction = true});
}

// The season may end while the player makes up his mind.
void BuyGoldSeasonPassWindow::onRefreshWindow() {
    // A refresh during closing would start the timer again and refill the list.
    if (isClosing()) return;
    if (!SeasonPassManager::instance().seasonCurrentModel()->hasOpenTrack()) return closeWindow();
    rewardsList_.show(SeasonPassManager::getBuyGoldSeasonPassData());
    showSeasonTime(timer_, getTextField("TimerText"), DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    // Both buttons start switched off, so a missing pack, or one without a usable price, leaves
    // nothing to press.
    buyButton_->setActive(false);
    videoButton_->setActive(false);
    const std::unique_ptr<ShopItem> pack = SeasonPassManager::goldSeasonPassPackShopItem();
    if (!pack) return;
    pack->paymentItem() ? showRealPrice(*pack) : showGamePrice(*pack);
    showSale(*pack);
}

// The monetization type decides what is offered. IAP shows the store price only, and RV with a
// video cost shows the video button only. Another type with a video cost can show both, and RV
// without one falls back to the store price.
void BuyGoldSeasonPassWindow::showRealPrice(const ShopItem& pack) {
    const MonetizationType type = PaymentsSetManager::getMonetizationType();
    if (type != MonetizationType::IAP && pack.rvCostAvailable()) {
        showVideoButton(pack);
        if (type == MonetizationType::RV) return;
    }
    const PaymentsApiWrapper* store = readyStore();
    // Without a ready store the amount stays 0 and the buy button stays off. The store is used
    // again only where the amount is above 0, so it can't be null there.
    const float amount = store ? store->getExchangedCurrency(pack.paymentCost(), 1) : 0;
    if (amount > 0) showPrice(amount, store->currencyIconUrl());
}

void BuyGoldSeasonPassWindow::showGamePrice(const ShopItem& pack) {
    const ResourceRequirements requirements = pack.itemRequirements();
    // Costs carry a minus sign: a requiredQuantity of -500 is shown as 500.
    if (const RewardItem* cost = requirements.getFirstMoneyCost())
        return showPrice(-cost->requiredQuantity, ResourcePaths::getUrlById(cost->meta->id));
    // Without a money cost the pack is labelled as free, and it can be taken only if its meta has
    // object states.
    buyButton_->setActive(!pack.meta().objectStates.empty());
    textPrice_->setTextSimple(localized("btnFree"));
    // An earlier refresh may have left a currency icon, which doesn't belong beside the word for
    // free.
    currencyIconImage_.clear();
}

// Without a picture the store's currency is named in words.
void BuyGoldSeasonPassWindow::showPrice(double amount, const std::string& iconUrl) {
    buyButton_->setActive(true);
    currencyIconImage_.show(iconUrl, getChild("currency_anchor"), {76, 76});
    if (iconUrl.empty())
        return textPrice_->setText(LanguageHelper::priceTextStringsList(amount, "msgBuyForVerySimple"));
    const auto [whole, fraction] = LanguageHelper::getSplittedCurrency(amount);
    textPrice_->setText({localized("msgBuyForVerySimple") + " ", whole, fraction, ""});
}

void BuyGoldSeasonPassWindow::showVideoButton(const ShopItem& pack) {
    ButtonHelper::setupButtonLabel(videoButton_, RVMonetizationManager::instance().progressText(pack.meta()));
    videoButton_->setActive(true);
}

void BuyGoldSeasonPassWindow::showSale(const ShopItem& pack) {
    const std::string discount = pack.saleSplash(), oldPrice = pack.saleOfferText();
    for (const char* badge : {"product_discount_icon", "DiscountPanel"})
        getChild(badge)->setActive(!discount.empty());
    for (const char* text : {"text_discount", "DiscountText"})
        getTextField(text)->setText(discount);
    // The old price depends on the state of textPrice_, so showSale has to run after the price
    // methods.
    getChild("OldPriceSplash")->setActive(!oldPrice.empty() && textPrice_->isMultiActive());
    getTextField("TextSplash")->setText(oldPrice);
}

void BuyGoldSeasonPassWindow::buy() {
    SeasonPassManager::buyGoldSeasonPass();
}

void BuyGoldSeasonPassWindow::watchVideo() {
    // The pack is looked up again at the click, and nothing happens if its id is unknown. The
    // callback captures this window and may come later, hence whileAlive.
    if (const ItemMeta* pack = itemWithId(SeasonPassManager::goldSeasonPassPackId()))
        RVMonetizationManager::instance().onRVMonetizationButtonClick(
            *pack, whileAlive(this, [this] { closeWindow(); }));
}

}  // namespace wrenholt
