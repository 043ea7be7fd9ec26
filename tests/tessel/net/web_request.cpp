/*
 * Puts Web, the client for HTTP requests, in front of a local server whose handler decides what
 * goes wrong. A request is started, moves on with each update, and its answer is handed to a
 * callback from update, never from the call that started it. The tests follow that path through
 * forms, long bodies, broken answers, redirects, proxies, dropped requests and the end of the
 * program.
 */
#include "tessel/net/web_request.h"

#include <gtest/gtest.h>
#include <thread>

#include "support/http_server.h"
#include "tessel/base/handle.h"

namespace tessel {
namespace {

using namespace std::chrono_literals;

// Runs frames until nobody waits any more; gives up after a minute.
void runWeb(Web& web) {
    for (int frame = 0; web.busy(); frame++) {
        // ASSERT_LT leaves only this function, which has to return void for that. 30,000 frames of
        // at least 2 ms make the minute.
        ASSERT_LT(frame, 30'000) << "a request never ended";
        web.update();
        std::this_thread::sleep_for(2ms);
    }
}

// Makes one request with a Web of its own and returns its answer. It also holds every such call to
// the rule that the callback runs exactly once and later, even for an address that can't be used.
WebAnswer answerTo(WebCall call) {
    Web web;
    WebAnswer result;
    int answers = 0;
    // The handle has to be kept until the answer is there: a request whose last handle is dropped
    // tells nobody.
    auto request = web.start(std::move(call), [&](WebAnswer& answer) {
        answers++;
        result = std::move(answer);
    });
    EXPECT_EQ(answers, 0) << "never inside the call";
    runWeb(web);
    EXPECT_EQ(answers, 1);
    return result;
}

TEST(Web, sendsFormsInTheirOrderAndReadsTheBodyOfAnError) {
    HttpServer server([](auto&) -> HttpAnswer { return {404, "no such user"}; });
    Web web;
    WebAnswer result;
    web.post(server.address("/user?a=b"), {{"zoë", "1 & 2"}, {"a", ""}},
             [&](auto& answer) { result = answer; });
    runWeb(web);

    EXPECT_EQ(result.status, 404);
    EXPECT_EQ(result.error, "404 error");
    EXPECT_EQ(result.body, "no such user");
    HttpRequest request = server.requests().at(0);
    EXPECT_EQ(request.method + " " + request.path + " " + request.query, "POST /user a=b");
    // The ë is two bytes in UTF-8, so it becomes %C3%AB. A space is written %20 and not +, the &
    // inside a value is escaped so that it doesn't separate fields, and an empty value keeps its
    // name and "=".
    EXPECT_EQ(request.body, "zo%C3%AB=1%20%26%202&a=");
    EXPECT_EQ(request.header("content-type"), "application/x-www-form-urlencoded");
}

TEST(Web, runsManyRequestsSideBySide) {
    HttpServer server([](const HttpRequest& request) { return HttpAnswer(request.query).after(0.3); });
    Web web;
    std::map<std::string, int> answers;
    auto start = std::chrono::steady_clock::now();
    // Each request carries its number and gets it back as the body, so 200 different keys mean
    // that no answer was lost or mixed up. In turn they would take 200 times 0.3 s, which is 60 s.
    for (int i = 0; i < 200; i++)
        web.get(server.address("/?" + std::to_string(i)), [&](auto& answer) { answers[answer.body]++; });
    runWeb(web);
    EXPECT_EQ(answers.size(), 200u);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 40s) << "one after the other would take a minute";
}

TEST(Web, takesLongBodiesAsTheyCome) {
    // Labelled as gzip and beginning like it, but the body must arrive as it was sent and not
    // unpacked, all 20,000,006 bytes with the zeros among them.
    std::string packed = "\x1F\x8B\x08" + std::string(20'000'000, '\0') + "end";
    HttpServer server([&](auto&) -> HttpAnswer { return {200, packed, "Content-Encoding: gzip\r\n"}; });
    // Not EXPECT_EQ, which would print both texts of 20 MB on a failure.
    EXPECT_TRUE(answerTo({server.address()}).body == packed);
}

TEST(Web, endsWithAnErrorWhateverTheServerDoes) {
    struct Case {
        const char* name;
        HttpAnswer answer;
    };
    // The position in this table is the query by which the server finds the answer. "a circle"
    // stands at 7 and redirects to /?7, that is to itself; whoever inserts a case before it has to
    // change that number.
    const Case cases[] = {
        {"silence", HttpAnswer::silence()},
        {"half a body, then silence", HttpAnswer("a long text").cutShort().thenSilence()},
        {"half a body, then the end", HttpAnswer("a long text").cutShort()},
        {"the end at once", HttpAnswer::bytes("")},
        {"no HTTP", HttpAnswer::bytes("\x01\x02 garbage \xFF\n\n")},
        {"a size that is none", HttpAnswer::bytes("HTTP/1.1 200 OK\r\nContent-Length: -7\r\n\r\nbody")},
        {"chunks that are none",
         HttpAnswer::bytes("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nzz\r\n")},
        {"a circle", HttpAnswer::redirect("/?7")},
        {"a way to the player's files", HttpAnswer::redirect("file:///etc/passwd")},
    };
    HttpServer server([&](const HttpRequest& request) { return cases[std::stoi(request.query)].answer; });
    // Short limits, so that the silent cases end well before runWeb gives up.
    Web web({.connect = 1, .silence = 1});
    for (size_t i = 0; i < std::size(cases); i++) {
        // The name is copied into the callback, which runs only after the loop has ended and i is
        // gone.
        web.get(server.address("/?" + std::to_string(i)), [name = cases[i].name](const WebAnswer& answer) {
            EXPECT_TRUE(answer.failed()) << name;
            // Unlike a 404, which keeps its status and text, a broken answer leaves neither, not
            // even the half that had arrived.
            EXPECT_EQ(answer.status, 0) << name;
            EXPECT_EQ(answer.body, "") << name;
        });
    }
    runWeb(web);
}

TEST(Web, refusesAddressesThatLeadNowhere) {
    for (const char* address :
         {"", "nonsense", "ftp://127.0.0.1/", "http://127.0.0.1:1/", "file:///etc/passwd"})
        EXPECT_TRUE(answerTo({address}).failed()) << address;
}

TEST(Web, holdsARequestToItsOwnTimeOut) {
    // The answer would take longer than the 30 s allowed below, so a request that waits for it
    // fails the test.
    HttpServer server([](auto&) { return HttpAnswer("late").after(50); });
    auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(answerTo({.address = server.address(), .timeOut = 0.2}).failed());
    EXPECT_LT(std::chrono::steady_clock::now() - start, 30s);
}

TEST(Web, followsRedirects) {
    HttpServer server([](const HttpRequest& request) {
        return request.path == "/old" ? HttpAnswer::redirect("/new") : HttpAnswer("found");
    });
    EXPECT_EQ(answerTo({server.address("/old")}).body, "found");
}

TEST(Web, asksThePlayersProxyOnlyForWhatIsElsewhere) {
    const HttpServer here([](auto&) { return "here"; }), proxy([](auto&) { return "proxy"; });
    // Each variable is removed before the next is set, so that each has to lead to the proxy
    // alone.
    for (const char* variable : {"http_proxy", "ALL_PROXY"}) {
        setenv(variable, proxy.address().c_str(), 1);
        for (const char* exception : {"", "other.example", "*"}) {
            setenv("no_proxy", exception, 1);
            EXPECT_EQ(answerTo({here.address()}).body, "here") << variable << " " << exception;
        }
        unsetenv("no_proxy");
        EXPECT_EQ(answerTo({here.address()}).body, "here") << variable;
        // Names under .example belong to nobody, so a status can only come from the proxy. It is a
        // 400 because this server doesn't answer for foreign addresses.
        EXPECT_EQ(answerTo({"http://game.example/"}).status, 400) << "it knows only its own addresses";
        unsetenv(variable);
    }
}

TEST(Web, tellsNobodyOfADroppedRequest) {
    HttpServer server([](auto&) { return "hello"; });
    Web web;
    int answers = 0;
    std::shared_ptr<WebRequest> one, other;
    // Whichever is answered first drops both, also when they end in the same frame.
    auto dropBoth = [&](auto&) {
        answers++;
        one = other = nullptr;
    };
    one = web.start({server.address()}, dropBoth);
    other = web.start({server.address()}, dropBoth);
    std::this_thread::sleep_for(50ms);
    runWeb(web);
    EXPECT_EQ(answers, 1);

    // Here the request itself goes on, since nobody holds a handle to drop. whileAlive silences
    // the callback because its owner is gone.
    auto owner = std::make_unique<Trackable>();
    web.get(server.address(), whileAlive(owner.get(), [&](auto&) { answers++; }));
    owner.reset();
    runWeb(web);
    EXPECT_EQ(answers, 1);
}

TEST(Web, showsItsProgress) {
    HttpServer server([](auto&) { return HttpAnswer("12345678").cutShort().thenSilence(); });
    Web web;
    auto request = web.start({server.address()});
    // cutShort sends half of the eight bytes and the server then falls silent, so progress stays
    // at 4 / 8. The test for done() keeps a failed request from looping forever.
    while (request->received() < 4 && !request->done())
        web.update();
    EXPECT_FLOAT_EQ(request->progress(), 0.5f);
    EXPECT_FALSE(request->done());
}

TEST(Web, keepsItsAnswersWhileTheProgramRests) {
    HttpServer server([](auto&) { return "saved"; });
    Web web;
    std::string answer;
    const auto request = web.start({server.address()}, [&](auto& came) { answer = came.body; });
    // keepGoing moves the transfer on but calls nobody. So done() may be true before the callback
    // has run, and only update delivers the answer.
    while (!request->done())
        web.keepGoing();
    EXPECT_EQ(answer, "");
    web.update();
    EXPECT_EQ(answer, "saved");
}

TEST(Web, letsWhatWasStartedLeaveAtTheEnd) {
    HttpServer server([](const HttpRequest& request) {
        return request.path == "/hangs" ? HttpAnswer::silence() : HttpAnswer("saved");
    });
    Web web;
    int answers = 0;
    web.post(server.address("/save"), {{"estate", std::string(300'000, 'x')}}, [&](auto&) { answers++; });
    web.finish();
    // Read without waiting, so finish may not return before the whole form has arrived: "estate="
    // has 7 bytes and the value 300,000.
    EXPECT_EQ(server.requests().at(0).body.size(), 300'007u);
    EXPECT_EQ(answers, 0);

    web.get(server.address("/hangs"), [&](auto&) { answers++; });
    auto start = std::chrono::steady_clock::now();
    web.finish(60);  // nobody will read the answer
    EXPECT_LT(std::chrono::steady_clock::now() - start, 30s);
    // finish may return when the request has left but the server hasn't noted it yet, so this
    // gives it 20 s or more.
    for (int i = 0; i < 10'000 && server.requests().size() < 2; i++)
        std::this_thread::sleep_for(2ms);
    EXPECT_EQ(server.requests().back().path, "/hangs");
    start = std::chrono::steady_clock::now();
    web.post(server.address("/hangs"), {}, [&](auto&) { answers++; });
    // The server never answers this form, so here the limit has to end the wait.
    web.finish(0.2);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 30s);
}

}  // namespace
}  // namespace tessel
