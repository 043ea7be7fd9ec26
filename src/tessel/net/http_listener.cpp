#include "tessel/net/http_listener.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

namespace http = beast::http;

constexpr size_t longestHead = size_t(64) << 10;
constexpr size_t longestBody = size_t(64) << 20;
// Ends a connection that can't be understood any further.
struct Refusal {
    int status;
};

// The socket, as the parser reads from it.
struct Source {
    template <class Buffers>
    size_t read_some(const Buffers& buffers, Failure& failure) const {
        const asio::mutable_buffer first = beast::buffers_front(buffers);
        const ssize_t size = recv(socket, first.data(), first.size(), 0);
        if (size <= 0) failure = asio::error::eof;
        return std::max<ssize_t>(size, 0);
    }
    template <class Buffers>
    size_t read_some(const Buffers& buffers) const;  // part of the parser's terms, but never called

    int socket;
};

int statusFor(const Failure& failure) {
    if (failure == http::error::header_limit) return 431;
    return failure == http::error::body_limit ? 413 : 400;
}

}  // namespace

std::string HttpRequest::header(std::string_view name) const {
    for (const auto& [known, value] : headers)
        if (equalIgnoringCase(known, name)) return value;
    return "";
}

std::string answerHead(int status, uint64_t bodySize, std::string_view headerLines) {
    return fmt::format("HTTP/1.1 {} \r\nContent-Length: {}\r\n{}\r\n", status, bodySize, headerLines);
}

bool HttpConnection::send(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t sent = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return false;
        bytes.remove_prefix(sent);
    }
    return true;
}

int HttpConnection::handOver() {
    isHandedOver_ = true;
    return fcntl(socket_, F_DUPFD_CLOEXEC, 0);
}

// Nothing once the other side has left.
std::optional<HttpRequest> HttpConnection::next() {
    http::request_parser<http::string_body> parser;
    parser.header_limit(longestHead);
    parser.body_limit(longestBody);
    Source source{socket_};
    auto received = asio::dynamic_buffer(received_);
    Failure failure;
    http::read(source, received, parser, failure);
    if (failure == http::error::end_of_stream || failure == http::error::partial_message) return std::nullopt;
    if (failure) throw Refusal{statusFor(failure)};

    auto& message = parser.get();
    const std::string target(message.target());
    if (!target.starts_with('/')) throw Refusal{400};
    const size_t question = std::min(target.find('?'), target.size());
    HttpRequest request{std::string(message.method_string()), target.substr(0, question)};
    if (question < target.size()) request.query = target.substr(question + 1);
    for (const auto& field : message)
        request.headers.emplace_back(field.name_string(), field.value());
    request.body = std::move(message.body());
    return request;
}

// Lets the other side read the last answer to its end: closing at once would throw away what is on the way
// as soon as anything comes that nobody reads.
void HttpConnection::end() {
    if (isHandedOver_) return;
    shutdown(socket_, SHUT_WR);
    char ignored[1 << 16];
    while (recv(socket_, ignored, sizeof ignored, 0) > 0) {
    }
}

HttpListener::HttpListener(Handler handler)
    : handler_(std::move(handler)), socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* address = reinterpret_cast<sockaddr*>(&place);
    socklen_t size = sizeof place;
    if (bind(socket_, address, size) != 0 || listen(socket_, 1024) != 0 ||
        getsockname(socket_, address, &size) != 0) {
        close(socket_);
        throw ApplicationError("There is no free port for a server on this machine");
    }
    port_ = ntohs(place.sin_port);
    accepting_ = std::thread([this] { accept(); });
}

HttpListener::~HttpListener() {
    {
        std::lock_guard lock(lock_);
        ending_ = true;
        for (const Open& open : open_)
            if (!open.ended) shutdown(open.socket, SHUT_RDWR);
        shutdown(socket_, SHUT_RDWR);
    }
    accepting_.join();
    for (Open& open : open_)
        open.thread.join();
    close(socket_);
}

void HttpListener::accept() {
    for (;;) {
        const int socket = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
        std::unique_lock lock(lock_);
        if (ending_) {
            if (socket >= 0) close(socket);
            return;
        }
        forgetEnded();
        if (socket >= 0) {
            open(socket);
            continue;
        }
        // Too many are open: some will close.
        lock.unlock();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

void HttpListener::open(int socket) {
    // An answer goes out in several pieces, which must not wait for each other.
    const int on = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    Open& open = open_.emplace_back(Open{socket});
    try {
        open.thread = std::thread([this, &open] { serve(open); });
    } catch (const std::system_error& error) {
        logError("A connection was refused: {}", error.what());
        close(socket);
        open_.pop_back();
    }
}

void HttpListener::forgetEnded() {
    open_.remove_if([](Open& open) {
        if (open.ended) open.thread.join();
        return open.ended;
    });
}

void HttpListener::serve(Open& open) {
    HttpConnection connection(open.socket);
    answer(connection);
    connection.end();

    std::lock_guard lock(lock_);
    close(open.socket);
    open.ended = true;
}

void HttpListener::answer(HttpConnection& connection) {
    int refusedWith = 500;
    try {
        while (const std::optional<HttpRequest> request = connection.next())
            if (!handler_(*request, connection) || equalIgnoringCase(request->header("Connection"), "close"))
                return;
        return;
    } catch (const Refusal& refusal) {
        refusedWith = refusal.status;
    } catch (...) {
        logException("A request could not be answered");
    }
    connection.send(answerHead(refusedWith, 0, "Connection: close\r\n"));
}

}  // namespace tessel
