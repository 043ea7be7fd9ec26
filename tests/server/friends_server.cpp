// `./play --serve`, started as a person would start it.

#include "friends_server.h"

#include <gmock/gmock.h>
#include <optional>

#include "support/running_game.h"

namespace wrenholt {
namespace {

using namespace tessel;

// The server is started, doubled, ended and started anew on one data folder, and a game that was
// begun at its first address has to go on at the last.
TEST(FriendsServer, isFoundAtTheSameHostAgainAndPlayersGoOn) {
    const TemporaryFolder folder;
    const std::filesystem::path data = folder / "Ann's estate";
    std::optional<FriendsServer> server(data);
    const std::string host = server->host();
    // The printed command is cut out from "./play" to the end of its line and split by a shell,
    // whose fifth word must be the data folder. "Ann's estate" has an apostrophe and a space, so
    // it comes back whole only if the line quotes it.
    const size_t line = server->printed.find("./play"), end = server->printed.find('\n', line);
    StartedProgram shell(
        {"/bin/sh", "-c", fmt::format(R"(set -- {}; echo "$5")", server->printed.substr(line, end - line))});
    EXPECT_EQ(shell.read(), data.native()) << "whoever copies the line plays on there";
    RunningGame game(host);
    game.startTime.reset();  // the server has a clock of its own
    game.start();
    {
        const FriendsServer second(data);
        EXPECT_NE(second.host(), host);
        EXPECT_THAT(second.printed, testing::HasSubstr("another one this time"));
    }
    server.reset();
    server.emplace(data);
    EXPECT_EQ(server->host(), host);
    // The game still holds the old host, so this save needs the restarted server to answer there.
    game.save();
    EXPECT_FALSE(RunningGame::wasRefused());
}

}  // namespace
}  // namespace wrenholt
