// A program of Python's socket.io, to talk with: what nobody here has written must understand us. Each line
// of it is an event, with its name and what came along:
//
//     ForeignPeer server("socketio_server.py", {"0", "25", "25"});
//     const int port = server.hear()[0].asInt();
//     server.say("news", Json::object({{"id", 7}}));
//     EXPECT_EQ(server.hear("hello")["id"].asInt(), 8);
#pragma once

#include <csignal>
#include <cstdio>
#include <gtest/gtest.h>
#include <string>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

#include "tessel/data/json.h"

namespace tessel {

class ForeignPeer {
public:
    ForeignPeer(const std::string& script, std::vector<std::string> arguments) {
        arguments.insert(arguments.begin(), {"/usr/bin/python3", "tests/support/" + script});
        std::vector<char*> words;
        for (std::string& argument : arguments)
            words.push_back(argument.data());
        words.push_back(nullptr);

        int ends[2];
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) std::abort();
        process_ = fork();
        if (process_ == 0) {
            dup2(ends[1], STDIN_FILENO);
            dup2(ends[1], STDOUT_FILENO);
            execv(words[0], words.data());
            _exit(1);
        }
        close(ends[1]);
        const timeval patience{120, 0};
        setsockopt(ends[0], SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        line_ = fdopen(ends[0], "r+");
    }
    ~ForeignPeer() { kill(); }

    void say(std::string_view name, const Json& data = {}) {
        const Json words = data.exists() ? Json::array({name, data}) : Json::array({name});
        const std::string line = words.write() + "\n";
        send(fileno(line_), line.data(), line.size(), MSG_NOSIGNAL);
    }
    // The next line. Missing once the program has ended.
    Json hear() {
        char* text = nullptr;
        size_t size = 0;
        const ssize_t length = getline(&text, &size, line_);
        Json words = length > 0 ? Json::parse({text, size_t(length)}) : Json();
        free(text);
        return words;
    }
    // The data of the next event of that name; what comes before it is passed over.
    Json hear(std::string_view name) {
        for (Json words = hear(); words.exists(); words = hear())
            if (words[0].asText() == name) return words[1].orElse(nullptr);
        ADD_FAILURE() << "the other side never heard \"" << name << '"';
        return {};
    }

    void freeze() { ::kill(process_, SIGSTOP); }
    void kill() {
        if (!process_) return;
        ::kill(process_, SIGKILL);
        waitpid(std::exchange(process_, 0), nullptr, 0);
        fclose(line_);
    }

private:
    int process_ = 0;
    FILE* line_ = nullptr;
};

}  // namespace tessel
