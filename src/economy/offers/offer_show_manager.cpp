/*
 * Decides which offers open a window that nobody asked for. A new offer, one that ends, a long
 * pause and the start of the payments all lead to showSoon, which queues the window; when its turn
 * comes, showOffer opens it or passes. offers_ holds the listed ones, showedOffers_ those that
 * have had their window, windows_ those open now, and countShowed_ limits how many unforced ones
 * come.
 */
#include "economy/offers/offer_show_manager.h"

#include "core/data/log.h"
#include "core/startup/game.h"
#include "core/startup/game_event_manager.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "economy/payments/purchase_steps.h"
#include "economy/shop/special_tooltip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

bool seesEstate() {
    return Game::exists() && Game::instance().hasEstate();
}

// Closed once, it stays closed while it runs; one without an end, for the day.
int64_t silenceAfter(const IShopItem& offer) {
    // With 600 seconds left the silence lasts those 600 seconds. With 0 or less it lasts a day
    // from now.
    const int64_t left = offer.finishStatusOfferTime();
    return TimeManager::instance().currentServerTimeInSeconds() +
           (left > 0 ? left : static_cast<int64_t>(TimeManager::DAYS_SECONDS));
}

}  // namespace

// The panels are there only with an interface; the tooltips are refreshed either way.
void refreshOffers() {
    if (UIContext::exists()) UIContext::instance().refreshOffersPanels();
    SpecialTooltipManager::instance().refreshSpecialTooltip();
}

OfferShowManager::OfferShowManager() {
    GameEventManager& events = GameEventManager::instance();
    events.onGameWakeUp.add(this, &OfferShowManager::onGameWakeUp);
    events.onPaymentsApiWrapperInitialized.add(this, &OfferShowManager::onPaymentsApiWrapperInitialized);
}

// ---- Which are due ----

// What a reload brings, however much is new, is like the first listing of a start.
void OfferShowManager::addOffer(IShopItem& offer, IsFirstIniting isFirstIniting) {
    const auto* known = offers_.find(offer.uniqItemID());
    // Must be found out before the offer is set, which would make every one look known. The new
    // object takes the old one's place even then.
    const bool isKnown = known && *known;  // one of the same name may have ended long ago
    offers_.set(offer.uniqItemID(), &offer);
    // As long as the store isn't ready the offer is only listed; onPaymentsApiWrapperInitialized
    // goes through the list later.
    if (isKnown || !WindowsManager::exists() || !readyStore()) return;
    const bool isNews = isFirstIniting == IsFirstIniting::no && seesEstate();
    showSoon(offer, isNews || offer.forceWindowShowed() || offer.firstPlace());
}

// Its last chance is told by its window alone, no longer over the objects that it concerns.
void OfferShowManager::removeOffer(IShopItem& offer, WithLastChance withLastChance) {
    SpecialTooltipManager::instance().deleteItem(offer);
    if (!offers_.remove(offer.uniqItemID())) return;
    // Forgotten as shown, or showOffer would refuse the window of the last chance.
    showedOffers_.erase(offer.uniqItemID());
    if (withLastChance == WithLastChance::no || !WindowsManager::exists()) return;
    showSoon(offer, true);
    // The mark may have been taken back before the time is up; then there is nothing to refresh.
    const auto withdraw = [&offer] {
        if (std::exchange(offer.news().lastChanceToBuy, false)) refreshOffers();
    };
    TimerHelper::setTimeout(whileAlive(&offer, withdraw), lastChanceSeconds);
}

void OfferShowManager::resetShowedOffers() {
    showedOffers_.clear();
    countShowed_ = 0;
}

void OfferShowManager::onPaymentsApiWrapperInitialized() {
    for (const auto& [id, offer] : offers_) {
        if (!offer) continue;
        Log::i(fmt::format("OfferShowManager->onPaymentsApiWrapperInitialized {}------{}----------{}-----{}",
                           id, readyStore() ? "True" : "False", offer->forceWindowShowed() ? "True" : "False",
                           countShowed_));
        showSoon(*offer, offer->forceWindowShowed());
    }
}

void OfferShowManager::onGameWakeUp(int64_t pauseLengthMs) {
    // The pause is in milliseconds, the setting in seconds: a setting of 60 needs a pause of at
    // least 60000.
    if (pauseLengthMs < GameContext::apiManager->platform->reshowOffersAfterUnfocusDelaySec() * 1000) return;
    // Without this, showOffer would refuse all that were shown before the pause, and the turn of
    // the unforced ones would still be used up.
    resetShowedOffers();
    for (const auto& [id, offer] : offers_)
        if (offer) showSoon(*offer, offer->forceWindowShowed());
}

// ---- Showing ----

void OfferShowManager::showSoon(IShopItem& offer, bool isForced) {
    // All of this is asked when the turn comes, not when the window is queued. The offer may be
    // gone by then, which empties the handle. With a limit of 1, the first of two unforced offers
    // opens and the second passes; a forced one comes regardless, but counts too.
    const auto show = [this, offer = tessel::Handle<IShopItem>(&offer), isForced] {
        const bool hasTurn = isForced || countShowed_ < MAX_FORCE_SHOWED_WINDOWS;
        if (!offer || !hasTurn || !showOffer(*offer)) return false;
        countShowed_++;
        return true;
    };
    WindowsManager::instance().showUnasked({.kind = UnaskedWindow::Kind::offer,
                                            .name = "offer " + offer.uniqItemID(),
                                            .open = show,
                                            .silentUntil = silenceAfter(offer)});
}

bool OfferShowManager::showOffer(IShopItem& offer) {
    const std::string id = offer.uniqItemID();
    if (CheatManager::instance().hideOfferMode() || windows_.contains(id)) return false;
    // The order matters: inserting is both the test and the mark, so an offer that can't be shown
    // now must fail before it and stay unmarked for a later try.
    if (!offer.canShowOfferWindowNow() || !showedOffers_.insert(id).second) return false;
    offer.openSpecificShopWindow();
    Analytics::trackOffer(offer.name(), "open_window_from_start");
    return true;
}

// One that the player has opened himself needn't come again.
void OfferShowManager::openWindowCallback(const IShopItem& item) {
    windows_.insert(item.uniqItemID());
    showedOffers_.insert(item.uniqItemID());
}

}  // namespace wrenholt
