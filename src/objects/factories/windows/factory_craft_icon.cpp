/*
 * Fills a recipe's card on top of what RecipeCard shows, and hands the order to create over to the
 * open window. A refresh draws the recipe first, then the marks, image and ingredients, and stops
 * early at a recipe marked empty. The window reads the ingredient icons back from here to plan how
 * things fly.
 */
#include "objects/factories/windows/factory_craft_icon.h"

#include "core/time/timer_helper.h"
#include "display/tweens/jx_tween.h"
#include "objects/factories/windows/factory_window.h"
#include "objects/factories/windows/item_buttons.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {

void FactoryCraftIcon::initResourcesIcon() {
    RecipeCard::initResourcesIcon();
    // So the queue is soon full.
    getChild("ButtonCreate")->object().getOrAdd<tessel::QuickTaps>();
    for (const char* name : {"WhiteIconStorage", "RedIconStorage"})
        getChild(name)->setActive(false);
    ingredientsPanel_.attachPanel(getChild("AnchorIngredients"));
}

void FactoryCraftIcon::onRefresh() {
    showRecipe(DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN, "btnCreate");
    FactoryBaseRecipeData& recipe = *data();
    if (recipe.IsEmpty) return;
    if (getChild("ButtonCreate")->active()) ItemButtons::show(*this, recipe.itemMeta);
    loadImage(recipe.iconBundleUrl(), {150, 150});
    ingredientsPanel_.show(recipe.ingredientsData());
    // Reading the flag also clears it, so each setting brings the arrow once and later refreshes
    // don't repeat it.
    if (std::exchange(recipe.needShowHelpArrow, false)) showHelpArrow();
}

std::vector<const FactoryIngredientItemIcon*> FactoryCraftIcon::ingredientIcons() const {
    std::vector<const FactoryIngredientItemIcon*> icons;
    for (int cell = 0; cell < ingredientsPanel_.countVisiblesIcons(); cell++)
        icons.push_back(&ingredientsPanel_.icon(cell));
    return icons;
}

void FactoryCraftIcon::bounceStorage() {
    const auto bounce = [storage = getChild("IconStorage")] {
        // Two collections in quick succession would otherwise leave two tweens pulling at the same
        // scale.
        JXTween::killAllOf(storage);
        JXTween::to(storage, 0.2f).scale(1, 1.08f).onComplete([storage] {
            JXTween::to(storage, 0.2f).scale(1.08f, 1);
        });
    };
    TimerHelper::setTimeout(whileAlive(this, bounce), 1.1f);
}

void FactoryCraftIcon::create() {
    if (FactoryWindow* window = FactoryWindow::opened()) window->create(*this);
}

}  // namespace wrenholt
