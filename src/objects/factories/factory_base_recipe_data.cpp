/*
 * Builds a recipe for a list and tells, by the player's level at the time of the call, whether it
 * is still locked and which ingredients to show with that lock.
 */
#include "objects/factories/factory_base_recipe_data.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"

namespace wrenholt {

FactoryBaseRecipeData::FactoryBaseRecipeData(const ItemMeta& product, ResourceRequirements rewards,
                                             ResourceRequirements ingredients, int64_t milliseconds,
                                             int level)
    : GameItemIconBaseDataEntity(product),
      Rewards(std::move(rewards)),
      Ingredients(std::move(ingredients)),
      Time(milliseconds),
      Level(level),
      IsEmpty(false) {}

bool FactoryBaseRecipeData::IsLockedByLevel() const {
    // A recipe of level 5 is locked at level 4 and open at 5.
    return player().level < Level;
}

std::vector<FactoryBaseIngredientData> FactoryBaseRecipeData::ingredientsData() const {
    std::vector<FactoryBaseIngredientData> ingredients;
    // Costs are the negative entries, and their quantities stay negative in the copies.
    for (const RewardItem& cost : Ingredients.getNegativeRewardsArray())
        if (cost.meta->itemName != "craftable_unlock") ingredients.emplace_back(cost, IsLockedByLevel());
    return ingredients;
}

}  // namespace wrenholt
