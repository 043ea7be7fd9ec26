/*
 * Shows one sticker, greyed while it can't be sent, and answers a tap with the purchase window, a
 * refusal or the sent sticker.
 */
#include "social/chat/windows/chat_sticker_icon.h"

#include "social/chat/chat_manager.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void ChatStickerIcon::initResourcesIcon() {
    setImageHolder(getChild("StickerImageAnchor"));
    ButtonHelper::setupButton(loadedView(), this, &ChatStickerIcon::onSendSticker);
}

void ChatStickerIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), STICKER_IMAGE_SIZE);
    // Both branches act, so a filter left by an earlier refresh goes once the sticker can be sent.
    if (data().canBeSent())
        imageItem().view()->deleteGreyFilter();
    else
        imageItem().view()->applyGreyFilter();
}

void ChatStickerIcon::onSendSticker() {
    ChatManager& chat = ChatManager::instance();
    // Asked before the chat's own obstacles, so stickers are offered even to a player who can't
    // write now.
    if (!data().canBeSent()) return ChatManager::openBuyStickersWindow(data());
    if (const auto reason = chat.whyNoMessages()) return MessageBoxUtil::showMessage(*reason);
    chat.sendStickerMessage(data());
}

}  // namespace wrenholt
