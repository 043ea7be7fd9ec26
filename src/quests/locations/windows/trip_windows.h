// The two windows from which the player sets out for a "location". Both tell of the place and of the boat's
// cargo; the usual one lists what the buildings there need, the other asks for food.
#pragma once

#include "quests/locations/boat/windows/required_at_location_item_icon.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class Location;

class TripWindow : public UIWindow {
protected:
    explicit TripWindow(std::string resourcePath)
        : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}) {}

    void initWindowResources() override;
    // Without a location it closes again.
    void initBeforeShow() override;
    void showCargo();
    void showMaterials();
    void startTrip();

    Location* openedForLocation_ = nullptr;

private:
    static constexpr Size LOCATION_IMAGE_SIZE{155, 155};

    void showText();

    ImageItem locationIcon_;
    std::optional<ProgressBarBase> progressBarCargo_;
    std::optional<ScrollbarControl> scrollBar_;
};

class LocationWindowGoHome : public TripWindow {
public:
    LocationWindowGoHome() : TripWindow("windows/QZLocationWindowGoHome.json") {}

    // What its buildings take and neither the barn there nor the boat has, a sum for each kind.
    static std::vector<RewardItem> requiredItemsListData(const Location& location);

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void loadGoods();

    InfiniteScrollablePanel<RequiredAtLocationItemIcon> requiredItemsList_{
        *this,
        {.orientation = Orientation::Horizontal,
         .tableSize = {1, 3},
         .itemsCellSize = RequiredAtLocationItemIcon::CELL_SIZE,
         .centerByOrientation = true}};
};

class LocationWindow : public TripWindow {
public:
    LocationWindow() : TripWindow("windows/LocationWindow.json") {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void loadFood();
    void tryStartTrip();
    void explainFood();

    std::optional<ProgressBarBase> progressBarFood_;
};

}  // namespace wrenholt
