// The estate server as a process of its own, for a client that is told of no other server. It never outlives
// who started it, not even one that crashes or is killed: it lives as long as its input is open. If it dies,
// the next request starts it again, at the same host.
//
//     ServerProcess server(options.data);
//     StaticConfig::instance().LOADER_PARAMS.useOwnServer(server.host());
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "server/server_options.h"
#include "tessel/base/handle.h"

namespace tessel {
struct WebCall;
}

namespace wrenholt {

class ServerProcess : public tessel::Trackable {
public:
    static constexpr const char* thisProgram = "/proc/self/exe";
    enum class Start { awaited, underWay };

    // Starts the client's program with --serve --attached. Without a folder for its data it has the same as
    // the client, the user's own. Throws ApplicationError when it does not start. One that is only under way
    // gets ready while the engine starts, which it doesn't need before awaitStart().
    explicit ServerProcess(const std::filesystem::path& data,
                           const std::filesystem::path& program = thisProgram,
                           const ServerOptions& options = {}, Start start = Start::awaited);
    void awaitStart();
    // Ends the server but keeps its process for startAgain(), as a new one costs more than what a server does
    // that is started often. After startAgain() comes awaitStart().
    void rest();
    void startAgain();
    // Returns when the process is gone.
    ~ServerProcess();

    const std::string& host() const { return host_; }  // "127.0.0.1:4711"

private:
    void begin();
    // False if it does not start.
    bool hasStarted();
    void end();
    void lead(tessel::WebCall& call);

    std::vector<std::string> words_;  // that start it
    int process_ = 0;
    int line_ = -1;  // to the input and from the output of the process
    std::string host_;
};

// What that process does: serves the files below the first folder, keeps its players in the second one,
// prints its host, and returns when its input ends. A letter lets it rest, the next one start again.
void serve(const std::filesystem::path& files, const std::filesystem::path& players,
           const ServerOptions& options = {});

}  // namespace wrenholt
