#include "app/friends_server.h"

#include <csignal>
#include <cstdio>

#include "app/client.h"
#include "app/options.h"
#include "core/data/string_helper.h"
#include "server/estate_server.h"
#include "server/missing_estate.h"
#include "tessel/data/numbers.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

constexpr int firstPort = 27127;  // none that the system gives to others by itself

// Each has a folder of his own, or he would be the same player.
std::string howToJoin(const std::string& host, const Options& options) {
    const std::string data = StringHelper::replaceAll(options.data.string(), "'", R"('\'')");
    const std::string own = data.empty() ? "" : " --data '" + data + "'";
    return fmt::format(R"(You play, on {2}, with
    ./play --server {0}{1}
A friend at this machine plays with
    ./play --server {0} --data ~/wrenholt-friend
and each further one with another folder. Ctrl+C ends the server{3}.
)",
                       host, own, options.keepsData ? "the estate that you have" : "a new estate",
                       options.keepsData ? "" : ", and no estate is kept");
}

}  // namespace

void serveFriends(const std::filesystem::path& files, const std::filesystem::path& players,
                  const Options& options) {
    // Its threads have to leave them alone, too.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const std::filesystem::path portFile = players / friendsPortFile;
    ServerOptions server = serverFrom(options);
    server.port = tessel::readNumber<int>(tessel::readFile(portFile).value_or("")).value_or(firstPort);
    // From the first time on it would be missed.
    if (!std::filesystem::exists(players / Players::fileName)) Players{players};
    EstateServer estates(files, players, server);
    const auto known = tessel::readOrMakeFile(portFile, std::to_string(estates.port()));
    if (known != std::to_string(estates.port()))
        std::printf("Something else is at port %d, so the server has another one this time.\n", server.port);
    std::fputs(howToJoin(estates.host(), options).c_str(), stdout);
    std::fflush(stdout);
    estates.prepare();
    int ignored;
    sigwait(&endings, &ignored);
    // Requests that have come are still handled. But nothing that hangs there may hold the process.
    alarm(10);
}

}  // namespace wrenholt
