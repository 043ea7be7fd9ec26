#include "server/server_process.h"

#include <csignal>
#include <cstdio>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "server/client_time.h"
#include "server/estate_server.h"
#include "tessel/base/errors.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The process's number, or 0. It gets the end of the line and nothing else that is open here.
int start(const std::filesystem::path& program, const std::filesystem::path& data,
          const ServerOptions& options, int end) {
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, end, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, end, STDOUT_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    // In a group of its own it isn't interrupted from the terminal before the client has saved.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);

    std::vector<std::string> words = {program, "--serve"};
    if (!data.empty()) words.insert(words.end(), {"--data", data});
    if (options.developer) words.push_back("--developer");
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int process = 0;
    if (posix_spawn(&process, program.c_str(), &files, &attributes, arguments.data(), environ) != 0)
        process = 0;
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    return process;
}

// Empty if the other end closes first.
std::string readLine(int line) {
    std::string text;
    char letter;
    while (read(line, &letter, 1) == 1) {
        if (letter == '\n') return text;
        text += letter;
    }
    return "";
}

}  // namespace

ServerProcess::ServerProcess(const std::filesystem::path& data, const std::filesystem::path& program,
                             const ServerOptions& options) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw ApplicationError("There is no connection left for the estate server");
    line_ = ends[0];
    process_ = start(program, data, options, ends[1]);
    close(ends[1]);
    host_ = readLine(line_);
    if (host_.empty()) {
        end();
        throw ApplicationError("The estate server does not start");
    }
    tellTime(*this, "http://" + host_ + "/");
}

ServerProcess::~ServerProcess() {
    end();
}

void ServerProcess::end() {
    close(line_);
    if (process_) waitpid(process_, nullptr, 0);
}

void serve(const std::filesystem::path& files, const std::filesystem::path& players,
           const ServerOptions& options) {
    const EstateServer server(files, players, options);
    std::puts(server.host().c_str());
    std::fflush(stdout);
    char ignored;
    while (read(STDIN_FILENO, &ignored, 1) == 1) {
    }
    // Requests that have come are still handled. But nothing that hangs there may hold the process.
    alarm(10);
}

}  // namespace wrenholt
