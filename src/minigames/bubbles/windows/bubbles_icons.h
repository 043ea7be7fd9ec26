// The small icons of the game's windows: a life that the player has or lacks, and a reward.
#pragma once

#include "economy/rewards/reward_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class BubblesLiveItemIcon : public GameItemIcon<bool> {
public:
    BubblesLiveItemIcon() : GameItemIcon("windows/BubblesLiveItemIcon.json", "BubblesLiveItemIcon") {}

private:
    void onRefresh() override;
};

class BubblesRewardIcon : public GameItemIcon<RewardItem> {
public:
    BubblesRewardIcon() : GameItemIcon("windows/BubblesRewardIcon.json", "BubblesRewardIcon") {}

    std::optional<int> itemID() const override;

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

}  // namespace wrenholt
