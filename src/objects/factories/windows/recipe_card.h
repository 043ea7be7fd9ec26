// What the cards of all recipes have: the product's name, its time and stock, and the button that starts it
// or the reason why there is none. Its picture and its ingredients are left to each kind of card.
#pragma once

#include "core/data/date.h"
#include "objects/factories/factory_base_recipe_data.h"
#include "ui/controls/point_arrow.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

// The way of what is paid out of an icon.
DropParams riseFrom(const GameItemIconBase& icon);

class RecipeCard : public GameItemIcon<std::shared_ptr<FactoryBaseRecipeData>> {
public:
    using GameItemIcon::GameItemIcon;

    // At the button that makes it
    void showHelpArrow() override;

protected:
    void initResourcesIcon() override;
    void onMouseClick() override;
    // Its button is clicked.
    virtual void create() = 0;

    // The button has this label unless the product names its own.
    void showRecipe(DateFormattedTimeType timeFormat, std::string_view usualLabel);

private:
    void showLevelLock();
    void showLock(std::string_view reason);
    void showOffer(std::string_view usualLabel);
    // What the player gets.
    const ItemMeta& cardItem() const;

    PointArrow arrowAtButton_;
};

}  // namespace wrenholt
