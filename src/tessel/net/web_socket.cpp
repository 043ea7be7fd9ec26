/*
 * Carries texts over one WebSocket, as client or as server. After connect() or accept(), read()
 * gives one text at a time, while write() fills a queue that a single writeAll() coroutine
 * empties. end() has that coroutine say good-bye after the last text; cut() closes the socket, so
 * that whoever waits for it gets an error. deadline_ bounds first the connecting and later the
 * leaving. Its handler and writeAll() hold the object through shared_from_this(), so it has to be
 * owned by a shared_ptr.
 */
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

constexpr std::chrono::seconds longestConnect(15);
constexpr std::chrono::seconds longestLeave(1);

// "https://host:port/target"
struct Place {
    explicit Place(std::string_view address) : isSafe(address.starts_with("https:")) {
        address.remove_prefix(std::min(address.find("//") + 2, address.size()));
        const size_t end = std::min(address.find('/'), address.size());
        host = address.substr(0, end);
        if (end < address.size()) target = address.substr(end);
        // A colon inside brackets belongs to an IPv6 address. "[::1]:8443" gives the port 8443 and
        // the name "::1", while "[::1]" has no port and gets 443 or 80.
        const size_t colon = host.rfind(':');
        const bool hasPort = colon != host.npos && host.find(']', colon) == host.npos;
        port = hasPort ? host.substr(colon + 1) : isSafe ? "443" : "80";
        name = hasPort ? host.substr(0, colon) : host;
        if (name.starts_with('[') && name.ends_with(']')) name = name.substr(1, name.size() - 2);
    }

    bool isSafe;
    std::string host;  // with the port, as it was given
    std::string name, port;
    std::string target = "/";
};

}  // namespace

// The choice is made at each call, so TLS has to stand before the WebSocket's handshake begins.
void WebStream::read(asio::mutable_buffer buffer, Done done) {
    if (safe)
        safe->async_read_some(buffer, std::move(done));
    else
        socket.async_read_some(buffer, std::move(done));
}

void WebStream::write(asio::const_buffer buffer, Done done) {
    if (safe)
        safe->async_write_some(buffer, std::move(done));
    else
        socket.async_write_some(buffer, std::move(done));
}

Task<> WebSocket::connect(std::string address, std::vector<std::pair<std::string, std::string>> headers) {
    const Place place(address);
    cutAfter(longestConnect);
    asio::ip::basic_resolver<asio::ip::tcp, Executor> resolver(stream_.get_executor());
    const auto found = co_await resolver.async_resolve(place.name, place.port, awaited);
    // cut() closes the socket but doesn't stop the look-up, and async_connect would open the
    // socket again.
    if (isCut_) throw std::runtime_error("it took too long");
    co_await asio::async_connect(line().socket, found, awaited);
    line().socket.set_option(asio::ip::tcp::no_delay(true));

    asio::ssl::context secrets(asio::ssl::context::tls_client);
    if (place.isSafe) {
        secrets.set_default_verify_paths();
        secrets.set_verify_mode(asio::ssl::verify_peer);
        auto& safe = line().safe.emplace(line().socket, secrets);
        // verify_peer checks who signed the certificate; this checks that it was made out to the
        // name asked for.
        safe.set_verify_callback(asio::ssl::host_name_verification(place.name));
        SSL_set_tlsext_host_name(safe.native_handle(), place.name.c_str());
        co_await safe.async_handshake(asio::ssl::stream_base::client, awaited);
    }
    stream_.set_option(
        beast::websocket::stream_base::decorator([&headers](beast::websocket::request_type& request) {
            for (const auto& [name, value] : headers)
                request.set(name, value);
        }));
    co_await stream_.async_handshake(place.host, place.target, awaited);
    deadline_.cancel();
}

Task<> WebSocket::accept(int socket, std::string request) {
    line().socket.assign(asio::ip::tcp::v4(), socket);
    // An earlier cut() had no socket to close yet, so it is done again now that there is one.
    if (isCut_) cut();
    cutAfter(longestConnect);
    co_await stream_.async_accept(asio::buffer(request), awaited);
    deadline_.cancel();
}

Task<std::string> WebSocket::read(size_t longest) {
    std::string text;
    auto buffer = asio::dynamic_buffer(text);
    stream_.read_message_max(longest);
    co_await stream_.async_read(buffer, awaited);
    co_return text;
}

void WebSocket::allowSilence(Span longest) {
    // One second is for the handshake and for closing, longest is for silence, and false keeps the
    // library from sending pings of its own.
    stream_.set_option(beast::websocket::stream_base::timeout{longestLeave, longest, false});
}

void WebSocket::write(std::string text) {
    unsentSize_ += text.size();
    if (unsentSize_ > longestQueue_) return cut();
    unsent_.push_back(std::move(text));
    if (!std::exchange(isWriting_, true)) asio::co_spawn(stream_.get_executor(), writeAll(), asio::detached);
}

// One after the other, as the stream takes only one at a time.
Task<> WebSocket::writeAll() {
    const auto self = shared_from_this();
    Failure failure;
    auto token = asio::redirect_error(awaited, failure);
    // A text stays in the queue while it is written, as the buffer points into it. Others may be
    // added meanwhile, since a deque doesn't move its elements when it grows at the end.
    for (; !unsent_.empty() && !failure; unsent_.pop_front()) {
        co_await stream_.async_write(asio::buffer(unsent_.front()), token);
        unsentSize_ -= unsent_.front().size();
    }
    isWriting_ = false;
    if (isEnding_ && !failure) co_await stream_.async_close(beast::websocket::close_code::normal, token);
}

// With nothing left to write, writeAll() goes straight to the close. The second starts now, so it
// covers the texts still waiting, too.
void WebSocket::end() {
    isEnding_ = true;
    cutAfter(longestLeave);
    if (!std::exchange(isWriting_, true)) asio::co_spawn(stream_.get_executor(), writeAll(), asio::detached);
}

void WebSocket::cut() {
    using Base = beast::websocket::stream_base;
    isCut_ = true;
    deadline_.cancel();
    // Its own clock would run on, and hold up whoever waits for the end.
    stream_.set_option(Base::timeout{Base::none(), Base::none(), false});
    beast_close_socket(line());
}

void WebSocket::cutAfter(Span time) {
    // Setting the time anew cancels a wait still pending, whose handler then does nothing.
    deadline_.expires_after(time);
    deadline_.async_wait([self = shared_from_this()](Failure cancelled) {
        if (!cancelled) self->cut();
    });
}

}  // namespace tessel
