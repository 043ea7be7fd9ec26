// What a chat's server sends, made by hand.
#pragma once

#include "social/chat/chat_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/coding.h"

namespace wrenholt {

// Builds what the chat's handlers get from a server and reads back what became of it. record()
// makes one message, inRoom() packs a message or a whole archive as base64 under a room's id, and
// textsIn() lists the texts a room holds, in the order of its history.
inline tessel::Json record(const std::string& id, const std::string& author, const std::string& text,
                           tessel::Json differing = {}) {
    tessel::Json record = tessel::Json::object({{"messageId", id},
                                                {"messageType", "TEXT"},
                                                {"date", tessel::Clock::instance().utc()},
                                                {"userId", author},
                                                {"userFirstName", tessel::toBase64("Eve")},
                                                {"message", text},
                                                {"lang", "en_US"}});
    // Comes after the defaults, so a member of the same name replaces one: {"date", 0} takes the
    // place of the clock's time.
    for (const auto& [key, value] : differing.members())
        record.set(key, value);
    return record;
}

inline tessel::Json inRoom(const std::string& room, const tessel::Json& content) {
    return tessel::Json::object({{"room", room}, {"data", tessel::toBase64(content.write())}});
}

inline std::vector<std::string> textsIn(RoomData& room) {
    std::vector<std::string> texts;
    for (const MessagePointer& message : room.historyMessageList())
        texts.push_back(message->messageText);
    return texts;
}

}  // namespace wrenholt
