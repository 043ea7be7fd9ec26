// One part of a relic: how many the player has and needs. Its button leads to where it is made; of a part
// that is found, a tap tells where to look.
#pragma once

#include "economy/relics/windows/relic_window_support_item.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class RelicPartItemIcon : public GameItemIcon<RelicPartItemData> {
public:
    RelicPartItemIcon() : GameItemIcon("windows/RelicPartIcon.json", "RelicPartIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;

    void onButtonMakeClick();
    RelicItem relicItem() const { return RelicItem(data().itemMeta->itemName, data().requiredQuantity); }
    bool isToBeMade() const { return relicItem().canBeCrafted() && relicItem().isActive(); }
};

}  // namespace wrenholt
