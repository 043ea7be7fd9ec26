// Everything that the factories are making just now: the player chooses what his game shall speed up.
#pragma once

#include "objects/factories/factory_slot_item.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// The icon shares ownership of its slot, so the product it shows stays valid even if the factory
// drops it meanwhile.
class BubblesCraftIcon : public GameItemIcon<std::shared_ptr<FactorySlotItem>> {
public:
    BubblesCraftIcon() : GameItemIcon("windows/BubblesCraftIcon.json", "BubblesCraftIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    // Ends the ticks that onRefresh asked for.
    void onRemoveFromScene() override;
    void showTimeLeft();
    void choose();
};

// Keeps no list of its own: the slots are handed straight to the panel on each refresh. The choice
// goes from the icon to the game, not through this class.
class BubblesCraftWindow : public UIWindow {
public:
    BubblesCraftWindow()
        : UIWindow({.resourcePath = "windows/BubblesCraftWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void onRefreshWindow() override;

    // Hidden while nothing is being made; the ScrollDesc text is shown then.
    InfiniteScrollablePanel<BubblesCraftIcon> crafts_{*this,
                                                      {.orientation = Orientation::Horizontal,
                                                       .tableSize = {1, 4},
                                                       .itemsCellSize = {258, 444},
                                                       .scrollItemsCount = 1,
                                                       .centerByOrientation = true}};
};

}  // namespace wrenholt
