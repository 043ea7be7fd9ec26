// One material of a building: how much the player has, how much he needs, and how he can get the rest.
#pragma once

#include "economy/shop/shop_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class WishHelpPostGiftControl;

class BuildingWindowItemIcon : public GameItemIcon<RewardItem> {
public:
    BuildingWindowItemIcon()
        : GameItemIcon("windows/QZBuildingWindowItemIcon.json", "BuildingWindowItemIcon") {}

    // What a tap on it has opened.
    tessel::Handle<WishHelpPostGiftControl> whpgControl;
    tessel::Event<const ItemMeta&> whpgControlShowed;

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;

    void showWayToGetIt();
    void onBuyButtonHandler() { shopItem_->buy(); }
    void openMiniGame();

    std::unique_ptr<ShopItem> shopItem_;
};

// The entry from which a row of materials is shown, so that the first that the player lacks is the last in
// sight.
int pageWithFirstMissing(const std::vector<RewardItem>& materials, int itemsPerPage);

}  // namespace wrenholt
