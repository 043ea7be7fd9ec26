// `./play --serve`, started as a person would start it.

#include <csignal>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <optional>
#include <sys/wait.h>
#include <unistd.h>

#include "servers.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using namespace tessel;

class FriendsServer {
public:
    // Nobody types anything there: it runs in the background.
    explicit FriendsServer(const std::filesystem::path& data) {
        int output[2];
        if (pipe2(output, O_CLOEXEC) != 0) std::abort();
        process_ = fork();
        if (process_ == 0) {
            dup2(open("/dev/null", O_RDONLY), STDIN_FILENO);
            dup2(output[1], STDOUT_FILENO);
            execl(clientProgram().c_str(), "wrenholt-client", "--serve", "--data", data.c_str(), nullptr);
            _exit(1);
        }
        close(output[1]);
        FILE* lines = fdopen(output[0], "r");
        for (char line[1000]; printed.find("Ctrl+C") == printed.npos && std::fgets(line, sizeof line, lines);)
            printed += line;
        std::fclose(lines);
    }
    ~FriendsServer() {
        int result = -1;
        kill(process_, SIGTERM);
        waitpid(process_, &result, 0);
        EXPECT_EQ(result, 0);
    }

    std::string host() const {
        const std::string before = "--server ";
        const size_t begin = printed.find(before) + before.size();
        return printed.substr(begin, printed.find_first_of(" \n", begin) - begin);
    }

    std::string printed;

private:
    pid_t process_;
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
