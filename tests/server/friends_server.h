// `./play --serve`, started as a person would start it.
#pragma once

#include <gtest/gtest.h>
#include <string>

#include "servers.h"
#include "support/started_program.h"

namespace wrenholt {

class FriendsServer {
public:
    // Nobody types anything there: it runs in the background.
    explicit FriendsServer(const std::filesystem::path& data)
        : program_({clientProgram(), "--serve", "--data", data}, Input::closed) {
        awaitStart();
    }
    // What it would print into the terminal goes to the file.
    FriendsServer(const std::filesystem::path& data, const std::filesystem::path& log,
                  const std::string& options)
        : program_({"/bin/sh", "-c",
                    fmt::format("exec {} --serve --data {} {} 2> {}", clientProgram().native(), data.native(),
                                options, log.native())},
                   Input::closed) {
        awaitStart();
    }
    ~FriendsServer() { EXPECT_EQ(program_.end(SIGTERM), 0); }

    std::string host() const {
        const std::string before = "--server ";
        const size_t begin = printed.find(before) + before.size();
        return printed.substr(begin, printed.find_first_of(" \n", begin) - begin);
    }

    std::string printed;

private:
    using Input = tessel::StartedProgram::Input;

    void awaitStart() {
        while (printed.find("Ctrl+C") == printed.npos)
            printed += program_.read() + "\n";
    }

    tessel::StartedProgram program_;
};

}  // namespace wrenholt
