// The map on which the player chooses where to travel: the locations in the order in which he comes to them,
// and in a corner those of running events. With "show_location_id" an arrow points at one.
#pragma once

#include "quests/locations/windows/location_map_icons.h"
#include "ui/controls/point_arrow.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class LocationMapWindow : public UIWindow {
public:
    LocationMapWindow();

    // From home to the tile that promises more.
    static std::vector<LocationIconData> getLocationsData();
    static std::vector<LocationIconData> getEventsLocationsData();

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;
    void showLocationOnMap();
    void pointAt(const LocationTile* tile, const Vec2& shift);
    void fillAroundBorder();

    InfiniteScrollablePanel<LocationMapBigIcon> locationsPanel_{*this,
                                                                {.orientation = Orientation::Horizontal,
                                                                 .tableSize = {1, 4},
                                                                 .itemsCellSize = {480, 1080},
                                                                 .scrollItemsCount = 1}};
    InfiniteScrollablePanel<LocationMapIcon> eventsLocationsPanel_{*this,
                                                                   {.orientation = Orientation::Horizontal,
                                                                    .tableSize = {1, 3},
                                                                    .itemsCellSize = {240, 230},
                                                                    .scrollItemsCount = 1,
                                                                    .centerByOrientation = true}};
    PointArrow pointArrow_{"LocationIconPointArrow"};
    int showLocationId_ = -1;
    bool hasArrived_ = false;  // before that, no tile is in its place
    EdgePins closePin_, temporaryLocationsPin_;
};

}  // namespace wrenholt
