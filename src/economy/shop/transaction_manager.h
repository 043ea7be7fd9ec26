// The history of the player's premium currency.
// TODO(economy/shop): everything but the kinds that rewards name
#pragma once

namespace wrenholt {

class TransactionManager {
public:
    static constexpr int ITEM_ACTION = 70;
    static constexpr int LEVEL_UP = 80;
    static constexpr int GROUP_GIFT_LINK = 230;
    static constexpr int ADDITIONAL_REWARD_ORDER = 370;
    static constexpr int REWARDED_VIDEO_REWARD = 400;
    static constexpr int TASK_ACTION = 90;
    static constexpr int SPEEDRUN_TASK_COMPLETE = 420;
    static constexpr int GOLD_FROM_FACTORY = 450;
};

}  // namespace wrenholt
