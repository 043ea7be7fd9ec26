// `./play --serve`, started as a person would start it.

#include <gmock/gmock.h>
#include <optional>

#include "servers.h"
#include "support/running_game.h"
#include "support/started_program.h"

namespace wrenholt {
namespace {

using namespace tessel;

class FriendsServer {
public:
    // Nobody types anything there: it runs in the background.
    explicit FriendsServer(const std::filesystem::path& data)
        : program_({clientProgram(), "--serve", "--data", data}, StartedProgram::Input::closed) {
        while (printed.find("Ctrl+C") == printed.npos)
            printed += program_.read() + "\n";
    }
    ~FriendsServer() { EXPECT_EQ(program_.end(SIGTERM), 0); }

    std::string host() const {
        const std::string before = "--server ";
        const size_t begin = printed.find(before) + before.size();
        return printed.substr(begin, printed.find_first_of(" \n", begin) - begin);
    }

    std::string printed;

private:
    StartedProgram program_;
};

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
