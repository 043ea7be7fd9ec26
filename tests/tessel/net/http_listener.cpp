/*
 * Sends hand-written bytes to a listener and compares the answers, from good requests through
 * broken ones to crowds that block connections, memory or workers. The listener calls the given
 * handler with a request and a connection; the handler answers through send, at once or later from
 * another thread. The crowded tests set low limits and then ask once more as somebody new, who
 * must still get an answer.
 */
#include "tessel/net/http_listener.h"

#include <gtest/gtest.h>
#include <map>
#include <mutex>

#include "support/hand_made_client.h"
#include "support/patience.h"

namespace tessel {
namespace {

// The client is a temporary and lasts until its answer has been read.
std::string answerTo(const HttpListener& listener, std::string_view bytes) {
    return HandMadeClient(listener.port(), bytes).answer();
}

void echo(const HttpRequest& request, const HttpListener::Connection& connection) {
    // An exception from the handler is to become a 500, not to end the listener.
    if (request.path == "/fault") throw std::runtime_error("this path is not finished");
    const std::string text =
        fmt::format("[{} {} {} {}]", request.method, request.path, request.query, request.body.size());
    connection->send(answerHead(200, text.size()) + text);
}

// Three requests are sent in one go and answered in order. The query starts at the first question
// mark and keeps the second, and the header's name may be in small letters. Since HEAD asks to
// close, the request after it gets no answer.
TEST(HttpListener, answersRequestAfterRequestOnOneConnection) {
    HttpListener listener(echo);
    const std::string answer = answerTo(listener,
                                        "GET /a?b=c?d HTTP/1.1\r\n\r\n"
                                        "POST /save HTTP/1.1\r\ncontent-length: 8000000\r\n\r\n" +
                                            std::string(8'000'000, 'x') +
                                            "HEAD / HTTP/1.1\r\nConnection: close\r\n\r\n"
                                            "GET /never HTTP/1.1\r\n\r\n");
    const std::string head = "HTTP/1.1 200 \r\nContent-Length: ";
    EXPECT_EQ(answer, head + "16\r\n\r\n[GET /a b=c?d 0]" + head + "21\r\n\r\n[POST /save  8000000]" + head +
                          "11\r\n\r\n[HEAD /  0]");
}

TEST(HttpListener, refusesWhatIsNoRequestAndGoesOn) {
    // One listener serves all the cases, so each also shows that it outlived the ones before.
    HttpListener listener(echo);
    const struct {
        std::string bytes;
        int status;
    } cases[] = {
        {"\x16\x03\x01 garbage\r\n\r\n", 400},
        {"\r\n\r\n", 400},
        {"GET /\r\n\r\n", 400},
        {"GET http://elsewhere/ HTTP/1.1\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: -1\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: 99999999999999999999999\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: 9999999999\r\n\r\n" + std::string(3'000'000, 'x'), 413},
        {"GET / HTTP/1.1\r\nA: " + std::string(200'000, 'x'), 431},
        {"GET /fault HTTP/1.1\r\n\r\n", 500},
    };
    // The first 12 characters are "HTTP/1.1 " and the status. A length that no 64-bit number can
    // hold is a bad request (400); one that can be read but is too large gives 413, without
    // waiting for the rest of the body.
    for (const auto& [bytes, status] : cases)
        EXPECT_EQ(answerTo(listener, bytes).substr(0, 12), fmt::format("HTTP/1.1 {}", status))
            << bytes.substr(0, 60);
}

TEST(HttpListener, letsNobodyKeepOthersOut) {
    // 50000 bytes short of what it promises, so the listener can't hand it on.
    const std::string halfAForm =
        "POST / HTTP/1.1\r\nContent-Length: 200000\r\n\r\n" + std::string(150'000, 'x');
    // Each case runs into a limit of its own: 40 strangers for 8 connections, bodies of 150000
    // bytes that pass 1000000 with the seventh, or a step that may take only a millisecond.
    const struct {
        const char* name;
        std::string bytes;
        HttpLimits limits;
        bool isAnswered = false;
    } cases[] = {
        {"silent", "", {.mostConnections = 8}},
        {"half a head", "GET / HTTP", {.mostConnections = 8}},
        {"waits for more after his answer", "GET / HTTP/1.1\r\n\r\n", {.mostConnections = 8}, true},
        {"half a form", halfAForm, {.mostHeld = 1'000'000}},
        {"slow", halfAForm, {.longestStep = std::chrono::milliseconds(1)}},
    };
    for (const auto& [name, bytes, limits, isAnswered] : cases) {
        SCOPED_TRACE(name);
        HttpListener listener(echo, limits);
        std::vector<HandMadeClient> strangers;
        strangers.emplace_back(listener.port(), bytes);
        if (isAnswered) waitUntil([&] { return strangers[0].hasAnswer(); });  // else he would be waited for
        for (int i = 1; i < 40; i++)
            strangers.emplace_back(listener.port(), bytes);
        EXPECT_NE(answerTo(listener, "GET /me HTTP/1.1\r\nConnection: close\r\n\r\n").find("[GET /me  0]"),
                  std::string::npos);
        // Would wait here for good if the listener kept his connection.
        strangers[0].answer();  // which ends, as he has waited for the longest
    }
}

TEST(HttpListener, answersShortRequestsWhileLongOnesWait) {
    std::atomic<bool> areRead = false;
    const auto answer = [&](const HttpRequest& request, const HttpListener::Connection& connection) {
        // Holds the worker of a long request until the test lets go; requests without a body pass.
        if (!request.body.empty()) areRead.wait(false);
        echo(request, connection);
    };
    HttpListener listener(answer, {.mostWorkers = 4});
    std::deque<HandMadeClient> others;
    // Ten for four workers, so they would take all of them if long requests weren't held back in
    // favour of short ones.
    for (int i = 0; i < 10; i++)
        others.emplace_back(listener.port(),
                            "POST / HTTP/1.1\r\nContent-Length: 100000\r\n\r\n" + std::string(100'000, 'x'));
    for (int i = 0; i < 20 && !HasFailure(); i++)
        EXPECT_NE(answerTo(listener, "GET /me HTTP/1.1\r\nConnection: close\r\n\r\n").find("[GET /me  0]"),
                  std::string::npos);
    // Has to come before the listener ends, as a worker in wait(false) sleeps until the value has
    // changed and it is woken.
    areRead = true;
    areRead.notify_all();
}

TEST(HttpListener, letsManyWaitWithoutAThreadForEach) {
    // These come before the listener and so outlive it, as its handler uses both.
    std::mutex lock;
    std::map<std::string, HttpListener::Connection> waiting;
    const auto wait = [&](const HttpRequest& request, const HttpListener::Connection& connection) {
        if (request.path == "/echo") return echo(request, connection);
        const std::lock_guard guard(lock);
        // Keeps the connection and returns without an answer, which sets the only worker free for
        // the next request.
        waiting[request.path] = connection;
    };
    HttpListener listener(wait, {.mostConnections = 50, .mostWorkers = 1});
    const auto ask = [&](const std::string& path) {
        return HandMadeClient(listener.port(),
                              fmt::format("GET {} HTTP/1.1\r\nConnection: close\r\n\r\n", path));
    };
    std::deque<HandMadeClient> strangers;
    const auto awaitWaiting = [&](size_t count) {
        waitUntil([&] {
            const std::lock_guard guard(lock);
            return waiting.size() >= count;
        });
    };
    const HandMadeClient ann = ask("/ann");
    awaitWaiting(1);
    // With an owner, this connection counts as Ann's only one and isn't given up in favour of the
    // nameless crowd, though it is the oldest.
    waiting["/ann"]->setOwner("Ann");
    for (int i = 0; i < 60; i++) {
        strangers.push_back(ask(fmt::format("/{}", i)));
        // Ann and i + 1 strangers. Waiting for each before the next one asks fixes the order in
        // which they came, so /0 is surely the oldest of them.
        awaitWaiting(i + 2);
    }
    EXPECT_NE(ask("/echo").answer().find("[GET /echo  0]"), std::string::npos);
    EXPECT_TRUE(waiting["/0"]->isGivenUp()) << "as he has waited for the longest";
    // Answers from this thread, long after the handler has returned. Sending to those given up
    // must do no harm: /0 is among them and its client reads nothing.
    for (auto& [path, connection] : std::exchange(waiting, {}))
        connection->send(path);
    EXPECT_EQ(strangers[0].answer(), "");
    EXPECT_EQ(strangers.back().answer(), "/59");
    EXPECT_EQ(ann.answer(), "/ann");
}

}  // namespace
}  // namespace tessel
