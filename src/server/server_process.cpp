#include "server/server_process.h"

#include <csignal>
#include <cstdio>
#include <malloc.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "server/client_time.h"
#include "server/estate_server.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The process's number, or 0. It gets the end of the line and nothing else that is open here.
int spawn(std::vector<std::string> words, int end) {
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, end, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, end, STDOUT_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    // In a group of its own it isn't interrupted from the terminal before the client has saved.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);

    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int process = 0;
    if (posix_spawn(&process, arguments[0], &files, &attributes, arguments.data(), environ) != 0) process = 0;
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

// One that hangs is ended by force.
void awaitEnd(int process) {
    using namespace std::chrono_literals;
    const auto latest = std::chrono::steady_clock::now() + 30s;
    while (waitpid(process, nullptr, WNOHANG) == 0) {
        if (std::chrono::steady_clock::now() > latest) kill(process, SIGKILL);
        std::this_thread::sleep_for(5ms);
    }
}

// False when nobody is there any more.
bool awaitLetter() {
    char letter;
    return read(STDIN_FILENO, &letter, 1) == 1;
}

void printLine(const std::string& line) {
    std::puts(line.c_str());
    std::fflush(stdout);
}

}  // namespace

ServerProcess::ServerProcess(const std::filesystem::path& data, const std::filesystem::path& program,
                             const ServerOptions& options, Start start) {
    words_ = {program, "--serve"};
    if (!data.empty()) words_.insert(words_.end(), {"--data", data});
    words_.push_back("--attached");
    if (options.developer) words_.push_back("--developer");
    if (options.undisturbed) words_.push_back("--undisturbed");
    if (options.ownClock) words_.push_back("--own-clock");
    if (!options.newPlayer.empty()) words_.insert(words_.end(), {"--new-player", options.newPlayer});
    begin();
    if (start == Start::awaited) awaitStart();
}

void ServerProcess::awaitStart() {
    if (!hasStarted()) {
        // It was ended meanwhile, and gets another chance.
        begin();
        if (!hasStarted()) throw ApplicationError("The estate server does not start");
    }
    tellTime(*this, "http://" + host_ + "/");
    Web::instance().starts.add(this, &ServerProcess::lead);
}

// If it is dead, awaitStart() hears of it.
void ServerProcess::rest() {
    send(line_, "\n", 1, MSG_NOSIGNAL);
    readLine(line_);
}

void ServerProcess::startAgain() {
    host_.clear();
    send(line_, "\n", 1, MSG_NOSIGNAL);
}

ServerProcess::~ServerProcess() {
    end();
}

void ServerProcess::begin() {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
    line_ = ends[0];
    std::vector<std::string> words = words_;
    if (!host_.empty()) words.insert(words.end(), {"--port", host_.substr(host_.find(':') + 1)});
    process_ = spawn(std::move(words), ends[1]);
    close(ends[1]);
}

bool ServerProcess::hasStarted() {
    const std::string host = readLine(line_);
    if (host_.empty()) host_ = host;
    const bool isFound = !host.empty() && host == host_;
    if (!isFound) end();
    return isFound;
}

void ServerProcess::end() {
    if (line_ >= 0) close(std::exchange(line_, -1));
    if (process_) awaitEnd(std::exchange(process_, 0));
}

// A request that the server took with it when it died is sent again by whoever sent it, and comes here.
void ServerProcess::lead(WebCall& call) {
    if (!call.address.starts_with("http://" + host_ + "/")) return;
    char letter;
    if (line_ >= 0 && recv(line_, &letter, 1, MSG_DONTWAIT) != 0) return;
    logWarning("The estate server has ended, and is started again");
    end();
    begin();
    if (!hasStarted()) logError("The estate server does not start");
}

void serve(const std::filesystem::path& files, const std::filesystem::path& players,
           const ServerOptions& options) {
    // Each of them keeps some of what was freed, and there would be one for each thread.
    mallopt(M_ARENA_MAX, 8);
    while (true) {
        std::optional<EstateServer> server(std::in_place, files, players, options);
        printLine(server->host());
        server->prepare();
        const bool rests = awaitLetter();
        // Requests that have come are still handled. But nothing that hangs there may hold the process.
        alarm(10);
        server.reset();
        if (!rests) return;
        alarm(0);
        printLine("");
        if (!awaitLetter()) return;
    }
}

}  // namespace wrenholt
