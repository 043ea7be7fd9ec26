// What the players' file knows of the chat: who may be in which room, and what was said there last. Here it
// is decided whether something counts; the ChatServer only passes it on.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace wrenholt {

class Players;
enum class ChatMessageTypes;

class ChatRecords {
public:
    // The settings are those of "chat_config".
    ChatRecords(Players& players, tessel::Json settings)
        : players_(players), settings_(std::move(settings)) {}

    // The farm id in its true form, if the key is that of his newest session. Else empty.
    std::string playerWith(std::string_view farmID, std::string_view chatKey) const;
    // Where the general chat is, and in the room of his own union.
    bool mayEnter(std::string_view farmID, std::string_view room) const;

    // The id of the new message. Nothing if he may not write there, or there is nothing to say. The
    // date is shown, in milliseconds since 1970.
    std::optional<int64_t> write(std::string_view farmID, const tessel::Json& told, int64_t date);
    // What to tell the others of a message in another language. Missing if it isn't his own, as it stands
    // under the name of who wrote it, or if there is one already.
    tessel::Json translate(std::string_view farmID, const tessel::Json& told);

    // All that is kept of a room, or the one message: as clients read it, oldest first. `host` is this
    // server, as the client calls it.
    tessel::Json archive(std::string_view room, std::string_view host, int64_t onlyId = 0) const;
    // What somebody has said last in a room, as a moderator reads it. Empty if that is nothing.
    std::string lastWordsOf(std::string_view farmID, std::string_view room) const;

private:
    bool mayWrite(std::string_view farmID, std::string_view room) const;
    bool isOldEnough(std::string_view farmID) const;
    bool isSilenced(std::string_view farmID) const;
    std::string textToSay(std::string_view farmID, ChatMessageTypes type, const tessel::Json& told) const;
    void forgetOldest(std::string_view room);

    Players& players_;
    tessel::Json settings_;
};

}  // namespace wrenholt
