#include "support/http_server.h"

#include <arpa/inet.h>
#include <chrono>
#include <netinet/in.h>
#include <stdexcept>
#include <strings.h>
#include <sys/socket.h>
#include <unistd.h>

namespace tessel {
namespace {

void sendAll(int connection, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        bytes.remove_prefix(sent);
    }
}

// Adds what has come to the text. False once the client has left.
bool receiveMore(int connection, std::string& text) {
    char buffer[65536];
    ssize_t size = recv(connection, buffer, sizeof buffer, 0);
    if (size > 0) text.append(buffer, size);
    return size > 0;
}

bool readRequest(int connection, HttpRequest& request) {
    std::string text;
    size_t headEnd;
    while ((headEnd = text.find("\r\n\r\n")) == std::string::npos)
        if (!receiveMore(connection, text)) return false;

    size_t firstLineEnd = text.find("\r\n");
    std::string firstLine = text.substr(0, firstLineEnd);
    request.head = text.substr(firstLineEnd + 2, headEnd - firstLineEnd);
    request.body = text.substr(headEnd + 4);

    size_t targetStart = firstLine.find(' ') + 1;
    std::string target = firstLine.substr(targetStart, firstLine.rfind(' ') - targetStart);
    size_t question = std::min(target.find('?'), target.size());
    request.method = firstLine.substr(0, targetStart - 1);
    request.path = target.substr(0, question);
    request.query = target.substr(std::min(question + 1, target.size()));

    size_t bodySize = std::strtoull(request.header("Content-Length").c_str(), nullptr, 10);
    while (request.body.size() < bodySize)
        if (!receiveMore(connection, request.body)) return false;
    return true;
}

}  // namespace

std::string HttpRequest::header(const std::string& name) const {
    for (size_t start = 0; start < head.size();) {
        size_t end = std::min(head.find("\r\n", start), head.size());
        size_t colon = head.find(':', start);
        if (colon == start + name.size() && strncasecmp(head.data() + start, name.data(), name.size()) == 0) {
            size_t value = std::min(head.find_first_not_of(' ', colon + 1), end);
            return head.substr(value, end - value);
        }
        start = end + 2;
    }
    return "";
}

HttpAnswer::HttpAnswer(int status, const std::string& body, const std::string& headerLines)
    : bytes_("HTTP/1.1 " + std::to_string(status) + " Answer\r\nConnection: close\r\nContent-Length: " +
             std::to_string(body.size()) + "\r\n" + headerLines + "\r\n" + body),
      bodySize_(body.size()) {}

HttpAnswer HttpAnswer::redirect(const std::string& address) {
    return {302, "moved", "Location: " + address + "\r\n"};
}

HttpAnswer HttpAnswer::bytes(std::string raw) {
    HttpAnswer answer("");
    answer.bytes_ = std::move(raw);
    return answer;
}

HttpAnswer HttpAnswer::silence() {
    return bytes("").thenSilence();
}

HttpAnswer HttpAnswer::after(double seconds) const {
    HttpAnswer answer = *this;
    answer.delay_ = seconds;
    return answer;
}

HttpAnswer HttpAnswer::cutShort() const {
    HttpAnswer answer = *this;
    answer.bytes_.resize(bytes_.size() - bodySize_ / 2);
    return answer;
}

HttpAnswer HttpAnswer::thenSilence() const {
    HttpAnswer answer = *this;
    answer.staysOpen_ = true;
    return answer;
}

HttpServer::HttpServer(Handler handler)
    : handler_(std::move(handler)), socket_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* address = reinterpret_cast<sockaddr*>(&place);
    socklen_t size = sizeof place;
    if (bind(socket_, address, size) != 0 || listen(socket_, 1024) != 0 ||
        getsockname(socket_, address, &size) != 0)
        throw std::runtime_error("The test's web server can't start");
    port_ = ntohs(place.sin_port);
    accepting_ = std::thread([this] { accept(); });
}

HttpServer::~HttpServer() {
    {
        std::lock_guard lock(lock_);
        ending_ = true;
        for (int connection : connections_)
            shutdown(connection, SHUT_RDWR);
    }
    end_.notify_all();
    shutdown(socket_, SHUT_RDWR);
    accepting_.join();
    for (std::thread& thread : serving_)
        thread.join();
    for (int connection : connections_)
        close(connection);
    close(socket_);
}

std::string HttpServer::address(const std::string& pathAndQuery) const {
    return "http://127.0.0.1:" + std::to_string(port_) + pathAndQuery;
}

std::vector<HttpRequest> HttpServer::requests() {
    std::lock_guard lock(lock_);
    return requests_;
}

void HttpServer::accept() {
    for (;;) {
        int connection = ::accept(socket_, nullptr, nullptr);
        std::lock_guard lock(lock_);
        if (connection >= 0) connections_.push_back(connection);
        if (ending_ || connection < 0) return;
        serving_.emplace_back([this, connection] { serve(connection); });
    }
}

void HttpServer::serve(int connection) {
    HttpRequest request;
    if (readRequest(connection, request)) {
        HttpAnswer answer = handle(request);
        rest(answer.delay_);
        sendAll(connection, answer.bytes_);
        if (answer.staysOpen_) rest(3600);
    }
    // The number itself stays taken until the end, so that nobody else gets it meanwhile.
    shutdown(connection, SHUT_RDWR);
}

HttpAnswer HttpServer::handle(const HttpRequest& request) {
    std::lock_guard lock(lock_);
    requests_.push_back(request);
    return handler_(request);
}

void HttpServer::rest(double seconds) {
    std::unique_lock lock(lock_);
    end_.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return ending_; });
}

}  // namespace tessel
