/*
 * Keeps each answer as the raw bytes to send, with a delay and a flag for staying open. The
 * listener passes a request to answer(), which has it recorded and handled under the lock, then
 * rests, sends and perhaps rests again. The destructor cuts these rests short before the members
 * are destroyed, the listener first.
 */
#include "support/http_server.h"

namespace tessel {

HttpAnswer::HttpAnswer(int status, const std::string& body, const std::string& headerLines)
    : bytes_(answerHead(status, body.size(), "Connection: close\r\n" + headerLines) + body),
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
    // The head was made for the whole body. Of "hello" 5 / 2 = 2 bytes go and "hel" remains; raw
    // bytes have a body size of 0 and stay whole.
    answer.bytes_.resize(bytes_.size() - bodySize_ / 2);
    return answer;
}

HttpAnswer HttpAnswer::thenSilence() const {
    HttpAnswer answer = *this;
    answer.staysOpen_ = true;
    return answer;
}

HttpServer::HttpServer(Handler handler)
    : handler_(std::move(handler)),
      listener_([this](auto& request, auto& connection) { answer(request, *connection); }) {}

HttpServer::~HttpServer() {
    {
        std::lock_guard lock(lock_);
        ending_ = true;
    }
    end_.notify_all();
}

std::string HttpServer::address(const std::string& pathAndQuery) const {
    return "http://127.0.0.1:" + std::to_string(listener_.port()) + pathAndQuery;
}

std::vector<HttpRequest> HttpServer::requests() {
    std::lock_guard lock(lock_);
    return requests_;
}

void HttpServer::answer(const HttpRequest& request, HttpConnection& connection) {
    connection.endAfterwards();
    const HttpAnswer answer = handle(request);
    rest(answer.delay_);
    connection.send(answer.bytes_);
    if (answer.staysOpen_) rest(3600);
}

HttpAnswer HttpServer::handle(const HttpRequest& request) {
    std::lock_guard lock(lock_);
    requests_.push_back(request);
    // The lock is held here, so a handler must not call requests(), which takes it too.
    return handler_(request);
}

void HttpServer::rest(double seconds) {
    std::unique_lock lock(lock_);
    // Waiting releases the lock, so other requests are handled meanwhile. Once the server is
    // ending, this returns at once.
    end_.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return ending_; });
}

}  // namespace tessel
