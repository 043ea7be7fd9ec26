// A faction, its levels of loyalty and what each brings, for the windows that show them.
#pragma once

#include <vector>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

enum class FactionLevelStatus { PREVIOUS_LEVEL_STATUS = -1, CURRENT_LEVEL_STATUS, NEXT_LEVEL_STATUS };

struct FactionLevelAdvantageData {
    std::string masteryName;
    int type = 0;
    int count = 0;
    bool isLocked = false;
};

struct FactionLevelData {
    int count = 0;  // which level it is
    tessel::Json config;
    FactionLevelStatus status = FactionLevelStatus::NEXT_LEVEL_STATUS;

    bool isLocked() const { return status == FactionLevelStatus::NEXT_LEVEL_STATUS; }
    // Without those that are "invisible".
    std::vector<FactionLevelAdvantageData> advantages() const;
};

struct FactionItem : GameItemIconBaseDataEntity {
    explicit FactionItem(int factionId);

    const std::string& name() const { return itemMeta->itemName; }
    const ItemMeta& pointsMeta() const;
    int currentPoints() const;
    int currentLevel() const;
    int needPointsToLevelUp() const;  // -1 at the highest level
    // From level 1 on.
    std::vector<FactionLevelData> levelsData() const;
};

}  // namespace wrenholt
