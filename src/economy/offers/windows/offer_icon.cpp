/*
 * Shows one offer as an icon with a picture, a countdown and a background that follows the season,
 * and opens the offer's window on a tap. The background is picked once, when the view is set up,
 * while each refresh loads the picture and restarts the countdown. A global timer drives
 * onTickHandler(), which counts towards the next shake.
 */
#include "economy/offers/windows/offer_icon.h"

#include "core/startup/seasons_manager.h"
#include "core/time/global_count_down_timer.h"
#include "core/time/time_manager.h"
#include "display/tweens/jx_tween.h"
#include "economy/shop/ishop_item.h"
#include "platform/analytics/analytics.h"
#include "tessel/data/random.h"

namespace wrenholt {

bool OfferIcon::isFirstPlace(const SpecialOfferItem& offer) {
    return offer.offerItemParams && offer.offerItemParams->meta().firstPlace();
}

void OfferIcon::initResourcesIcon() {
    setImageHolder(getChild("icon_anchor"));
    setMouseOverObject(loadedView());
    timer_.attach(getChild("promo_icon_alfa_timer"), "timer_text");
    timerEmbededInIcon_.attach(getChild("TimerInPicture"), "timer_text_builtin");
    chooseBack();
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { onTickHandler(); });
}

void OfferIcon::chooseBack() {
    const SeasonsManager& seasons = SeasonsManager::instance();
    const auto backs = loadedView()->findAllChildsByName(seasons.isGlobalSpring()   ? "SpringSeasonBack"
                                                         : seasons.isGlobalWinter() ? "WinterSeasonBack"
                                                                                    : "promo_icon_alfa_bg");
    // The default background is hidden only below this check, so a view without layers for the
    // season keeps it.
    if (backs.empty()) return;
    getChild("promo_icon_alfa_bg")->setActive(false);
    for (const Ref<IJXObject>& back : backs)
        back->setActive(false);
    backs[tessel::randomInt(0, static_cast<int>(backs.size()))]->setActive(true);
}

void OfferIcon::onRefresh() {
    loadImage(data().imagePath);
    // Both are stopped, since the offer shown before may have used the other one.
    timer_.stop();
    timerEmbededInIcon_.stop();
    if (!data().descriptionTitle.empty()) startTimer();
}

void OfferIcon::startTimer() {
    const auto now = [] { return TimeManager::instance().currentServerTimeInSeconds(); };
    // With an entry the time is asked anew on each call. Without one the end is fixed here:
    // started at 1000 with 60 seconds to go, it gives 50 at 1010.
    const auto secondsLeft = [entry = data().offerItemParams, end = now() + data().finishStatusOfferTime,
                              now] { return entry ? entry->finishStatusOfferTime() : end - now(); };
    (data().horizontalTitle ? timerEmbededInIcon_ : timer_)
        .start(secondsLeft, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
}

void OfferIcon::onTickHandler() {
    // The count moves only while an offer in first place is shown. From 10, the tenth such tick
    // reaches 0, shakes the icon and starts over.
    if (!hasData() || !isFirstPlace(data()) || --tickTimeDeltaToShake_ > 0) return;
    tickTimeDeltaToShake_ = SECONDS_TO_SHAKE_OFFER;
    shake(2);
}

void OfferIcon::shake(float seconds) {
    JXTween::to(loadedView(), seconds).x(0, 0, EaseType::yoyo);
}

void OfferIcon::onMouseClick() {
    // Its window may bring this icon another offer.
    const SpecialOfferItem offer = data();
    if (offer.windowOpener) offer.windowOpener->openWindow(offer);
    Analytics::trackOffer(offer.offerItemParams ? offer.offerItemParams->name() : offer.name,
                          "open_window_from_placement");
}

}  // namespace wrenholt
