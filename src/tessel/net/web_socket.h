// One end of a WebSocket that carries texts, plain or through TLS: what a client and a server have in common.
// Everything runs on the thread of its io_context. This header costs much to compile, so few .cpp files
// include it.
#pragma once

// The library asks this compiler for its old, experimental coroutines; it has the standard ones.
#define BOOST_ASIO_HAS_CO_AWAIT 1
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace tessel {

namespace asio = boost::asio;
namespace beast = boost::beast;
using Failure = boost::system::error_code;
using Span = std::chrono::milliseconds;
using Executor = asio::io_context::executor_type;
template <class Result = void>
using Task = asio::awaitable<Result, Executor>;
constexpr asio::use_awaitable_t<Executor> awaited;  // an error is thrown
using Timer = asio::basic_waitable_timer<std::chrono::steady_clock,
                                         asio::wait_traits<std::chrono::steady_clock>, Executor>;

// TCP, with or without TLS. Whoever waits for it is wrapped up, so that all that lies above is compiled once.
class WebStream {
public:
    using executor_type = Executor;
    using Socket = asio::basic_stream_socket<asio::ip::tcp, Executor>;

    explicit WebStream(asio::io_context& context) : socket(context) {}
    executor_type get_executor() { return socket.get_executor(); }

    template <class Buffers, class Handler>
    auto async_read_some(const Buffers& buffers, Handler&& handler) {
        return start(&WebStream::read, asio::mutable_buffer(beast::buffers_front(buffers)), handler);
    }
    template <class Buffers, class Handler>
    auto async_write_some(const Buffers& buffers, Handler&& handler) {
        return start(&WebStream::write, asio::const_buffer(beast::buffers_front(buffers)), handler);
    }

    Socket socket;
    std::optional<asio::ssl::stream<Socket&>> safe;

    // What the WebSocket calls when it gives up, and at its end.
    friend void beast_close_socket(WebStream& stream) {
        Failure ignored;
        stream.socket.close(ignored);
    }
    template <class Handler>
    friend void async_teardown(beast::role_type, WebStream& stream, Handler&& handler) {
        beast_close_socket(stream);
        asio::post(stream.get_executor(),
                   [handler = std::forward<Handler>(handler)]() mutable { handler(Failure()); });
    }

private:
    using Done = std::function<void(Failure, size_t)>;

    void read(asio::mutable_buffer buffer, Done done);
    void write(asio::const_buffer buffer, Done done);

    template <class Step, class Buffer, class Handler>
    auto start(Step step, Buffer buffer, Handler& handler) {
        const auto begin = [this, step, buffer](auto&& handler) {
            auto kept = std::make_shared<std::decay_t<decltype(handler)>>(std::move(handler));
            (this->*step)(buffer, [kept](Failure failure, size_t size) { std::move (*kept)(failure, size); });
        };
        return asio::async_initiate<Handler, void(Failure, size_t)>(begin, handler);
    }
};

class WebSocket : public std::enable_shared_from_this<WebSocket> {
public:
    explicit WebSocket(asio::io_context& context) : stream_(context), deadline_(context) {}

    // As a client. The certificate of an "https" address is checked.
    Task<> connect(std::string address, std::vector<std::pair<std::string, std::string>> headers);
    // As a server, of a connection whose request was read.
    Task<> accept(int socket, std::string request);

    // The next text. Throws when the other side has left, was silent for too long, or sends a longer one.
    Task<std::string> read(size_t longest);
    void write(std::string text);
    void allowSilence(Span longest);
    // It is cut when more than that waits for the other side to read it.
    void limitQueue(size_t longest) { longestQueue_ = longest; }
    size_t unsentSize() const { return unsentSize_; }

    // Once all is written. The other side has a second to say good-bye, too.
    void end();
    void cut();

private:
    using Stream = beast::websocket::stream<WebStream, false>;

    WebStream& line() { return stream_.next_layer(); }
    void cutAfter(Span time);
    Task<> writeAll();

    Stream stream_;
    Timer deadline_;
    std::deque<std::string> unsent_;
    size_t unsentSize_ = 0;
    size_t longestQueue_ = size_t(64) << 20;
    bool isWriting_ = false;
    bool isEnding_ = false;
    bool isCut_ = false;
};

}  // namespace tessel
