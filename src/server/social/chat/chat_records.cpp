/*
 * Decides by the players' tables who may enter a room or write there, and stores, trims and reads
 * back what was said. playerWith() comes first: it gives the farm id in the spelling of the
 * tables, which the other methods take as it is. write() and translate() both ask mayWrite(),
 * which builds on mayEnter(). Each new message is followed by forgetOldest(), so a room stays
 * within its limit.
 */
#include "server/social/chat/chat_records.h"

#include "server/limits.h"
#include "server/players.h"
#include "server/social/cards.h"
#include "server/social/unions.h"
#include "social/chat/chat_message_types.h"
#include "social/chat/chat_report_base.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t LONGEST_LANGUAGE = 10;
// For settings that are missing, zero or negative.
constexpr int USUAL_COUNT = 100, USUAL_CONTEXT = 10;

// The key of a union. No other room has such a line.
bool isUnionRoom(std::string_view room) {
    // So no language or room type in the settings may contain an underscore: mayEnter() would take
    // its room for that of a union.
    return room.find('_') != room.npos;
}

}  // namespace

std::string ChatRecords::playerWith(std::string_view farmID, std::string_view chatKey) const {
    // Only the row with the highest id counts, so a new login ends the chat key of the one before.
    // That key is the digest of "chat" and the stored auth_key together.
    const auto newest = players_.run(
        "SELECT farm_id, auth_key FROM sessions WHERE farm_id = ? ORDER BY id DESC LIMIT 1", {farmID});
    const bool isHe = !newest.empty() && sha256("chat" + newest[0]["auth_key"].asText()) == chatKey;
    return isHe ? newest[0]["farm_id"].asText() : "";
}

bool ChatRecords::mayEnter(std::string_view farmID, std::string_view room) const {
    // The key is looked up each time, so whoever has left a union is refused at once. A room that
    // gets here has an underscore, so an empty key can't match it.
    if (isUnionRoom(room)) return room == Unions::keyOf(players_, farmID);
    if (room == "generalChat") return true;
    Json languages = Json::array(settings_["languages"]);
    languages.add("International");
    for (const Json& language : languages)
        for (const Json& type : settings_["room_types"])
            if (room == language.asText() + type.asText()) return true;
    return false;
}

bool ChatRecords::isSilenced(std::string_view farmID) const {
    // A silence without an end lasts for good. The others end in seconds, while server_time counts
    // milliseconds, hence the division. That clock has to be moved on before this is asked, or a
    // silence lasts longer than it should.
    return !players_
                .run(R"(SELECT 1 FROM chat_silences WHERE farm_id = ?
                        AND (ends_at IS NULL OR ends_at > (SELECT now / 1000 FROM server_time)))",
                     {farmID})
                .empty();
}

// Else whoever is silenced would go on with a new farm. Platforms may have levels of their own, but which one
// he plays on he could only claim: so the lowest of them counts.
bool ChatRecords::isOldEnough(std::string_view farmID) const {
    constexpr std::string_view key = "required_level";
    // If "required_level" is 10 and another key that begins with it says 7, level 7 is enough. A
    // player without a card is never old enough.
    int level = settings_[key].asInt();
    for (const auto& [name, other] : settings_.members())
        if (name.starts_with(key)) level = std::min(level, other.asInt());
    return !players_.run("SELECT 1 FROM cards WHERE farm_id = ? AND level >= ?", {farmID, level}).empty();
}

bool ChatRecords::mayWrite(std::string_view farmID, std::string_view room) const {
    // In the room of his own union neither level nor silence matters.
    return mayEnter(farmID, room) && (isUnionRoom(room) || (isOldEnough(farmID) && !isSilenced(farmID)));
}

// What others shall believe of him isn't taken from his client.
std::string ChatRecords::textToSay(std::string_view farmID, ChatMessageTypes type, const Json& told) const {
    // Cut first and trimmed afterwards, so spaces at the start use up some of the allowed letters.
    if (type == ChatMessageTypes::TEXT)
        return std::string(trimmed(textToKeep(told.asText(), limits::lettersOfMessage)));
    if (type == ChatMessageTypes::SMILE) return std::to_string(told.asInt());
    if (type == ChatMessageTypes::ID) return std::string(farmID);
    // Empty text makes write() refuse the message. That meets unknown types, and below it a union
    // message from somebody who has no union.
    if (type != ChatMessageTypes::UNION) return "";
    const Json own = Unions(players_, farmID, 0).own();
    return own.exists() ? fmt::format("{},{},{}", own["union_creator_id"].asText(), own["union_id"].asText(),
                                      own["union_name"].asText())
                        : "";
}

std::optional<int64_t> ChatRecords::write(std::string_view farmID, const Json& told, int64_t date) {
    using enum ChatMessageTypes;
    const ChatMessageTypes type =
        enumFromWire<ChatMessageTypes>(told["messageType"].asText()).value_or(UNKNOWN);
    const std::string room = told["room"].asText(), text = textToSay(farmID, type, told["message"]);
    if (text.empty() || !mayWrite(farmID, room)) return {};
    const auto rows = players_.run(
        "INSERT INTO chat_messages (room, farm_id, sent_at, type, text, lang) VALUES (?, ?, ?, ?, ?, ?) "
        "RETURNING id",
        {room, farmID, date, enumText(type), text, textToKeep(told["lang"].asText(), LONGEST_LANGUAGE)});
    // The new message survives this: it is its author's latest and has the highest id, so it comes
    // first in the order, and at least one is kept.
    forgetOldest(room);
    return rows.at(0)["id"].asLong();
}

// Whoever has said most makes room for himself, until everybody has so many of his last words: nobody talks
// the others away.
void ChatRecords::forgetOldest(std::string_view room) {
    const int told =
        settings_[isUnionRoom(room) ? "union_chat_max_message" : "general_chat_max_message"].asInt();
    // Each author's messages are numbered from his newest, and numbers up to ?2 rank alike. Say ?2
    // is 5 and ?3 is 8, and one player has written ten messages, another three: five of the first
    // and all three of the second share rank 5 and stay, and the first one's older five go. Among
    // equal ranks the older ids go first. LIMIT -1 means no limit; SQLite wants one before OFFSET.
    players_.run(R"(
        DELETE FROM chat_messages WHERE id IN (
            SELECT id FROM (SELECT id, row_number() OVER (PARTITION BY farm_id ORDER BY id DESC) AS number
                            FROM chat_messages WHERE room = ?1)
            ORDER BY max(number, ?2), id DESC LIMIT -1 OFFSET ?3))",
                 {room, limits::lastWordsOfEach, told > 0 ? told : USUAL_COUNT});
}

Json ChatRecords::translate(std::string_view farmID, const Json& told) {
    const Json id = told["messageId"].asLong(), room = told["room"];
    const std::string language = told["lang"].asText();
    const std::string text = textToKeep(told["translation"].asText(), limits::lettersOfTranslation);
    // The language must be listed in the settings; "International", which mayEnter() adds for the
    // rooms, doesn't count by itself.
    if (!settings_["languages"].has(language) || !mayWrite(farmID, room.asText())) return {};
    // The message is found by id, room and author together, so a wrong one of these inserts
    // nothing. A translation that exists already is left as it is, and RETURNING gives no row for
    // it either.
    const auto added = players_.run(
        R"(INSERT OR IGNORE INTO chat_translations
           SELECT id, ?, ? FROM chat_messages WHERE id = ? AND room = ? AND farm_id = ? RETURNING lang)",
        {language, text, id, room, farmID});
    if (added.empty()) return {};
    return Json::object(
        {{"messageId", id.asText()}, {"room", room}, {"lang", language}, {"translation", text}});
}

Json ChatRecords::archive(std::string_view room, std::string_view host, int64_t onlyId) const {
    // The time can be 0, as only photoOf() is used here, which doesn't look at it.
    const Cards cards(players_, host, 0);
    Json archive = Json::array();
    // Name, picture, level and union are those of today, not of when the message was written. A
    // message whose author has no card is left out, while one from a player without a union stays.
    // Without translations json_group_object gives "{}", so there is always something to parse.
    for (const Json& row : players_.run(
             R"(SELECT id, type, sent_at, farm_id, first_name, last_name, photo, level, union_creator_id,
                    union_id, union_name, chat_messages.text, chat_messages.lang,
                    (SELECT json_group_object(t.lang, t.text) FROM chat_translations AS t WHERE message_id = id)
                    AS translations
                FROM chat_messages JOIN cards USING (farm_id) LEFT JOIN union_members USING (farm_id)
                LEFT JOIN unions USING (union_id) WHERE room = ?1 AND (?2 = 0 OR id = ?2) ORDER BY id)",
             {room, onlyId}))
        archive.add(Json::object({{"messageId", row["id"].asText()},
                                  {"messageType", row["type"]},
                                  {"date", row["sent_at"]},
                                  {"userId", row["farm_id"].asText()},
                                  {"userFirstName", toBase64(row["first_name"].asText())},
                                  {"userLastName", toBase64(row["last_name"].asText())},
                                  {"userPhotoUrl", cards.photoOf(row)},
                                  {"userLevel", row["level"]},
                                  {"userUnionCreatorId", row["union_creator_id"].asText()},
                                  {"userUnionId", row["union_id"].asText()},
                                  {"userUnionName", toBase64(row["union_name"].asText())},
                                  {"message", row["text"]},
                                  {"lang", row["lang"]},
                                  {"translations", Json::parse(row["translations"].asText())}}));
    return archive;
}

std::string ChatRecords::lastWordsOf(std::string_view farmID, std::string_view room) const {
    const int count = settings_["report_context_size"].asInt();
    std::string words;
    // The inner query picks the newest messages, the outer one puts them back in the order in
    // which they were said.
    for (const Json& row : players_.run(
             R"(SELECT * FROM (SELECT id, sent_at, text FROM chat_messages WHERE farm_id = ? AND room = ?
                               ORDER BY id DESC LIMIT ?) ORDER BY id)",
             {farmID, room, count > 0 ? count : USUAL_CONTEXT}))
        ChatReportBase::addMessage(words, farmID, row["sent_at"].asLong(), row["text"].asText());
    return words;
}

}  // namespace wrenholt
