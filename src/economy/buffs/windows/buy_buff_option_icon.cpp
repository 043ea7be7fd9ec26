/*
 * Shows one way to get a buff: how long it lasts, what it does, and the buttons that lead to it.
 * An option for a video shows the video button, or the one to activate it if the barn already has
 * the item. Any other is paid for with money, with watched videos or with either, as showWaysToPay
 * decides. That method only turns buttons on and squeezes them, so it relies on onRefresh to hide
 * and reset them first.
 */
#include "economy/buffs/windows/buy_buff_option_icon.h"

#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/storage/storage_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"

namespace wrenholt {
namespace {

constexpr Size buttonImageSize{101, 104};

}  // namespace

void BuyBuffOptionIcon::initResourcesIcon() {
    for (const char* name : {"DiscountLabelImage", "DiscountLineImage"})
        getChild(name)->setActive(false);
    getTextField("TimeText")->setText(localized("time", ':'));
    getTextField("EffectText")->setText(localized("effect", ':'));
    priceWithIcon_.emplace(getChild("BuyForPremiumWithIconButtonTextPanel"), 2);
    priceInWords_.emplace(getChild("BuyForPremiumButtonTextPanel"), 3);
    // The place from the layout, noted before anything moves the button. All three buttons for
    // payment are put back to it.
    buttonY_ = setupButton("BuyBuffButton", &BuyBuffOptionIcon::buy)->y();
    setupButton("WithoutIconBuyBuffButton", &BuyBuffOptionIcon::buy, {}, {.externalAction = true});
    setupButton("VideoButton", &BuyBuffOptionIcon::watchVideo, RewardedVideoManager::instance().buttonText());
    setupButton("ActivateButton", &BuyBuffOptionIcon::activate, localized("btnActivate"));
    videoIcon_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIcon"),
                    buttonImageSize);
}

void BuyBuffOptionIcon::onRefresh() {
    // An earlier refresh may have left two of these squeezed and shifted, and this one may need
    // only one of them, or none.
    for (const char* name : {"BuyBuffButton", "WithoutIconBuyBuffButton", "RVMonetizationButton"}) {
        getChild(name)->setScaleY(1);
        getChild(name)->setY(buttonY_);
        getChild(name)->setActive(false);
    }
    // Parts this option from the one before it, so the first has none.
    getChild("SeparatorImage")->setActive(iconIndex() > 0);
    getTextField("TimeCounterText")->setText(durationText());
    getTextField("EffectValueText")->setText(data().effect);

    const ItemMeta& option = *data().buffMeta;
    const bool isOwned = StorageManager::instance().hasItemInStorage(option.id);
    getChild("VideoButton")->setActive(option.needShowVideoButton() && !isOwned);
    getChild("ActivateButton")->setActive(option.needShowVideoButton() && isOwned);
    // Without a payment meta no button for payment appears. showWaysToPay uses it unchecked and
    // counts on this condition.
    if (!option.needShowVideoButton() && data().paymentMeta) showWaysToPay();
}

std::string BuyBuffOptionIcon::durationText() const {
    const int minutes = data().buffMeta->timeActivation();
    // Up to and including 60 it stays in minutes, so an hour reads as 60 minutes, while 120 reads
    // as 2 hours and 90 as 1 hour and 30 minutes.
    if (minutes <= 60) return std::to_string(minutes) + localized("m");
    // The hours come ready from the data and only the remainder is worked out here, so the data
    // has to give whole hours, rounded down: 1 for 90 minutes.
    const std::string hours = std::to_string(data().activationDurationHours) + localized("h");
    return minutes % 60 == 0 ? hours : fmt::format("{} {}{}", hours, minutes % 60, localized("m"));
}

void BuyBuffOptionIcon::showWaysToPay() {
    using enum MonetizationType;
    const MonetizationType type = PaymentsSetManager::getMonetizationType();
    // Videos need both a fitting type and a cost in views for this very offer.
    const bool forVideos = (type == RV || type == MIXED) &&
                           RVMonetizationManager::instance().rvCostAvailable(*data().paymentMeta);
    const Ref<IJXObject> counter = forVideos ? showCounterButton() : nullptr;
    // A player who pays by videos still gets the price if this offer can't be had for them, or he
    // would have no button at all.
    const bool forMoney = type == IAP || type == MIXED || (type == RV && !forVideos);
    // With no cost above 0 there is no price to show, and so no button for it.
    const Ref<IJXObject> price = forMoney && data().cost > 0 ? showPriceButton() : nullptr;
    // A single button keeps its full size and place.
    if (!price || !counter) return;
    // Two share the place of one.
    for (const auto& [button, side] : {std::pair{price, 1.0f}, {counter, -1.0f}}) {
        // Both shrink to 0.65 and move apart by the same step, the price to the plus side and the
        // counter to the minus. For a height of 65 that step is 65 / 3.25 = 20.
        button->setScaleY(0.65f);
        button->setY(buttonY_ + side * button->height() / 3.25f);
    }
}

Ref<IJXObject> BuyBuffOptionIcon::showPriceButton() {
    const PaymentsApiWrapper& store = *GameContext::apiManager->payments();
    const std::string icon = store.currencyIconUrl();
    // The two buttons differ in their layout: one has room for the currency's icon, the other
    // spells the price out. Just one is turned on.
    const Ref<IJXObject> button = getChild(icon.empty() ? "WithoutIconBuyBuffButton" : "BuyBuffButton");
    button->setActive(true);
    if (icon.empty()) {
        priceInWords_->setText(LanguageHelper::priceInWords(data().cost));
    } else {
        priceWithIcon_->setText(LanguageHelper::getSplittedCurrency(data().cost));
        ButtonHelper::setupButtonImage(button, icon, buttonImageSize);
    }
    return button;
}

Ref<IJXObject> BuyBuffOptionIcon::showCounterButton() {
    const RVMonetizationManager& views = RVMonetizationManager::instance();
    const ItemMeta& offer = *data().paymentMeta;
    const Ref<IJXObject> button = getChild("RVMonetizationButton");
    // Set up at each refresh, since both the handler and the progress belong to the current offer.
    // The handler refers to the meta itself, not to a local copy, so it may outlive this method
    // but not the meta.
    ButtonHelper::setupButton(
        button, this, [&views, &offer] { views.onRVMonetizationButtonClick(offer); },
        views.progressText(offer));
    ButtonHelper::setupButtonImage(button, SeasonsManager::instance().giveCorrectVideoIconPath());
    button->setActive(true);
    return button;
}

void BuyBuffOptionIcon::buy() {
    BuffManager::closeAllBuffWindows();
    PaymentsSetManager::instance().addSetByItemAndInvoke(*data().paymentMeta);
}

void BuyBuffOptionIcon::watchVideo() {
    BuffManager::closeAllBuffWindows();
    // The video is asked for by the type of the buff, not by the id of this option.
    RewardedVideoManager::instance().viewAd(data().buffMeta->buffType());
}

void BuyBuffOptionIcon::activate() {
    BuffManager::closeAllBuffWindows();
    // Uses up the item from the barn. The button for this shows only while the barn has one.
    BuffManager::instance().tryBuffActivate(*data().buffMeta);
}

}  // namespace wrenholt
