/*
 * Carries an offer window from opening to removal and works out how its offer can be paid for. On
 * opening it takes the entry and reports it to the OfferShowManager; each refresh hides the ad
 * buttons and lets the derived window build its view, usually from setupWaysToPay(). That method
 * may show an ad button again and set its tap handler, so it changes the view as well as returning
 * a result. The entry is held through a handle that can become empty, which is why the tap
 * handlers test it first.
 */
#include "economy/offers/windows/offer_window.h"

#include "core/startup/shortcuts.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/purchase_steps.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "ui/effects/turning_rays.h"

namespace wrenholt {

OfferWindow::OfferWindow(std::string resourcePath, const char* rvButtonName)
    : UIWindow({.resourcePath = std::move(resourcePath), .cacheable = false, .needPlaySoundClose = false}),
      rvButtonName_(rvButtonName) {}

// ---- Coming and going ----

void OfferWindow::initBeforeShow() {
    shopItem_ = parameters().get<IShopItem*>("shopItem");
    if (!shopItem_) return;
    // The id is copied because the entry may be gone by the time the window is removed and has to
    // be reported as closed.
    uniqItemID_ = offer().uniqItemID();
    OfferShowManager::instance().openWindowCallback(offer());
    initOffer();
}

void OfferWindow::onRefreshWindow() {
    if (isClosing()) return;
    if (!shopItem_) return closeWindow();
    // updateAdButton() only ever switches a button on, so one left from an earlier refresh would
    // stay visible without this.
    for (const char* button : {rvButtonName_, "VideoButton"})
        getChild(button)->setActive(false);
    refreshOffer();
}

void OfferWindow::onWindowRemoveFromScene() {
    OfferShowManager::instance().closeWindowCallback(std::exchange(uniqItemID_, {}));
    // The list is emptied as it is read, so a later opening starts with no old rays in it.
    for (const Ref<IJXObject>& rays : std::exchange(turning_, {}))
        JXTween::killAllOf(rays);
}

void OfferWindow::closeHandler() {
    // The flag is cleared as it is tested, so the offers are refreshed only if this really was a
    // last chance.
    if (shopItem_ && std::exchange(offer().news().lastChanceToBuy, false)) refreshOffers();
    closeWindow();
}

void OfferWindow::turn(const Ref<IJXObject>& rays, RotateDirection direction) {
    turnRays(rays, direction);
    turning_.push_back(rays);
}

std::function<void()> OfferWindow::refresher() {
    // An advert can end after the window has gone; whileAlive() ties the callback to the window's
    // life.
    return whileAlive(this, [this] { refreshWindow(); });
}

// ---- The ways to pay ----

OfferWindow::Ways OfferWindow::setupWaysToPay() {
    // Such an offer is paid for by videos alone, so prices and the monetization type are not
    // looked at.
    if (offer().isForRewardedVideo()) return {.adButton = updateVideoButton()};
    if (offer().paymentItem()) {
        switch (PaymentsSetManager::getMonetizationType()) {
            case MonetizationType::IAP:
                return {.price = premiumPrice()};
            case MonetizationType::MIXED:
                return {.price = premiumPrice(), .adButton = updateAdButton()};
            case MonetizationType::RV:
                // The price is only the fallback here, for an offer that has no ad button. In the
                // mixed case above, both can be present.
                if (const Ref<IJXObject> button = updateAdButton()) return {.adButton = button};
                return {.price = premiumPrice()};
        }
        return {};
    }
    const ResourceRequirements requirements = offer().itemRequirements();
    // Costs are negative requirements, so the sign is turned: -50 becomes a price of 50.
    if (const RewardItem* cost = requirements.getFirstMoneyCost())
        return {.price = Price{static_cast<float>(-cost->requiredQuantity),
                               ResourcePaths::getUrlById(cost->meta->id)},
                .adButton = updateAdButton()};
    if (offer().meta().objectStates.empty()) return {};
    const Ref<IJXObject> button = updateAdButton();
    // An offer with object states and no money cost is free only if no ad button could be set up,
    // so isFree and adButton never come together.
    return {.isFree = !button, .adButton = button};
}

void OfferWindow::placeButtons(const Ways& ways, float x) const {
    const Ref<IJXObject> buy = getChild("BuyButton");
    getChild("GetFreeButton")->setActive(ways.isFree);
    buy->setActive(ways.price.has_value());
    // Two buttons each move half their own width away from x. With x at 0 and widths of 200 and
    // 160, the buy button goes to 100 and the ad button to -80; a single button stays at x.
    const float shift = ways.price && ways.adButton ? 0.5f : 0;
    buy->setX(x + shift * buy->width());
    if (ways.adButton) ways.adButton->setX(x - shift * ways.adButton->width());
}

// What the store has no price for isn't free: it isn't sold.
std::optional<OfferWindow::Price> OfferWindow::premiumPrice() const {
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    // Without a store the quantity is 0, which ends in no price at all. The pointer is therefore
    // valid wherever it is used below.
    const float quantity = store ? store->getExchangedCurrency(offer().paymentCost(), 1) : 0;
    if (quantity <= 0) return {};
    return Price{quantity, store->currencyIconUrl()};
}

Ref<IJXObject> OfferWindow::updateAdButton() {
    // The cost in rewarded videos goes before the plain video button, so at most one of the two is
    // switched on.
    if (offer().rvCostAvailable()) return updateRVMonetizationButton();
    return offer().canGetForAds() ? updateVideoButton() : nullptr;
}

Ref<IJXObject> OfferWindow::updateRVMonetizationButton() {
    const ItemMeta& item = offer().meta();
    const auto onTap = [this, &item] {
        RVMonetizationManager::instance().onRVMonetizationButtonClick(
            item, whileAlive(this, [this] { onBoughtForAds(); }));
    };
    const Ref<IJXObject> button = getChild(rvButtonName_);
    ButtonHelper::setupButton(button, this, onTap, RVMonetizationManager::instance().progressText(item),
                              {.externalAction = true});
    ButtonHelper::setupButtonImage(button, SeasonsManager::instance().giveCorrectVideoIconPath());
    button->setActive(true);
    return button;
}

// Shows the progress towards the videos that the item needs, or nothing if it has no such cost.
// With 3 required, 1 watched gives "1/3" and a tap that plays an advert; at 3 the tap collects the
// item instead.
Ref<IJXObject> OfferWindow::updateVideoButton() {
    const ResourceRequirements requirements =
        GameShopUtils::getResourceRequirements(offer().meta(), Command::CREATE_BY_VIDEO);
    const RewardItem* videos =
        requirements.getResourceByMeta(ItemMeta::orNone(itemNamed("rewarded_video_item_currency")));
    if (!videos) return nullptr;
    // The requirement may carry the negative sign of a cost, so its size is what is compared.
    const int64_t required = std::abs(wholePieces(videos->requiredQuantity));
    const int64_t current = videos->currentQuantity();
    const Ref<IJXObject> button =
        current < required
            ? setupButton("VideoButton", &OfferWindow::onViewAdHandler,
                          fmt::format("{}/{}", current, required))
            : setupButton("VideoButton", &OfferWindow::onGetItemForAdsHandler, localized("btnGet2"));
    ButtonHelper::setupButtonImage(button, SeasonsManager::instance().giveCorrectVideoIconPath());
    button->setActive(true);
    return button;
}

// ---- Taps ----

void OfferWindow::onBuyButtonHandler() {
    if (!shopItem_) return;
    // This is read before buy(), so that nothing the purchase does to the entry can change the
    // answer. A last chance closes the window even if buy() returns false.
    const bool wasLastChance = isLastChance();
    if (offer().buy(ProcessActionWindow::no) || wasLastChance) closeWindow();
}

std::string OfferWindow::trigger() const {
    const std::string name = offer().meta().triggerName();
    return name.empty() ? offer().name() : name;
}

void OfferWindow::onViewAdHandler() {
    if (!shopItem_) return;
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    // The interstitial is asked for with a reward, and both kinds refresh the window through the
    // same callback, which brings the count on the button up to date.
    if (offer().meta().adsType() == RewardedVideoManager::INTERSTITIAL)
        videos.viewInterstitialAd(trigger(), RewardedVideoManager::WithReward::yes, refresher());
    else
        videos.viewAd(trigger(), refresher());
}

void OfferWindow::onGetItemForAdsHandler() {
    if (!shopItem_) return;
    // The check comes first and may tell the player what is lacking; only when it passes is one
    // piece bought with the videos.
    if (GameShopUtils::isEnoughToBuy(offer().meta(), Command::CREATE_BY_VIDEO, ShowMessage::yes))
        GameShopUtils::buyPseudoItem(offer().meta(), 1, TryVideoCreate::yes);
}

}  // namespace wrenholt
