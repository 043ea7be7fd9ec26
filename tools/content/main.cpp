// content-tool SOURCES OUTPUT: makes the content. OUTPUT/done.d tells the build what the result hangs on, and
// OUTPUT/year.md how a year goes with it.
#include <cstdlib>
#include <fmt/format.h>
#include <unistd.h>

#include "build.h"
#include "workshop.h"

namespace fs = std::filesystem;
using namespace wrenholt;

namespace {

// One of the player's serves all his builds. Where he has none, or can't write to it as root has made it,
// this build keeps its own.
fs::path cacheFolder(const fs::path& output) {
    const char* cache = std::getenv("XDG_CACHE_HOME");
    const char* home = std::getenv("HOME");
    fs::path shared = cache && *cache ? fs::path(cache) : fs::path(home ? home : "") / ".cache";
    shared /= "wrenholt-content";
    if (shared.is_relative()) return output / "cache";
    std::error_code none;
    fs::create_directories(shared, none);
    return access(shared.c_str(), W_OK) == 0 ? shared : output / "cache";
}

std::string escaped(const std::string& path) {
    std::string result;
    for (char letter : path) {
        if (letter == ' ' || letter == '#') result += '\\';
        if (letter == '$') result += '$';
        result += letter;
    }
    return result;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "content-tool SOURCES OUTPUT\n");
        return 2;
    }
    try {
        fs::path sources = fs::absolute(arguments[1]), output = fs::absolute(arguments[2]);
        ContentReport report = buildContent({sources, output, cacheFolder(output)});
        std::string needs = escaped(output / "done") + ":";
        for (const std::string& path : report.read)
            needs += " \\\n  " + escaped(path);
        writeFile(output / "done.d", needs + "\n");
        writeFile(output / "year.md", report.year);
        writeFile(output / "done", "");
        fmt::print("Content: {} new\n", report.made.size());
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "The content has faults:\n{}\n", error.what());
        return 1;
    }
}
