/*
 * Starts real servers inside the test process, asks them over HTTP and checks the bodies, statuses
 * and times that come back. Most tests go the same way: a temporary folder, an EstateServer on it,
 * a Web, and then answerTo for each question. These are locals, so they go in reverse order: the
 * Web first, the folder last. The last test has a plain HttpServer in place of the EstateServer,
 * to see what time a request carries.
 */
#include "server/estate_server.h"

#include <fstream>
#include <gmock/gmock.h>
#include <thread>

#include "core/config/loader_params.h"
#include "server/client_time.h"
#include "support/http_server.h"
#include "support/temporary_folder.h"
#include "tessel/base/clock.h"
#include "tessel/base/handle.h"
#include "tessel/data/dates.h"
#include "tessel/net/web_request.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

using namespace tessel;
using testing::AllOf, testing::HasSubstr, testing::Not;
namespace fs = std::filesystem;

// Web::instance() moves on only when it is updated, so the loop does that itself and sleeps a
// millisecond between looks. Each caller keeps a Web in scope meanwhile.
WebAnswer answerTo(WebCall call) {
    auto request = Web::instance().start(std::move(call));
    while (!request->done()) {
        Web::instance().update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return request->answer();
}

// In summer: other seasons have settings of their own.
TEST(EstateServer, servesTheGamesContentByteForByte) {
    // On Linux this link leads to the running binary, so the content is found beside it whatever
    // the working directory is.
    const fs::path content = fs::read_symlink("/proc/self/exe").parent_path() / "content/served";
    TemporaryFolder players;
    EstateServer server(content, players.path());
    Web web;
    int files = 0, packed = 0;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(content)) {
        if (!file.is_regular_file()) continue;
        const std::string path = file.path().lexically_relative(content);
        WebCall call{"http://" + server.host() + "/" + path + "?rev=7"};
        call.headers.emplace_back("Client-Time", std::to_string(fromUtcDate({2027, 6, 9})));
        const WebAnswer answer = answerTo(std::move(call));
        EXPECT_EQ(answer.error, "") << path;
        // Compared outside the macro's own equality, so that a failure prints the path and not two
        // whole files.
        EXPECT_TRUE(answer.body == readFile(file.path())) << path;
        files++;
        // Gzip data begins with these two bytes. The body is compared with the file above, so what
        // counts here is packed on the disk and arrives still packed.
        packed += answer.body.starts_with("\x1F\x8B");
    }
    // Without these two an empty folder would pass, as the loop would have nothing to check.
    EXPECT_GT(files, 10);
    EXPECT_GT(packed, 2) << "the configuration and the texts";
}

TEST(EstateServer, tellsNobodyButItsOwnClientWhereItsFilesAre) {
    for (const bool isClientsOwn : {true, false}) {
        const TemporaryFolder folder;
        // Written before the server starts, so that the login finds plain text where the players'
        // data belongs.
        writeFile(folder / Players::fileName, std::string(10'000, 'x'));
        const EstateServer server(folder.path(), folder.path(), {.isClientsOwn = isClientsOwn});
        Web web;
        const WebAnswer answer = answerTo(
            {"http://" + server.host() + "/auth/login", std::string("method=device_id&uid=Eve&secret=Eve")});
        EXPECT_THAT(answer.body, HasSubstr("is_for_player"));
        // The two sides must agree: the client's own server names the folder, any other must not.
        // The last part of the path is enough to give it away.
        EXPECT_EQ(answer.body.find(folder.path().filename()) != answer.body.npos, isClientsOwn);
    }
}

TEST(EstateServer, sendsTheClientToItself) {
    TemporaryFolder folder;
    EstateServer server(folder.path(), folder / "players");
    Web web;
    const WebAnswer answer =
        answerTo({"http://" + server.host() + "/assets/tilvane/config/loader.qzgp.prod.json"});

    // One takes in the served answer, the other is given the host directly. Comparing them through
    // the getters keeps the test free of the layout of the JSON.
    LoaderParams told, expected;
    told.update(Json::parse(answer.body));
    expected.useOwnServer(server.host());
    EXPECT_EQ(told.configServerUrl(), expected.configServerUrl());
    EXPECT_EQ(told.gameServerUrl(), expected.gameServerUrl());
    EXPECT_EQ(told.authServerUrl(), expected.authServerUrl());
    EXPECT_EQ(told.staticServerUrl(), expected.staticServerUrl());
    EXPECT_EQ(told.topUrl(), expected.topUrl());
    EXPECT_EQ(told.chatServers.selected(), expected.chatServers.selected());
}

TEST(EstateServer, keepsToItsFolder) {
    TemporaryFolder folder;
    writeFile(folder / "secret", "secret");
    writeFile(folder / "served/a file", "open");
    EstateServer server(folder / "served", folder / "players");
    Web web;
    // Each path is put after the host and a slash, so "/a%20file" is asked for as "//a%20file" and
    // is still found. "%2e%2e/secret" decodes to "../secret", which does exist beside the served
    // folder. "%00" puts a zero byte right after the name of a real file, where a C string would
    // end.
    const struct {
        std::string path;
        int status;
    } cases[] = {
        {"a%20file", 200},
        {"/a%20file", 200},
        {"", 404},
        {"nothing", 404},
        {"%2e%2e/secret", 404},
        {"x/..%2f..%2Fsecret", 404},
        {"/" + folder.path().string() + "/secret", 404},
        {"a%20file%00.png", 404},
        {std::string(5000, 'x'), 404},
    };
    for (const auto& [path, status] : cases)
        EXPECT_EQ(answerTo({"http://" + server.host() + "/" + path}).status, status) << path;
    EXPECT_EQ(answerTo({.address = "http://" + server.host() + "/a%20file", .body = "new"}).status, 405);
}

TEST(EstateServer, letsNobodyPlayForAnother) {
    TemporaryFolder folder;
    EstateServer server(folder / "served", folder / "players");
    Web web;
    const auto ask = [&](const std::string& page, const std::string& form) {
        return answerTo({.address = "http://" + server.host() + page, .body = form}).body;
    };
    const Json one = Json::parse(ask("/auth/login", "method=device_id&uid=one&secret=1"));
    const Json other = Json::parse(ask("/auth/login", "method=device_id&uid=other&secret=2"));
    // The farm and the key come from separate answers, so they can be mixed: one's farm with one's
    // key gets a session, with the other's key it gets none.
    const auto getUserData = [&](const Json& farm, const Json& key) {
        return ask("/get_user_data",
                   fmt::format("command=get_user_data&server_user_id={}&auth_key={}&session_key=",
                               farm["farm_id"].asText(), key["auth_key"].asText()));
    };
    EXPECT_THAT(getUserData(one, one), HasSubstr("session_key="));
    EXPECT_THAT(getUserData(one, other), AllOf(HasSubstr("multy_session"), Not(HasSubstr("session_key="))));
    EXPECT_THAT(getUserData(one, Json()), HasSubstr("multy_session"));
    EXPECT_THAT(getUserData(Json::object({{"farm_id", "../x"}}), one), HasSubstr("multy_session"));
}

TEST(EstateServer, livesInTheTimeOfTheClient) {
    int64_t time = 0;
    HttpServer server([&](const HttpRequest& request) {
        time = timeOf(request);
        return "";
    });
    Clock clock;
    Web web;
    Trackable client;
    answerTo({server.address()});
    EXPECT_LT(time - systemUtc(), 1000) << "a stranger's request";

    tellTime(client, server.address());
    clock.startFrame(0.5);
    // A year in seconds, 31,536,000. So far from the system's time, an equal value below can come
    // only from the client's clock.
    clock.jump(3600 * 24 * 365);
    answerTo({server.address()});
    EXPECT_EQ(time, clock.utc());
}

}  // namespace
}  // namespace wrenholt
