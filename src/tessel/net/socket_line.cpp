/*
 * Runs one conversation as a coroutine on a thread of its own, in live(): wait, connect, then read
 * packets until the server ends it, an error is thrown or the main thread hangs up. The main
 * thread only posts work to `context_`, so the fields of Talk need no lock. In the other direction
 * tell() posts packets to the main thread's jobs, and `hear_`, which both threads touch, has
 * `lock_`.
 */
#include "tessel/net/socket_line.h"

#include "tessel/base/jobs.h"
#include "tessel/base/log.h"
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

constexpr size_t longestHistory = size_t(64) << 20;

// All but the ways in from the main thread runs on the line's own thread.
class Talk : public SocketLine {
    using Kind = SocketPacket::Kind;

public:
    Talk(const WebCall& call, const SocketTimes& times, Hear hear)
        : SocketLine(std::move(hear)), call_(call), times_(times) {}

    // Before the thread is there, so that no leave is taken before it.
    void begin(Span delay) { asio::co_spawn(context_, live(delay), asio::detached); }
    void run() { context_.run(); }

private:
    void send(SocketPacket packet) override {
        // A bare `this` is enough: the task runs only inside run(), while the thread holds the
        // line.
        asio::post(context_, [this, packet = std::move(packet)] { write(packet); });
    }
    void takeLeave() override {
        asio::post(context_, [this] { leave(); });
    }

    Task<> live(Span delay) {
        try {
            timer_.expires_after(delay);
            co_await timer_.async_wait(awaited);
            // By default 25 s + 60 s, so 85 s, until the greeting names other times.
            socket_->allowSilence(times_.pingInterval + times_.pingTimeout);
            co_await socket_->connect(call_.address, call_.headers);
            isTalking_ = true;
            while (read(SocketPacket::read(co_await socket_->read(longestHistory)))) {
            }
        } catch (const std::exception& error) {
            // Only a retry has a delay, so a failure of the first try is logged and those of the
            // retries are not. A loss in mid-talk is logged either way, unless we are leaving.
            const bool isKnown = delay > Span(0) && !isTalking_;  // that nobody is there
            if (!isLeaving_ && !isKnown) logInfo("No connection to {}: {}", call_.address, error.what());
        }
        // Before the cancel, or ping(), woken by it, would go round once more.
        isTalking_ = false;
        timer_.cancel();
        socket_->cut();
        tell({Kind::closing});
    }

    // False once the server has ended the talk.
    bool read(SocketPacket packet) {
        switch (packet.kind) {
            case Kind::greeting:
                followPings(packet.data);
                write({Kind::connected});
                return true;
            case Kind::ping:
                write({Kind::pong});
                return true;
            case Kind::connected:
                // An older server names no "sid", and waits for the client's pings.
                if (!packet.data.has("sid")) asio::co_spawn(context_, ping(), asio::detached);
                tell(std::move(packet));
                return true;
            case Kind::event:
                tell(std::move(packet));
                return true;
            default:
                // Pongs and unknown packets are passed over; closing, disconnected and refused end
                // the reading.
                return packet.kind == Kind::pong || packet.kind == Kind::other;
        }
    }

    void followPings(const Json& told) {
        const Span silence(told["pingInterval"].asLong() + told["pingTimeout"].asLong());
        // Milliseconds: 25000 and 20000 allow 45 s. A sum of zero or less, or of an hour or more,
        // leaves the earlier limit.
        if (silence > Span(0) && silence < std::chrono::hours(1)) socket_->allowSilence(silence);
    }

    Task<> ping() {
        Failure ended;
        while (isTalking_) {
            write({Kind::ping});
            timer_.expires_after(times_.pingInterval);
            co_await timer_.async_wait(asio::redirect_error(awaited, ended));
        }
    }

    void write(const SocketPacket& packet) {
        if (isTalking_) socket_->write(packet.write());
    }

    void leave() {
        isLeaving_ = true;
        // Ends the delay before a retry, if that is still running.
        timer_.cancel();
        if (!isTalking_) return socket_->cut();
        write({Kind::disconnected});
        write({Kind::closing});
        socket_->end();
    }

    const WebCall call_;
    const SocketTimes times_;
    asio::io_context context_{1};
    Timer timer_{context_};
    std::shared_ptr<WebSocket> socket_ = std::make_shared<WebSocket>(context_);
    bool isTalking_ = false;
    bool isLeaving_ = false;
};

}  // namespace

std::shared_ptr<SocketLine> SocketLine::call(const WebCall& call, Span delay, const SocketTimes& times,
                                             Hear hear) {
    const auto line = std::make_shared<Talk>(call, times, std::move(hear));
    std::promise<void> ended;
    line->ended_ = ended.get_future();
    // A look-up can't be cut short, so nobody waits for the thread.
    line->begin(delay);
    std::thread([line, ended = std::move(ended)]() mutable {
        ended.set_value_at_thread_exit();
        line->run();
    }).detach();
    return line;
}

void SocketLine::hangUp() {
    {
        std::lock_guard lock(lock_);
        hear_ = nullptr;
    }
    takeLeave();
}

void SocketLine::tell(SocketPacket packet) {
    std::lock_guard lock(lock_);
    if (!hear_) return;
    Jobs::instance().post([self = shared_from_this(), packet = std::move(packet)] {
        // Looked at again, as hangUp() may have come since the packet was queued. The copy lets a
        // handler hang up without destroying the function it runs in.
        if (const Hear hear = self->hear_) hear(packet);
    });
}

}  // namespace tessel
