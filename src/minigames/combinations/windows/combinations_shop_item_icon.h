// A life or a buff in the start window's shop: how many a purchase brings, how many the player has, and the
// button that gets it, for a video or for diamonds.
#pragma once

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class CombinationsShopItemIcon : public GameItemIcon<const ItemMeta*> {
public:
    CombinationsShopItemIcon()
        : GameItemIcon("windows/QZCombinationsStoreItemIcon.json", "CombinationsStoreItemIcon") {}

    // Asked before anything is paid.
    static bool canBuy(const ItemMeta& item, int quantity);

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void buy();
    void offerVideo();
    // Who can't take any more is told so.
    static bool canTake(const ItemMeta& item);
    int purchasedQuantity() const;
};

}  // namespace wrenholt
