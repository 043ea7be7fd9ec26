// The card of a buff: what it does, how it stands, and the way to more of it, from the barn or the store.
#pragma once

#include "economy/buffs/windows/top_panel_buff_item_icon.h"

namespace wrenholt {

class BuffListItemIcon final : public GameItemIcon<BuffItemIconData> {
public:
    static constexpr const char* OFFER_TEXT_COLOR = "#ff4a20";
    static constexpr Size ICON_SIZE{195, 195};

    BuffListItemIcon() : GameItemIcon("windows/QZBuffListItemIcon.json", "BuffListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;

    BuffItemBase& buff() const { return *data().buffItem; }
    // Offered, or just over.
    bool isForSale() const { return buff().isOfferedState() || buff().isCompletedState(); }
    bool setupActionButton();
    void updateTimers();
    void searchInStorage();
    void buy();
};

}  // namespace wrenholt
