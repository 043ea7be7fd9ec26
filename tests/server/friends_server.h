// `./play --serve`, started as a person would start it.
#pragma once

#include <gtest/gtest.h>
#include <string>
#include <vector>

#include "servers.h"
#include "support/started_program.h"

namespace wrenholt {

class FriendsServer {
public:
    // Nobody types anything there: it runs in the background.
    explicit FriendsServer(const std::filesystem::path& data)
        : FriendsServer({clientProgram(), "--serve", "--data", data}) {}
    // What it would print into the terminal goes to the file.
    FriendsServer(const std::filesystem::path& data, const std::filesystem::path& log,
                  const std::string& options)
        : FriendsServer({"/bin/sh", "-c",
                         fmt::format("exec {} --serve --data {} {} 2> {}", clientProgram().native(),
                                     data.native(), options, log.native())}) {}
    ~FriendsServer() { EXPECT_EQ(program_.end(SIGTERM), 0); }

    std::string host() const {
        const std::string before = "--server ";
        const size_t begin = printed.find(before) + before.size();
        return printed.substr(begin, printed.find_first_of(" \n", begin) - begin);
    }

    std::string printed;

private:
    explicit FriendsServer(std::vector<std::string> words)
        : program_(std::move(words), tessel::StartedProgram::Input::closed) {
        while (printed.find("Ctrl+C") == printed.npos)
            printed += program_.read() + "\n";
    }

    tessel::StartedProgram program_;
};

}  // namespace wrenholt
