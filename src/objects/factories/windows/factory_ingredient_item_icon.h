// One thing that a recipe takes: how many the player has, in green if that is enough, and how many he needs.
#pragma once

#include "objects/factories/factory_base_recipe_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class FactoryIngredientItemIcon : public GameItemIcon<FactoryBaseIngredientData> {
public:
    static constexpr std::string_view NOT_ENOUGH_COLOR = "#f31c06", ENOUGH_COLOR = "#77c300";

    explicit FactoryIngredientItemIcon(std::string resourcePath = "windows/QZFactoryIngredientItemIcon.json",
                                       std::string resourceClass = "FactoryIngredientItemIcon")
        : GameItemIcon(std::move(resourcePath), std::move(resourceClass)) {}

    // Below 0
    int64_t requiredQuantity() const { return static_cast<int64_t>(data().RewardItem.requiredQuantity); }
    const ItemMeta& rewardMeta() const { return *data().itemMeta; }

protected:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;

private:
    void showWhereItIsMade();
};

}  // namespace wrenholt
