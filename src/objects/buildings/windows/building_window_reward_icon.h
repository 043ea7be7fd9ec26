// One thing that a building's next stage gives. Its hint tells if the player can't use it yet.
#pragma once

#include "objects/model/item_icon_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class BuildingWindowRewardIcon : public GameItemIcon<RewardData> {
public:
    BuildingWindowRewardIcon()
        : GameItemIcon("windows/QZBuildingWindowRewardIcon.json", "BuildingWindowRewardIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("AnchorImage")); }
    void onRefresh() override;
};

}  // namespace wrenholt
