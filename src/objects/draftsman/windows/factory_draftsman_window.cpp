/*
 * Runs the workshop's window, which shows either a list of researches under tabs or the progress
 * of the one under way. Opening it takes the factory from the target, hands it to the progress
 * part and selects the first tab; after that each refresh chooses between the two views. The
 * selected tab's department filters the recipes that the list gets. An empty factory handle is
 * allowed throughout and leads to an empty list and idle buttons.
 */
#include "objects/draftsman/windows/factory_draftsman_window.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_departments.h"
#include "guidance/dialogs/characters_helper.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void FactoryDraftsmanWindow::initWindowResources() {
    setupButton("CloseButton", &FactoryDraftsmanWindow::closeWindowHandler);
    setupButton("ButtonImprove", &FactoryDraftsmanWindow::onUpgradeButtonClick);
    setupButton("BrushButton", &FactoryDraftsmanWindow::onBrushHandler, localized("btnBrush"));
    setTooltip(getChild("TextProgress"), localized("timeToResearchComplete"));
    // Made here because it needs a child of the loaded window. The other methods use it without a
    // test, so this has to run before them.
    progressWindPart_.emplace(*this, getChild("ProgressWind")).init();

    panelRecipes_.defaultData = std::make_shared<FactoryBaseRecipeData>();
    panelRecipes_.attachPanel(getChild("ItemsAnchor"));
    panelRecipes_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    panelRecipes_.attachArrowsBackgrounds(getChild("ArrowLeftBackground"), getChild("ArrowRightBackground"));
    panelRecipes_.attachPaginator(getChild("PaginatorAnchor"), {.maxPaginatorCount = 5});
    panelTabs_.attachPanel(getChild("TabAnchor"));
    panelTabs_.onTabChanged.add(this, &FactoryDraftsmanWindow::onTabChanged);
}

void FactoryDraftsmanWindow::initBeforeShow() {
    // Emptied first, so that a target of another type doesn't leave the factory of an earlier
    // opening in place.
    factory_ = {};
    if (auto* factory = dynamic_cast<FactoryDraftsman*>(target())) factory_ = *factory;
    progressWindPart_->onSetup(factory_);
    getTextField("WindowTitle")->setText(factory_ ? factory_->description() : "");
    getChild("BrushContainer")->setActive(factory_ && factory_->meta().customizeEnabled);
    // The label names the step to come: at step 2 it offers level 3.
    const int nextStep = factory_ ? factory_->currentBuildStep() + 1 : 1;
    ButtonHelper::setupButtonLabel(getChild("ButtonImprove"),
                                   tessel::formatText(localized("upgradeToLevel"), nextStep));
    // The tabs must exist before the first can be selected, and getItemsData() reads the selected
    // one.
    reloadTabs();
    panelTabs_.selectFirst();
}

// A research may begin or end while it is open, so each refresh decides anew what is seen.
void FactoryDraftsmanWindow::onRefreshWindow() {
    const bool isResearching = factory_ && factory_->isSlotCrafting();
    getChild("Improve")->setActive(factory_ && !factory_->isFinalBuildStep());
    getChild("List")->setActive(!isResearching);
    progressWindPart_->setActive(isResearching);
    reloadTabs();
    // The progress part opts out of its parent's refresh, so it is refreshed from here, and only
    // while a research runs. The hidden list keeps its old data until the research is over.
    isResearching ? progressWindPart_->refresh() : panelRecipes_.show(getItemsData());
}

void FactoryDraftsmanWindow::onWindowAddToScene() {
    // The list must be filled by now, as accentOnItem() searches what the panel holds.
    if (const ItemMeta* wanted = itemNamed(parameters().get("executedForClass"))) accentOnItem(*wanted);
}

FactoryBase::Recipes FactoryDraftsmanWindow::getItemsData() const {
    if (!factory_) return {};
    FactoryBase::Recipes recipes = factory_->factoryCraftItemsData();
    // An empty department belongs to the tab for all and leaves the list whole. Otherwise a recipe
    // stays only if its item's draftsmanTab() equals the department.
    if (const std::string tab = panelTabs_.selected<WindowDraftsmanTabData>().department; !tab.empty())
        std::erase_if(recipes, [&](const auto& recipe) { return recipe->itemMeta->draftsmanTab() != tab; });
    return recipes;
}

// Made anew each time, as the workshop is another object after each of its steps.
void FactoryDraftsmanWindow::reloadTabs() {
    const auto tab = [&](std::string_view item, std::string_view department, const char* icon) {
        return WindowTabData{ItemMeta::orNone(itemNamed(item)).description,
                             WindowDraftsmanTabData{std::string(department), factory_}, icon};
    };
    constexpr auto decor = DraftsmanDepartments::DRAFTSMAN_DECOR_TAB,
                   recipe = DraftsmanDepartments::DRAFTSMAN_RECIPE_TAB;
    // The last entry is empty and fills the fourth cell of the row; WinDraftsmanTabIcon hides its
    // view for such data. For the two departments one string serves both as the name of the item
    // that gives the label and as the filter.
    panelTabs_.show({tab("draftsman_all_tab", "", TAB_ICON_NAME_ALL),
                     tab(decor, decor, TAB_ICON_NAME_DECOR),
                     tab(recipe, recipe, TAB_ICON_NAME_RECIPE),
                     {}});
}

void FactoryDraftsmanWindow::onTabChanged() {
    panelRecipes_.show(getItemsData());
    // The new list may be shorter than the place to which the old one was scrolled, so it starts
    // from the top.
    panelRecipes_.scrollAtDataIndex(0);
}

// The item is found by the address of its ItemMeta, so a copy with equal contents would not match.
// An item that the current tab filters out isn't found either, and nothing happens.
void FactoryDraftsmanWindow::accentOnItem(const ItemMeta& itemMeta) {
    const FactoryBase::Recipes& recipes = panelRecipes_.itemsData();
    const auto recipe =
        std::ranges::find(recipes, &itemMeta, [](const auto& entry) { return entry->itemMeta; });
    if (recipe == recipes.end() || progressWindPart_->isActive()) return;
    const int index = static_cast<int>(recipe - recipes.begin());
    panelRecipes_.scrollAtDataIndex(index);  // to the top row: beside the last one are the list's arrows
    // The card may be absent or not initialized yet; then the list is scrolled but no arrow
    // appears.
    if (DraftsmanCraftIcon* card = panelRecipes_.iconAt(index); card && card->initialized())
        card->showHelpArrow();
}

void FactoryDraftsmanWindow::onUpgradeButtonClick() {
    if (!factory_) return;
    if (factory_->isFinalBuildStep()) return MessageBoxUtil::showMessage(localized("msgMaxLevel"));
    // The slot has to be empty, which is stricter than not crafting: anything in it holds up the
    // upgrade, and a character says so.
    if (!factory_->isSlotEmpty())
        return WindowProvider::showCharacterDialogWindow(CharactersHelper::TED_CHARACTER_ID,
                                                         localized("cantUpgradeWhileResearch"));
    factory_->openBuildWindow();
    closeWindow();
}

void FactoryDraftsmanWindow::onBrushHandler() {
    if (factory_) factory_->openCustomizeWindow();
}

}  // namespace wrenholt
