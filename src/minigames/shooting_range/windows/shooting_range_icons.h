// The prizes of the shooting range, and the players who had its full score last.
#pragma once

#include "display/tweens/jx_tween.h"
#include "social/ratings/rate_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

// A rung of the ladder. Without an item its cell stays empty.
struct ShotingRangeRewardItemData {
    const ItemMeta* item = nullptr;
    double quantity = 0;
    int requiredScore = 0;
    bool isReached = false;
};

// Light behind something that the player has won. It turns until it is stopped.
void turnLight(const Ref<IJXObject>& light);
void stopLight(const Ref<IJXObject>& light);

class ShootingRangeRewardIcon : public GameItemIcon<ShotingRangeRewardItemData> {
public:
    ShootingRangeRewardIcon()
        : GameItemIcon("windows/ShootingRangeRewardIcon.json", "ShootingRangeRewardIcon") {}

    std::optional<int> itemID() const override;

private:
    void initResourcesIcon() override { setImageHolder(getChild("RewardAnchor")); }
    void onRefresh() override;
    void onRemoveFromScene() override { stopLight(getChild("Light")); }
};

class ShootingRangeTopIcon : public GameItemIcon<RateUserItem> {
public:
    ShootingRangeTopIcon() : GameItemIcon("windows/ShootingRangeTopIcon.json", "ShootingRangeTopIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("AnchorAvatar")); }
    void onRefresh() override;
};

}  // namespace wrenholt
