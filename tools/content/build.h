// Turns content/ into what the client loads and what a server serves; content/README.md tells how the
// sources lie.
#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

namespace wrenholt {

struct ContentFolders {
    std::filesystem::path sources;
    std::filesystem::path output;
    std::filesystem::path cache;
};

struct ContentReport {
    std::vector<std::string> made;  // what no earlier run had made
    std::vector<std::string> read;  // the files and folders that the result hangs on
    std::string year;               // the table of year.h
};

// Every fault of the content, a line each, with the file and the name.
struct ContentError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// With a fault, nothing below `output` changes.
ContentReport buildContent(const ContentFolders& folders);

}  // namespace wrenholt
