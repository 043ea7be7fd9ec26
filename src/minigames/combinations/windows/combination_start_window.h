// Offers lives and buffs before a combinations game, and starts it.
#pragma once

#include "minigames/combinations/windows/combinations_shop_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CombinationStartWindow : public UIWindow {
public:
    CombinationStartWindow()
        : UIWindow({.resourcePath = "windows/QZCombinationStartWindow.json", .needPlaySoundClose = false}) {}

    // Without a game the player is back on his estate.
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void start();

    bool isStarting_ = false;
    InfiniteScrollablePanel<CombinationsShopItemIcon> items_{*this,
                                                             {.orientation = Orientation::Horizontal,
                                                              .tableSize = {1, 3},
                                                              .itemsCellSize = {221, 310},
                                                              .scrollItemsCount = 3,
                                                              .centerByOrientation = true}};
};

}  // namespace wrenholt
