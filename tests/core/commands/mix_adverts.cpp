/*
 * Adds the video offer to the mix: one move in three tries to buy it and the others report a
 * watched video. Both view counters are noted, so a view that client and server count differently
 * shows after a restart.
 */
#include "core/startup/shortcuts.h"
#include "mix.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"

namespace wrenholt {
namespace {

// Also too early, and while the offer is sold out.
void watchForAnOffer(std::mt19937& random) {
    const std::string offer = "video_coins_offer";
    random() % 3 == 0 ? RVMonetizationManager::buy(offer) : RVMonetizationManager::adViewSuccess(offer);
}

void noteViews(std::map<std::string, int64_t>& has) {
    has["videos in a row"] = RewardedVideoManager::instance().rewardsController.successCounter;
    has["videos for the offer"] =
        RVMonetizationManager::instance().currentViewedAdQuantityForOffer(*itemNamed("video_coins_offer"));
}

const Mix advertsInMix(watchForAnOffer, noteViews);

}  // namespace
}  // namespace wrenholt
