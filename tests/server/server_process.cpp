/*
 * Checks that a server process ends with its owner, whether that is destroyed or killed, and that
 * a failed start is reported. The processes are counted by the data folder on their command line,
 * so each test that counts them uses fresh folders and sees no servers but its own.
 */
#include "server/server_process.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "servers.h"
#include "support/temporary_folder.h"
#include "tessel/base/errors.h"
#include "tessel/net/web_request.h"

namespace wrenholt {
namespace {

using namespace tessel;
namespace fs = std::filesystem;

// Waits until there are so many; gives up after ten seconds.
void expectServers(size_t count, const fs::path& data) {
    for (int tries = 0; tries < 2000 && serversOf(data).size() != count; tries++)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(serversOf(data).size(), count);
}

TEST(ServerProcess, livesAsLongAsItsOwner) {
    TemporaryFolder one, other;
    Web web;
    auto first = std::make_unique<ServerProcess>(one.path(), clientProgram());
    ServerProcess second(other.path(), clientProgram());
    EXPECT_NE(first->host(), second.host());
    EXPECT_EQ(serversOf(one.path()).size(), 1);

    first.reset();
    // Counted at once and not with expectServers: the process must be gone when the destructor
    // returns.
    EXPECT_EQ(serversOf(one.path()).size(), 0);
    EXPECT_EQ(serversOf(other.path()).size(), 1);
}

TEST(ServerProcess, endsWhenItsOwnerIsKilled) {
    TemporaryFolder data;
    // The child must never leave its branch, or it would run the rest of the test as a second
    // copy.
    const pid_t owner = fork();
    if (owner == 0) {
        Web web;
        ServerProcess server(data.path(), clientProgram());
        for (;;)
            pause();
    }
    expectServers(1, data.path());
    // SIGKILL can't be caught, so no destructor runs in the owner and the server has to notice by
    // itself.
    kill(owner, SIGKILL);
    waitpid(owner, nullptr, 0);
    expectServers(0, data.path());
}

TEST(ServerProcess, saysWhenItCannotStart) {
    // First a program that doesn't exist, then one that starts but ends at once without serving.
    EXPECT_THROW(ServerProcess("", "/nothing/here"), ApplicationError);
    EXPECT_THROW(ServerProcess("", "/bin/true"), ApplicationError);
}

}  // namespace
}  // namespace wrenholt
