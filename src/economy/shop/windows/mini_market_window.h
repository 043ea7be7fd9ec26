// Shows what the player lacks as cards of the shop, over whatever he was doing, and closes by itself when he
// has it all. With other types than TYPE_RES it offers a choice, as of energy, and stays.
//
// It is opened by the EnoughResourceInfoHelper, with "windowData".
#pragma once

#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/shop_item.h"
#include "economy/shop/windows/game_shop_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class MiniMarketWindow : public UIWindow {
public:
    MiniMarketWindow()
        : UIWindow({.resourcePath = "windows/QZMiniMarketWindow.json", .needPlaySoundClose = false}) {}

private:
    // A card and why it is there.
    struct Offer {
        ResourceError lack;
        std::unique_ptr<ShopItem> entry;
    };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void executeShowAnimation() override;

    // Those that are still of use, with the quantities of this moment.
    std::vector<ShopItem*> currentEntries();
    void buyAll();

    InfiniteScrollablePanel<MiniMarketIcon> cards_{*this,
                                                   {.orientation = Orientation::Horizontal,
                                                    .tableSize = {1, 4},
                                                    .itemsCellSize = {336, 562},
                                                    .scrollItemsCount = 1,
                                                    .deltaPosition = {9, -57.2f},
                                                    .centerByOrientation = true}};
    Ref<IJXObject> buyAll_;
    EnoughResourceInfoHelperType type_ = EnoughResourceInfoHelperType::TYPE_RES;
    std::vector<Offer> offers_;
};

}  // namespace wrenholt
