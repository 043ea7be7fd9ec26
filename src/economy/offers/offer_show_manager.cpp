#include "economy/offers/offer_show_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game.h"
#include "core/startup/game_event_manager.h"
#include "core/time/frame_sheduler.h"
#include "economy/drops/drop_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/shop/special_tooltip_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

bool seesEstate() {
    return Game::exists() && Game::instance().hasEstate();
}

bool isScreenFree() {
    return seesEstate() && WindowsManager::instance().openedOrOpeningWindowNames().empty() &&
           !GameActionProcessor::instance().actionInSync() && !DropManager::instance().dropInProgress() &&
           !LevelUpManager::instance().isInProcess() && !VipManager::instance().isInProcess();
}

}  // namespace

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
    const bool isKnown = offers_.contains(offer.uniqItemID());
    offers_.set(offer.uniqItemID(), &offer);
    if (isKnown || !WindowsManager::exists() || !readyStore()) return;
    const bool isNews = isFirstIniting == IsFirstIniting::no && seesEstate();
    showSoon(offer, isNews || offer.forceWindowShowed() || offer.firstPlace());
}

void OfferShowManager::removeOffer(IShopItem& offer, WithLastChance withLastChance) {
    if (!offers_.remove(offer.uniqItemID())) return;
    showedOffers_.erase(offer.uniqItemID());
    if (withLastChance == WithLastChance::yes) showSoon(offer, true);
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
    if (pauseLengthMs < GameContext::apiManager->platform->reshowOffersAfterUnfocusDelaySec() * 1000) return;
    resetShowedOffers();
    for (const auto& [id, offer] : offers_)
        if (offer) showSoon(*offer, offer->forceWindowShowed());
}

// ---- Showing ----

void OfferShowManager::showSoon(IShopItem& offer, bool isForced) {
    if (windows_.contains(offer.uniqItemID())) return;
    due_.push_back({&offer, isForced});
    FrameSheduler::instance().executeAfterFrames(this, &OfferShowManager::showNext, 1);
}

void OfferShowManager::showNext() {
    while (!due_.empty() && isScreenFree()) {
        const auto [offer, isForced] = due_.front();
        due_.pop_front();
        if (offer && (isForced || countShowed_ < MAX_FORCE_SHOWED_WINDOWS) && showOffer(*offer))
            countShowed_++;
    }
    if (!due_.empty()) FrameSheduler::instance().executeAfterFrames(this, &OfferShowManager::showNext, 1);
}

bool OfferShowManager::showOffer(IShopItem& offer) {
    const std::string id = offer.uniqItemID();
    if (CheatManager::instance().hideOfferMode() || windows_.contains(id)) return false;
    if (!offer.canShowOfferWindowNow() || !showedOffers_.insert(id).second) return false;
    offer.openSpecificShopWindow();
    Analytics::trackOffer(offer.name(), "open_window_from_start");
    return true;
}

// One that the player has opened himself meanwhile needn't come again.
void OfferShowManager::openWindowCallback(const IShopItem& item) {
    windows_.insert(item.uniqItemID());
    std::erase_if(due_, [&](const Due& due) { return due.offer.get() == &item; });
}

}  // namespace wrenholt
