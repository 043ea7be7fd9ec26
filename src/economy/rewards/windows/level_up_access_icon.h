// Something that a new level brings to the shop, in the LevelUpWindow.
#pragma once

#include <vector>

#include "ui/icons/game_item_icon_base.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct LevelUpAccessIconData : GameItemIconBaseDataEntity {
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    // All of a level that the player can be sure to find there, the greatest things first.
    static std::vector<LevelUpAccessIconData> ofLevel(int level);
    int sortOrder() const;
};

class LevelUpAccessIcon : public GameItemIcon<LevelUpAccessIconData> {
public:
    LevelUpAccessIcon() : GameItemIcon("windows/QZLevelUpAccessIcon.json", "LevelUpAccessIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("NowAvailableItemAnchor")); }
    void onRefresh() override;
};

}  // namespace wrenholt
