// Something that a new level brings, in the LevelUpWindow.
#pragma once

#include <vector>

#include "ui/icons/game_item_icon_base.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct LevelUpAccessIconData : GameItemIconBaseDataEntity {
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    // What the next level brings, the greatest things first: all that the player can be sure to find in the
    // shop, the stages for which his buildings have waited, and one of each kind of which he may have more.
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
