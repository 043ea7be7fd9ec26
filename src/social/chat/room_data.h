// What is known of a room of the chat: its newest messages, the oldest first, who is in it, and what the
// player may do there. A room never keeps more messages than it may.
#pragma once

#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

#include "social/chat/message_item_data.h"

namespace wrenholt {

class RoomData {
public:
    using Messages = std::deque<MessagePointer>;

    RoomData(std::string id, size_t mostMessages) : id(std::move(id)), mostMessages_(mostMessages) {}
    virtual ~RoomData() = default;
    RoomData(const RoomData&) = delete;

    const std::string id;
    int newMessages = 0;                   // since the player last looked
    std::vector<std::string> usersInRoom;  // farm ids

    int usersOnline() const { return usersOnline_; }
    void setUsersOnline(int count) { usersOnline_ = count; }

    virtual const Messages& historyMessageList() { return messages_; }
    Messages getLastMessages(size_t count);
    MessagePointer findMessage(const std::string& messageId) const;
    // Null for one that the room has already, and for what is no message.
    MessagePointer add(const tessel::Json& record);
    void append(const MessagePointer& message);
    // In place of all that was there.
    void showOnly(const std::string& vuzuvuText);

    // The player has come in: this is what was said before.
    virtual void onJoinMeRoom(const tessel::Json& archive);
    // Others have come or gone.
    virtual void refreshRelatedWindow() {}

    virtual bool isChatBlocked() const { return false; }
    virtual bool chatInTimeout() const { return false; }
    virtual bool isUserBlocked(const std::string& farmID) const { return false; }

protected:
    void clear();

private:
    size_t mostMessages_;
    int usersOnline_ = 0;
    Messages messages_;
    std::unordered_map<std::string, MessagePointer> messagesById_;
};

// That of all who speak a language. Only here the player may be silenced, and may silence others.
class GeneralRoomData : public RoomData {
public:
    using RoomData::RoomData;

    void onJoinMeRoom(const tessel::Json& archive) override;
    bool isChatBlocked() const override;
    bool chatInTimeout() const override;
    bool isUserBlocked(const std::string& farmID) const override;
};

class UnionRoomData : public RoomData {
public:
    using RoomData::RoomData;

    void refreshRelatedWindow() override;
};

// Stands in for it while the player has no union, and says so. No server knows it.
class FakeUnionRoomData : public RoomData {
public:
    static constexpr std::string_view ID = "noUnion";

    FakeUnionRoomData() : RoomData(std::string(ID), 1) {}

    const Messages& historyMessageList() override;
};

}  // namespace wrenholt
