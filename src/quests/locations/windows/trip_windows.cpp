/*
 * Fills two windows that offer a trip to one place, and starts that trip. The shared base sets up
 * the controls in initWindowResources(), takes the place from the window's parameters in
 * initBeforeShow() and keeps it in openedForLocation_, which the button handlers and both
 * refreshes then read. A refresh redraws the cargo bar and decides which buttons are seen: one
 * window goes by the goods still missing at the place, the other by whether there is food enough.
 * The resources must be set up before a window is shown or refreshed, since the bars don't exist
 * until then.
 */
#include "quests/locations/windows/trip_windows.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/warm_manager.h"
#include "economy/storage/storage_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "objects/model/item_meta.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/controls/text_column.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
// ---- Both ----

void TripWindow::initWindowResources() {
    setupButton("ButtonCloseView", &TripWindow::closeWindowHandler);
    setupButton("RequiredmaterialsView", &TripWindow::showMaterials)
        ->getChild<TesselTextFieldJXObject>("TextView")
        ->setWrapAndFitText(localized("lw_RequiredMaterials"));
    progressBarCargo_.emplace(getChild("ProgressBarCargo"));
    setTooltip(getChild("ProgressBarCargo"), localized("lw_progressCargoTip"));
    scrollBar_.emplace(getChild("Content"), getChild("TextContainer"), getChild("Scrollbar"));
}

void TripWindow::initBeforeShow() {
    // The previous place is kept for comparison, as the window may be shown again for another one.
    // Without a location the member becomes null, and the guards in both onRefreshWindow() rely on
    // that.
    Location* const before = std::exchange(openedForLocation_, parameters().get<Location*>("location"));
    if (!openedForLocation_) return closeWindow();
    // Shown again for the same place, the window keeps its text, except where the cold matters:
    // the forecast may have changed meanwhile, so that text is built anew.
    if (openedForLocation_ != before || openedForLocation_->needWarmClothes()) showText();
    if (openedForLocation_ == before) return;
    if (!LocationManager::instance().inUndefinedLocation())
        locationIcon_.show(ResourcePaths::getItemBundleSpecificUrl(openedForLocation_->iconName()),
                           getChild("LocationImageAnchor"), LOCATION_IMAGE_SIZE);
}

// The name, what the player should know of the cold, and the description.
void TripWindow::showText() {
    TextColumn column(getChild("Content"), getChild("TextContainer")->width());
    column.add(openedForLocation_->description(),
               {28, "/font/Tahoma-Bold-Ex.otf", Align::UpperLeft, "#5c3826", HorWrapMode::Wrap});
    if (openedForLocation_->needWarmClothes())
        column.add(WarmManager::instance().forecast(),
                   {22, "/font/Tahoma-Bold-Ex.otf", Align::UpperLeft, "#5c3826", HorWrapMode::Wrap});
    column.add(openedForLocation_->descriptionText(),
               {22, "/font/TAHOMA.ttf", Align::UpperLeft, "#9f462e", HorWrapMode::Wrap});
    column.place();

    // The length of the text depends on the place and the forecast, so the scrollbar is told of
    // new content only after the column has been placed.
    scrollBar_->reset();
    scrollBar_->onContentUpdated();
    scrollBar_->setDefaultPosition(Align::UpperCenter);
}

void TripWindow::showCargo() {
    const BoatManager& boat = BoatManager::instance();
    progressBarCargo_->init(boat.storageCurrentWeight(), boat.storageMaxCapacity());
}

void TripWindow::showMaterials() {
    // This window is given the id of the place, whereas LocationFoodWindow gets the pointer itself
    // under the same key.
    WindowProvider::showWindow(Windows::LoadedProductsBoatWindow, {{"location", openedForLocation_->id}});
}

// What the special game brings is meant for the place where it was begun.
void TripWindow::startTrip() {
    if (CombinationsGameManager::instance().checkGameSpecialInactive())
        LocationManager::instance().viewPlayerLocation(openedForLocation_);
}

// ---- The usual one ----

std::vector<RewardItem> LocationWindowGoHome::requiredItemsListData(const Location& location) {
    const BuildingProgressManager& progress = BuildingProgressManager::instance();
    // Needs add up over the buildings, while the stock of the barn is set, not added, because it
    // is the same one for all of them. With needs of 10 and 5, a barn that holds 4 and a boat that
    // holds 3, 15 - 4 - 3 = 8 are missing; subtracting the 4 once per building would give 4.
    LocationBuildingRequirements::Quantities totals, there;  // the barn there serves all its buildings
    for (const int id : progress.buildingsForLocation(location.id)) {
        const ItemMeta& building = ItemMeta::orNone(itemWithId(id));
        const int task = building.requiredTask();
        // A required task of 0 or less means that there is none to wait for.
        if (!building.viewBuildingInBoatWnd() || (task > 0 && !TaskManager::instance().isTaskCompleted(task)))
            continue;
        const LocationBuildingRequirements& materials = *progress.getRequirements(location.id, id);
        for (const auto& [material, need] : materials.getRequiredToBuild()) {
            totals[material] += need;
            if (const int64_t* arrived = materials.itemRequirements.find(material))
                there.set(material, *arrived);
        }
    }
    std::vector<RewardItem> goods;
    for (const auto& [id, total] : totals) {
        const ItemMeta* item = itemWithId(id);
        const int64_t* arrived = there.find(id);
        const int64_t missing =
            total - (arrived ? *arrived : 0) - BoatManager::instance().getItemQuantity(id);
        // Kinds that are covered, or of which there is more than needed, give zero or less and are
        // left out.
        if (item->itemType() == "inventory" && missing > 0)
            goods.push_back({.meta = item, .requiredQuantity = static_cast<double>(missing)});
    }
    return goods;
}

void LocationWindowGoHome::initWindowResources() {
    TripWindow::initWindowResources();
    setupButton("ButtonLoadCargo", &LocationWindowGoHome::loadGoods, localized("lw_btnLoadCargo"));
    setupButton("ButtonBoat", &LocationWindowGoHome::showMaterials, localized("lw_btnBoat"));
    setupButton("ButtonGoActive", &LocationWindowGoHome::startTrip, localized("btnStartExpedition"),
                {.slowTaps = true});
    getTextField("RequiredItemsText")->setText(localized("requiredAtLocationItemsText"));
    requiredItemsList_.attachPanel(getChild("RequiredItemsListAnchor"));
    requiredItemsList_.attachArrows(getChild("RequiredItemsListLeftArrow"),
                                    getChild("RequiredItemsListRightArrow"));
}

void LocationWindowGoHome::onRefreshWindow() {
    if (!openedForLocation_) return;
    // With common storage enabled, the load bar's background and the boat button stay hidden.
    const bool carriesGoods = !StorageManager::instance().commonStorageEnabled();
    getChild("LoadProgressBack")->setActive(carriesGoods);
    showCargo();
    const std::vector<RewardItem> goods = requiredItemsListData(*openedForLocation_);
    for (const char* name : {"RequiredmaterialsView", "RequiredItemsText"})
        getChild(name)->setActive(!goods.empty());
    getChild("OpenSea")->setActive(goods.empty());
    // The boat is enlarged in the window of the materials, which must not depend on there being any.
    getChild("ButtonBoat")->setActive(goods.empty() && carriesGoods);
    requiredItemsList_.show(goods);
}

void LocationWindowGoHome::loadGoods() {
    WindowProvider::showWindow(Windows::LoadGoodsWindow);
}

// ---- The one that asks for food ----

void LocationWindow::initWindowResources() {
    TripWindow::initWindowResources();
    setupButton("ButtonLoadCargo", &LocationWindow::showMaterials, localized("lw_btnLoadCargo"));
    setupButton("ButtonLoadFood", &LocationWindow::loadFood, localized("lw_btnLoadFood"));
    // Both buttons share one handler, as a refresh shows one or the other. The handler checks the
    // food itself, so it doesn't depend on which was tapped.
    for (const char* name : {"ButtonGo", "ButtonGoActive"})
        setupButton(name, &LocationWindow::tryStartTrip, localized("btnStartExpedition"));
    setupButton("NotEnoughFoodIcon", &LocationWindow::explainFood);
    progressBarFood_.emplace(getChild("ProgressBarFood"));
    for (const char* name : {"ProgressBarFood", "NotEnoughFoodIcon"})
        setTooltip(getChild(name), localized("lw_notEnoughFoodTip"));
}

void LocationWindow::onRefreshWindow() {
    if (!openedForLocation_) return;
    LocationManager& locations = LocationManager::instance();
    showCargo();
    progressBarFood_->init(locations.currentLoad(), openedForLocation_->needCalories());
    // Asked of LocationManager, not judged from the two numbers of the bar, so that the icon and
    // the buttons follow the same test as tryStartTrip().
    const bool isEnough = locations.isEnoughFoodToTrip(*openedForLocation_);
    getChild("NotEnoughFoodIcon")->setActive(!isEnough);
    getChild("ButtonGo")->setActive(!isEnough);
    getChild("ButtonGoActive")->setActive(isEnough);
}

void LocationWindow::loadFood() {
    // Lets the food window have the bar and the buttons here redrawn as the load changes;
    // whileAlive ties the callback to this window, which it captures by a bare pointer.
    const std::function<void()> onFoodProgress = whileAlive(this, [this] { refreshWindow(); });
    WindowProvider::showWindow(Windows::LocationFoodWindow,
                               {{"location", openedForLocation_}, {"onFoodProgress", onFoodProgress}});
}

void LocationWindow::tryStartTrip() {
    LocationManager::instance().isEnoughFoodToTrip(*openedForLocation_) ? startTrip() : explainFood();
}

void LocationWindow::explainFood() {
    WindowProvider::showVuzuvuDialogWindow(localized("lw_notEnoughFoodTip"));
}

}  // namespace wrenholt
