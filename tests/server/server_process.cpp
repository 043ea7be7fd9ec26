#include "server/server_process.h"

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "support/temporary_folder.h"
#include "tessel/base/errors.h"
#include "tessel/net/web_request.h"

namespace wrenholt {
namespace {

using namespace tessel;
namespace fs = std::filesystem;

const fs::path client = fs::read_symlink("/proc/self/exe").parent_path() / "wrenholt-client";

// How many servers on this machine keep their data in this folder.
int serversOf(const fs::path& data) {
    int count = 0;
    for (const fs::directory_entry& process : fs::directory_iterator("/proc")) {
        std::ifstream file(process.path() / "cmdline");
        const std::string words((std::istreambuf_iterator<char>(file)), {});
        count += words.find("--serve") != std::string::npos && words.find(data) != std::string::npos;
    }
    return count;
}

// Waits until there are so many; gives up after ten seconds.
void expectServers(int count, const fs::path& data) {
    for (int tries = 0; tries < 2000 && serversOf(data) != count; tries++)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(serversOf(data), count);
}

TEST(ServerProcess, livesAsLongAsItsOwner) {
    TemporaryFolder one, other;
    Web web;
    auto first = std::make_unique<ServerProcess>(one.path(), client);
    ServerProcess second(other.path(), client);
    EXPECT_NE(first->host(), second.host());
    EXPECT_EQ(serversOf(one.path()), 1);

    first.reset();
    EXPECT_EQ(serversOf(one.path()), 0);
    EXPECT_EQ(serversOf(other.path()), 1);
}

TEST(ServerProcess, endsWhenItsOwnerIsKilled) {
    TemporaryFolder data;
    const pid_t owner = fork();
    if (owner == 0) {
        Web web;
        ServerProcess server(data.path(), client);
        for (;;)
            pause();
    }
    expectServers(1, data.path());
    kill(owner, SIGKILL);
    waitpid(owner, nullptr, 0);
    expectServers(0, data.path());
}

TEST(ServerProcess, saysWhenItCannotStart) {
    EXPECT_THROW(ServerProcess("", "/nothing/here"), ApplicationError);
    EXPECT_THROW(ServerProcess("", "/bin/true"), ApplicationError);
}

}  // namespace
}  // namespace wrenholt
