// One thing that a factory can make, and one of the things that it takes, as they are at this moment. Lists
// ask the factory for new ones whenever they are refreshed.
#pragma once

#include <vector>

#include "economy/rewards/resource_requirements.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct FactoryBaseIngredientData : GameItemIconBaseDataEntity {
    FactoryBaseIngredientData() = default;
    FactoryBaseIngredientData(const wrenholt::RewardItem& cost, bool isLocked)
        : GameItemIconBaseDataEntity(*cost.meta), RewardItem(cost), IsLocked(isLocked) {}

    wrenholt::RewardItem RewardItem;  // below 0
    bool IsLocked = false;            // by the recipe's level
};

struct FactoryBaseRecipeData : GameItemIconBaseDataEntity {
    // For an empty cell.
    FactoryBaseRecipeData() = default;
    FactoryBaseRecipeData(const ItemMeta& product, ResourceRequirements rewards,
                          ResourceRequirements ingredients, int64_t milliseconds, int level);

    ResourceRequirements Rewards;
    ResourceRequirements Ingredients;
    int64_t Time = -1;  // in milliseconds
    int Level = 1;
    bool IsEmpty = true;
    bool needShowHelpArrow = false;

    bool IsLockedByLevel() const;
    bool IsLockedByUnlock() const { return Ingredients.firstUnlockerError() != nullptr; }
    bool IsLocked() const { return IsLockedByLevel() || IsLockedByUnlock(); }

    // Without the unlock, which a card tells in words.
    std::vector<FactoryBaseIngredientData> ingredientsData() const;
};

}  // namespace wrenholt
