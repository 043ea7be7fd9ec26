/*
 * Fills the two pages of the boat's window. The first shows what the hold carries and passes
 * loading, unloading and upgrading on to other classes. The second pairs a panel of buildings with
 * a panel of materials: setup() stores the location, a refresh lists its buildings, and the
 * building in sight decides which materials appear below it. Turning a page of the buildings leads
 * to showMaterialsOf() again. The panels must exist before a refresh, so initResources() creates
 * the one that suits the kind of barn.
 */
#include "quests/locations/boat/windows/loaded_products_tabs.h"

#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_building.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/boat/windows/load_goods_window.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/game_locations.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- All that is aboard ----

void LoadedProductsAllTab::initResources() {
    itemsPanel_.attachPanel(getChild("ItemsPanelAnchorView"));
    itemsPanel_.attachArrows(getChild("ArrowTopView"), getChild("ArrowDownView"));
    getTextField("TextLoadProductsView")->setText(localized("lplw_buttonLoadText"));
    getTextField("TextUnloadProductsView")->setText(localized("lplw_buttonUnloadText"));
    getTextField("HoldEmptyText")->setText(localized("uiHoldIsEmpty"));
    setupButton("IconLoadProductView", &LoadedProductsAllTab::load);
    setupButton("IconUnloadProductView", &LoadedProductsAllTab::unload);
    setupButton("ButtonUpgradeView", &LoadedProductsAllTab::upgrade, localized("btnImprove"));
    // With a barn common to all locations nothing has to be shipped, so the load, unload and
    // upgrade controls are hidden. This is decided once, when the page is built, and not on
    // refresh.
    for (const char* name : {"LoadUnloadContainerView", "ButtonUpgradeView"})
        getChild(name)->setActive(!StorageManager::instance().commonStorageEnabled());
}

void LoadedProductsAllTab::onRefresh() {
    itemsPanel_.show(getBoatItemsData());
    // Asks the panel for its data, so it must come after show(), or the text would follow the
    // previous contents.
    getChild("HoldEmptyText")->setActive(itemsPanel_.itemsData().empty());
}

void LoadedProductsAllTab::load() {
    WindowProvider::showWindow(Windows::LoadGoodsWindow);
}

void LoadedProductsAllTab::unload() {
    LoadGoodsWindow::unloadEverything();
}

void LoadedProductsAllTab::upgrade() {
    // There may be no boat building to open, and then the button does nothing.
    if (BoatBuilding* boat = BoatManager::instance().boatBuilding()) boat->openBuildWindow();
}

// ---- A building ----

std::vector<LoadedProductsBuildingData> LoadedProductsBuildingData::allAt(int locationID) {
    // Keeps the order of the progress manager. Ids without an item, and items not meant for this
    // window, are left out, so a position in this list is not a position in
    // buildingsForLocation().
    std::vector<LoadedProductsBuildingData> buildings;
    for (const int id : BuildingProgressManager::instance().buildingsForLocation(locationID))
        if (const ItemMeta* item = itemWithId(id); item && item->viewBuildingInBoatWnd())
            buildings.emplace_back(*item);
    return buildings;
}

std::string LoadedProductsBuildingData::descriptionText() const {
    // The step is appended to the item's own text: a building at step 2 of 5 passes 2 and 5 to the
    // localized pattern.
    return itemMeta->descriptionText + " " +
           tessel::formatText(localized("quantity_n_slash_m"), itemMeta->currentBuildStep(),
                              itemMeta->finalBuildStep());
}

// Takes the ids and drops the quantities, so a material stays in the list even when enough of it
// has arrived. A building unknown at that location gives an empty list.
std::vector<int> LoadedProductsBuildingData::getRequiredMaterials(int locationID) const {
    std::vector<int> materials;
    if (const auto* building = BuildingProgressManager::instance().getRequirements(locationID, itemMeta->id))
        for (const auto& [id, transported] : building->itemRequirements)
            materials.push_back(id);
    return materials;
}

void LoadedProductsBuildingIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {100, 100});
    setTooltip(imageHolder(), data().descriptionText(), {Align::LowerLeft, 1});
    getTextField("TextBuildingNameView")->setText(data().description());
    getTextField("TextBuildingDescriptionView")->setText(data().descriptionText());
}

// ---- What the buildings need ----

void LoadedProductsBuildingsTab::initResources() {
    // Just one of the two panels is created, and the base pointer lets both share the anchoring
    // below. showMaterialsOf() later tells by the filled optional which one is in use.
    InfiniteScrollablePanelBase* materials;
    if (StorageManager::instance().commonStorageEnabled())
        materials = &noLoadItemsPanel_.emplace(*this, InfinitePanelSettings{.tableSize = {2, 3},
                                                                            .itemsCellSize = {180, 205},
                                                                            .scrollItemsCount = 3,
                                                                            .deltaPosition = {0, 15}});
    else
        materials = &itemsPanel_.emplace(
            *this, InfinitePanelSettings{.tableSize = {1, 3}, .itemsCellSize = {180, 428}});
    materials->attachPanel(getChild("MaterialsPanelAnchorView"));
    materials->attachArrows(getChild("ArrowTopView"), getChild("ArrowDownView"));
    buildingsPanel_.attachPanel(getChild("BuildingsPanelAnchorView"));
    buildingsPanel_.attachArrows(getChild("ArrowLeftView"), getChild("ArrowRightView"));
    buildingsPanel_.onPanelPageChanged.add(this, &LoadedProductsBuildingsTab::showMaterialsOf);
}

void LoadedProductsBuildingsTab::setup(int locationID) {
    // Must be set before refresh(), which reads it to look up the buildings.
    locationID_ = locationID;
    refresh();
    buildingsPanel_.resetPage();
}

void LoadedProductsBuildingsTab::onRefresh() {
    buildingsPanel_.show(LoadedProductsBuildingData::allAt(locationID_));
    // Showing new buildings doesn't by itself guarantee a page change, so the materials are
    // brought in line here explicitly.
    showMaterialsOf(buildingsPanel_.currentScrollPage());
}

// The buildings' panel shows one per page, so its page number serves as the index of the building.
// Without a known location, or with an index outside the list, as when there are no buildings, the
// materials stay empty and the panel is cleared.
void LoadedProductsBuildingsTab::showMaterialsOf(int buildingIndex) {
    const Location* location = GameLocations::instance().getLocationById(locationID_);
    std::vector<LocationBuildingProductData> materials;
    if (location && buildingIndex >= 0 && buildingIndex < buildingsPanel_.itemsQuantity()) {
        const LoadedProductsBuildingData& building = buildingsPanel_.dataAt(buildingIndex);
        // Requirements may hold other kinds of items as well; those of type "inventory" get an
        // icon. An id without an item falls back to the empty meta instead of a null pointer.
        for (const int id : building.getRequiredMaterials(locationID_))
            if (ItemMeta::orNone(itemWithId(id)).itemType() == "inventory")
                materials.emplace_back(id, *location, building.itemMeta->id, [this] { onStashChanged(); });
    }
    if (itemsPanel_)
        itemsPanel_->show(std::move(materials));
    else
        noLoadItemsPanel_->show(std::move(materials));
}

// The room that one material takes or frees counts for the others too.
void LoadedProductsBuildingsTab::onStashChanged() {
    itemsPanel_->refreshPageContent();
    onWeightChanged.raise();
}

}  // namespace wrenholt
