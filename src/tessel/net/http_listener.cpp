#include "tessel/net/http_listener.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/sendfile.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/net/full_house.h"
#include "tessel/net/web_socket.h"

namespace tessel {
namespace {

namespace http = beast::http;
using Parser = http::request_parser<http::string_body>;
using SteadyTime = std::chrono::steady_clock;

constexpr size_t longestHead = size_t(64) << 10;

// To read it, and to find out what it wants.
bool isLong(const HttpRequest& request) {
    return request.body.size() > (64 << 10);
}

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

HttpConnection::~HttpConnection() {
    close(socket_);
}

void HttpConnection::send(std::string_view bytes) {
    const std::lock_guard lock(lock_);
    if (unsent_.empty()) bytes.remove_prefix(sendNow(bytes));
    if (!isGivenUp_) unsent_.append(bytes);
}

void HttpConnection::sendFile(std::filesystem::path file, uint64_t size) {
    const std::lock_guard lock(lock_);
    file_ = std::move(file);
    sentOfFile_ = 0;
    leftOfFile_ = size;
}

// For the listening thread, whenever the other side may have read some.
void HttpConnection::sendMore() {
    const std::lock_guard lock(lock_);
    if (!unsent_.empty()) unsent_.erase(0, sendNow(unsent_));
    if (unsent_.empty() && leftOfFile_ > 0 && !isGivenUp_) sendPieceOfFile();
}

// It is open only meanwhile: else those who don't read would keep as many files open as there are
// connections.
void HttpConnection::sendPieceOfFile() {
    constexpr uint64_t atOnce = 1 << 20;  // others want to be served, too
    const int file = open(file_.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat found {};
    if (file >= 0) fstat(file, &found);
    if (sentOfFile_ == 0) fileNumber_ = found.st_ino;
    auto place = static_cast<off_t>(sentOfFile_);
    const bool isSame = file >= 0 && found.st_ino == fileNumber_;
    const ssize_t sent = isSame ? sendfile(socket_, file, &place, std::min(leftOfFile_, atOnce)) : 0;
    noteStep(sent);
    if (file >= 0) close(file);
    if (sent == 0) isGivenUp_ = true;  // it is gone, or another, or has become shorter
    if (sent <= 0) return;
    sentOfFile_ += sent;
    leftOfFile_ -= sent;
}

// So many of them, as far as the other side has room.
size_t HttpConnection::sendNow(std::string_view bytes) {
    size_t count = 0;
    while (count < bytes.size()) {
        const ssize_t sent =
            ::send(socket_, bytes.data() + count, bytes.size() - count, MSG_NOSIGNAL | MSG_DONTWAIT);
        noteStep(sent);
        if (sent < 0) break;
        count += sent;
    }
    return count;
}

void HttpConnection::noteStep(ssize_t sent) {
    if (sent >= 0)
        isUnreadSince_ = Time::max();
    else if (errno != EAGAIN && errno != EINTR)
        isGivenUp_ = true;
    else if (isUnreadSince_.load() == Time::max())
        isUnreadSince_ = SteadyTime::now();
}

// What is left of a file takes no memory, so it counts as one byte.
size_t HttpConnection::unsentSize() const {
    const std::lock_guard lock(lock_);
    return isGivenUp_ ? 0 : unsent_.size() + (leftOfFile_ > 0);
}

void HttpConnection::setOwner(std::string name) {
    const std::lock_guard lock(lock_);
    owner_ = std::move(name);
}

std::string HttpConnection::owner() const {
    const std::lock_guard lock(lock_);
    return owner_;
}

void HttpConnection::fail() {
    logException("A request could not be answered");
    endAfterwards();
    send(answerHead(500, 0, "Connection: close\r\n"));
}

bool HttpConnection::isCut() const {
    char next;
    return isGivenUp_ || recv(socket_, &next, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

int HttpConnection::handOver() {
    isHandedOver_ = true;
    return fcntl(socket_, F_DUPFD_CLOEXEC, 0);
}

// One connection, as the listening thread sees it.
struct HttpListener::Guest {
    enum class Step { idle, receiving, working, sending, leaving, gone };

    explicit Guest(int socket) : connection(socket) {}

    void begin(Step next) {
        step = next;
        since = SteadyTime::now();
    }
    bool isHere() const { return step != Step::gone && !connection.isGivenUp(); }
    // Since when others have waited for him. Nobody does for one who has nothing to say, or whose request is
    // being handled.
    SteadyTime::time_point isSlowSince() const {
        if (step == Step::working || step == Step::sending) return connection.isUnreadSince_;
        return step == Step::idle ? SteadyTime::time_point::max() : since;
    }
    size_t held() const { return size + connection.unsentSize(); }
    Occupant occupant() const { return {connection.owner(), since.time_since_epoch().count()}; }
    // One who is being answered is only gone when that has ended.
    void cut() {
        shutdown(connection.socket_, SHUT_RDWR);
        if (step != Step::working) step = Step::gone;
    }
    void giveUp() {
        connection.isGivenUp_ = true;
        cut();
    }

    HttpConnection connection;
    Step step = Step::idle;
    SteadyTime::time_point since = SteadyTime::now();
    std::string received;  // and not yet parsed
    std::optional<Parser> parser;
    size_t size = 0;     // of his request, as far as it has come, until it is answered
    bool speaks = true;  // or has hung up, or may read on
    std::atomic<bool> isAnswered = false;
};

HttpListener::HttpListener(Handler handler, HttpLimits limits, int port)
    : handler_(std::move(handler)),
      limits_(std::move(limits)),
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
    // What was answered last may still be held by the thread that has done so.
    const std::lock_guard lock(lock_);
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
        for (const std::unique_ptr<Guest>& guest : guests_)
            serve(*guest);
        makeRoom();
        forgetTheGone();
    }
    for (const std::unique_ptr<Guest>& guest : guests_)
        guest->cut();
    awaitLastAnswers();
}

void HttpListener::awaitLastAnswers() {
    while (true) {
        for (const std::unique_ptr<Guest>& guest : guests_)
            if (hasAnswer(*guest)) guest->step = Guest::Step::gone;
        forgetTheGone();
        if (guests_.empty()) return;
        pollfd waker{waker_, POLLIN, 0};
        poll(&waker, 1, -1);
        eventfd_t ignored;
        eventfd_read(waker_, &ignored);
    }
}

void HttpListener::forgetTheGone() {
    std::erase_if(guests_, [](const auto& guest) { return guest->step == Guest::Step::gone; });
}

// Until somebody has something to say, or it is time to see who takes too long.
void HttpListener::wait() {
    using Step = Guest::Step;
    constexpr int lookAround = 200;  // milliseconds
    std::vector<pollfd> places = {{socket_, POLLIN, 0}, {waker_, POLLIN, 0}};
    for (const std::unique_ptr<Guest>& guest : guests_) {
        const bool isAnswered = guest->step == Step::working || guest->step == Step::sending;
        const bool hasToWait = isAnswered ? guest->connection.unsentSize() == 0 : isFull_;
        places.push_back({hasToWait ? -1 : guest->connection.socket_,
                          static_cast<short>(isAnswered ? POLLOUT : POLLIN), 0});
    }
    if (guests_.size() >= mostGuests()) places[0].fd = -1;
    poll(places.data(), places.size(), guests_.empty() ? -1 : lookAround);
    for (size_t i = 0; i < guests_.size(); i++)
        guests_[i]->speaks = places[i + 2].revents != 0;
    eventfd_t ignored;
    eventfd_read(waker_, &ignored);
}

// Some who were given up may still be waiting for their turn.
size_t HttpListener::mostGuests() const {
    constexpr size_t leaving = 64;
    return limits_.mostConnections + leaving;
}

void HttpListener::accept() {
    while (guests_.size() < mostGuests()) {
        const int socket = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (socket < 0) return;
        // An answer goes out in several pieces, which must not wait for each other.
        const int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        guests_.push_back(std::make_unique<Guest>(socket));
    }
}

void HttpListener::serve(Guest& guest) {
    using Step = Guest::Step;
    if (guest.step == Step::working && hasAnswer(guest)) guest.begin(Step::sending);
    const bool isAnswered = guest.step == Step::working || guest.step == Step::sending;
    if (guest.speaks) isAnswered ? guest.connection.sendMore() : read(guest);
    if (guest.step == Step::sending) goOn(guest);
}

// With the lock, whoever has answered is done with him.
bool HttpListener::hasAnswer(const Guest& guest) {
    const std::lock_guard lock(lock_);
    return guest.isAnswered;
}

void HttpListener::read(Guest& guest) {
    using Step = Guest::Step;
    if (guest.step == Step::gone) return;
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
        guest.size += used;
    }
    if (failure && failure != http::error::need_more) return refuse(guest, statusFor(failure));
    if (guest.parser->is_header_done() && isTooLong(guest)) return refuse(guest, 413);
    if (!guest.parser->is_done()) return;

    std::optional<HttpRequest> request = requestIn(guest.parser->get());
    guest.parser.reset();
    if (!request) return refuse(guest, 400);
    guest.begin(Guest::Step::working);
    const std::lock_guard lock(lock_);
    waiting_.emplace_back(&guest, std::move(*request));
    callWorker();
}

// There are as many workers as there have ever been requests at once, within the limit, and they stay. Each
// new one calls the next, as it takes long to start many, and most of a crowd's requests are answered before
// that.
void HttpListener::callWorker() {
    // Also when more are waiting than are idle: these may be long ones, for which nobody is free yet.
    comes_.notify_one();
    if (waiting_.size() <= idleWorkers_ || isWorkerComing_ || workers_.size() >= limits_.mostWorkers) return;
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
        auto next = waiting_.end();
        comes_.wait(lock, [&] {
            next = nextWaiting();
            return next != waiting_.end() || (ending_ && waiting_.empty());
        });
        idleWorkers_--;
        if (next == waiting_.end()) return comes_.notify_all();
        auto [guest, request] = std::move(*next);
        waiting_.erase(next);
        const bool takesLong = isLong(request);
        longRequests_ += takesLong;
        if (!waiting_.empty() && !ending_) callWorker();  // at the end those who are there do it all
        lock.unlock();
        answer(*guest, request);
        lock.lock();
        longRequests_ -= takesLong;
    }
}

// The shortest comes first, and the long ones leave most workers to the others: nobody with a few
// words to say has to wait until they are read.
HttpListener::Waiting::iterator HttpListener::nextWaiting() {
    const auto next =
        std::ranges::min_element(waiting_, {}, [](const auto& it) { return it.second.body.size(); });
    const bool hasToWait = next != waiting_.end() && isLong(next->second) &&
                           longRequests_ >= std::max<size_t>(limits_.mostWorkers / 4, 1);
    return hasToWait ? waiting_.end() : next;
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
    guest.size = 0;
    guest.begin(Guest::Step::leaving);
}

void HttpListener::answer(Guest& guest, HttpRequest& request) {
    const auto complete = [this, &guest](HttpConnection*) {
        const std::lock_guard lock(lock_);
        guest.isAnswered = true;
        wake();
    };
    const Connection connection(&guest.connection, complete);
    if (connection->isGivenUp()) return;
    if (equalIgnoringCase(request.header("Connection"), "close")) connection->endAfterwards();
    try {
        handler_(request, connection);
    } catch (...) {
        connection->fail();
    }
}

// Once the other side has read the answer.
void HttpListener::goOn(Guest& guest) {
    HttpConnection& connection = guest.connection;
    if (connection.isHandedOver_ || connection.isGivenUp()) return guest.begin(Guest::Step::gone);
    if (connection.unsentSize() > 0) return;
    guest.isAnswered = false;
    guest.size = 0;
    connection.setOwner("");
    if (!connection.isLast_) {
        guest.begin(Guest::Step::idle);
        return parse(guest);
    }
    shutdown(connection.socket_, SHUT_WR);
    guest.begin(Guest::Step::leaving);
}

void HttpListener::makeRoom() {
    const auto latest = SteadyTime::now() - limits_.longestStep;
    std::vector<Guest*> here;
    size_t held = 0, givenUp = 0;
    for (const std::unique_ptr<Guest>& guest : guests_) {
        if (guest->isSlowSince() < latest) guest->giveUp();
        (guest->isHere() ? held : givenUp) += guest->held();
        if (guest->isHere()) here.push_back(guest.get());
    }
    if (here.size() > limits_.mostConnections) {
        std::vector<Occupant> all;
        for (const Guest* guest : here)
            all.push_back(guest->occupant());
        for (const size_t number : whoHasToLeave(all, limits_.mostConnections))
            here[number]->giveUp();
        std::erase_if(here, [](const Guest* guest) { return !guest->isHere(); });
    }
    while (held > limits_.mostHeld && !here.empty()) {
        const auto largest = std::ranges::max_element(here, {}, &Guest::held);
        held -= (*largest)->held();
        (*largest)->giveUp();
        here.erase(largest);
    }
    // What was given up is still there until whoever handles it notices.
    isFull_ = held + givenUp > limits_.mostHeld;
}

}  // namespace tessel
