// What an action gives and costs, and what the player lacks for it. An offer shows getFirstMoneyCost() as its
// price, and is locked while there are errors.
#pragma once

#include <vector>

#include "economy/rewards/resource_error.h"
#include "economy/rewards/reward_item.h"

namespace wrenholt {

struct ResourceRequirements {
    std::vector<RewardItem> rewards;  // costs are below 0
    std::vector<ResourceError> errors;

    std::vector<RewardItem> getPositiveRewardsArray() const;
    std::vector<RewardItem> getNegativeRewardsArray() const;

    // Each is the first of its kind, or null. They point into the lists above, so keep those.
    const ResourceError* firstUnlockerError() const;  // an unlock can be bought instead
    const ResourceError* getLevelError() const;
    const ResourceError* getFirstNotMoneyError() const;
    const RewardItem* getFirstMoneyCost() const;
    const RewardItem* getFirstMoneyReward() const;
    const RewardItem* getFirstVipReward() const;
    const RewardItem* getFirstProductReward() const;
    const RewardItem* getResourceByMeta(const ItemMeta& itemMeta) const;  // gain or cost
};

}  // namespace wrenholt
