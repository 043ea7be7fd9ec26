// A row of the BuyBuffWindow: so much time of the buff, and the way to get it.
#pragma once

#include "economy/buffs/buff_item_base.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class BuyBuffOptionIcon final : public GameItemIcon<BuyBuffIconData> {
public:
    BuyBuffOptionIcon() : GameItemIcon("windows/QZBuyBuffOptionIcon.json", "BuyBuffOptionIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    std::string durationText() const;
    void showWaysToPay();
    Ref<IJXObject> showPriceButton();
    Ref<IJXObject> showCounterButton();
    void buy();
    void watchVideo();
    void activate();

    std::optional<MultipartTextField> priceWithIcon_, priceInWords_;
    float buttonY_ = 0;  // in the layout
    ImageItem videoIcon_;
};

}  // namespace wrenholt
