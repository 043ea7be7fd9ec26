// What passes between the chat's server and the client.

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/frame_sheduler.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "social/chat/chat_manager.h"
#include "tessel/base/jobs.h"
#include "tessel/data/coding.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// Without a configured server no socket is made, which is why other methods test socket_ first.
// The handlers are added before connect(), so that no event can come ahead of them.
void ChatManager::initSocketConfig() {
    const std::vector<std::string>& servers = StaticConfig::instance().LOADER_PARAMS.chatServers.serverList();
    if (servers.empty()) return;
    Log::i("ChatManager->select chat server " + servers.front());
    socket_.emplace().init(servers.front());
    using Manager = ChatManager;
    socket_->on("joinedTheServer").add(this, [] { Log::i("ChatManager->onJoinedServer"); });
    socket_->on("youJoinRoom").add(this, &Manager::onUserCame);
    socket_->on("youLeftRoom").add(this, &Manager::onUserLeft);
    socket_->on("messageSendFromServer").add(this, &Manager::onMessage);
    socket_->on("serviceMessageFromServer").add(this, &Manager::onReceiveServiceMessage);
    socket_->on("meJoinRoom").add(this, &Manager::onMeJoinRoom);
    socket_->on("close").add(this, &Manager::onConnectionLoss);
    socket_->on("open").add(this, &Manager::onOpenConnection);
    socket_->on("sendTranslationToUsers").add(this, &Manager::onTranslation);

    // Fills ownRooms_ before the connection opens, as onOpenConnection() sends that list with its
    // greeting.
    followPlayer();
    socket_->connect();
    for (const Json& window : chatConfig()["preinit_windows"])
        WindowsManager::instance().preinitWindow(window.asText());
}

void ChatManager::pause(bool paused) {
    if (socket_) socket_->pause(paused);
}

void ChatManager::closeSocket() {
    // The closed socket stays in socket_, so loadState() goes on with followPlayer() and doesn't
    // make a second one.
    if (socket_) socket_->close();
}

// ---- It comes and goes ----

void ChatManager::onOpenConnection() {
    // A second "open" without a loss in between is ignored, so the player is announced once for
    // each connection.
    if (std::exchange(isAnnounced_, true)) return;
    failedTries_ = 0;
    Log::i("ChatManager->onOpenConnection");
    const auto coded = [](const std::string& text, std::string_view otherwise) {
        return tessel::toBase64(text.empty() ? otherwise : text);
    };
    GameUser& user = player();
    // followPlayer() compares this with the current player and connects again if they differ.
    announcedAs_ = user.farmID();
    Json identity = Json::object({{"userId", user.farmID()},
                                  {"userFirstName", coded(user.profile().firstName(), "Unknow")},
                                  {"userLastName", coded(user.profile().lastName(), "Player")},
                                  {"userPhotoUrl", coded(user.profile().photoUrl(), "")},
                                  {"userLevel", user.level}});
    if (user.hasUnion()) {
        identity.set("userUnionCreatorId", user.unionCreatorServerId);
        identity.set("userUnionId", user.unionId);
        identity.set("userUnionName", coded(user.unionName, ""));
    }
    // Sent as the text of a JSON array, not as an array. All rooms are named here, so those the
    // player is already in need no "joinRoom" after a new connection.
    identity.set("rooms", Json::array(ownRooms_).write());
    identity.set("historyTimestamp", "0");
    identity.set("gamePlatform", tessel::enumText(GameContext::apiManager->gamePlatform()));
    identity.set("chatKey", GameContext::apiManager->loginInfo->chatKey());
    socket_->emit("joinServer", identity);
    WindowsManager::instance().refreshOpened();
}

// Also after each try that has failed. A server that stays away isn't asked for ever, if there is another.
void ChatManager::onConnectionLoss() {
    constexpr int PATIENCE = 3;
    // The server changes at the 3rd, 6th and 9th loss in a row, since only an opened connection
    // sets the count back to 0. With two servers the index goes from 0 to 1 and back to 0; with
    // one it stays 0. The list can't be empty here, as no socket would have been made.
    if (++failedTries_ % PATIENCE == 0) {
        const auto& servers = StaticConfig::instance().LOADER_PARAMS.chatServers.serverList();
        serverIndex_ = (serverIndex_ + 1) % servers.size();
        socket_->init(servers[serverIndex_]);
    }
    // Tries that fail after the first loss end here, so the rooms are emptied and onDisconnect is
    // raised once for each connection lost.
    if (!std::exchange(isAnnounced_, false)) return;
    Log::i("ChatManager->onConnectionLoss");
    // A letter still being read in the background finds itself out of the queue when it is done.
    // Its content is set, but handOut() no longer meets it, so nothing from the old connection
    // reaches the rooms.
    letters_.clear();
    for (const auto& [id, room] : roomsData_) {
        room->setUsersOnline(0);
        room->usersInRoom.clear();
        room->showOnly(localized("chat_can_not_connect_message"));
        onDisconnect.raise(id);
    }
    WindowsManager::instance().refreshOpened();
}

// ---- What is in a letter ----

// A long one would hold up the frame, so it is read in the background. Those after it wait, and so do events
// without a letter, so that all are taken in the order in which they came.
void ChatManager::read(const Json& event, Take take) {
    constexpr size_t LONG = 32 * 1024;
    // Queued before it is read, as its place here, not the moment its content is ready, sets the
    // order.
    const auto letter = letters_.emplace_back(std::make_shared<Letter>(std::move(take)));
    auto keep = whileAlive(this, [this, letter](Json content) {
        letter->content = std::move(content);
        handOut();
    });
    // An empty content counts as content: the event doesn't wait for itself, only for the letters
    // before it.
    if (!event.has("data")) return keep(Json());
    std::string text = event["data"].asText();
    // Must be known before the next line moves the text away. The limit is on the coded text:
    // 32768 characters, about 24 KB once decoded, are still read at once.
    const bool isLong = text.size() > LONG;
    const auto open = [text = std::move(text)] { return Json::parse(tessel::fromBase64(text).value_or("")); };
    if (isLong)
        tessel::Jobs::instance().run(open, keep);
    else
        keep(open());
}

void ChatManager::handOut() {
    // Stops at the first letter without content. If a long A is followed by short B and C, those
    // two are ready first and stay; when A is done, this loop takes A, B and C in turn.
    while (!letters_.empty() && letters_.front()->content) {
        const auto letter = letters_.front();
        // Removed before it is taken, so that a take which leads back here, or to a loss of the
        // connection, doesn't meet the same letter again. The local pointer keeps it alive until
        // then.
        letters_.pop_front();
        letter->take(*letter->content);
    }
}

// Null for one that the player has left, or was never in.
RoomData* ChatManager::findRoom(const Json& event) {
    // Asked when the letter is taken, not when the event came, so a change of room in between
    // counts. A room of the player's that has no data yet gets it here.
    const std::string id = event["room"].asText();
    if (id == generalRoomId()) return &generalRoom();
    return player().hasUnion() && id == player().uniqUnionID() ? &unionRoom() : nullptr;
}

// ---- Rooms ----

void ChatManager::onMeJoinRoom(const Json& event) {
    read(event, [this, event](const Json& archive) {
        RoomData* room = findRoom(event);
        if (!room) return;
        Log::i("ChatManager->onMeJoinRoom");
        room->setUsersOnline(event["usersOnline"].asInt());
        const Json users = event["usersInRoom"];
        room->usersInRoom.clear();
        // The list comes either as an array or as the text of one, and both are accepted.
        for (const Json& farmID : users.isText() ? Json::parse(users.asText()) : users)
            room->usersInRoom.push_back(farmID.asText());
        room->onJoinMeRoom(archive);
        UIContext::instance().currentBottomHUD->updateGuiPanelsOnAction();
        onConnect.raise(room->id);
        room->refreshRelatedWindow();
    });
}

void ChatManager::onUserCame(const Json& event) {
    // The letter isn't used, but the event must wait its turn: applied before an earlier
    // onMeJoinRoom() whose archive is still being read, the newcomer would be wiped out with the
    // old list.
    read(event, [this, event](const Json&) {
        RoomData* room = findRoom(event);
        if (!room) return;
        const std::string farmID = event["userId"].asText();
        // Somebody already in the list is neither added nor counted again, for example when he was
        // in the list that came with the room.
        if (std::ranges::count(room->usersInRoom, farmID) == 0) {
            room->usersInRoom.push_back(farmID);
            room->setUsersOnline(room->usersOnline() + 1);
        }
        onUsersChanged.raise();
        room->refreshRelatedWindow();
    });
}

void ChatManager::onUserLeft(const Json& event) {
    read(event, [this, event](const Json&) {
        RoomData* room = findRoom(event);
        if (!room) return;
        // erase() tells how many entries went, so for a user who wasn't in the list the number
        // online stays as it is.
        const auto gone = std::erase(room->usersInRoom, event["userId"].asText());
        room->setUsersOnline(room->usersOnline() - static_cast<int>(gone));
        onUsersChanged.raise();
        room->refreshRelatedWindow();
    });
}

// ---- Messages ----

void ChatManager::onMessage(const Json& event) {
    read(event, [this, event](const Json& record) {
        RoomData* room = findRoom(event);
        if (!room || room->isChatBlocked()) return;
        // add() may give no message, and then nothing is counted or shown.
        if (const MessagePointer message = room->add(record)) processNewMessage(message, *room);
    });
}

// Windows that show it take it off the count again. The panels hear of all that came in a frame at once.
void ChatManager::processNewMessage(const MessagePointer& message, RoomData& room) {
    // Both counts rise before the event is raised, so that a window which marks the room as read
    // at once takes off a message that is already counted.
    chatNewMessages_++;
    room.newMessages++;
    onNewMessage.raise(message);
    if (std::exchange(isRefreshAhead_, true)) return;
    const auto refresh = [this] {
        // Cleared before the panels are told, so that a message arriving meanwhile asks for a
        // refresh of its own. Three messages in one frame cause a single refresh.
        isRefreshAhead_ = false;
        showNewMessages();
    };
    FrameSheduler::instance().executeAfterFrames(whileAlive(this, refresh), 1);
}

// The first one stays.
void ChatManager::onTranslation(const Json& event) {
    read(event, [this, event](const Json&) {
        const RoomData* room = findRoom(event);
        // Waiting in the same queue as the messages, a translation finds one that came before it
        // already in the room. For an unknown room or message it is dropped.
        const MessagePointer message = room ? room->findMessage(event["messageId"].asText()) : nullptr;
        if (message) message->translations.try_emplace(event["lang"].asText(), event["translation"].asText());
    });
}

}  // namespace wrenholt
