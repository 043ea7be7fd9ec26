/*
 * Turns a planned gain or cost into whole pieces, applies it and reports it to the statistics.
 * applyReward runs the steps in a fixed order: choose the item, settle the quantity, fill in the
 * labels, hand over to RewardManager, then track. It writes the results back into the item, so it
 * is meant to be called once: a second call would multiply the coins again.
 */
#include "economy/rewards/reward_item.h"

#include "core/commands/game_action.h"
#include "core/startup/resource_names.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

void trackReward(const RewardItem& reward, const GameAction& action) {
    using Names = ResourceNames;
    // Reported as item drops even if isProduct() says no.
    constexpr std::string_view likeProducts[] = {Names::UNION_LIKE, Names::MINI_GAME_DOUBLE_LIVE,
                                                 Names::MINI_GAME_BUBBLE_LIVE,
                                                 Names::MINI_GAME_COMBINATION_LIVE};
    const std::string& name = reward.meta->itemName;
    const std::string& source = reward.trackActionSource;
    const auto amount = static_cast<float>(reward.requiredQuantity);
    Analytics::Part label;
    if (!reward.trackLabelStatsItem.empty()) label = reward.trackLabelStatsItem;

    if (name == Names::PREMIUM_CURRENCY && UserManager::instance().player()->canTrackPremiumValues()) {
        // A quest named by the command takes the place of the source, and the label is then left
        // empty.
        const std::string& task = action.urlVars["quest_source"];
        task.empty() ? Analytics::trackPremium(label, source, amount)
                     : Analytics::trackPremium({}, task, amount);
    }
    if (name == Names::GAME_COINS) Analytics::trackCoins(label, source, amount);
    if (name == Names::EXPERIENCE) Analytics::trackEXP(label, source, amount);
    if (name == Names::ENERGY) Analytics::trackEnergy(label, source, amount);
    if (name == Names::SEASON_PASS_POINTS) Analytics::trackSeasonPassPoints(label, source, amount);
    if (reward.meta->isProduct() || std::ranges::count(likeProducts, name) > 0)
        Analytics::trackItemsDrop(name, label, source, amount);
}

}  // namespace

int64_t RewardItem::currentQuantity() const {
    return RewardManager::instance().getResourceGetter(*meta);
}

bool RewardItem::isEnoughForApply() const {
    // With 15 coins a cost of -20 leaves -5 and fails; with 20 it leaves 0 and passes. A gain
    // passes without asking for the stock.
    return requiredQuantity >= 0 || requiredQuantity + static_cast<double>(currentQuantity()) >= 0;
}

int64_t RewardItem::wholeQuantity(const GameAction& action) const {
    // Rounded before the multiplier and again after it: 2.5 coins become 3, times 1.1 are 3.3,
    // which gives 4.
    double quantity = tessel::roundAwayFromZero(requiredQuantity);
    if (meta->itemName == ResourceNames::GAME_COINS) quantity *= action.urlVars.get("coinsMult", 1.0);
    if (meta->itemName == ResourceNames::EXPERIENCE) quantity *= action.urlVars.get("expMult", 1.0);
    // 50 times 1.1 are 55, and not a trace more that would be rounded up.
    return wholePieces(std::ceil(quantity - 1e-7));
}

void RewardItem::applyReward(GameAction& action) {
    // Must come first, as the multipliers and the statistics go by the name of the item that is
    // really given.
    if (requiredQuantity > 0) meta = &LevelUpManager::instance().gainInPlaceOf(*meta);
    requiredQuantity = static_cast<double>(wholeQuantity(action));
    if (requiredQuantity == 0) return;
    if (trackLabelStatsItem.empty() && producedItem) trackLabelStatsItem = producedItem->itemName;
    // Both labels are filled in before the reward is applied, because PayerManager is told them
    // too.
    if (trackActionSource.empty()) trackActionSource = action.name();
    RewardManager::instance().applyResourceThrowGetter(*this, action);
    trackReward(*this, action);
}

// NaN gives 0, since it would pass through the clamp and has no integer value. The limit of 1e15
// is held exactly by a double and leaves an int64_t room for thousands of such gains.
int64_t wholePieces(double quantity) {
    constexpr double most = 1e15;
    if (std::isnan(quantity)) return 0;
    return static_cast<int64_t>(tessel::roundAwayFromZero(std::clamp(quantity, -most, most)));
}

}  // namespace wrenholt
