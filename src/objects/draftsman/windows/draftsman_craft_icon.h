// The card of one research. Its data is a DraftsmanFactoryBaseRecipeData, or an empty recipe for a free cell.
#pragma once

#include "objects/draftsman/windows/draftsman_ingredient_item_icon.h"
#include "objects/factories/windows/recipe_card.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

// Extends RecipeCard with a panel of DraftsmanIngredientItemIcon cells for the things that the
// research takes.
class DraftsmanCraftIcon : public RecipeCard {
public:
    static constexpr float BG_EMPTY_ALPHA = 0.5f, IMAGE_WIDTH = 100, IMAGE_HEIGHT = 100;
    static constexpr float INGREDIENT_ITEM_WIDTH = 160, INGREDIENT_ITEM_HEIGHT = 150;
    static constexpr float INGREDIENT_CORRECT_X = 405, INGREDIENT_CORRECT_Y = -6;

    DraftsmanCraftIcon() : RecipeCard("windows/DraftsmanCraftItemIcon.json", "DraftsmanCraftItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void create() override;

    // The panel is handed a card that is still being built: its RecipeCard part is complete by
    // then, the rest is not. Four cells of 160 make 640 in all, shifted by 405 in x and by -6 in
    // y.
    ScrollablePanel<DraftsmanIngredientItemIcon> ingredientsPanel_{
        *this,
        {.tableSize = {1, 4},
         .itemsCellSize = {INGREDIENT_ITEM_WIDTH, INGREDIENT_ITEM_HEIGHT},
         .panelCorrection = {INGREDIENT_CORRECT_X, INGREDIENT_CORRECT_Y},
         .direction = -1}};
};

}  // namespace wrenholt
