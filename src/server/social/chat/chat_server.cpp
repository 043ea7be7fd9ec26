#include "server/social/chat/chat_server.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "server/client_time.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/server_time.h"
#include "server/social/chat/chat_records.h"
#include "tessel/base/clock.h"
#include "tessel/data/coding.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

// In a transaction only: else nobody keeps the definitions from changing.
static Json settings() {
    return GameContext::dynamicConfig->ChatSettings();
}

ChatServer::ChatServer(const ServerOptions& options, Transaction transaction)
    : options_(options),
      transaction_(std::move(transaction)),
      sockets_({.came = std::bind_front(&ChatServer::come, this),
                .said = std::bind_front(&ChatServer::hear, this),
                .left = std::bind_front(&ChatServer::leave, this)},
               {.mostGuests = limits::mostChatGuests, .mostUnread = limits::mostUnreadChat}) {}

void ChatServer::tell(const Notice& notice) {
    sockets_.run([this, notice] {
        for (const auto& [guest, visitor] : visitors_)
            if (visitor.farmID == notice.farmID) tellInTime(guest, notice);
    });
}

void ChatServer::tell(Guest guest, const Notice& notice) {
    const Json message = Json::object(
        {{"serviceMessageType", notice.type}, {"serviceJson", notice.details}, {"date", systemUtc()}});
    sockets_.emit(guest, "serviceMessageFromServer", Json::object({{"data", toBase64(message.write())}}));
}

// One without details only makes him ask how things stand. However often others change them, he does that now
// and then, and once more after the last time.
void ChatServer::tellInTime(Guest guest, const Notice& notice) {
    if (!notice.details.empty()) return tell(guest, notice);
    Visitor& visitor = visitors_.at(guest);
    const auto now = Time::now();
    if (now >= visitor.nextNews) {
        visitor.nextNews = now + limits::noticePace;
        return tell(guest, notice);
    }
    if (std::exchange(visitor.hasNewsWaiting, true)) return;
    const auto wait = std::chrono::ceil<std::chrono::milliseconds>(visitor.nextNews - now);
    sockets_.remind(guest, wait, [this, guest, notice] {
        visitors_.at(guest).hasNewsWaiting = false;
        tellInTime(guest, notice);
    });
}

void ChatServer::come(Guest guest, const HttpRequest& request) {
    const int64_t clockLead = timeOf(request) - systemUtc();
    // From tomorrow he could write though he is silenced today.
    visitors_[guest] = {request.header("Host"), options_.ownClock ? 0 : clockLead};
}

void ChatServer::hear(Guest guest, const std::string& event, const Json& told) {
    const Visitor& visitor = visitors_.at(guest);
    if (event == "joinServer") return joinServer(guest, told);
    if (visitor.farmID.empty() || !keepsPace(guest)) return;
    const std::string room = told["room"].asText();
    if (event == "joinRoom")
        return sockets_.isReading(guest) ? joinRoom(guest, room) : sockets_.dismiss(guest);
    if (!visitor.rooms.contains(room)) return;
    if (event == "leaveRoom") leaveRoom(guest, room);
    if (event == "messageSendToServer") passOn(guest, told);
    if (event == "translationSendToServer") translate(guest, told);
}

void ChatServer::leave(Guest guest) {
    leaveAllRooms(guest);
    visitors_.erase(guest);
    std::erase_if(paidUntil_, [](const auto& pace) { return pace.second < Time::now(); });
}

// Whoever says more than his pace has to wait, and loses nothing. Only with many connections can anybody be
// so far ahead that it doesn't count.
bool ChatServer::keepsPace(Guest guest) {
    const auto now = Time::now();
    Time::time_point& paidUntil = paidUntil_[visitors_.at(guest).farmID];
    const auto wait = std::max(paidUntil, now) + limits::chatPace - now - limits::chatAtOnce;
    if (wait > limits::longestChatWait) return false;
    paidUntil = std::max(paidUntil, now) + limits::chatPace;
    if (wait > Time::duration(0)) sockets_.rest(guest, std::chrono::ceil<std::chrono::milliseconds>(wait));
    return true;
}

// ---- Who is where ----

void ChatServer::joinServer(Guest guest, const Json& told) {
    leaveAllRooms(guest);  // where another player may have been, who has played with this client
    std::string& farmID = visitors_[guest].farmID;
    transaction_([&](Players& players) {
        farmID =
            ChatRecords(players, settings()).playerWith(told["userId"].asText(), told["chatKey"].asText());
    });
    if (farmID.empty() || !sockets_.isReading(guest) || !keepsPace(guest)) return sockets_.dismiss(guest);
    sockets_.setName(guest, farmID);
    keepLatest(farmID);
    sockets_.emit(guest, "joinedTheServer", Json::object());
    const Json rooms = Json::parse(told["rooms"].asText());
    for (const int room : {0, 1})  // that of his language, and that of his union
        if (rooms[room].exists()) joinRoom(guest, rooms[room].asText());
}

// His connections, so that nobody alone fills the house. Those that he has lost he may not have missed yet.
void ChatServer::keepLatest(const std::string& farmID) {
    std::vector<Guest> his;
    for (const auto& [guest, visitor] : visitors_)
        if (visitor.farmID == farmID) his.push_back(guest);
    for (size_t i = 0; i + limits::mostChatsOfAPlayer < his.size(); i++)
        sockets_.dismiss(his[i]);
}

// Whoever enters is told all that was said there. So nobody enters before he has read what he was told, but
// his own two rooms come together, however much is said in the first.
void ChatServer::joinRoom(Guest guest, const std::string& room) {
    Visitor& visitor = visitors_[guest];
    Json archive;
    transaction_([&](Players& players) {
        const ChatRecords records(players, settings());
        if (records.mayEnter(visitor.farmID, room)) archive = records.archive(room, visitor.host);
    });
    if (!archive.exists()) return;
    if (!usersIn(room).contains(visitor.farmID))
        tellRoom(room, "youJoinRoom", Json::object({{"room", room}, {"userId", visitor.farmID}}));
    visitor.rooms.insert(room);
    const std::set<std::string> users = usersIn(room);
    sockets_.emit(guest, "meJoinRoom",
                  Json::object({{"room", room},
                                {"usersOnline", users.size()},
                                {"usersInRoom", Json::array(users)},
                                {"data", toBase64(archive.write())}}));
}

void ChatServer::leaveRoom(Guest guest, const std::string& room) {
    Visitor& visitor = visitors_[guest];
    visitor.rooms.erase(room);
    // Another client of his may still be there.
    if (!usersIn(room).contains(visitor.farmID))
        tellRoom(room, "youLeftRoom", Json::object({{"room", room}, {"userId", visitor.farmID}}));
}

void ChatServer::leaveAllRooms(Guest guest) {
    for (const std::string& room : std::set(visitors_[guest].rooms))
        leaveRoom(guest, room);
}

std::set<std::string> ChatServer::usersIn(const std::string& room) const {
    std::set<std::string> users;
    for (const auto& [guest, visitor] : visitors_)
        if (visitor.rooms.contains(room)) users.insert(visitor.farmID);
    return users;
}

// ---- What they say ----

void ChatServer::tellRoom(const std::string& room, std::string_view event, const Json& data, Guest butNot) {
    for (const auto& [guest, visitor] : visitors_)
        if (guest != butNot && visitor.rooms.contains(room)) sockets_.emit(guest, event, data);
}

// Silences end by the ServerTime, so before anybody speaks it has to go on. Gives the date of what he says.
int64_t ChatServer::followClock(Players& players, const Visitor& author) const {
    const MachineTime clock =
        options_.ownClock ? MachineTime::now() : MachineTime{systemUtc() + author.clockLead};
    ServerTime::follow(players, clock);
    return clock.utc;
}

void ChatServer::passOn(Guest guest, const Json& told) {
    const Visitor& author = visitors_[guest];
    const std::string room = told["room"].asText();
    Json letter;
    std::vector<Guest> strangers;
    transaction_([&](Players& players) {
        ChatRecords records(players, settings());
        const auto id = records.write(author.farmID, told, followClock(players, author));
        if (id) letter = records.archive(room, author.host, *id)[0];
        for (const auto& [reader, visitor] : visitors_)
            if (visitor.rooms.contains(room) && !records.mayEnter(visitor.farmID, room))
                strangers.push_back(reader);
    });
    for (const Guest stranger : strangers)  // who has left the union since
        leaveRoom(stranger, room);
    if (letter.exists())
        tellRoom(room, "messageSendFromServer",
                 Json::object({{"room", room}, {"data", toBase64(letter.write())}}));
}

void ChatServer::translate(Guest guest, const Json& told) {
    const Visitor& author = visitors_[guest];
    Json translation;
    transaction_([&](Players& players) {
        followClock(players, author);
        translation = ChatRecords(players, settings()).translate(author.farmID, told);
    });
    if (translation.exists()) tellRoom(told["room"].asText(), "sendTranslationToUsers", translation, guest);
}

}  // namespace wrenholt
