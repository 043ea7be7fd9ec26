/*
 * Fills a recipe card anew for whatever recipe it holds. showRecipe() first hides the storage
 * icon, the plaques and the buttons, then switches on what the recipe's state calls for. An empty
 * recipe gets nothing more, and a locked one gets its reason. Anything else goes to showOffer(),
 * which compares the stock with the item's limit and ends with either a lock plaque or the button.
 * Tap handling, the button's action and the unchanging tooltips are set up once in
 * initResourcesIcon(), so later refills touch just texts, visibility and tooltips with numbers.
 */
#include "objects/factories/windows/recipe_card.h"

#include "core/startup/shortcuts.h"
#include "display/views/tessel_image_jx_object.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/factories/factory_base.h"
#include "objects/factories/windows/item_buttons.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

using tessel::formatText;

// Both sizes are equal, so the picture moves without scaling: from (10, 20, 0) it goes to (10, 70,
// 0).
DropParams riseFrom(const GameItemIconBase& icon) {
    const Vec3 start = icon.imageGlobalPos();
    return {.startPoint = start,
            .endPoint = start + Vec3(0, 50, 0),
            .startSize = Size{100, 100},
            .endSize = Size{100, 100},
            .screenDrop = true,
            .visualizeNegative = true,
            .duration = 0.3f,
            .dropDelay = 0,
            .notificationAtStart = true,
            .needSplitDrop = false};
}

void RecipeCard::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    // Needs the holder set in the line before, as it takes what imageHolder() returns.
    setMouseOverObject(imageHolder());
    ItemButtons::takeTaps(*this);
    setupButton("ButtonCreate", &RecipeCard::create, localized("btnCreate"), {.slowTaps = true});
    // Late, as it would be in the way of whoever makes several, and below, where it hides the least.
    setTooltip(getChild("ButtonCreate"), formatText(localized("clickFor"), localized("do_factoring")),
               {Align::LowerLeft, 1});
    // This text doesn't change with the recipe. The tooltip of IconStorage around it holds a
    // quantity, so showOffer() sets that one on each refill.
    setTooltip(getChild("IconStorage")->getChild("TextStorageQuantity"), localized("inBarnTip"));
    setTooltip(getChild("TextTime"), localized("craftTime"));
}

void RecipeCard::showRecipe(DateFormattedTimeType timeFormat, std::string_view usualLabel) {
    // The branches below only switch things on, so a card that showed a locked recipe before would
    // keep its plaque without this.
    for (const char* name :
         {"IconStorage", "PlaqueLevel", "PlaqueLimitAndUnlock", "ButtonCreate", "ButtonCreateDisabled"})
        getChild(name)->setActive(false);
    ItemButtons::show(*this, nullptr);
    const FactoryBaseRecipeData& recipe = *data();
    getChild("BGActive")->setActive(!recipe.IsEmpty);
    if (recipe.IsEmpty) return;

    // Whole seconds from milliseconds; the rest is dropped, so 90500 gives 90.
    const int64_t seconds = recipe.Time / 1000;
    const std::string time =
        Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::WITHOUT_SEC_IF_MORE_MIN);
    getTextField("TextRecipeName")->setText(recipe.description());
    getTextField("TextTime")->setText(Date::getFormattedTimeTickString(seconds, timeFormat));
    setTooltip(getChild("IconTimer"), formatText(localized("createProcessTime"), time));
    getChild("IconLock")->setActive(recipe.IsLocked());
    // The level is tested first: a recipe locked in both ways shows the level it needs.
    if (recipe.IsLockedByLevel())
        showLevelLock();
    else if (recipe.IsLockedByUnlock())
        showLock("craftableUnlockText");
    else
        showOffer(usualLabel);
}

void RecipeCard::showLevelLock() {
    getChild("PlaqueLevel")->setActive(true);
    getTextField("TextLevelNotEnough")->setText(localized("needLevel"));
    getTextField("TextLevel")->setText(tessel::numberText(data()->Level));
}

// The reason is a localization key, not a finished text. It serves both the missing unlock and the
// reached limit, so the lock icon is switched on here whatever IsLocked() said.
void RecipeCard::showLock(std::string_view reason) {
    getChild("IconLock")->setActive(true);
    getChild("PlaqueLimitAndUnlock")->setActive(true);
    getTextField("TextLimitAndUnlock")->setText(localized(reason));
}

void RecipeCard::showOffer(std::string_view usualLabel) {
    const ItemMeta& item = cardItem();
    // The text and the limit count barn and shed together, the tooltip names the barn alone. With
    // 3 in the barn, 2 in the shed and a limit of 5 the text is "5/5" and the tooltip gets 3. A
    // limit of 0 means none, and the text is then just the stock.
    const int64_t inBarn = StorageManager::instance().getItemQuantity(item.id);
    const int64_t stock = inBarn + ShedManager::instance().getItemQuantity(item.id);
    const Ref<IJXObject> storage = getChild("IconStorage");
    storage->setActive(true);
    storage->getChild<TesselTextFieldJXObject>("TextStorageQuantity")
        ->setText(item.limited() > 0 ? fmt::format("{}/{}", stock, item.limited())
                                     : tessel::numberText(stock));
    setTooltip(storage, formatText(localized("uiShedShopIconTitle"), inBarn));
    // Leaves before the button is switched on, so it stays hidden as showRecipe() left it, while
    // the stock remains visible.
    if (item.limited() > 0 && stock >= item.limited()) return showLock("limitOver");

    // A reward list without this item counts as 0. Both 0 and 1 leave the label bare, while 3 adds
    // " x3".
    const RewardItem* yield = data()->Rewards.getResourceByMeta(item);
    const auto amount = static_cast<int64_t>(yield ? yield->requiredQuantity : 0);
    const std::string label =
        localized(item.btnCreate().empty() ? std::string(usualLabel) : item.btnCreate());
    const auto button = getChild<TesselImageJXObject>("ButtonCreate");
    button->setActive(true);
    // A tap on a grey one tells what is missing.
    data()->Ingredients.errors.empty() ? button->deleteGreyFilter() : button->applyGreyFilter();
    ButtonHelper::setupButtonLabel(button, amount > 1 ? fmt::format("{} x{}", label, amount) : label);
}

// Stock, limit, yield and taps all go by this one item, so they can't disagree. It dereferences
// itemMeta, which is why its callers rule out an empty recipe first.
const ItemMeta& RecipeCard::cardItem() const {
    return FactoryBase::collectedItemOf(*data()->itemMeta);
}

// The list would cut it off.
void RecipeCard::showHelpArrow() {
    const UIWindow* window = parentWindow();
    if (!window) return;
    arrowAtButton_.showOnToDisplayElement(
        getChild("ButtonCreate"), AlignPointArrow::Right,
        {.shift = {-40, 0}, .untilTap = true, .parent = window->loadedView()});
}

void RecipeCard::onMouseClick() {
    if (!data()->IsEmpty) ItemButtons::offer(*this, cardItem());
}

}  // namespace wrenholt
