/*
 * Dials one line at a time, and a new one whenever that ends, until close() stops it. call()
 * starts a line, which reports to hear(), and hear() raises the events and dials again after a
 * loss. A closed line stays in `left_`, where the destructor gives it up to a second to finish.
 */
#include "tessel/net/socket_io.h"

#include "tessel/base/jobs.h"

namespace tessel {

SocketIO::~SocketIO() {
    if (line_) left_ = line_;
    if (!left_) return;
    left_->hangUp();
    left_->waitForEnd(std::chrono::seconds(1));
}

void SocketIO::connect() {
    if (!line_) call({});
}

void SocketIO::close() {
    isPaused_ = false;
    if (!line_) return;
    line_->hangUp();
    left_ = std::exchange(line_, nullptr);
    // Closing a line that isn't open raises nothing.
    if (std::exchange(isOpen_, false))
        Jobs::instance().post(whileAlive(this, [this] { on("close").raise({}); }));
}

void SocketIO::pause(bool paused) {
    if (paused && line_) {
        close();
        // Only now, as close() clears it.
        isPaused_ = true;
    } else if (!paused && std::exchange(isPaused_, false)) {
        connect();
    }
}

bool SocketIO::emit(std::string_view event, const Json& data) {
    if (isOpen_) line_->send({SocketPacket::Kind::event, std::string(event), data});
    return isOpen_;
}

void SocketIO::call(std::chrono::milliseconds delay) {
    // It begins as a web request, and whoever leads those elsewhere leads it, too.
    WebCall call{.address = address_};
    if (call.address.starts_with("ws")) call.address.replace(0, 2, "http");
    Web::instance().starts.raise(call);
    line_ = SocketLine::call(call, delay, times_, [this](const SocketPacket& packet) { hear(packet); });
}

void SocketIO::hear(const SocketPacket& packet) {
    if (packet.kind == SocketPacket::Kind::event) return on(packet.name).raise(packet.data);
    isOpen_ = packet.kind == SocketPacket::Kind::connected;
    if (isOpen_) return on("open").raise({});

    // A handler of "close" may destroy this socket, close it or dial anew; each of these rules out
    // another try here.
    const Handle<SocketIO> self = this;
    const std::shared_ptr<SocketLine> ended = line_;
    on("close").raise({});
    if (self && line_ == ended) call(times_.reconnect);
}

}  // namespace tessel
