// What a locked figure costs, without a level that the player has reached.
#pragma once

#include <vector>

#include "economy/rewards/reward_item.h"

namespace wrenholt {

std::vector<RewardItem> unlockCosts(const ItemMeta& unlockItem);

}  // namespace wrenholt
