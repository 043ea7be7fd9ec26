#include "economy/rewards/reward_item.h"

#include "tessel/data/numbers.h"

namespace wrenholt {

void RewardItem::applyReward(GameAction& action) {
    requiredQuantity = tessel::roundAwayFromZero(requiredQuantity);
    // TODO(economy/rewards): change what the player has
}

}  // namespace wrenholt
