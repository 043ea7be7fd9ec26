// The server's end of SocketIO, for any number of clients at once. It takes over connections that have come
// to an HttpListener and ask for a WebSocket:
//
//     SocketServer chat({.said = [&](SocketServer::Guest guest, const std::string& event, const Json& data) {
//         chat.emit(guest, "echo", data);
//     }});
//     HttpListener listener([&](const HttpRequest& request, const HttpListener::Connection& connection) {
//         chat.welcome(request, *connection);
//     });
//
// Its functions are called on a thread of its own, one after the other. There they may emit and dismiss;
// others do that through run().
//
// There is only so much room. When one more comes, whoever has the most connections loses one, and may come
// back. When too much waits for guests who don't read, the one for whom most of it waits has to leave.
#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <thread>

#include "tessel/data/json.h"

namespace tessel {

class HttpConnection;
struct HttpRequest;

struct SocketLimits {
    size_t mostGuests = 256;
    size_t mostUnread = size_t(64) << 20;  // bytes, for all of them together
};

class SocketServer {
public:
    using Guest = uint64_t;  // no two ever get the same number

    struct Host {
        std::function<void(Guest guest, const HttpRequest& request)> came = {};
        std::function<void(Guest guest, const std::string& event, const Json& data)> said = {};
        std::function<void(Guest guest)> left = {};  // always, and once, for each that came
    };

    // Guests are pinged at each interval, and are gone when they don't answer in time.
    explicit SocketServer(Host host, SocketLimits limits = {},
                          std::chrono::milliseconds pingInterval = std::chrono::seconds(25),
                          std::chrono::milliseconds pingTimeout = std::chrono::seconds(20));
    // Ends all connections.
    ~SocketServer();

    // The connection brings no further request. Nobody is let in while too many come at once.
    void welcome(const HttpRequest& request, HttpConnection& connection);
    void run(std::function<void()> call);

    // Nothing happens if the guest has left.
    void emit(Guest guest, std::string_view event, const Json& data);
    void dismiss(Guest guest);
    // Whether hardly anything waits for him.
    bool isReading(Guest guest) const;
    // He has proved who he is. All his connections have the same name.
    void setName(Guest guest, const std::string& name);
    // For so long he isn't listened to. What he says meanwhile waits.
    void rest(Guest guest, std::chrono::milliseconds time);
    // The call comes after so long, unless he has left by then. He has one at a time: another takes its
    // place.
    void remind(Guest guest, std::chrono::milliseconds time, std::function<void()> call);

private:
    class Talk;
    struct Talks;

    void makeRoom();
    void limitUnread(const Talk& talk);

    std::atomic<int> atTheDoor_ = 0;  // who have come, and aren't let in yet
    const Host host_;
    const SocketLimits limits_;
    const std::chrono::milliseconds pingInterval_, pingTimeout_;
    std::unique_ptr<Talks> talks_;
    std::thread thread_;
};

}  // namespace tessel
