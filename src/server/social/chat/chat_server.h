// The chat: rooms in which players write to each other, over the same port as everything else. It speaks
// socket.io; every event has one JSON object.
//
// From a client:
//
//     joinServer               userId, userFirstName*, userLastName*, userPhotoUrl*, userLevel,
//                              userUnionCreatorId, userUnionId, userUnionName*, rooms, historyTimestamp,
//                              gamePlatform, chatKey: LoginInfo::chatKey(). Without it nobody is let in
//     joinRoom, leaveRoom      room
//     messageSendToServer      room, message, messageType, lang
//     translationSendToServer  messageId, room, lang, translation: only its author's counts
//
// To a client:
//
//     joinedTheServer
//     meJoinRoom               room, usersOnline, usersInRoom, data*: the messages so far, oldest first
//     youJoinRoom, youLeftRoom room, userId
//     messageSendFromServer    room, data*: a message. Its author gets it too
//     sendTranslationToUsers   room, messageId, lang, translation
//     serviceMessageFromServer data*: serviceMessageType, serviceJson, date
//
// What has a * is base64, of a text or of JSON. A message has messageId, messageType, date, userId,
// userFirstName*, userLastName*, userPhotoUrl*, userLevel, userUnionCreatorId, userUnionId, userUnionName*,
// message, lang and translations.
//
// A room is a language with a room type behind it ("InternationalMain"), or a union: the farm id of its
// creator, "_" and its id.
#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "server/server_options.h"
#include "tessel/net/socket_server.h"

namespace wrenholt {

class Players;
struct Notice;

class ChatServer {
public:
    // Calls the function in a transaction of its own.
    using Transaction = std::function<void(const std::function<void(Players&)>&)>;

    ChatServer(const ServerOptions& options, Transaction transaction);

    void welcome(const tessel::HttpRequest& request, tessel::HttpConnection& connection) {
        sockets_.welcome(request, connection);
    }
    // A service message, if he is here. From any thread.
    void tell(const Notice& notice);

private:
    using Guest = tessel::SocketServer::Guest;
    using Json = tessel::Json;
    using Time = std::chrono::steady_clock;

    struct Visitor {
        std::string host;      // this server, as he calls it
        int64_t clockLead;     // of his clock, in milliseconds
        std::string farmID{};  // once he has proved it
        std::set<std::string> rooms{};
        Time::time_point nextNews{};  // not before then
        bool hasNewsWaiting = false;
    };

    void tell(Guest guest, const Notice& notice);
    void tellInTime(Guest guest, const Notice& notice);

    void come(Guest guest, const tessel::HttpRequest& request);
    void hear(Guest guest, const std::string& event, const Json& told);
    void leave(Guest guest);
    bool keepsPace(Guest guest);

    void joinServer(Guest guest, const Json& told);
    void joinRoom(Guest guest, const std::string& room);
    void leaveRoom(Guest guest, const std::string& room);
    void leaveAllRooms(Guest guest);
    void keepLatest(const std::string& farmID);
    int64_t followClock(Players& players, const Visitor& author) const;
    void passOn(Guest guest, const Json& told);
    void translate(Guest guest, const Json& told);

    std::set<std::string> usersIn(const std::string& room) const;
    void tellRoom(const std::string& room, std::string_view event, const Json& data, Guest butNot = 0);

    const ServerOptions options_;
    const Transaction transaction_;
    std::map<Guest, Visitor> visitors_;
    std::map<std::string, Time::time_point> paidUntil_;  // by farm ids: how far ahead each has talked
    tessel::SocketServer sockets_;                       // calls all of this, so it ends first
};

}  // namespace wrenholt
