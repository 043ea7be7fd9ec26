// The other end of the web: takes requests that come from this machine, and from nowhere else. A function
// answers them, many at once, and those of one connection one after the other:
//
//     HttpListener listener([](HttpRequest& request, const HttpListener::Connection& connection) {
//         connection->send(answerHead(200, 5) + "hello");
//     });
//     Web::instance().get(fmt::format("http://127.0.0.1:{}/", listener.port()), ...);
//
// An answer is complete when nobody holds the connection any more. So whoever has to wait for something keeps
// it, and the thread is free for others.
//
// What is no request, or too long, is refused here and never reaches the function.
//
// Nobody keeps others out, and no crowd makes the program grow. One thread reads from all connections, a
// piece at a time, and sends what the other sides are ready to read; a few more call the function. When there
// are too many connections, whoever has the most loses the one that has been waiting for the longest; when
// they hold too much, the one that holds the most goes. All come from this machine, so their addresses don't
// tell one guest from another: the function does.
#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <filesystem>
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
    // Of all requests that aren't answered yet, and all answers that aren't read.
    size_t mostHeld = size_t(256) << 20;
    size_t mostConnections = 400;
    size_t mostWorkers = 32;
    // For a request, from its first byte to its last, and for each piece of an answer.
    std::chrono::milliseconds longestStep{20'000};
};

// Its functions are for any thread, and never wait for the other side.
class HttpConnection {
public:
    explicit HttpConnection(int socket) : socket_(socket) {}
    ~HttpConnection();
    HttpConnection(const HttpConnection&) = delete;

    void send(std::string_view bytes);
    // So many bytes of a file, after all else.
    void sendFile(std::filesystem::path file, uint64_t size);
    // In place of an answer, for the exception that is being handled.
    void fail();
    // It brings no further request.
    void endAfterwards() { isLast_ = true; }

    // Whether nobody waits for the answer any more, or the listener ends.
    bool isCut() const;
    // Whether the listener has cut it, to make room or as it was too slow.
    bool isGivenUp() const { return isGivenUp_; }
    // Whose it is, until the other side has its answer.
    void setOwner(std::string name);

    // For what goes on as something else than HTTP: the socket is the caller's from now on, who closes it.
    int handOver();

private:
    friend class HttpListener;
    using Time = std::chrono::steady_clock::time_point;

    void sendMore();
    void sendPieceOfFile();
    size_t sendNow(std::string_view bytes);
    void noteStep(ssize_t sent);
    size_t unsentSize() const;
    std::string owner() const;

    const int socket_;
    std::atomic<bool> isLast_ = false, isHandedOver_ = false, isGivenUp_ = false;
    std::atomic<Time> isUnreadSince_ = Time::max();
    mutable std::mutex lock_;  // for all that follows
    std::string owner_;
    std::string unsent_;
    std::filesystem::path file_;
    uint64_t fileNumber_ = 0, sentOfFile_ = 0, leftOfFile_ = 0;
};

class HttpListener {
public:
    using Connection = std::shared_ptr<HttpConnection>;
    // Called by many threads at once. It may take the request's texts.
    using Handler = std::function<void(HttpRequest& request, const Connection& connection)>;

    // At this port if it is free, else at another. Throws ApplicationError when the system has none left.
    explicit HttpListener(Handler handler, HttpLimits limits = {}, int port = 0);
    // Cuts all connections, and waits until every request that has come whole is handled.
    ~HttpListener();

    int port() const { return port_; }

private:
    struct Guest;
    using Waiting = std::deque<std::pair<Guest*, HttpRequest>>;

    void listen();
    void awaitLastAnswers();
    void forgetTheGone();
    void wait();
    size_t mostGuests() const;
    void accept();
    void serve(Guest& guest);
    bool hasAnswer(const Guest& guest);
    void read(Guest& guest);
    void parse(Guest& guest);
    bool isTooLong(Guest& guest) const;
    void refuse(Guest& guest, int status);
    void callWorker();
    void work();
    Waiting::iterator nextWaiting();
    void answer(Guest& guest, HttpRequest& request);
    void goOn(Guest& guest);
    void makeRoom();
    void wake() const;

    Handler handler_;
    const HttpLimits limits_;
    int socket_, waker_;
    int port_;
    std::atomic<bool> ending_ = false;
    std::vector<std::unique_ptr<Guest>> guests_;  // for the listening thread alone
    bool isFull_ = false;                         // so nothing is read from them
    std::mutex lock_;
    std::condition_variable comes_;
    Waiting waiting_;  // to be answered
    size_t idleWorkers_ = 0;
    size_t longRequests_ = 0;  // that are being handled
    bool isWorkerComing_ = false;
    std::vector<std::thread> workers_;
    std::thread listening_;
};

}  // namespace tessel
