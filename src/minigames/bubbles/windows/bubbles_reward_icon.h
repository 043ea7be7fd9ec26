// A reward in the window that ends a game.
#pragma once

#include "economy/rewards/reward_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class BubblesRewardIcon : public GameItemIcon<RewardItem> {
public:
    BubblesRewardIcon() : GameItemIcon("windows/BubblesRewardIcon.json", "BubblesRewardIcon") {}

    std::optional<int> itemID() const override;

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

}  // namespace wrenholt
