// content-tool SOURCES OUTPUT: makes the content. OUTPUT/done.d tells the build what the result hangs on, and
// OUTPUT/year.md how a year goes with it.
#include <cstdlib>
#include <fmt/format.h>

#include "build.h"
#include "workshop.h"

namespace fs = std::filesystem;
using namespace wrenholt;

namespace {

fs::path cacheFolder(const fs::path& output) {
    const char* cache = std::getenv("XDG_CACHE_HOME");
    if (cache && *cache) return fs::path(cache) / "wrenholt-content";
    const char* home = std::getenv("HOME");
    return home && *home ? fs::path(home) / ".cache" / "wrenholt-content" : output / "cache";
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
        fmt::print("Content: {} new\n{}", report.made.size(), report.year);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "The content has faults:\n{}\n", error.what());
        return 1;
    }
}
