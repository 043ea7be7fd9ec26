// Sells the pets that may live in a pet house, which is its "target".
#pragma once

#include "economy/shop/shop_item.h"
#include "economy/shop/windows/game_shop_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// The card of a pet that is on the estate already tells how long it will stay.
class PetShopIcon final : public GameShopIcon {
private:
    void onRefresh() override;
};

class PetsShopWindow final : public UIWindow {
public:
    PetsShopWindow()
        : UIWindow({.resourcePath = "windows/QZPetsShopWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void executeShowAnimation() override;

    InfiniteScrollablePanel<PetShopIcon> cards_{*this,
                                                {.orientation = Orientation::Horizontal,
                                                 .tableSize = {1, 4},
                                                 .itemsCellSize = {336, 562},
                                                 .scrollItemsCount = 1,
                                                 .deltaPosition = {9, -57.2f},
                                                 .centerByOrientation = true}};
    std::vector<std::unique_ptr<ShopItem>> pets_;
};

}  // namespace wrenholt
