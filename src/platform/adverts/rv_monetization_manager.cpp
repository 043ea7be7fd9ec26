/*
 * Sells offers for watched videos: it counts the views per offer name in one JSON object and hands
 * over the purchase once the count reaches the price. A button click only shows a video or queues
 * a command, and the counters move when processLocalAdViewSuccess and processLocalBuy carry those
 * commands out. Both check the conditions again, since the state can have changed since the click.
 * Price and purchase come from the same drop, so a change to it affects both.
 */
#include "platform/adverts/rv_monetization_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/shop/special_tooltip_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr std::string_view offerTrigger = "rv_monetization";

Json offerDrop(const ItemMeta& offer) {
    return ABTestManager::instance().abtestObjectStatesWrap(offer)[0]["drop"];
}

// A cost stands in the drop as a negative quantity: -5 of a shop currency means five videos, while
// a positive line in the same currency is something the player gets.
bool isPriceInVideos(const RewardItem& line) {
    return line.meta->currencyForShop() && line.requiredQuantity < 0;
}

// The views pay for the videos' line, and a bank of energy gives what it has stored.
std::vector<RewardItem> purchaseOf(const ShopItem& offer) {
    std::vector<RewardItem> lines =
        RewardManager::instance().drawRewards(offerDrop(offer.meta()), Command::RV_CREATE);
    // Just the first match goes, as requiredViewedAdQuantityForOffer also takes the first as its
    // price. Left in, the cost would still be part of the purchase that the views have paid for.
    if (const auto price = std::ranges::find_if(lines, isPriceInVideos); price != lines.end())
        lines.erase(price);
    for (RewardItem& line : lines)
        line.producedItem = &offer.meta();
    if (!offer.meta().isEnergyBank()) return lines;
    const ItemMeta* energy = itemNamed(ResourceNames::ENERGY);
    // Energy listed in the drop has to go first, or the bank would give it on top of the stored
    // amount. With 37.6 stored, the new line gives 38.
    std::erase_if(lines, [&](const RewardItem& line) { return line.meta == energy; });
    lines.push_back({energy, std::round(offer.state().storedEnergyAmount), &offer.meta()});
    return lines;
}

}  // namespace

void RVMonetizationManager::loadState(const GameAction& action) {
    const Json views =
        action.xml.findElement("rv_monetization_manager_data").get<Json>("value")[INFO_AD_VIEWS_DATA];
    // Anything but an object leaves the counters as they are, so that adViewsData_ can still be
    // addressed by offer name.
    if (views.isObject()) adViewsData_ = views;
}

void RVMonetizationManager::saveState(XmlElement& data) const {
    // loadState looks for the same key inside "value", so the two must change together.
    data.setAttribute("value", Json::object({{INFO_AD_VIEWS_DATA, adViewsData_}}));
}

int RVMonetizationManager::requiredViewedAdQuantityForOffer(const ItemMeta& offer) const {
    const auto lines = RewardManager::instance().getDropsBonusesRewards(offerDrop(offer), Command::RV_CREATE);
    const auto price = std::ranges::find_if(lines, isPriceInVideos);
    // The sign is turned, so -5 becomes 5. As isPriceInVideos admits only negative quantities, no
    // price can come out as -1, which is left to mean that there is none.
    return price == lines.end() ? -1 : static_cast<int>(-price->requiredQuantity);
}

int RVMonetizationManager::currentViewedAdQuantityForOffer(const ItemMeta& offer) const {
    return adViewsData_[offer.itemName].asInt();
}

std::string RVMonetizationManager::progressText(const ItemMeta& offer) const {
    return fmt::format("{}/{}", currentViewedAdQuantityForOffer(offer),
                       requiredViewedAdQuantityForOffer(offer));
}

void RVMonetizationManager::onRVMonetizationButtonClick(const ItemMeta& offer,
                                                        const std::function<void()>& onComplete) const {
    // Without a price the required number is -1, and a count of 0 would pass the next test as
    // fully paid.
    if (!rvCostAvailable(offer)) return;
    if (currentViewedAdQuantityForOffer(offer) >= requiredViewedAdQuantityForOffer(offer)) {
        buy(offer.itemName);
        // onComplete follows the queueing and learns nothing of whether processLocalBuy accepts
        // the command.
        if (onComplete) onComplete();
        return;
    }
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    // The name is copied, because the callback may run after this call has returned, when the
    // reference to the offer needn't be valid.
    const auto count = [name = offer.itemName] { adViewSuccess(name); };
    // An interstitial steps in when no other advert is available, and its view goes through the
    // same callback.
    if (videos.isAnyAdvAvailable())
        videos.viewAd(offerTrigger, count);
    else
        videos.viewInterstitialAd(offerTrigger, RewardedVideoManager::WithReward::yes, count);
}

void RVMonetizationManager::adViewSuccess(const std::string& offerName) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::RV_MONETIZATION_AD_VIEW_SUCCESS,
                                                      {{"offer_name", offerName}});
}

void RVMonetizationManager::buy(const std::string& offerName) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::RV_OFFER_BUY, {{"offer_name", offerName}});
}

void RVMonetizationManager::processLocalAdViewSuccess(GameAction& action) {
    const ItemMeta* offer = itemNamed(action.urlVars["offer_name"]);
    // This also covers an offer without a price, as 0 >= -1 holds. At 5 of 5 a further view is
    // skipped, so the count never passes the price.
    if (!offer || currentViewedAdQuantityForOffer(*offer) >= requiredViewedAdQuantityForOffer(*offer))
        return action.skip();
    if (!RewardedVideoManager::instance().hasWatchedFor(offerTrigger))
        return action.skip("no view was counted");
    adViewsData_.set(offer->itemName, currentViewedAdQuantityForOffer(*offer) + 1);
    Analytics::trackEvent("ad_viewed_for_" + offer->itemName, offerTrigger);
}

void RVMonetizationManager::processLocalBuy(GameAction& action) {
    const std::string name = action.urlVars["offer_name"];
    const ShopItem* offer = GameShopManager::instance().getShopItemByName(name);
    // rvCostAvailable has to be asked by itself: without a price the last comparison would be 0 <
    // -1, which is false and would let the offer through. At 4 of 5 views the command is skipped.
    if (!offer || !rvCostAvailable(offer->meta()) || !offer->state().isEnoughByPseudoCount() ||
        currentViewedAdQuantityForOffer(offer->meta()) < requiredViewedAdQuantityForOffer(offer->meta()))
        return action.skip();
    // Must come before storedEnergyAmount is set to 0 below, as purchaseOf reads it; afterwards a
    // bank would give no energy.
    action.rewards = purchaseOf(*offer);
    RewardManager::instance().checkCosts(action);

    // The next purchase starts again from no views, and the videos watched under this trigger are
    // forgotten along with the count.
    adViewsData_.set(name, 0);
    RewardedVideoManager::instance().forgetVideosFor(offerTrigger);
    offer->state().applyNewPseudoBuy(1);
    if (offer->meta().isEnergyBank()) offer->state().storedEnergyAmount = 0;
    action.events.push_back({.eventName = std::string(Command::RV_CREATE), .itemName = name});
    if (UIContext::exists()) UIContext::instance().refreshOffersPanels();
    SpecialTooltipManager::instance().refreshSpecialTooltip();
    Analytics::trackEvent(name + "_buyed", offerTrigger);
}

}  // namespace wrenholt
