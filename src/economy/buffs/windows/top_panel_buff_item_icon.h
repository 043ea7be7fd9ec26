// A buff in the top panel, with the time that it has left. One that is offered or just over can be bought.
#pragma once

#include "economy/buffs/buff_item_base.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct BuffItemIconData {
    BuffItemBase* buffItem;
};

class TopPanelBuffItemIcon final : public GameItemIcon<BuffItemIconData> {
public:
    TopPanelBuffItemIcon() : GameItemIcon("windows/TopPanelBuffItemIcon.json", "TopPanelBuffItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
    void buy();

    Ref<IJXObject> buttonBuy_;
    CountdownText timer_;
};

}  // namespace wrenholt
