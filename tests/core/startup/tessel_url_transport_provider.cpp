/*
 * Sends requests through TesselUrlTransportProvider to a local HTTP server and checks their order,
 * pace, repeats and log. The server notes the time of each request and picks its answer by path: a
 * refusal, an error or an echo of the parameters. Both callbacks of invoke() write to one list, so
 * it shows the order in which requests ended, whatever their outcome.
 */
#include "core/startup/tessel_url_transport_provider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

#include "support/frames.h"
#include "support/http_server.h"
#include "support/patience.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct UrlTransport : testing::Test {
    UrlTransport() {
        previousLog = tessel::setLogHandler([this](const tessel::LogLine& line) { log += line.text + "\n"; });
    }
    // The handler writes to a member of this fixture, so it has to be gone before the members are.
    ~UrlTransport() { tessel::setLogHandler(previousLog); }

    void invoke(HttpMethod method, const std::string& path) {
        transport.invokeApiRequest(
            method, server.address(path), {{"sid", "secret1"}, {"user", "7"}, {"sig", "secret2"}},
            [this](const std::string& answer) { ended.push_back(answer); },
            [this](const std::string& error) { ended.push_back("failed: " + error); });
    }
    void runUntil(const std::function<bool()>& done,
                  const std::source_location& where = std::source_location::current()) {
        // After each short run of frames the web is driven until nothing is under way, so a slow
        // answer isn't overtaken by the frames.
        const auto meanwhile = [&] {
            frames.run(0.05);
            while (web.busy()) {
                web.update();
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
        };
        tessel::waitUntil(done, meanwhile, where);
    }

    Frames frames;
    tessel::Web web;
    int refusals = 0;
    std::vector<double> times;
    tessel::HttpServer server{[this](const tessel::HttpRequest& request) -> tessel::HttpAnswer {
        times.push_back(tessel::Clock::instance().seconds());
        if (request.path == "/busy") return "{error: Too many requests per second}";
        if (request.path == "/broken") return {500, "out of order"};
        // Only this path moves the counter. Its first request is refused in the text of the
        // answer, and later ones fall through to the echo.
        if (request.path == "/once-busy" && refusals++ == 0) return "Too many requests per second";
        return request.method + " " + request.query + request.body;
    }};
    TesselUrlTransportProvider transport;
    std::vector<std::string> ended;
    std::string log;
    tessel::LogHandler previousLog;
};

TEST_F(UrlTransport, sendsOneRequestAfterTheOtherAndRefusedOnesAgain) {
    invoke(HttpMethod::GET, "/once-busy");
    invoke(HttpMethod::POST, "/b");
    runUntil([&] { return ended.size() == 2; });
    const std::string params = "sid=secret1&user=7&sig=secret2";
    // The refused GET goes behind the waiting POST: the server sees GET, POST, GET, and the POST
    // ends first.
    EXPECT_THAT(ended, ElementsAre("POST " + params, "GET " + params));
    ASSERT_EQ(times.size(), 3u);
    // Half a second lies between two requests, less 1 ms for rounding; a repeated one keeps to it
    // as well.
    EXPECT_GE(times[1] - times[0], 0.499);
    EXPECT_GE(times[2] - times[1], 0.499);
}

TEST_F(UrlTransport, givesUpAfterTenTries) {
    invoke(HttpMethod::GET, "/broken");
    runUntil([&] { return ended.size() == 1; });
    EXPECT_EQ(server.requests().size(), 10u);
    invoke(HttpMethod::GET, "/busy");
    runUntil([&] { return ended.size() == 2; });
    EXPECT_EQ(server.requests().size(), 20u);
    // The text of a status 500 reaches the callback, while a refusal that never ended arrives
    // without its text.
    EXPECT_THAT(ended, ElementsAre("failed: out of order", "failed: "));
}

TEST_F(UrlTransport, logsNoSecrets) {
    invoke(HttpMethod::GET, "/echo");
    transport.invokeApiRequest(HttpMethod::GET, server.address("/broken"), {{"sid", "secret"}}, nullptr);
    // This request has no callbacks, so only the log can tell that it is over.
    runUntil([&] { return log.find("request never completed") != std::string::npos; });
    EXPECT_THAT(ended, ElementsAre(HasSubstr("secret")));
    EXPECT_THAT(log, HasSubstr("user=7"));
    EXPECT_THAT(log, Not(HasSubstr("secret")));
}

}  // namespace
}  // namespace wrenholt
