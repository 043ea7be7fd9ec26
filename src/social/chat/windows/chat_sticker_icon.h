// One sticker to choose from. A tap sends it, or offers it to whoever doesn't have it yet.
#pragma once

#include "social/chat/sticker_item_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class ChatStickerIcon : public GameItemIcon<StickerItemData> {
public:
    static constexpr Size STICKER_IMAGE_SIZE{100, 100};

    ChatStickerIcon() : GameItemIcon("windows/QZChatStickerIcon.json", "ChatStickerIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onSendSticker();
};

}  // namespace wrenholt
