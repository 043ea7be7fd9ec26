// A message between a socket.io client and its server, as one text frame of a WebSocket holds it. Reading
// never fails: what can't be understood, or isn't for the default namespace, is a packet of the kind `other`.
#pragma once

#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace tessel {

struct SocketPacket {
    enum class Kind {
        other,
        greeting,  // the server's first one, whose data tells how often it pings
        closing,   // the last one of either side
        ping,
        pong,
        connected,     // the client asks with it to join, the server answers with the connection's "sid"
        disconnected,  // the other side goes on without us
        refused,
        event,
    };

    Kind kind = Kind::other;
    std::string name = {};  // of an event
    Json data = {};         // an event has one argument

    static SocketPacket read(std::string_view text);
    std::string write() const;
};

}  // namespace tessel
