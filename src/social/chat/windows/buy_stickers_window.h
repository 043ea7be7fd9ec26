// Offers a sticker that the player doesn't have: for its price, or as a prize of the season.
//
//     "stickerItemData"  the StickerItemData
#pragma once

#include "social/chat/sticker_item_data.h"
#include "social/chat/windows/chat_side_window.h"

namespace wrenholt {

class BuyStickersWindow : public ChatSideWindow {
public:
    static constexpr Size STICKER_IMAGE_SIZE{180, 180};
    static constexpr Size CURRENCY_ICON_SIZE{85, 85};

    BuyStickersWindow() : ChatSideWindow("windows/QZBuyStickersWindowNew.json") {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    void buy();
    void openSeasonPass();

    StickerItemData stickerItemData_;
    ImageItem stickerItem_;
};

}  // namespace wrenholt
