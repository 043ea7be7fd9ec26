// A program of Python's socket.io, to talk with: what nobody here has written must understand us. Each line
// of it is an event, with its name and what came along:
//
//     ForeignPeer server("socketio_server.py", {"0", "25", "25"});
//     const int port = server.hear()[0].asInt();
//     server.say("news", Json::object({{"id", 7}}));
//     EXPECT_EQ(server.hear("hello")["id"].asInt(), 8);
#pragma once

#include "support/started_program.h"
#include "tessel/data/json.h"

namespace tessel {

class ForeignPeer {
public:
    ForeignPeer(const std::string& script, std::vector<std::string> arguments)
        : program_(wordsOf(script, std::move(arguments))) {}

    void say(std::string_view name, const Json& data = {}) {
        const Json words = data.exists() ? Json::array({name, data}) : Json::array({name});
        program_.write(words.write() + "\n");
    }
    Json hear() { return Json::parse(program_.read()); }
    // The data of the next event of that name; what comes before it is passed over.
    Json hear(std::string_view name) {
        Json words = hear();
        while (words[0].asText() != name)
            words = hear();
        return words[1].orElse(nullptr);
    }

    void freeze() { program_.signal(SIGSTOP); }
    void kill() { program_.end(SIGKILL); }

private:
    static std::vector<std::string> wordsOf(const std::string& script, std::vector<std::string> arguments) {
        arguments.insert(arguments.begin(), {"/usr/bin/python3", "tests/support/" + script});
        return arguments;
    }

    StartedProgram program_;
};

}  // namespace tessel
