#include "economy/rewards/reward_item.h"

#include "core/commands/game_action.h"
#include "core/startup/resource_names.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/item_meta.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

int64_t RewardItem::currentQuantity() const {
    return RewardManager::instance().getResourceGetter(*meta);
}

bool RewardItem::isEnoughForApply() const {
    return requiredQuantity >= 0 || requiredQuantity + static_cast<double>(currentQuantity()) >= 0;
}

int64_t RewardItem::wholeQuantity(const GameAction& action) const {
    double quantity = tessel::roundAwayFromZero(requiredQuantity);
    if (meta->itemName == ResourceNames::GAME_COINS) quantity *= action.urlVars.get("coinsMult", 1.0);
    if (meta->itemName == ResourceNames::EXPERIENCE) quantity *= action.urlVars.get("expMult", 1.0);
    // 50 times 1.1 are 55, and not a trace more that would be rounded up.
    return wholePieces(std::ceil(quantity - 1e-7));
}

void RewardItem::applyReward(GameAction& action) {
    requiredQuantity = static_cast<double>(wholeQuantity(action));
    if (requiredQuantity == 0) return;
    if (trackLabelStatsItem.empty() && producedItem) trackLabelStatsItem = producedItem->itemName;
    if (trackActionSource.empty()) trackActionSource = action.name();
    RewardManager::instance().applyResourceThrowGetter(*this, action);
    // TODO(platform/analytics): with the label, the source and the quantity: trackPremium for "gold" if the
    // player canTrackPremiumValues (a command's "quest_source" is the source then, without a label),
    // trackCoins, trackEXP, trackEnergy, trackSeasonPassPoints, and trackItemsDrop for "union_like", for the
    // lives of mini-games and for every product
}

int64_t wholePieces(double quantity) {
    constexpr double most = 1e15;
    if (std::isnan(quantity)) return 0;
    return static_cast<int64_t>(tessel::roundAwayFromZero(std::clamp(quantity, -most, most)));
}

}  // namespace wrenholt
