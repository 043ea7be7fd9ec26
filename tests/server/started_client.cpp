// The client's own program beside a server, started as a person would start it.

#include <gmock/gmock.h>

#include "server/players.h"
#include "server/server_process.h"
#include "servers.h"
#include "support/temporary_folder.h"
#include "tessel/net/web_request.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

using namespace tessel;

// Plays until the estate is there, and gives all that was printed.
std::string startClient(const TemporaryFolder& device, const std::string& options = "") {
    writeFile(device / "steps", "wait LoaderWindow\nwait !LoaderWindow\nwait 1\n");
    const std::string command = clientCommand(
        fmt::format("--offscreen --size 640x360 --data {0} --steps {0}/steps {1} >{0}/printed 2>&1",
                    device.path().native(), options));
    const int code = std::system(command.c_str());
    const std::string printed = readFile(device / "printed").value_or("");
    EXPECT_EQ(code, 0) << printed;
    // A sanitizer that has found nothing may still have its say at the end.
    return printed.substr(0, std::min(("\n" + printed).find("\n=="), ("\n" + printed).find("\n-----")));
}

TEST(StartedClient, printsNothingWhileAllGoesWellUnlessADeveloperAsks) {
    const TemporaryFolder device;
    EXPECT_EQ(startClient(device), "");
    EXPECT_THAT(startClient(device, "--developer"), testing::HasSubstr("loading game"));
}

TEST(StartedClient, joinsAServerThatRuns) {
    const TemporaryFolder shared, one, other;
    Web web;
    const ServerProcess server(shared.path(), clientProgram());
    for (const TemporaryFolder* device : {&one, &other, &one}) {
        startClient(*device, "--server " + server.host());
        EXPECT_FALSE(std::filesystem::exists(*device / Players::fileName));
    }
    EXPECT_EQ(Players(shared.path()).run("SELECT * FROM players WHERE state != '' AND farm_id > 1000").size(),
              2);
}

}  // namespace
}  // namespace wrenholt
