/*
 * Draws one research card with its time, picture and ingredients, and starts that research when
 * asked. The recipe data carries the workshop, so the card needs no other link to it.
 */
#include "objects/draftsman/windows/draftsman_craft_icon.h"

#include "objects/draftsman/draftsman_factory_base_recipe_data.h"
#include "objects/draftsman/factory_draftsman.h"

namespace wrenholt {

void DraftsmanCraftIcon::initResourcesIcon() {
    RecipeCard::initResourcesIcon();
    getChild("BGEmpty")->setAlpha(BG_EMPTY_ALPHA);
    ingredientsPanel_.attachPanel(getChild("AnchorIngredients"));
}

void DraftsmanCraftIcon::onRefresh() {
    const FactoryBaseRecipeData& recipe = *data();
    // Whole hours would leave nothing of a shorter research.
    const bool takesHours = recipe.Time >= 3600 * 1000;
    // Time is in milliseconds: 45 minutes is 2700000, below the limit of 3600000, and keeps its
    // minutes.
    showRecipe(takesHours ? DateFormattedTimeType::WITHOUT_MIN_AND_SEC
                          : DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN,
               "unlockButtonText");
    getChild("BGEmpty")->setActive(recipe.IsEmpty);
    // An empty card shows just its background and has no picture or ingredients to load.
    if (recipe.IsEmpty) return;
    loadImage(recipe.iconBundleUrl(), {IMAGE_WIDTH, IMAGE_HEIGHT});
    ingredientsPanel_.show(recipe.ingredientsData());
}

void DraftsmanCraftIcon::create() {
    // Kept, as the command gives this card another research.
    const auto recipe = std::dynamic_pointer_cast<DraftsmanFactoryBaseRecipeData>(data());
    if (!recipe || !recipe->factory) return;
    std::vector<DropParams> ways;
    // One starting point for each visible ingredient, then the card itself last: three ingredients
    // give four.
    for (int cell = 0; cell < ingredientsPanel_.countVisiblesIcons(); cell++)
        ways.push_back(riseFrom(ingredientsPanel_.icon(cell)));
    ways.push_back(riseFrom(*this));
    recipe->factory->startCreateProduct(*recipe->itemMeta, std::move(ways));
}

}  // namespace wrenholt
