// One call to a socket.io server, from the look-up of its name to the end: the part of a SocketIO that waits,
// on a thread of its own.
#pragma once

#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <mutex>

#include "tessel/net/socket_packet.h"
#include "tessel/net/web_request.h"

namespace tessel {

struct SocketTimes {
    std::chrono::milliseconds reconnect{5'000};
    // Until the server names its own. A silence as long as both together is a loss.
    std::chrono::milliseconds pingInterval{25'000};
    std::chrono::milliseconds pingTimeout{60'000};
};

class SocketLine : public std::enable_shared_from_this<SocketLine> {
public:
    // On the main thread: "connected", the events, and at the end "closing", always and once.
    using Hear = std::function<void(const SocketPacket& packet)>;

    // Begins after the delay.
    static std::shared_ptr<SocketLine> call(const WebCall& call, std::chrono::milliseconds delay,
                                            const SocketTimes& times, Hear hear);
    virtual ~SocketLine() = default;

    virtual void send(SocketPacket packet) = 0;
    // Nothing is heard from now on. What was sent still leaves.
    void hangUp();
    void waitForEnd(std::chrono::milliseconds longest) const { ended_.wait_for(longest); }

protected:
    explicit SocketLine(Hear hear) : hear_(std::move(hear)) {}

    virtual void takeLeave() = 0;
    void tell(SocketPacket packet);

private:
    std::mutex lock_;
    Hear hear_;  // empty once it is hung up
    std::future<void> ended_;
};

}  // namespace tessel
