/*
 * Keeps the messages of a room in order, with an index by id beside them, and drops the oldest
 * once there are too many. Records come in through add, which refuses known ids, and finished
 * messages through append; both end in append, which keeps the list and the index in step. Joining
 * a room empties it and fills it again from the archive. The kinds of room differ in what they let
 * through and in the text they show instead.
 */
#include "social/chat/room_data.h"

#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- Messages ----

RoomData::Messages RoomData::getLastMessages(size_t count) {
    // Asking for more than there is gives all of it: 20 out of 5 messages are 5.
    const Messages& all = historyMessageList();
    return {all.end() - static_cast<ptrdiff_t>(std::min(count, all.size())), all.end()};
}

MessagePointer RoomData::findMessage(const std::string& messageId) const {
    const auto found = messagesById_.find(messageId);
    return found == messagesById_.end() ? nullptr : found->second;
}

// Null means that nothing was added, either because the id is known already or because the record
// gives no message.
MessagePointer RoomData::add(const Json& record) {
    if (findMessage(record["messageId"].asText())) return nullptr;
    const MessagePointer message = MessageItemData::createFromJson(record, id);
    if (message) append(message);
    return message;
}

// The day is worked out before the message is pushed, since afterwards back() would be the message
// itself.
void RoomData::append(const MessagePointer& message) {
    message->processOnShowNextDay(messages_.empty() ? nullptr : messages_.back().get());
    messages_.push_back(message);
    // Messages without an id stay out of the index, or they would all share the empty key and
    // replace each other.
    if (!message->messageId.empty()) messagesById_[message->messageId] = message;
    if (messages_.size() <= mostMessages_) return;
    // The index goes first, because the id is read from the message that is about to be popped.
    // One removal is enough, as each call adds just one message.
    messagesById_.erase(messages_.front()->messageId);
    messages_.pop_front();
}

void RoomData::clear() {
    messages_.clear();
    messagesById_.clear();
}

void RoomData::showOnly(const std::string& vuzuvuText) {
    clear();
    append(MessageItemData::createVuzuvuMessageData(vuzuvuText, id));
}

void RoomData::onJoinMeRoom(const Json& archive) {
    clear();
    // What wouldn't stay anyway isn't read.
    const size_t count = archive.isArray() ? archive.size() : 0;
    // Starts where the newest ones begin: with 120 records and a limit of 50 it would start at 70.
    // An archive that isn't an array counts as empty, and only the greeting is shown.
    for (size_t i = count - std::min(count, mostMessages_); i < count; i++)
        add(archive[i]);
    // The greeting goes through append like the rest, so in a full room it pushes out the oldest
    // message.
    append(MessageItemData::createVuzuvuMessageData(
        StringHelper::TryFormat(localized("chat_welcome2_message"), std::array{player().fullFirstName()}),
        id));
}

// ---- The rooms ----

void GeneralRoomData::onJoinMeRoom(const Json& archive) {
    // For a blocked player the archive isn't read at all, and the reason is the only message.
    if (isChatBlocked()) return showOnly(localized("chat_blocked_text"));
    RoomData::onJoinMeRoom(archive);
}

bool GeneralRoomData::isChatBlocked() const {
    return player().chatBlocked;
}

// There is a time-out only while an end is set and still ahead. Once it has passed this is false
// by itself, even if the end is still set.
bool GeneralRoomData::chatInTimeout() const {
    const EntityTick& end = player().endOfChatTimeoutTick;
    return !end.isUndefined() && !end.isEllapsed();
}

bool GeneralRoomData::isUserBlocked(const std::string& farmID) const {
    return std::ranges::count(ChatManager::instance().blockedUsers(), farmID) > 0;
}

void UnionRoomData::refreshRelatedWindow() {
    WindowsManager& windows = WindowsManager::instance();
    if (windows.hasOpenedWindow(Windows::UnionWindow)) windows.refreshOpened();
}

// Builds the list anew at each call, as the connection and the union may have changed since. A
// lost connection is told first, even to a player without a union. The reference is to the room's
// own list, which the next call empties.
const RoomData::Messages& FakeUnionRoomData::historyMessageList() {
    const ChatManager& chat = ChatManager::instance();
    if (chat.isUserConnected() && player().hasUnion())
        clear();
    else
        showOnly(localized(chat.isUserConnected() ? "noUnionChatText" : "chat_can_not_connect_message"));
    return RoomData::historyMessageList();
}

}  // namespace wrenholt
