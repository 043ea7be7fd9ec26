#include "tessel/net/http_listener.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

namespace http = beast::http;
using Parser = http::request_parser<http::string_body>;
using SteadyTime = std::chrono::steady_clock;

constexpr size_t longestHead = size_t(64) << 10;

int statusFor(const Failure& failure) {
    if (failure == http::error::header_limit) return 431;
    return failure == http::error::body_limit ? 413 : 400;
}

// The port that it has now, or 0.
int listenAt(int socket, int port) {
    // What the last server here has left of its connections doesn't count, if that one had agreed to it, too.
    // But whoever takes any port shall not get one that another is just taking.
    const int on = 1;
    const auto share = [&] { setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on); };
    if (port != 0) share();
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(port);
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* address = reinterpret_cast<sockaddr*>(&place);
    socklen_t size = sizeof place;
    if (bind(socket, address, size) != 0) return 0;
    share();
    const bool listens = ::listen(socket, 1024) == 0 && getsockname(socket, address, &size) == 0;
    return listens ? ntohs(place.sin_port) : 0;
}

// Nothing if it isn't for a place here.
std::optional<HttpRequest> requestIn(http::request<http::string_body>& message) {
    const std::string target(message.target());
    if (!target.starts_with('/')) return {};
    const size_t question = std::min(target.find('?'), target.size());
    HttpRequest request{std::string(message.method_string()), target.substr(0, question)};
    if (question < target.size()) request.query = target.substr(question + 1);
    for (const auto& field : message)
        request.headers.emplace_back(field.name_string(), field.value());
    request.body = std::move(message.body());
    return request;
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
    sendsSince_ = SteadyTime::now();
    while (!bytes.empty()) {
        const ssize_t sent = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return false;
        bytes.remove_prefix(sent);
    }
    sendsSince_ = Time::max();
    return true;
}

bool HttpConnection::isCut() const {
    char next;
    return recv(socket_, &next, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

int HttpConnection::handOver() {
    isHandedOver_ = true;
    return fcntl(socket_, F_DUPFD_CLOEXEC, 0);
}

// One connection, as the listening thread sees it.
struct HttpListener::Guest {
    enum class Step { idle, receiving, working, leaving, gone };

    explicit Guest(int socket) : connection(socket) {}
    ~Guest() { close(connection.socket_); }

    void begin(Step next) {
        step = next;
        since = SteadyTime::now();
    }
    // Since when he has kept others waiting. Whose request is being handled doesn't.
    SteadyTime::time_point waitsSince() const {
        if (isCut) return SteadyTime::time_point::max();
        return step == Step::working ? connection.sendsSince_.load() : since;
    }
    // One who is being answered is only gone when that has ended.
    void cut() {
        isCut = true;
        shutdown(connection.socket_, SHUT_RDWR);
        if (step != Step::working) step = Step::gone;
    }

    HttpConnection connection;
    Step step = Step::idle;
    SteadyTime::time_point since = SteadyTime::now();
    std::string received;  // and not yet parsed
    std::optional<Parser> parser;
    size_t unfinished = 0;  // bytes of a request that isn't whole
    bool speaks = true;     // or has hung up
    bool stays = false;
    bool isCut = false;
    std::atomic<bool> isAnswered = false;
};

HttpListener::HttpListener(Handler handler, const HttpLimits& limits, int port)
    : handler_(std::move(handler)),
      limits_(limits),
      socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)),
      waker_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    port_ = listenAt(socket_, port);
    if (port_ == 0 && port != 0) port_ = listenAt(socket_, 0);
    if (port_ == 0) {
        close(socket_);
        close(waker_);
        throw ApplicationError("There is no free port for a server on this machine");
    }
    listening_ = std::thread([this] { listen(); });
}

HttpListener::~HttpListener() {
    {
        const std::lock_guard lock(lock_);
        ending_ = true;
    }
    wake();
    listening_.join();
    comes_.notify_all();
    for (std::thread& worker : workers_)
        worker.join();
    close(socket_);
    close(waker_);
}

void HttpListener::wake() const {
    eventfd_write(waker_, 1);
}

void HttpListener::listen() {
    while (!ending_) {
        wait();
        accept();
        for (const std::unique_ptr<Guest>& guest : guests_) {
            if (guest->isAnswered) goOn(*guest);
            if (guest->speaks) read(*guest);
        }
        makeRoom();
        std::erase_if(guests_, [](const auto& guest) { return guest->step == Guest::Step::gone; });
    }
    for (const std::unique_ptr<Guest>& guest : guests_)
        guest->cut();
}

// Until somebody has something to say, or it is time to see who takes too long.
void HttpListener::wait() {
    constexpr int lookAround = 200;  // milliseconds
    std::vector<pollfd> places = {{socket_, POLLIN, 0}, {waker_, POLLIN, 0}};
    for (const std::unique_ptr<Guest>& guest : guests_)
        places.push_back({guest->step == Guest::Step::working ? -1 : guest->connection.socket_, POLLIN, 0});
    poll(places.data(), places.size(), guests_.empty() ? -1 : lookAround);
    for (size_t i = 0; i < guests_.size(); i++)
        guests_[i]->speaks = places[i + 2].revents != 0;
    eventfd_t ignored;
    eventfd_read(waker_, &ignored);
}

void HttpListener::accept() {
    constexpr int atOnce = 256;
    for (int i = 0; i < atOnce; i++) {
        const int socket = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
        if (socket < 0) return;
        // An answer goes out in several pieces, which must not wait for each other.
        const int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        guests_.push_back(std::make_unique<Guest>(socket));
    }
}

void HttpListener::read(Guest& guest) {
    using Step = Guest::Step;
    if (guest.step == Step::working || guest.step == Step::gone) return;
    char piece[1 << 14];  // small, so that everybody has his turn soon
    const ssize_t size = recv(guest.connection.socket_, piece, sizeof piece, MSG_DONTWAIT);
    if (size < 0 && (errno == EAGAIN || errno == EINTR)) return;
    if (size <= 0) return guest.cut();
    if (guest.step == Step::leaving) return;
    guest.received.append(piece, size);
    parse(guest);
}

void HttpListener::parse(Guest& guest) {
    if (guest.received.empty()) return;
    if (!guest.parser) {
        guest.begin(Guest::Step::receiving);
        guest.parser.emplace();
        guest.parser->header_limit(longestHead);
        guest.parser->body_limit(limits_.longestBody);
        guest.parser->eager(true);
    }
    Failure failure;
    while (!failure && !guest.received.empty() && !guest.parser->is_done()) {
        const size_t used = guest.parser->put(asio::buffer(guest.received), failure);
        guest.received.erase(0, used);
        guest.unfinished += used;
    }
    if (failure && failure != http::error::need_more) return refuse(guest, statusFor(failure));
    if (guest.parser->is_header_done() && isTooLong(guest)) return refuse(guest, 413);
    if (!guest.parser->is_done()) return;

    std::optional<HttpRequest> request = requestIn(guest.parser->get());
    guest.parser.reset();
    guest.unfinished = 0;
    if (!request) return refuse(guest, 400);
    guest.begin(Guest::Step::working);
    guest.connection.sendsSince_ = SteadyTime::time_point::max();
    const std::lock_guard lock(lock_);
    waiting_.emplace_back(&guest, std::move(*request));
    callWorker();
}

// There are as many workers as there have ever been requests at once, and they stay. Each new one calls the
// next, as it takes long to start many, and most of a crowd's requests are answered before that.
void HttpListener::callWorker() {
    if (waiting_.size() <= idleWorkers_) return comes_.notify_one();
    if (isWorkerComing_) return;
    try {
        workers_.emplace_back([this] { work(); });
        isWorkerComing_ = true;
    } catch (const std::system_error& error) {
        logError("A request has to wait: {}", error.what());
    }
}

void HttpListener::work() {
    std::unique_lock lock(lock_);
    isWorkerComing_ = false;
    for (;;) {
        idleWorkers_++;
        comes_.wait(lock, [this] { return !waiting_.empty() || ending_; });
        idleWorkers_--;
        if (waiting_.empty()) return;
        const auto [guest, request] = std::move(waiting_.front());
        waiting_.pop_front();
        if (!waiting_.empty() && !ending_) callWorker();  // at the end those who are there do it all
        lock.unlock();
        answer(*guest, request);
        lock.lock();
    }
}

bool HttpListener::isTooLong(Guest& guest) const {
    if (!limits_.longestBodyFor) return false;
    Parser& parser = *guest.parser;
    const size_t size = std::max<size_t>(parser.content_length().value_or(0), parser.get().body().size());
    const std::string target(parser.get().target());
    return size > 0 && size > limits_.longestBodyFor(target.substr(0, target.find('?')));
}

// Lets the other side read the last answer to its end: closing at once would throw away what is on the way as
// soon as anything comes that nobody reads.
void HttpListener::refuse(Guest& guest, int status) {
    const std::string head = answerHead(status, 0, "Connection: close\r\n");
    ::send(guest.connection.socket_, head.data(), head.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    shutdown(guest.connection.socket_, SHUT_WR);
    guest.received.clear();
    guest.parser.reset();
    guest.unfinished = 0;
    guest.begin(Guest::Step::leaving);
}

void HttpListener::answer(Guest& guest, const HttpRequest& request) {
    try {
        guest.stays =
            handler_(request, guest.connection) && !equalIgnoringCase(request.header("Connection"), "close");
    } catch (...) {
        logException("A request could not be answered");
        guest.stays = false;
        guest.connection.send(answerHead(500, 0, "Connection: close\r\n"));
    }
    guest.isAnswered = true;
    wake();
}

void HttpListener::goOn(Guest& guest) {
    guest.isAnswered = false;
    if (guest.connection.isHandedOver_) {
        guest.step = Guest::Step::gone;
    } else if (guest.stays) {
        guest.begin(Guest::Step::idle);
        parse(guest);
    } else {
        shutdown(guest.connection.socket_, SHUT_WR);
        guest.begin(Guest::Step::leaving);
    }
}

void HttpListener::makeRoom() {
    const auto latest = SteadyTime::now() - limits_.longestStep;
    size_t count = 0, unfinished = 0;
    for (const std::unique_ptr<Guest>& guest : guests_) {
        if (guest->step != Guest::Step::idle && guest->waitsSince() < latest) guest->cut();
        count += guest->step != Guest::Step::gone;
        unfinished += guest->unfinished;
    }
    for (; count > limits_.mostConnections; count--)
        closeLongestWaiting(0);
    constexpr size_t longForm = size_t(64) << 10;
    while (unfinished > limits_.mostUnfinished) {
        const size_t closed = closeLongestWaiting(longForm);
        if (closed == 0) break;
        unfinished -= closed;
    }
}

// How many bytes of a request were given up.
size_t HttpListener::closeLongestWaiting(size_t leastUnfinished) {
    Guest* longest = nullptr;
    for (const std::unique_ptr<Guest>& guest : guests_) {
        if (guest->step == Guest::Step::gone || guest->unfinished < leastUnfinished) continue;
        if (!longest || guest->waitsSince() < longest->waitsSince()) longest = guest.get();
    }
    if (!longest || longest->waitsSince() == SteadyTime::time_point::max()) return 0;
    longest->cut();
    return longest->unfinished;
}

}  // namespace tessel
