// `./play --serve`, started as a person would start it.
#pragma once

#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

#include "servers.h"

namespace wrenholt {

class FriendsServer {
public:
    // Nobody types anything there: it runs in the background. What it would write into the terminal goes to
    // the second file.
    explicit FriendsServer(const std::filesystem::path& data, const std::filesystem::path& log = {},
                           const std::vector<const char*>& options = {}) {
        int output[2];
        if (pipe2(output, O_CLOEXEC) != 0) std::abort();
        process_ = fork();
        if (process_ == 0) {
            dup2(open("/dev/null", O_RDONLY), STDIN_FILENO);
            dup2(output[1], STDOUT_FILENO);
            if (!log.empty()) dup2(open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
            std::vector<const char*> words = {"wrenholt-client", "--serve", "--data", data.c_str()};
            words.insert(words.end(), options.begin(), options.end());
            words.push_back(nullptr);
            execv(clientProgram().c_str(), const_cast<char**>(words.data()));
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

    int process() const { return process_; }
    std::string printed;

private:
    pid_t process_;
};

}  // namespace wrenholt
