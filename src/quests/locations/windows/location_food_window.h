// Where the player packs food for the trip to a "location". What he chooses is kept by the LocationManager;
// "onFoodProgress" is called after every change.
#pragma once

#include "ui/controls/plus_minus_hold_control.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/icons/game_item_icon_base_data_entity.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// The parts of the food window: a data row for one kind of food, an icon that shows such a row
// with its plus and minus, and the window that lists the icons in a scrolling panel. A row points
// to the trip's location and carries a callback into the window, by which a change in one icon
// reaches all the others.
class Location;

// Doesn't own the location, which must outlive every row.
struct LocationFoodWindowData : GameItemIconBaseDataEntity {
    LocationFoodWindowData(const ItemMeta& food, const Location& location, std::function<void()> onChange)
        : GameItemIconBaseDataEntity(food),
          openedForLocation(&location),
          onChangeValueCallback(std::move(onChange)) {}

    int64_t storageQuantity() const;
    int boatQuantity() const;  // packed
    int calories() const { return itemMeta->calories(); }
    // Packed food still counts as stored, so the difference is what would stay behind: 5 stored
    // and 2 packed leave 3.
    int64_t balanceAfterTrip() const { return storageQuantity() - boatQuantity(); }

    const Location* openedForLocation;
    // Running it replaces the row that holds it, so call a copy.
    std::function<void()> onChangeValueCallback;
};

class LocationFoodWindowIcon : public GameItemIcon<LocationFoodWindowData> {
public:
    LocationFoodWindowIcon() : GameItemIcon("windows/FoodWindowIcon.json", "FoodWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
    void updateStorageView();
    void onValueChanged(int difference);

    // Empty until initResourcesIcon() has the button views.
    std::optional<PlusMinusHoldControl> stepper_;
};

class LocationFoodWindow : public UIWindow {
public:
    LocationFoodWindow()
        : UIWindow({.resourcePath = "windows/FoodLoadBoatWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onChangeItemValue();
    void onAutoLoadClick();

    // Null until initBeforeShow(), and afterwards if the window was opened without a location.
    const Location* openedForLocation_ = nullptr;
    // Made in initWindowResources(), which must run before the first refresh uses it.
    std::optional<ProgressBarBase> progressBarFood_;
    InfiniteScrollablePanel<LocationFoodWindowIcon> itemsPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {184, 428}}};
};

}  // namespace wrenholt
