/*
 * Shows the recipes and the line of one factory and turns what its icons ask for into calls to
 * that factory. Opening reads the parameters, each refresh fills both panels from the factory's
 * data, and closing starts the camera's way back. To create, collect or cancel, the window finds
 * the icons in sight and gives the factory the paths between them along with the order. The
 * factory is held by a handle that can be empty, so it is checked before it is asked for anything.
 */
#include "objects/factories/windows/factory_window.h"

#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "economy/drops/drop_helper.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr Size inLine{100, 100};
constexpr float shortFlight = 0.3f;

// Definitions are given as they are kept, or as they are lent.
const ItemMeta* itemIn(const ParametersCollection& parameters, std::string_view name) {
    return parameters.get<const ItemMeta*>(name, parameters.get<ItemMeta*>(name));
}

DropParams wayBack(const GameItemIconBase& slot, const Ref<IJXObject>& to = nullptr) {
    DropParams way = DropHelper::getWindowVisualParams(slot.imageHolder(), to, inLine, inLine);
    way.dropDelay = shortFlight;
    return way;
}

}  // namespace

FactoryWindow::FactoryWindow()
    : UIWindow({.resourcePath = "windows/QZFactoryWindow.json",
                .needPlaySoundClose = false,
                .needCloseWindowOnShadowClick = true}) {}

FactoryWindow* FactoryWindow::opened() {
    // The cast gives null both when no such window is open and when the instance is of another
    // class.
    return dynamic_cast<FactoryWindow*>(
        WindowsManager::instance().getOpenedWindowInstance(Windows::FactoryWindow));
}

void FactoryWindow::initWindowResources() {
    setupButton("ButtonClose", &FactoryWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("PepaintButton", &FactoryWindow::customize, localized("btnBrush"));
    ButtonHelper::setupButtonLabel(getChild("UpgradeButton"), localized("btnImprove"));
    for (const char* name : {"StarsBg", "Slider", "PaginatorRight", "PaginatorLeft"})
        getChild(name)->setActive(false);

    panelRecipes_.defaultData = std::make_shared<FactoryBaseRecipeData>();
    panelRecipes_.attachPanel(getChild("AnchorItems"));
    panelRecipes_.attachArrows(getChild("ArrowLeft"), getChild("ArrowRight"));
    panelRecipes_.attachPaginator(getChild("PaginatorAnchor"));
    // The filler has no factory, so an icon that gets it draws nothing and ignores its taps.
    panelQueue_.defaultData = FactorySlotItem::createEmptyForUI();
    panelQueue_.attachPanel(getChild("AnchorQueue"));
    panelQueue_.attachArrows(getChild("ArrowLeftQueue"), getChild("ArrowRightQueue"));
}

void FactoryWindow::initBeforeShow() {
    // A target that isn't a factory leaves the handle empty, and the window then shows two empty
    // panels.
    factory_ = dynamic_cast<FactoryBase*>(target());
    openedForRelic_ = itemIn(parameters(), "opened_for_relic");
    openedForRelicAlternative_ = itemIn(parameters(), "opened_for_relic_alternative");
    executedForClass_ = itemNamed(parameters().get("executedForClass"));
    wayBack_.remember(parameters());
    // Counted at opening, so that only places added while the window is open turn the page.
    slotCount_ = factory_ ? static_cast<int>(factory_->factoryQueueItems().size()) : 0;

    panelRecipes_.scrollAtDataIndex(0);
    panelQueue_.resetPage();
    getTextField("TextWindowTitle")->setText(factory_ ? factory_->description() : "");
    getChild("PaginatorRight")->setActive(factory_ && factory_->meta().customizeEnabled);
}

void FactoryWindow::onRefreshWindow() {
    if (!factory_) {
        panelRecipes_.show({});
        return panelQueue_.show({});
    }
    panelRecipes_.show(openedForRelic_ || openedForRelicAlternative_
                           ? factory_->getRelicsCraftData(openedForRelic_, openedForRelicAlternative_)
                           : factory_->factoryCraftItemsData());
    showQueue();
    pointAtProduct();
}

// A place that begins a new page is brought into sight.
void FactoryWindow::showQueue() {
    panelQueue_.show(factory_->factoryQueueItems());
    const int count = panelQueue_.itemsQuantity();
    // The largest count seen since opening is kept. A place that goes and comes back therefore
    // doesn't turn the page.
    if (count <= slotCount_) return;
    slotCount_ = count;
    // With 4 places to a page, a fifth gives 5 % 4 == 1 and the line scrolls to index 4. A sixth
    // gives 2 and already lies on the page in view.
    if (count % panelQueue_.itemsPerPage() == 1) panelQueue_.scrollAtDataIndex(count - 1);
}

void FactoryWindow::onWindowAddToScene() {
    hasArrived_ = true;
    // The first refresh may come before the animation ends, when pointAtProduct() still declines.
    // This call makes up for it.
    pointAtProduct();
}

void FactoryWindow::onWindowRemoveFromScene() {
    hasArrived_ = false;
    wayBack_.go(factory_.get());
}

void FactoryWindow::pointAtProduct() {
    if (!executedForClass_ || !hasArrived_) return;
    const FactoryBase::Recipes& recipes = panelRecipes_.itemsData();
    // The wish is cleared as it is used, whether or not the product is found, so later refreshes
    // don't move the recipes again.
    const auto recipe = std::ranges::find(recipes, std::exchange(executedForClass_, nullptr),
                                          [](const auto& entry) { return entry->itemMeta; });
    if (recipe == recipes.end()) return;
    (*recipe)->needShowHelpArrow = true;
    const int index = static_cast<int>(recipe - recipes.begin());
    // Rounded down to the first card of its page: with 2 cards to a page, index 5 scrolls to 4.
    // The flag is set before this, so a card drawn by the scrolling finds it.
    panelRecipes_.scrollAtDataIndex(index - index % panelRecipes_.itemsPerPage());
    // A card that was already in sight reads the flag only when it is refreshed.
    if (FactoryCraftIcon* card = panelRecipes_.iconAt(index)) card->refresh();
}

void FactoryWindow::customize() {
    if (factory_) factory_->openCustomizeWindow();
}

// ---- What its icons ask for ----

const FactoryQueueItemIcon& FactoryWindow::showFreePlace() {
    const FactoryBase::Slots& places = panelQueue_.itemsData();
    const auto free = std::ranges::find_if(places, &FactorySlotItem::isEmpty);
    // In a full line the first icon serves as the goal, so the caller still gets an icon to aim
    // at.
    if (free == places.end()) return panelQueue_.icon(0);
    // With 4 places to a page, a free place at index 6 is cell 2 of the page that starts at 4.
    const int index = static_cast<int>(free - places.begin()), cell = index % panelQueue_.itemsPerPage();
    panelQueue_.scrollAtDataIndex(index - cell);
    return panelQueue_.icon(cell);
}

void FactoryWindow::create(const FactoryCraftIcon& card) {
    if (!factory_) return;
    std::vector<DropParams> ways;
    for (const FactoryIngredientItemIcon* ingredient : card.ingredientIcons())
        ways.push_back(riseFrom(*ingredient));
    // The product's path comes last, after one for each ingredient in sight. The reference stays
    // valid because nothing is added to the list after it.
    DropParams& product = ways.emplace_back(DropHelper::getWindowVisualParams(
        card.imageHolder(), showFreePlace().imageHolder(), Size{150, 150}, inLine));
    product.needSplitDrop = false;
    product.duration = shortFlight;
    factory_->startCreateProduct(*card.data()->itemMeta, std::move(ways));
}

void FactoryWindow::collect(const FactoryQueueItemIcon& icon) {
    // A copy of the pointer, because collecting may refresh the line and give the icon another
    // slot.
    const std::shared_ptr<FactorySlotItem> slot = icon.data();
    if (!factory_ || !slot->isFinished()) return;
    if (FactoryCraftIcon* card = cardOf(*slot)) card->bounceStorage();
    factory_->collectProduct(*slot,
                             DropHelper::getWindowVisualParams(icon.imageHolder(), nullptr, Size{75, 75}));
    // Collecting can have consequences that empty the handle, so it is checked a second time.
    if (factory_) BuffManager::instance().tryFactoryCollectTrigger(factory_->objectDBID());
}

void FactoryWindow::cancel(const FactoryQueueItemIcon& icon) {
    if (!factory_) return;
    const std::shared_ptr<FactorySlotItem> slot = icon.data();
    const FactoryCraftIcon* card = cardOf(*slot);
    // With no card in sight the ingredients have no icons to fly to, so a single path without a
    // goal serves for all of them.
    if (!card) return factory_->removeFromQueue(*slot, wayBack(icon));
    FactoryBase::DropParamsTable ways;
    for (const FactoryIngredientItemIcon* ingredient : card->ingredientIcons())
        if (ingredient->requiredQuantity() != 0)
            ways[ingredient->rewardMeta().id] = wayBack(icon, ingredient->imageHolder());
    factory_->removeFromQueue(*slot, {}, std::move(ways));
}

FactoryCraftIcon* FactoryWindow::cardOf(const FactorySlotItem& slot) const {
    FactoryCraftIcon* card = panelRecipes_.findIconWithData([&](const auto& recipe) {
        const RewardItem* product = recipe->Rewards.getFirstProductReward();
        // Definitions are compared by address, and a recipe without a product never matches.
        return product && product->meta == slot.itemMeta;
    });
    // A card that isn't initialized counts as not found, since the callers go on to use its parts.
    return card && card->initialized() ? card : nullptr;
}

}  // namespace wrenholt
