// The card of a recipe: what it takes, what it gives and how long that lasts, with the button that starts it
// or the reason why there is none.
#pragma once

#include "objects/factories/windows/factory_ingredient_item_icon.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class FactoryCraftIcon : public GameItemIcon<std::shared_ptr<FactoryBaseRecipeData>> {
public:
    FactoryCraftIcon() : GameItemIcon("windows/QZFactoryCraftItemIcon.json", "FactoryCraftItemIcon") {}

    // Those that are seen.
    std::vector<const FactoryIngredientItemIcon*> ingredientIcons() const;
    // When what was collected has had the time to arrive.
    void bounceStorage();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;

    void showLevelLock();
    void showLock(std::string_view reason);
    void showOffer();
    void create();
    // What the player gets.
    const ItemMeta& cardItem() const;

    ScrollablePanel<FactoryIngredientItemIcon> ingredientsPanel_{
        *this,
        {.tableSize = {1, 4}, .itemsCellSize = {210, 186}, .panelCorrection = {526, -14}, .direction = -1}};
};

}  // namespace wrenholt
