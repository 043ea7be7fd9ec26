// A page of the chat: the newest messages of a room, the field to write in, and the stickers. Messages that
// come while nobody looks are shown when the page is. However many come, a frame only ever lays out a few,
// and the icons are used again and again.
//
// The text of a message stays in its field until the chat's server has sent the message round.
#pragma once

#include <deque>

#include "social/chat/message_item_data.h"
#include "social/chat/windows/chat_message_icon.h"
#include "social/chat/windows/chat_sticker_icon.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class RoomData;

// That of the general room.
class ChatPart : public WindowPart {
public:
    static constexpr size_t MAX_MESSAGE_COUNT = 30;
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

    // ---- The list ----
    void display();
    void onReceiveMessage(const MessagePointer& message);
    void onConnectionChanged();
    void startAnew();
    void showWaiting();
    std::unique_ptr<ChatMessageIcon> takeFreeIcon();
    void append(const MessagePointer& message, std::unique_ptr<ChatMessageIcon> icon);
    void removeOldest();
    enum class Scroll { stay, toEnd };
    void layOut(Scroll scroll, float removedHeight);

    // ---- Writing ----
    // Else the player is told why not.
    static bool mayWrite();
    void sendText();
    void sendUnion();
    void openCloseStickers();
    void showUsersOnline() const;

    std::vector<std::unique_ptr<ChatMessageIcon>> messageIcons_;  // the oldest first
    std::vector<std::unique_ptr<ChatMessageIcon>> messageIconsPool_;
    std::deque<MessagePointer> messageItemDataToWait_;
    std::string shownRoom_;                  // what the list was made for
    std::vector<std::string> shownBlocked_;  // and without whose texts
    size_t mostShown_ = MAX_MESSAGE_COUNT;   // more if more have waited
    bool needFullHistory_ = true;
    bool isSeen_ = false;

    Ref<IJXObject> content_, mask_, low_, stickersContainer_, sendButton_;
    Ref<TesselTextFieldJXObject> usersOnline_;
    std::optional<ScrollbarControl> scrollBar_;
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
