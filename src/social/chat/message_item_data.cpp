/*
 * Turns records of the chat's server, and texts of the client itself, into messages that rooms can
 * keep. A record passes the checks for author and id first, then its author's GameUser is filled
 * from it, and last the message takes its text, type and translations. Messages of the foreman
 * take a shorter way, with a localized text and the player's own locale. The remaining functions
 * only derive what the windows show from a finished message.
 */
#include "social/chat/message_item_data.h"

#include "core/data/xml_element.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "platform/users/social_users_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Names travel in Base64. A field that is absent and one that can't be decoded both give the text
// in otherwise, so a bad name never costs the message.
std::string decoded(const Json& text, std::string_view otherwise) {
    return text.exists() ? tessel::fromBase64(text.asText()).value_or(std::string(otherwise))
                         : std::string(otherwise);
}

// Who is known from the game server already stays as he is.
void describe(GameUser& user, const Json& record) {
    // The record is rewritten as the XML that GameUser can load, marked as partial knowledge. The
    // photo's attribute is left out when the record has none, while the names always get a value.
    XmlElement element("user");
    element.setAttribute("first_name", decoded(record["userFirstName"], "Unknow"));
    element.setAttribute("last_name", decoded(record["userLastName"], "Farmer"));
    if (record.has("userPhotoUrl")) element.setAttribute("user_photo_url", record["userPhotoUrl"].asText());
    element.setAttribute("level", record["userLevel"].asInt());
    element.setAttribute("union_creator_id", record["userUnionCreatorId"].asText());
    element.setAttribute("union_id", record["userUnionId"].asText());
    element.setAttribute("union_name", decoded(record["userUnionName"], ""));
    user.loadXml(element, GameUser::ServerInfo::partial);
}

}  // namespace

// An author is required first, then an id, and describe runs only after both checks, so a refused
// record leaves the GameUser's details alone.
MessagePointer MessageItemData::createFromJson(const Json& record, const std::string& roomId) {
    const std::string userId = record["userId"].asText();
    if (userId.empty()) {
        tessel::logWarning("FarmID cant be null or empty");
        return nullptr;
    }
    // For the foreman the record holds a key and not a text. His message is returned even when its
    // id is empty, unlike those of other users.
    if (userId == GameUser::TUTOR_USER_ID) {
        const MessagePointer message = createServiceMessageData(
            record["date"].asLong(), localized(record["messageKey"].asText()), roomId);
        message->messageId = record["messageId"].asText();
        return message;
    }
    const auto message = std::make_shared<MessageItemData>();
    message->messageId = record["messageId"].asText();
    if (message->messageId.empty()) return nullptr;
    message->roomId = roomId;
    message->user = &GameUser::get(userId);
    describe(*message->user, record);
    message->messageText = record["message"].asText();
    message->messageDate = record["date"].asLong();
    // "TEXT" and "10" both give TEXT. A type this client doesn't know, such as "70", gives UNKNOWN
    // instead of refusing the record.
    message->messageType =
        enumFromWire<ChatMessageTypes>(record["messageType"].asText()).value_or(ChatMessageTypes::UNKNOWN);
    message->lang = record["lang"].asText();
    // With these in place translateToMyLocale can answer at once, without asking the service.
    for (const auto& [locale, text] : record["translations"].members())
        message->translations[locale] = text.asText();
    return message;
}

MessagePointer MessageItemData::createVuzuvuMessageData(std::string text, const std::string& roomId) {
    return createServiceMessageData(tessel::Clock::instance().utc(), std::move(text), roomId);
}

// The id stays empty and the type stays TEXT. As the language is set to the player's locale, such
// a message is never offered for translation.
MessagePointer MessageItemData::createServiceMessageData(int64_t time, std::string text,
                                                         const std::string& roomId) {
    const auto message = std::make_shared<MessageItemData>();
    message->roomId = roomId;
    message->user = &SocialUsersManager::instance().getTutorUser();
    message->messageText = std::move(text);
    message->messageDate = time;
    message->lang = GameContext::text->getUserLocale();
    return message;
}

std::string MessageItemData::userUnionName() const {
    return user->unionName.empty() ? localized("userNotHaveAllianceText") : user->unionName;
}

bool MessageItemData::isMessageFromMe() const {
    return user->isPlayer();
}

// Counts five characters and not bytes, so a letter of several bytes isn't cut in two. "Good
// morning" gives "Good " after five, which is trimmed and becomes "Good..."; "Hi" is used up
// before that and stays "Hi".
std::string MessageItemData::getMessageGuiPopupText() const {
    constexpr size_t LENGTH = 5;
    switch (messageType) {
        case ChatMessageTypes::TEXT: {
            size_t end = 0;
            for (size_t letter = 0; letter < LENGTH && end < messageText.size(); letter++)
                tessel::nextCharacter(messageText, end);
            const std::string start(tessel::trimmed(std::string_view(messageText).substr(0, end)));
            return end < messageText.size() ? start + "..." : start;
        }
        case ChatMessageTypes::SMILE:
            return "SMILE :)";
        case ChatMessageTypes::ID:
            return "ID !";
        case ChatMessageTypes::UNION:
            return "UNION !";
        // HELP and UNKNOWN have nothing to show.
        default:
            return "";
    }
}

// Compares calendar days in local time, not the hours between: 23:59 and 00:01 two minutes later
// are different days. Year and month count too, so the 5th of March and the 5th of April don't
// pass for one day. Without a former message the day is shown.
void MessageItemData::processOnShowNextDay(const MessageItemData* former) {
    const auto dayOf = [](int64_t time) {
        const tessel::DateTime date = tessel::toLocalDate(time);
        return std::array{date.year, date.month, date.day};
    };
    needShowDay = !former || dayOf(former->messageDate) != dayOf(messageDate);
}

}  // namespace wrenholt
