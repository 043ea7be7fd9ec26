// Another program, which a test talks with by lines. If it ends or says nothing for two minutes, whoever
// waits for a line ends his test with it.
#pragma once

#include <csignal>
#include <cstdio>
#include <string>
#include <vector>

namespace tessel {

class StartedProgram {
public:
    enum class Input { open, closed };
    explicit StartedProgram(std::vector<std::string> words, Input input = Input::open);
    StartedProgram(const StartedProgram&) = delete;
    ~StartedProgram() { end(SIGKILL); }

    void write(const std::string& text);
    // The next line.
    std::string read();

    void signal(int signal) const { kill(process_, signal); }
    // Returns when it is gone, with its status as waitpid() tells it. It is killed if it takes too long.
    int end(int signal);

private:
    std::string name_;
    int process_ = 0;
    FILE* line_ = nullptr;
};

}  // namespace tessel
