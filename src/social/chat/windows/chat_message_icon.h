// One message in a chat. It is as high as its text needs; its author's name and photo only stand at the first
// of several in a row. One icon shows many messages in its life.
//
// Whatever others write is shown as plain text.
#pragma once

#include "social/chat/message_item_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class Column;

class ChatMessageIcon : public GameItemIcon<MessagePointer> {
public:
    static constexpr Size AVATAR_SIZE{76, 76};
    static constexpr Size STICKER_SIZE{150, 150};

    ChatMessageIcon() : GameItemIcon("windows/QZChatMessageIconNew.json", "ChatMessageIcon") {}

    float messageHeight() const { return messageHeight_; }
    bool isNextUserMessage = false;  // the one above is by the same author
    // It leaves the list, and waits for another message.
    void free();

private:
    // One of the four looks: a text or a sticker, by the player or by somebody else.
    struct Look {
        explicit Look(const Ref<IJXObject>& view);

        Ref<IJXObject> view, background, nextBackground, stickerAnchor;
        Ref<IJXObject> avatar;  // only of others
        Ref<TesselTextFieldJXObject> name, time, text, nextText;
    };

    void initResourcesIcon() override;
    void onRefresh() override;

    bool isFirst() const { return !isNextUserMessage || data()->needShowDay; }
    const Look* showMessage();
    const Look& showText(const std::string& markup, const Ref<IJXObject>& below = nullptr);
    const Look& showSticker();
    const Look& showId();
    const Look& showUnion();
    void showAuthor(const Look& look, Column& column);
    void showTime(const Look& look, Column& column);
    Ref<IJXObject> messageButton(std::string_view labelKey, void (ChatMessageIcon::*onClick)());
    Ref<IJXObject> translateButton();
    void write(const Ref<TesselTextFieldJXObject>& field, const std::string& markup) const;

    void openUserActions();
    void addFriend();
    void connectToUnion();
    void translate();
    void turnTranslateButton(float seconds);
    void endTranslation();

    std::vector<Look> looks_;
    Ref<IJXObject> date_, button_, translation_, translateIcon_;
    ImageItem avatar_, sticker_;
    float messageHeight_ = 0;
    bool isTranslating_ = false;
};

}  // namespace wrenholt
