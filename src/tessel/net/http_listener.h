// The other end of the web: takes requests that come from this machine, and from nowhere else. A function
// answers them, many at once, and those of one connection one after the other:
//
//     HttpListener listener([](const HttpRequest& request, HttpConnection& connection) {
//         return connection.send(answerHead(200, 5) + "hello");
//     });
//     Web::instance().get(fmt::format("http://127.0.0.1:{}/", listener.port()), ...);
//
// What is no request, or too long, is refused here and never reaches the function.
//
// Nobody keeps others out. One thread reads from all connections, a piece at a time. When there are too many,
// or they hold too much that isn't whole, the one that has kept it waiting for the longest is closed. All
// come from this machine, so their addresses don't tell one guest from another.
#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

namespace tessel {

struct HttpRequest {
    std::string method;
    std::string path;   // without the query, as it came
    std::string query;  // without the "?"
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;

    // Empty if it is missing. The case of the name does not matter.
    std::string header(std::string_view name) const;
};

// What stands before the body of an answer. Further header lines each end with a line break:
// "Content-Type: text/xml\r\n".
std::string answerHead(int status, uint64_t bodySize, std::string_view headerLines = "");

struct HttpLimits {
    size_t longestBody = size_t(64) << 20;
    // For a path that wants less. Whatever is longer is refused before it has come.
    std::function<size_t(const std::string& path)> longestBodyFor = {};
    size_t mostUnfinished = size_t(256) << 20;  // of all requests that aren't whole yet
    size_t mostConnections = 400;
    // For a request, from its first byte to its last, and for each piece of an answer.
    std::chrono::milliseconds longestStep{20'000};
};

class HttpConnection {
public:
    explicit HttpConnection(int socket) : socket_(socket) {}

    // False once the other side has left, or doesn't read.
    bool send(std::string_view bytes);
    // Whether nobody waits for the answer any more, or the listener ends.
    bool isCut() const;
    // For what goes on as something else than HTTP: the socket is the caller's from now on, who closes it.
    int handOver();

private:
    friend class HttpListener;
    using Time = std::chrono::steady_clock::time_point;

    const int socket_;
    bool isHandedOver_ = false;
    std::atomic<Time> sendsSince_ = Time::max();
};

class HttpListener {
public:
    // Whether the connection may bring another request. Called by many threads at once.
    using Handler = std::function<bool(const HttpRequest& request, HttpConnection& connection)>;

    // At this port if it is free, else at another. Throws ApplicationError when the system has none left.
    explicit HttpListener(Handler handler, const HttpLimits& limits = {}, int port = 0);
    // Cuts all connections, and waits until every request that has come whole is handled.
    ~HttpListener();

    int port() const { return port_; }

private:
    struct Guest;

    void listen();
    void wait();
    void accept();
    void read(Guest& guest);
    void parse(Guest& guest);
    bool isTooLong(Guest& guest) const;
    void refuse(Guest& guest, int status);
    void callWorker();
    void work();
    void answer(Guest& guest, const HttpRequest& request);
    void goOn(Guest& guest);
    void makeRoom();
    size_t closeLongestWaiting(size_t leastUnfinished);
    void wake() const;

    Handler handler_;
    const HttpLimits limits_;
    int socket_, waker_;
    int port_;
    std::atomic<bool> ending_ = false;
    std::vector<std::unique_ptr<Guest>> guests_;  // for the listening thread alone
    std::mutex lock_;
    std::condition_variable comes_;
    std::deque<std::pair<Guest*, HttpRequest>> waiting_;  // to be answered
    size_t idleWorkers_ = 0;
    bool isWorkerComing_ = false;
    std::vector<std::thread> workers_;
    std::thread listening_;
};

}  // namespace tessel
