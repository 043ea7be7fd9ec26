// What chat clients and servers tell each other in names.
#pragma once

#include "tessel/base/enums.h"

namespace wrenholt {

// What the text of a message is.
enum class ChatMessageTypes {
    UNKNOWN = 0,  // of a newer client; it isn't shown
    TEXT = 10,
    SMILE = 20,  // a sticker's item id
    ID = 30,     // its author's short id, for whoever wants to be his neighbour
    HELP = 40,
    UNION = 50,  // "CREATOR,UNION,NAME", for whoever wants to join it
};

// What the server wants the client to do.
enum class ServiceMessageTypes {
    EnableUpdatingMessage = 10,
    DisableUpdatingMessage = 20,
    VuzuvuDialog = 30,
    ChatMessage = 40,
    UpdateUnionInfoMessage = 50,
    UpdateUserGifts = 60,
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::ChatMessageTypes> = [] {
    using enum wrenholt::ChatMessageTypes;
    return std::to_array<EnumName<wrenholt::ChatMessageTypes>>(
        {{TEXT, "TEXT"}, {SMILE, "SMILE"}, {ID, "ID"}, {HELP, "HELP"}, {UNION, "UNION"}});
}();

template <>
inline constexpr auto tessel::enumNames<wrenholt::ServiceMessageTypes> = [] {
    using enum wrenholt::ServiceMessageTypes;
    return std::to_array<EnumName<wrenholt::ServiceMessageTypes>>({
        {EnableUpdatingMessage, "EnableUpdatingMessage"},
        {DisableUpdatingMessage, "DisableUpdatingMessage"},
        {VuzuvuDialog, "VuzuvuDialog"},
        {ChatMessage, "ChatMessage"},
        {UpdateUnionInfoMessage, "UpdateUnionInfoMessage"},
        {UpdateUserGifts, "UpdateUserGifts"},
    });
}();

namespace wrenholt {

// By its name or its number. Nothing for any other text.
template <class Enum>
std::optional<Enum> enumFromWire(std::string_view text) {
    for (const auto& [value, name] : tessel::enumNames<Enum>)
        if (text == name || text == std::to_string(static_cast<int>(value))) return value;
    return {};
}

}  // namespace wrenholt
