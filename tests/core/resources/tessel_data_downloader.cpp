/*
 * Checks what the downloader sends, how it tries again and when it must stay silent. The fixture
 * runs one download to its end and returns the body or the message, and the tests then look at the
 * requests that the servers noted. Servers of the game are told a version and the number of the
 * retry; others get the address as it was given. When a server fails, the next one of the list
 * takes its place.
 */
#include "core/resources/tessel_data_downloader.h"

#include "core/resources/resources_test.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;
using tessel::HttpServer;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

struct TesselDataDownloaderTest : ResourcesTest {
    // Loads it to its end.
    std::string load(Download download) {
        // An empty result means that the download still runs, so the last one's has to go first,
        // and an empty body would not end the wait.
        result.clear();
        downloader.load(
            std::move(download), [this](std::string& body) { result = std::move(body); },
            [this](const std::string& message) { result = "error: " + message; });
        runUntil([this] { return !result.empty(); });
        return result;
    }

    TesselDataDownloader downloader;
    std::string result;
};

TEST_F(TesselDataDownloaderTest, tellsOwnServersWhichVersionItWants) {
    const std::pair<ResourceType, const char*> cases[] = {{ResourceType::IMAGE, "asset_rev=none1"},
                                                          {ResourceType::BUNDLE, "asset_rev=bundlecrcrev77"},
                                                          {ResourceType::TEXT, "asset_rev=.*_[0-9]+"}};
    for (const auto& [type, revision] : cases) {
        // Nothing is there, so the download is tried a second time. That last request is the one
        // looked at, hence ret_n=1. The rev of 77 shows up for the bundle but not for the image.
        load({.url = url("missing?a=b"), .type = type, .rev = "77", .retries = 1});
        EXPECT_THAT(server.requests().back().query, MatchesRegex(std::string("a=b&ret_n=1&") + revision));
    }
}

TEST_F(TesselDataDownloaderTest, tellsForeignServersNothing) {
    // The address of the game's own server stands in the query, which must not make this one count
    // as its own.
    HttpServer foreign([](const auto&) { return HttpAnswer(500, "no"); });
    EXPECT_EQ(load({.url = foreign.address("/?next=") + url(""), .retries = 1}), "error: 500 error(text=no)");
    EXPECT_EQ(foreign.requests().size(), 2);
    EXPECT_EQ(foreign.requests()[1].query, "next=" + url(""));
}

TEST_F(TesselDataDownloaderTest, postsForms) {
    answers.insert({"/process", "done"});
    // The variables make it a POST with the form in its body. The user's id is repeated in the
    // query as uid.
    EXPECT_EQ(load({.url = url("process"), .urlVars = URLVariables{{"server_user_id", 42}, {"name", "a b"}}}),
              "done");
    const tessel::HttpRequest request = server.requests().at(0);
    EXPECT_EQ(request.method, "POST");
    EXPECT_EQ(request.body, "server_user_id=42&name=a%20b");
    EXPECT_THAT(request.query, MatchesRegex("asset_rev=.*&rand=[0-9]+&uid=42"));
}

TEST_F(TesselDataDownloaderTest, keepsKeysOutOfTheLog) {
    std::string log;
    const tessel::LogHandler before =
        tessel::setLogHandler([&](const tessel::LogLine& line) { log += line.text; });
    load({.url = url("process?auth_key_cash=secret&version=2&session_key_cash=secret"), .retries = 0});
    // The handler writes into a local text, so the former one must be back before that ends.
    tessel::setLogHandler(before);
    EXPECT_THAT(log, HasSubstr("process?auth_key_cash=&version=2&session_key_cash="));
    EXPECT_THAT(log, Not(HasSubstr("secret")));
}

TEST_F(TesselDataDownloaderTest, fallsSilentWhenAborted) {
    answers.insert({"/a", "hello"});
    downloader.load({.url = url("a")}, [this](std::string&) { result = "never"; });
    // Aborted before any frame has run; the same downloader is then used again.
    downloader.abort();
    downloader.load(
        {.url = url("missing")}, [](std::string&) {}, [this](const std::string&) { result = "never"; });
    // Now the request has reached the server, so abort has to stop both the answer and the retry.
    runUntil([this] { return requestsOf("/missing") == 1; });
    downloader.abort();
    for (int i = 0; i < 5; i++)
        frame(1);
    EXPECT_EQ(result, "");
    EXPECT_EQ(requestsOf("/missing"), 1) << "nor does it try again";
}

TEST_F(TesselDataDownloaderTest, goesOnToTheNextServer) {
    HttpServer silent([](const auto&) { return HttpAnswer::silence(); });
    HttpServer hasty([](const auto&) { return HttpAnswer("a long text").cutShort(); });
    HttpServer good([](const auto&) { return HttpAnswer("a long text"); });
    const auto bare = [](const HttpServer& server) {
        return server.address().substr(std::string("http:").size());
    };
    // Nothing listens at the first address, the second never answers and the third breaks off
    // within the body. Just the fourth gives the text.
    setServers({"//127.0.0.1:1/", bare(silent), bare(hasty), bare(good)});

    EXPECT_EQ(load({.url = url("a"), .retries = 1}), "a long text");
    const size_t before = silent.requests().size() + hasty.requests().size();
    EXPECT_EQ(load({.url = url("b"), .retries = 1}), "a long text");
    EXPECT_EQ(silent.requests().size() + hasty.requests().size(), before)
        << "it stays with the one that works";

    // With no good server left it has to end in an error rather than go round for ever.
    setServers({"//127.0.0.1:1/", bare(silent), bare(hasty)});
    EXPECT_THAT(load({.url = url("c"), .retries = 1}), HasSubstr("error: "));
}

}  // namespace
}  // namespace wrenholt
