/*
 * Logs in against prepared answers and checks that a login leaves either everything or nothing
 * behind. The first test serves one bad answer at a time and looks at the login info, the stored
 * credentials, the number of requests and the log. The second begins at a broken server and
 * expects the good one to be selected at the end.
 */
#include "platform/login/server_auth.h"

#include "platform/login/login_test.h"

namespace wrenholt {
namespace {

struct ServerAuthTest : LoginTest {};

TEST_F(ServerAuthTest, isAWholeLoginOrNone) {
    using tessel::HttpAnswer;
    const struct {
        HttpAnswer answer;
        // An answer that can't be read is asked for again, 11 requests in all, but JSON without a
        // usable login ends it after one.
        size_t requests;
    } cases[] = {
        {"<html>Welcome to the airport</html>", 11},
        {{503, "out for lunch"}, 11},
        {HttpAnswer(R"({"farm_id": "7", "auth_key": "key 8"})").cutShort(), 11},
        {"{}", 1},
        {"[]", 1},
        {R"({"error": "You are banned"})", 1},
        {R"({"farm_id": "7"})", 1},
        {R"({"farm_id": null, "auth_key": "key 8"})", 1},
    };
    size_t before = 0;
    for (const auto& [answer, requests] : cases) {
        startAgain();
        serve("/broken/login", answer);
        setAuthServers({host(server) + "broken/"});
        EXPECT_EQ(logIn(), "");
        EXPECT_FALSE(api->loginInfo);
        EXPECT_FALSE(storage->socialPlatformCredentials());
        EXPECT_EQ(requestsOf("/broken/login") - before, requests);
        before = requestsOf("/broken/login");
        EXPECT_EQ(log->getStoredLog().find("key 8"), std::string::npos);
    }
}

TEST_F(ServerAuthTest, goesOnToTheNextServer) {
    const std::string good = "//" + estate->host() + "/auth/", broken = host(server) + "broken/";
    setAuthServers({good, broken});
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    // Without this the login could begin at the good server and show nothing about moving on.
    while (servers.authServers.selected() != broken)
        servers.authServers.selectNext();
    EXPECT_EQ(logIn(), "");
    EXPECT_EQ(servers.authServers.selected(), good);
}

}  // namespace
}  // namespace wrenholt
