// The chat: the room of the player's language, the room of his union, and the connection to the chat's
// server. It starts by itself once the player may use it, and goes on by itself after each loss.
//
//     ChatManager::instance().openChatWindow(ChatManager::UNION_CHAT);
//     chat.onNewMessage.add(this, [this](const MessagePointer& message) { show(*message); });
//
// Nothing here ever waits for the chat's server. A message is there when the server has sent it round, also
// to its author. What the server says of gifts and unions only makes the client ask the game's server.
#pragma once

#include <deque>
#include <memory>

#include "core/startup/singleton.h"
#include "social/chat/room_data.h"
#include "social/chat/sticker_item_data.h"
#include "tessel/base/event.h"
#include "tessel/data/ordered_map.h"
#include "tessel/net/socket_io.h"

namespace wrenholt {

class GameAction;
class XmlElement;
struct ChatReportBase;

class ChatManager : public Singleton<ChatManager>, public tessel::Trackable {
public:
    static constexpr std::string_view GENERAL_CHAT = "general_chat", UNION_CHAT = "union_chat";
    static constexpr std::string_view GENERAL_ROOM_ID = "generalChat";  // while nobody has chosen one
    static constexpr std::string_view INFO_BLOCKED_USERS_ATTR = "ibua";
    static constexpr std::string_view INFO_CHAT_LANGUAGE_ATTR = "icla";
    static constexpr std::string_view INFO_ROOM_TYPE_ATTR = "irta";

    // Reads "chat_manager_data". Without it the chat doesn't start.
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    // The program sleeps, or ends.
    void pause(bool paused);
    void closeSocket();

    // ---- Settings ----
    static tessel::Json chatConfig();
    static int requiredLevel();
    // Whether the player may use it. Without that the bottom panels hide its button.
    static bool isChatSupported();
    std::string language() const;
    std::string roomType() const;

    // ---- Rooms ----
    std::string generalRoomId() const;
    RoomData& generalRoom();
    // While the player has no union it is one that says so.
    RoomData& unionRoom();
    // That of the open tab, which the player writes to.
    RoomData& currentRoom() { return currentTab_ == UNION_CHAT ? unionRoom() : generalRoom(); }
    const std::string& currentTab() const { return currentTab_; }
    void onChangeChatTab(std::string_view tab);
    void joinToRoom(const std::string& roomId);
    void leaveRoom(const std::string& roomId);
    bool isUserConnected() const { return socket_ && socket_->isOpen(); }

    // ---- What is new ----
    int chatNewMessages() const { return chatNewMessages_; }
    void resetNewMessages();
    // The player has seen those of a room.
    void markRead(RoomData& room);
    tessel::Event<const std::string&> onConnect;  // a room has told what was said before
    tessel::Event<const std::string&> onDisconnect;
    tessel::Event<> onUsersChanged;  // somebody has come or gone
    tessel::Event<const MessagePointer&> onNewMessage;
    tessel::Event<> onNewMessageNotificationUpdate;

    // ---- Writing ----
    // Why the player can't write in the current room now, in words for him. Nothing if he can.
    std::optional<std::string> whyNoMessages();
    // To the current room. False if it could not be sent, or there is nothing to send.
    bool sendMessage(const std::string& text, ChatMessageTypes type);
    bool sendStickerMessage(const StickerItemData& sticker);
    tessel::Event<> onStickerSent;
    void sendNeighbourhoodRequest(const MessageItemData& message) const;
    void shareTranslation(const MessageItemData& message, const std::string& locale);

    // ---- Stickers ----
    const std::vector<StickerItemData>& stickersConfigData();
    // False, and the player is told, if he can't have it.
    static bool buySticker(const StickerItemData& sticker);

    // ---- Peace and quiet (chat_moderation.cpp) ----
    const std::vector<std::string>& blockedUsers() const { return blockedUsers_; }  // farm ids
    // In the current room; nobody is in the union's.
    bool isUserBlocked(const std::string& farmID) { return currentRoom().isUserBlocked(farmID); }
    void blockUser(const std::string& farmID);
    void unblockUsers(const std::string& farmIDs);  // with commas between them
    void changeDefaultChatSettings(const std::string& language, const std::string& roomType) const;
    void reportUser(const ChatReportBase& report) const;
    // With what he has said last.
    void reportUser(const GameUser& user);
    // The player may write again.
    void onChatTimeoutTick() const;

    // For the server, if nobody has that id.
    void forgetBlocked(const std::string& farmID) { std::erase(blockedUsers_, farmID); }
    void processLocalBlock(GameAction& action);
    void processLocalUnblock(GameAction& action);
    void processLocalChangeDefaultChatSettings(GameAction& action);

    // ---- What the chat's server says (chat_connection.cpp) ----
    void onOpenConnection();
    void onConnectionLoss();
    void onMeJoinRoom(const tessel::Json& event);
    void onMessage(const tessel::Json& event);
    void onUserCame(const tessel::Json& event);
    void onUserLeft(const tessel::Json& event);
    void onTranslation(const tessel::Json& event);
    void onReceiveServiceMessage(const tessel::Json& event);  // chat_service_messages.cpp

    // ---- Windows ----
    static void openChatWindow(std::string_view tab);
    static void openUserActionsWindow(const MessageItemData& message);
    static void openBuyStickersWindow(const StickerItemData& sticker);

private:
    using Take = std::function<void(const tessel::Json& content)>;
    struct Letter {
        Take take;
        std::optional<tessel::Json> content;  // once it is read
    };

    template <class Room>
    Room& roomWithId(const std::string& id, std::string_view limitKey);
    RoomData* findRoom(const tessel::Json& event);
    void readState(const tessel::Json& data);
    void followPlayer();

    void initSocketConfig();
    void read(const tessel::Json& event, Take take);
    void handOut();
    void processNewMessage(const MessagePointer& message, RoomData& room);
    void showNewMessages();
    void obey(const tessel::Json& message);

    std::optional<tessel::SocketIO> socket_;  // since the chat has started
    size_t serverIndex_ = 0;
    int failedTries_ = 0;
    bool isAnnounced_ = false;  // the server knows who speaks
    std::string announcedAs_;
    std::vector<std::string> ownRooms_;            // where he belongs, as the server has been told
    std::deque<std::shared_ptr<Letter>> letters_;  // large ones take a moment, and the others wait behind

    std::string currentTab_{GENERAL_CHAT};
    tessel::OrderedMap<std::string, std::unique_ptr<RoomData>> roomsData_;
    FakeUnionRoomData fakeUnionRoom_;
    int chatNewMessages_ = 0;
    bool isRefreshAhead_ = false;

    std::vector<std::string> blockedUsers_;
    std::string language_, roomType_;  // "default", unless the player has chosen another room
    std::vector<StickerItemData> stickers_;
};

}  // namespace wrenholt
