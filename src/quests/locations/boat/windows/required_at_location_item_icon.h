// Something that a location still asks for: how many the player has of how many, and a button that buys the
// rest where diamonds can.
#pragma once

#include "economy/rewards/reward_item.h"
#include "economy/shop/shop_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class RequiredAtLocationItemIcon : public GameItemIcon<RewardItem> {
public:
    static constexpr Vec2 CELL_SIZE{200, 260};  // what its layout takes
    static constexpr float TOOLTIP_DELAY = 0.4f;
    static constexpr std::string_view RED_COLOR = "#F31C06", GREEN_COLOR = "#77C300";
    static constexpr Size ITEM_IMAGE_SIZE{110, 110}, BUY_BUTTON_ICON_SIZE{77, 77};

    RequiredAtLocationItemIcon()
        : GameItemIcon("windows/QZRequiredAtLocationItemIcon.json", "RequiredAtLocationItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void showPrice();
    void buy() { shopItem_->buy(); }

    std::unique_ptr<ShopItem> shopItem_;
};

}  // namespace wrenholt
