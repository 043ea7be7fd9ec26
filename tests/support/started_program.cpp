/*
 * Runs a program as a child whose standard input and output are one end of a socket pair, while
 * the test holds the other end as a stream. The constructor starts the child, write() and read()
 * talk with it, and end() signals it, waits until it is gone and closes the stream. A process
 * number of 0 marks that as done, so the destructor's own end() then does nothing.
 */
#include "support/started_program.h"

#include <chrono>
#include <stdexcept>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace tessel {

namespace {

constexpr std::chrono::seconds longest(120);

}  // namespace

StartedProgram::StartedProgram(std::vector<std::string> words, Input input)
    : name_(fmt::format("{}", fmt::join(words, " "))) {
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) std::abort();
    // Only this direction is shut: the child reads the end of its input at once, but its output
    // still arrives.
    if (input == Input::closed) shutdown(ends[0], SHUT_WR);
    process_ = fork();
    if (process_ == 0) {
        dup2(ends[1], STDIN_FILENO);
        dup2(ends[1], STDOUT_FILENO);
        execv(arguments[0], arguments.data());
        _exit(1);
    }
    // If the parent kept this copy open, read() would not see the end of the output when the child
    // exits.
    close(ends[1]);
    // Makes getline() in read() fail after 120 silent seconds.
    const timeval patience{longest.count(), 0};
    setsockopt(ends[0], SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    line_ = fdopen(ends[0], "r+");
}

void StartedProgram::write(const std::string& text) {
    // Without the flag, writing to a program that has ended would raise SIGPIPE in the test.
    send(fileno(line_), text.data(), text.size(), MSG_NOSIGNAL);
}

std::string StartedProgram::read() {
    char* text = nullptr;
    size_t size = 0;
    const ssize_t length = getline(&text, &size, line_);
    const std::string line(text, std::max<ssize_t>(length - 1, 0));
    free(text);
    if (length < 0) throw std::runtime_error("A line was awaited, but nothing more came from " + name_);
    return line;
}

int StartedProgram::end(int signal) {
    int status = 0;
    if (!process_) return status;
    kill(process_, signal);
    const auto start = std::chrono::steady_clock::now();
    while (waitpid(process_, &status, WNOHANG) == 0) {
        if (std::chrono::steady_clock::now() > start + longest) kill(process_, SIGKILL);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    process_ = 0;
    fclose(line_);
    return status;
}

}  // namespace tessel
