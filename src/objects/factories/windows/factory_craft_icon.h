// The card of a factory's recipe.
#pragma once

#include "objects/factories/windows/factory_ingredient_item_icon.h"
#include "objects/factories/windows/recipe_card.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class FactoryCraftIcon : public RecipeCard {
public:
    FactoryCraftIcon() : RecipeCard("windows/QZFactoryCraftItemIcon.json", "FactoryCraftItemIcon") {}

    // Those that are seen.
    std::vector<const FactoryIngredientItemIcon*> ingredientIcons() const;
    // When what was collected has had the time to arrive.
    void bounceStorage();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void create() override;

    ScrollablePanel<FactoryIngredientItemIcon> ingredientsPanel_{
        *this,
        {.tableSize = {1, 4}, .itemsCellSize = {210, 186}, .panelCorrection = {526, -14}, .direction = -1}};
};

}  // namespace wrenholt
