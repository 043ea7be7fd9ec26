// `./play --serve`, started as a person would start it.

#include "friends_server.h"

#include <gmock/gmock.h>
#include <optional>

#include "support/running_game.h"

namespace wrenholt {
namespace {

using namespace tessel;

TEST(FriendsServer, isFoundAtTheSameHostAgainAndPlayersGoOn) {
    const TemporaryFolder data;
    std::optional<FriendsServer> server(data.path());
    const std::string host = server->host();
    RunningGame game(host);
    game.startTime.reset();  // the server has a clock of its own
    game.start();
    {
        const FriendsServer second(data.path());
        EXPECT_NE(second.host(), host);
        EXPECT_THAT(second.printed, testing::HasSubstr("another one this time"));
    }
    server.reset();
    server.emplace(data.path());
    EXPECT_EQ(server->host(), host);
    game.save();
    EXPECT_FALSE(RunningGame::wasRefused());
}

}  // namespace
}  // namespace wrenholt
