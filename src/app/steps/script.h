// A file of steps, read whole: what it begins with, and what is to be done.
#pragma once

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/options.h"
#include "app/steps/verbs.h"

namespace wrenholt {

struct Script {
    struct Line {
        std::string where;  // "wheat.play:12"
        std::string text;
        Step step;
        std::string window;  // of a row of the table of windows
    };

    // The file's size and states go into the options. Throws ArgumentError for what it can't read.
    Script(const std::filesystem::path& file, Options given);

    Options options;
    std::optional<int64_t> date;  // in milliseconds since 1970
    std::vector<Line> lines;
};

// Those in a folder and below it, or the file itself.
std::set<std::filesystem::path> playsIn(const std::filesystem::path& path);

}  // namespace wrenholt
