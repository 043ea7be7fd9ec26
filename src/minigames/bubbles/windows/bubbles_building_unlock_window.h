// A figure that can be had for goods: what it does and what it costs. "target" is its item.
#pragma once

#include "objects/buildings/windows/building_window_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// The window can be shown for one item after another, so it remembers the last one and fills
// itself anew only when another is asked for.
class BubblesBuildingUnlockWindow : public UIWindow {
public:
    BubblesBuildingUnlockWindow()
        : UIWindow(
              {.resourcePath = "windows/BubblesBuildingUnlockWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void buy(IJXObject& button);

    // Not owned. Null until the window is first shown with a target; until then a refresh does
    // nothing and buy only closes.
    const ItemMeta* target_ = nullptr;
    ImageItem image_;
    // Its place and arrows come from the loaded layout, so initWindowResources has to run before
    // costs are shown in it.
    InfiniteScrollablePanel<BuildingWindowItemIcon> costs_{*this,
                                                           {.orientation = Orientation::Horizontal,
                                                            .tableSize = {1, 4},
                                                            .itemsCellSize = {270, 352},
                                                            .scrollItemsCount = 3,
                                                            .deltaPosition = {-2, -31},
                                                            .centerByOrientation = true}};
};

}  // namespace wrenholt
