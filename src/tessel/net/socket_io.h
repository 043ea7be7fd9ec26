// A lasting connection to a socket.io server, over a WebSocket. Both sides send named events with one JSON
// value:
//
//     SocketIO socket;
//     socket.init("ws://127.0.0.1:4711/socket.io/?EIO=4&transport=websocket");
//     socket.on("open").add(this, [this] { socket_.emit("joinServer", Json::object({{"userId", id}})); });
//     socket.on("messageSendFromServer").add(this, &Chat::show);     // void show(const Json& data)
//     socket.connect();
//
// "open" is raised when the server listens. "close" is raised whenever that ends, and for each try that
// fails. From connect() to close() the socket tries again by itself, every five seconds.
//
// All events are raised on the main thread, between two frames and in the order in which they came, never
// inside a call. Nothing here waits for the network, but for a second at most when a socket is destroyed that
// still takes leave.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "tessel/base/event.h"
#include "tessel/data/json.h"
#include "tessel/net/socket_line.h"

namespace tessel {

class SocketIO : public Trackable {
public:
    explicit SocketIO(SocketTimes times = {}) : times_(times) {}
    ~SocketIO();

    // The whole address, "ws" or "wss"; the certificate of a "wss" server is checked. It counts from the next
    // try on.
    void init(std::string address) { address_ = std::move(address); }
    void connect();
    void close();
    // The program sleeps, and the socket with it. Waking opens only what the sleep has closed.
    void pause(bool paused);

    Event<const Json&>& on(std::string_view event) { return events_[std::string(event)]; }
    // False, and nothing is sent, while there is no connection.
    bool emit(std::string_view event, const Json& data);
    bool isOpen() const { return isOpen_; }

private:
    void call(std::chrono::milliseconds delay);
    void hear(const SocketPacket& packet);

    SocketTimes times_;
    std::string address_;
    std::map<std::string, Event<const Json&>> events_;
    std::shared_ptr<SocketLine> line_;  // from connect() to close()
    std::shared_ptr<SocketLine> left_;  // by the last close()
    bool isOpen_ = false;
    bool isPaused_ = false;
};

}  // namespace tessel
