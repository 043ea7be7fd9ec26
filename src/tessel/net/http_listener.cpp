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
#include "tessel/data/numbers.h"

namespace tessel {
namespace {

constexpr size_t longestHead = size_t(64) << 10;
constexpr size_t longestBody = size_t(64) << 20;
constexpr std::string_view lineEnd = "\r\n";

// Ends a connection that can't be understood any further.
struct Refusal {
    int status;
};

// "GET /user?id=7 HTTP/1.1", then the header lines.
HttpRequest readHead(const std::string& text) {
    const size_t firstLineEnd = text.find(lineEnd);
    const std::string firstLine = text.substr(0, firstLineEnd);
    const size_t target = firstLine.find(' ') + 1;
    const size_t version = firstLine.rfind(' ') + 1;
    if (target < 2 || version <= target + 1 || firstLine[target] != '/' ||
        firstLine.compare(version, 7, "HTTP/1.") != 0)
        throw Refusal{400};

    HttpRequest request;
    const size_t question = std::min(firstLine.find('?', target), version - 1);
    request.method = firstLine.substr(0, target - 1);
    request.path = firstLine.substr(target, question - target);
    if (question < version - 1) request.query = firstLine.substr(question + 1, version - question - 2);
    request.head = text.substr(firstLineEnd + lineEnd.size());
    return request;
}

size_t bodySizeOf(const HttpRequest& request) {
    if (!request.header("Transfer-Encoding").empty()) throw Refusal{411};
    const std::string text = request.header("Content-Length");
    if (text.empty()) return 0;
    const std::optional<uint64_t> size = readNumber<uint64_t>(text);
    if (!size) throw Refusal{400};
    if (*size > longestBody) throw Refusal{413};
    return *size;
}

}  // namespace

std::string HttpRequest::header(std::string_view name) const {
    for (size_t start = 0; start < head.size();) {
        const size_t end = std::min(head.find(lineEnd, start), head.size());
        const std::string_view line = std::string_view(head).substr(start, end - start);
        if (line.size() > name.size() && line[name.size()] == ':' &&
            equalIgnoringCase(line.substr(0, name.size()), name)) {
            const size_t value = std::min(line.find_first_not_of(' ', name.size() + 1), line.size());
            return std::string(line.substr(value));
        }
        start = end + lineEnd.size();
    }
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

bool HttpConnection::receive() {
    char buffer[1 << 16];
    const ssize_t size = recv(socket_, buffer, sizeof buffer, 0);
    if (size > 0) received_.append(buffer, size);
    return size > 0;
}

// Nothing once the other side has left.
std::optional<HttpRequest> HttpConnection::next() {
    size_t headEnd;
    while ((headEnd = received_.find("\r\n\r\n")) == std::string::npos) {
        if (received_.size() > longestHead) throw Refusal{431};
        if (!receive()) return std::nullopt;
    }
    HttpRequest request = readHead(received_.substr(0, headEnd + lineEnd.size()));
    received_.erase(0, headEnd + 2 * lineEnd.size());

    const size_t bodySize = bodySizeOf(request);
    while (received_.size() < bodySize)
        if (!receive()) return std::nullopt;
    request.body = received_.substr(0, bodySize);
    received_.erase(0, bodySize);
    return request;
}

// Lets the other side read the last answer to its end: closing at once would throw away what is on the way
// as soon as anything comes that nobody reads.
void HttpConnection::end() {
    if (isHandedOver_) return;
    shutdown(socket_, SHUT_WR);
    do
        received_.clear();
    while (receive());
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
