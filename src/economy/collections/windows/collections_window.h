// The collections, two cards at a time. It is opened by CollectionManager::showCollectionWindow().
#pragma once

#include "economy/collections/windows/collection_icons.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Pages through the cards sideways; each card gets a collection's id and looks up the rest itself.
class CollectionsWindow : public UIWindow {
public:
    CollectionsWindow()
        : UIWindow({.resourcePath = "windows/QZCollectionsWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void helpButtonClick();

    // One row of two cells, each 800 wide, makes a page 1600 wide and 780 high.
    InfiniteScrollablePanel<CollectionsItemIcon> collectionsItemPanel_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 2}, .itemsCellSize = {800, 780}}};
    // Filled in initWindowResources() and applied in alignWindowPosition().
    EdgePins pins_;
};

}  // namespace wrenholt
