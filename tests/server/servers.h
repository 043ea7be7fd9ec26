// The estate servers that a test has started, as processes.
#pragma once

#include <filesystem>
#include <fstream>
#include <vector>

#include "support/client_program.h"

namespace wrenholt {

// Those that keep their data in this folder.
inline std::vector<int> serversOf(const std::filesystem::path& data) {
    std::vector<int> servers;
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
        std::ifstream file(process.path() / "cmdline");
        std::string words;
        std::getline(file, words);
        if (words.find("--serve") != words.npos && words.find(data) != words.npos)
            servers.push_back(std::stoi(process.path().filename()));
    }
    return servers;
}

}  // namespace wrenholt
