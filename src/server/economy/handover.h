// What a player has earned is his, also if he hasn't taken it when its time is over. Whatever a share takes
// away with a day, a week or a season, it hands over here first:
//
//     handOverFinished(deeds);                       // tasks that are done and not paid
//     dealAnew(deal);
//
// He gets it all together, with a word, in one window: see CompensationsManager.
#pragma once

#include <span>
#include <vector>

#include "economy/rewards/reward_item.h"

namespace wrenholt {

// Points of the season count at once, so that they still open its steps.
void handOver(const std::vector<RewardItem>& rewards);
// In this order, so a task that waits for those before it is done with them.
void handOverFinished(std::span<const int> taskIds);

}  // namespace wrenholt
