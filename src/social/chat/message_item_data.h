// One message of the chat. Rooms keep the messages, and windows hold those that they show.
//
// What others have written is their own choice: it is only ever text, and a record that isn't one gives no
// message. A message of the foreman is made here and has no id.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "social/chat/chat_message_types.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameUser;
struct MessageItemData;
using MessagePointer = std::shared_ptr<MessageItemData>;

struct MessageItemData : tessel::Trackable {
    static constexpr int MOST_LETTERS = 500;

    using OnText = std::function<void(const std::string&)>;

    // Null for a record without an author or an id. What it tells of the author counts until the game server
    // tells more.
    static MessagePointer createFromJson(const tessel::Json& record, const std::string& roomId);
    // By the foreman, now unless another time is given.
    static MessagePointer createVuzuvuMessageData(std::string text, const std::string& roomId);
    static MessagePointer createServiceMessageData(int64_t time, std::string text, const std::string& roomId);

    std::string messageId;
    std::string roomId;
    GameUser* user = nullptr;  // never null
    std::string messageText;
    int64_t messageDate = 0;
    ChatMessageTypes messageType = ChatMessageTypes::TEXT;
    bool needShowDay = false;  // it is the first one of its day
    std::string lang;
    std::map<std::string, std::string> translations;  // by their locales

    std::string userUnionName() const;
    bool isMessageFromMe() const;
    // What rises from the chat's button: its beginning, or of which kind it is.
    std::string getMessageGuiPopupText() const;
    void processOnShowNextDay(const MessageItemData* former);

    // ---- Translation (message_translation.cpp) ----
    // Whether it is in another language, and there is a translation or somebody to make one.
    bool canBeTranslated() const;
    // Always calls back, at once or later: with the translation, or with what to tell the player instead. Of
    // several who ask while it is made, the last one hears of it.
    void translateToMyLocale(const std::string& text, OnText onTranslate);

private:
    void takeTranslation(const std::string& answer);
    void failTranslation(const std::string& error);
    void endTranslation(const std::string& text);

    bool translationInProgress_ = false;
    OnText onTranslate_;
};

}  // namespace wrenholt
