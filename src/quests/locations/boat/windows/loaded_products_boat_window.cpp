/*
 * Runs the boat's window with its two pages, the hold and the building materials, under one weight
 * bar. Choosing a tab leads to showPage(), which first turns the stash into commands, then draws
 * the chosen page and the bar. On the materials page changes are just planned, and the bar counts
 * them in. Closing the window also carries out what is still stashed. While the window is in the
 * scene, the BoatManager listens to changes of the barn.
 */
#include "quests/locations/boat/windows/loaded_products_boat_window.h"

#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

void WindowCargoTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    setImageHolder(getChild("anchor_image"));
}

void WindowCargoTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    // A tab without data has no picture to name; the second tab is such a one when all locations
    // share a barn.
    loadImage(data().isEmpty() ? "" : data().tabIconUrl(), {56, 56});
}

void LoadedProductsBoatWindow::initWindowResources() {
    const bool isCommon = StorageManager::instance().commonStorageEnabled();
    getTextField("TitleTextView")->setText(localized(isCommon ? "UIHelpTitle" : "landingPierCargoHoldTitle"));
    allTab_.emplace(*this, getChild("TabAllProducts")).init();
    buildingMaterialsTab_.emplace(*this, getChild("TabOnlyMaterials")).init();
    // Planned goods give no command, so the bar learns of them through this event.
    buildingMaterialsTab_->onWeightChanged.add(this, &LoadedProductsBoatWindow::onWeightChanged);
    tabs_.attachPanel(getChild("TabsAnchor"));
    tabs_.onTabChanged.add(this, &LoadedProductsBoatWindow::showPage);
    setupButton("ButtonCloseView", &LoadedProductsBoatWindow::closeWindowHandler);
    setupButton("ButtonReadyView", &LoadedProductsBoatWindow::closeWindowHandler, localized("btnGood"));
    progressBarCargo_.emplace(getChild("ProgressBarCargoView")).init(50, 100);
    // With a common barn the bar is hidden but still made, because onWeightChanged() updates it in
    // either case.
    progressBarCargo_->resource()->setActive(!isCommon);
}

void LoadedProductsBoatWindow::initBeforeShow() {
    // Opened without a location, the window shows the needs of the home location.
    openedForLocationID_ = parameters().get("location", GameLocations::instance().HOME.id);
    const auto picture = [](const char* name) {
        return ResourcePaths::getItemBundleSpecificUrl(fmt::format("gui_locations_pack1/{}.png", name));
    };
    const WindowTabData hold{
        .tabText = localized("lpw_allTab"), .data = Page::hold, .otherIconUrl = picture("container_icon")};
    const WindowTabData materials{.tabText = localized("lpw_materialsTab"),
                                  .data = Page::materials,
                                  .locked = LoadedProductsBuildingData::allAt(openedForLocationID_).empty(),
                                  .getLockedMessage = getMeterialsTabLockedText,
                                  .otherIconUrl = picture("dock_yellow_hammer_icon")};
    // A common barn leaves nothing to carry across, so the hold has no tab and the materials come
    // first.
    if (StorageManager::instance().commonStorageEnabled())
        tabs_.show({materials, {}});
    else
        tabs_.show({hold, materials});
    tabs_.selectFirst();
}

std::string LoadedProductsBoatWindow::getMeterialsTabLockedText() {
    return localized(LocationManager::instance().inHomeLocation() ? "metrialsUnavailableTabText"
                                                                  : "materialsLocationMaterialsTabText");
}

void LoadedProductsBoatWindow::showPage() {
    const bool showsHold = tabs_.selected<Page>() == Page::hold;
    allTab_->setActive(showsHold);
    buildingMaterialsTab_->setActive(!showsHold);
    // This comes before the page is drawn, so that no plan stays behind on a page that is now
    // hidden.
    BoatManager::instance().loadItemsToBoatFromStash();
    if (showsHold)
        allTab_->refresh();
    else
        buildingMaterialsTab_->setup(openedForLocationID_);
    // The stash has just been emptied, so the bar starts from the hold alone.
    onWeightChanged();
}

void LoadedProductsBoatWindow::onWeightChanged() {
    const BoatManager& boat = BoatManager::instance();
    // A hold of 40 with a stash weighing 10 shows as 50, before anything is loaded.
    progressBarCargo_->updateProgress(boat.storageCurrentWeight() + boat.getStashWeight(),
                                      boat.storageMaxCapacity());
}

void LoadedProductsBoatWindow::closeWindow(const Ref<IJXObject>& caller) {
    // Leaving counts as agreeing to the plan, whichever of the two buttons was used.
    BoatManager::instance().loadItemsToBoatFromStash();
    UIWindow::closeWindow(caller);
}

void LoadedProductsBoatWindow::onWindowAddToScene() {
    // Must be paired with the unsubscribing below, or the listening would outlast the window.
    BoatManager::instance().listenUpdatingStorageEvents();
}

void LoadedProductsBoatWindow::onWindowRemoveFromScene() {
    BoatManager::instance().unsubscribeFromListeningStorageEvents();
}

}  // namespace wrenholt
