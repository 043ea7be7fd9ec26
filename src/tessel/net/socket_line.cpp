#include "tessel/net/socket_line.h"

// The library asks this compiler for its old, experimental coroutines; it has the standard ones.
#define BOOST_ASIO_HAS_CO_AWAIT 1
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "tessel/base/jobs.h"

namespace tessel {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using Span = std::chrono::milliseconds;

constexpr std::chrono::seconds longestConnect(15);
constexpr std::chrono::seconds longestLeave(1);
constexpr size_t longestMessage = size_t(64) << 20;

using PlainStream = websocket::stream<beast::tcp_stream>;
using SafeStream = websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

// "wss://host:port/target"
struct Place {
    explicit Place(std::string_view address) : isSafe(address.starts_with("wss:")) {
        address.remove_prefix(std::min(address.find("//") + 2, address.size()));
        const size_t end = std::min(address.find('/'), address.size());
        host = address.substr(0, end);
        target = end < address.size() ? address.substr(end) : "/";
        const size_t colon = host.rfind(':');
        const bool hasPort = colon != host.npos && host.find(']', colon) == host.npos;
        port = hasPort ? host.substr(colon + 1) : isSafe ? "443" : "80";
        name = hasPort ? host.substr(0, colon) : host;
        if (name.starts_with('[') && name.ends_with(']')) name = name.substr(1, name.size() - 2);
    }

    bool isSafe;
    std::string host;  // "name:port", as the address has it
    std::string name, port, target;
};

// All but the ways in from the main thread runs on the line's own thread.
template <class Stream>
class Talk : public SocketLine {
    using Kind = SocketPacket::Kind;

public:
    Talk(Place place, const WebCall& call, const SocketTimes& times, Hear hear)
        : SocketLine(times, std::move(hear)), place_(std::move(place)), headers_(call.headers) {}

private:
    static constexpr bool isSafe = std::is_same_v<Stream, SafeStream>;

    void run(Span delay) override {
        asio::co_spawn(context_, live(delay), asio::detached);
        context_.run();
    }
    void sendText(std::string text) override {
        asio::post(context_, [this, text = std::move(text)]() mutable { write(std::move(text)); });
    }
    void takeLeave() override { asio::co_spawn(context_, leave(), asio::detached); }

    auto& socket() { return beast::get_lowest_layer(stream_); }

    asio::awaitable<void> live(Span delay) {
        try {
            timer_.expires_after(delay);
            co_await timer_.async_wait(use_awaitable);
            co_await connect();
            isTalking_ = true;
            for (bool goesOn = true; goesOn;) {
                beast::flat_buffer message;
                co_await stream_.async_read(message, use_awaitable);
                const auto text = message.data();
                goesOn = read({static_cast<const char*>(text.data()), text.size()});
            }
        } catch (const std::exception& error) {
            if (!isLeaving_) logInfo("No connection to {}: {}", place_.host, error.what());
        }
        isTalking_ = false;
        socket().close();
        timer_.cancel();
        tell({Kind::closing});
    }

    asio::awaitable<void> connect() {
        const auto found = co_await resolver_.async_resolve(place_.name, place_.port, use_awaitable);
        socket().expires_after(longestConnect);
        co_await socket().async_connect(found, use_awaitable);
        socket().socket().set_option(asio::ip::tcp::no_delay(true));
        if constexpr (isSafe) {
            secrets_.set_default_verify_paths();
            auto& safe = stream_.next_layer();
            safe.set_verify_mode(asio::ssl::verify_peer);
            safe.set_verify_callback(asio::ssl::host_name_verification(place_.name));
            SSL_set_tlsext_host_name(safe.native_handle(), place_.name.c_str());
            co_await safe.async_handshake(asio::ssl::stream_base::client, use_awaitable);
        }
        socket().expires_never();

        allowSilence(times_.pingInterval + times_.pingTimeout);
        stream_.read_message_max(longestMessage);
        stream_.set_option(websocket::stream_base::decorator([this](websocket::request_type& request) {
            for (const auto& [name, value] : headers_)
                request.set(name, value);
        }));
        co_await stream_.async_handshake(place_.host, place_.target, use_awaitable);
    }

    void allowSilence(Span longest) {
        stream_.set_option(websocket::stream_base::timeout{longestConnect, longest, false});
    }

    // False once the server has ended the talk.
    bool read(std::string_view text) {
        SocketPacket packet = SocketPacket::read(text);
        switch (packet.kind) {
            case Kind::greeting:
                greet(packet.data);
                return true;
            case Kind::ping:
                write(SocketPacket{Kind::pong}.write());
                return true;
            case Kind::connected:
                // An older server names no "sid", and waits for the client's pings.
                if (!packet.data.has("sid")) asio::co_spawn(context_, ping(), asio::detached);
                tell(std::move(packet));
                return true;
            case Kind::event:
                tell(std::move(packet));
                return true;
            case Kind::closing:
            case Kind::disconnected:
            case Kind::refused:
                return false;
            default:
                return true;
        }
    }

    void greet(const Json& told) {
        const int64_t silence = told["pingInterval"].asLong() + told["pingTimeout"].asLong();
        if (silence > 0 && silence < 1'000'000) allowSilence(Span(silence));
        write(SocketPacket{Kind::connected}.write());
    }

    asio::awaitable<void> ping() {
        while (isTalking_) {
            write(SocketPacket{Kind::ping}.write());
            co_await wait(times_.pingInterval);
        }
    }

    asio::awaitable<void> leave() {
        isLeaving_ = true;
        resolver_.cancel();
        if (isTalking_) {
            write(SocketPacket{Kind::disconnected}.write());
            write(SocketPacket{Kind::closing}.write());
            co_await wait(longestLeave);
        }
        socket().close();
    }

    // Until the end of the talk at most.
    asio::awaitable<void> wait(Span time) {
        boost::system::error_code ignored;
        timer_.expires_after(time);
        co_await timer_.async_wait(asio::redirect_error(use_awaitable, ignored));
    }

    // One after the other, as the stream takes only one at a time.
    void write(std::string text) {
        unsent_.push_back(std::move(text));
        if (unsent_.size() == 1) asio::co_spawn(context_, writeAll(), asio::detached);
    }

    asio::awaitable<void> writeAll() {
        boost::system::error_code error;
        auto token = asio::redirect_error(use_awaitable, error);
        for (; !unsent_.empty() && !error; unsent_.pop_front())
            co_await stream_.async_write(asio::buffer(unsent_.front()), token);
        if (isLeaving_ && !error) co_await stream_.async_close(websocket::close_code::normal, token);
    }

    Stream makeStream() {
        if constexpr (isSafe)
            return Stream(context_, secrets_);
        else
            return Stream(context_);
    }

    const Place place_;
    const WebFields headers_;
    asio::io_context context_{1};
    asio::ssl::context secrets_{asio::ssl::context::tls_client};
    asio::ip::tcp::resolver resolver_{context_};
    asio::steady_timer timer_{context_};
    Stream stream_ = makeStream();
    std::deque<std::string> unsent_;
    bool isTalking_ = false;
    bool isLeaving_ = false;
};

}  // namespace

std::shared_ptr<SocketLine> SocketLine::call(const WebCall& call, Span delay, const SocketTimes& times,
                                             Hear hear) {
    const Place place(call.address);
    std::shared_ptr<SocketLine> line;
    if (place.isSafe)
        line = std::make_shared<Talk<SafeStream>>(place, call, times, std::move(hear));
    else
        line = std::make_shared<Talk<PlainStream>>(place, call, times, std::move(hear));

    // A look-up can't be cut short, so nobody waits for the thread.
    std::promise<void> ended;
    line->ended_ = ended.get_future();
    std::thread([line, delay, ended = std::move(ended)]() mutable {
        ended.set_value_at_thread_exit();
        line->run(delay);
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
        if (const Hear hear = self->hear_) hear(packet);
    });
}

}  // namespace tessel
