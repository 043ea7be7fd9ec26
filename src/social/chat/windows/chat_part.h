// A page of the chat: the newest messages of a room, the field to write in, and the stickers. Messages that
// come while nobody looks are shown when the page is.
//
// The text of a message stays in its field until the chat's server has sent the message round.
#pragma once

#include "social/chat/windows/chat_message_list.h"
#include "social/chat/windows/chat_sticker_icon.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class RoomData;

// That of the general room.
class ChatPart : public WindowPart {
public:
    static constexpr int SECONDS_BETWEEN_MESSAGES = 5;

    using WindowPart::WindowPart;

    void onSelect() override { display(); }
    void closeStickersPanel();
    // As high as the screen, below the tabs.
    void align(float height, float top);

protected:
    void initResources() override;

    virtual RoomData& room() const;

private:
    void onAddToScene() override;
    void onRemoveFromScene() override;
    void onRefresh() override;

    // ---- Messages ----
    void display();
    void onReceiveMessage(const MessagePointer& message);
    void onConnectionChanged();
    void startAnew();

    // ---- Writing ----
    // Else the player is told why not.
    static bool mayWrite();
    void sendText();
    void sendUnion();
    void openCloseStickers();
    void showUsersOnline() const;

    ChatMessageList messages_;
    std::string shownRoom_;                  // what the list was made for
    std::vector<std::string> shownBlocked_;  // and without whose texts
    bool needFullHistory_ = true;
    bool isSeen_ = false;

    Ref<IJXObject> low_, stickersContainer_, sendButton_;
    Ref<TesselTextFieldJXObject> usersOnline_;
    std::optional<TextInput> input_;
    std::string typed_;               // of the message that is on its way
    int64_t lastOurMessageTime_ = 0;  // in seconds
    bool stickersContainerOpened_ = false;
    InfiniteScrollablePanel<ChatStickerIcon> stickers_{
        *this, {.tableSize = {3, 6}, .itemsCellSize = {118, 120}, .scrollItemsCount = 18}};
};

class UnionChatPart : public ChatPart {
public:
    using ChatPart::ChatPart;

private:
    void initResources() override;
    RoomData& room() const override;
};

}  // namespace wrenholt
