/*
 * Sends requests through HttpRequestHelper to a local server and checks both the answer and which
 * game server is chosen afterwards. The fixture puts the local server in front of a second
 * address, and ask() runs the loop until one of the two callbacks has filled end.
 */
#include "core/data/http_request_helper.h"

#include "core/resources/resources_test.h"

using namespace wrenholt;

struct HttpRequestHelperTest : ResourcesTest {
    HttpRequestHelperTest() {
        // The selector takes addresses without the scheme, so only "http:" is cut off and the
        // slashes stay.
        const std::string host = server.address().substr(std::string("http:").size());
        StaticConfig::instance().LOADER_PARAMS.gameServers = ServerSelector({host, "//second.example/"});
        // The selector need not start with the first address, so it is turned until the local
        // server is chosen.
        while (gameServerUrl() != "http:" + host)
            StaticConfig::instance().LOADER_PARAMS.gameServers.selectNext();
    }

    std::string gameServerUrl() { return StaticConfig::instance().LOADER_PARAMS.gameServerUrl(); }
    void ask(const std::string& path) {
        HttpRequestHelper::makeRequestToGameServer(
            path, {{"receipt", "a&b"}},
            [this](const tessel::Json& answer) { end = "answer " + answer.write(); },
            [this](const std::string&) { end = "error"; }, 1);
        // Neither callback may run inside the call itself; callers can rely on it returning first.
        EXPECT_EQ(end, "");
        runUntil([this] { return !end.empty(); });
    }

    std::string end;
};

TEST_F(HttpRequestHelperTest, postsAndReadsJson) {
    answers.insert({"/api/confirm", R"({"result": {"status": "OK"}})"});
    ask("/api/confirm");
    EXPECT_EQ(end, R"(answer {"result":{"status":"OK"}})");
    EXPECT_EQ(server.requests().at(0).body, "receipt=a%26b");
    EXPECT_NE(gameServerUrl(), "http://second.example/");
}

TEST_F(HttpRequestHelperTest, goesOnToTheNextServerAfterTheLastFailure) {
    ask("api/none");
    EXPECT_EQ(end, "error");
    // The count of 1 given in ask() allows one repeat, so two requests arrive before the error is
    // reported and the next server chosen.
    EXPECT_EQ(server.requests().size(), 2u);
    EXPECT_EQ(gameServerUrl(), "http://second.example/");
}
