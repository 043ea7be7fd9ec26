/*
 * Reads and replaces whole files. Writing goes to a temporary neighbour first, which takes the
 * real name only once its content has reached the disk.
 */
#include "tessel/platform/files.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <unistd.h>

#include "tessel/base/log.h"

namespace tessel {
namespace {

bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        // A write may take only a part: of 10 bytes with 4 written, the next round sends the
        // remaining 6. An interrupted one is repeated unchanged.
        ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return fsync(file) == 0;
}

}  // namespace

std::optional<std::string> readFile(const std::filesystem::path& path) {
    std::error_code missing;
    if (!std::filesystem::exists(path, missing)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    // An empty file skips the copy and still gives an empty string, not nullopt.
    if (file.peek() != EOF) content << file.rdbuf();
    if (file.is_open() && !file.bad()) return std::move(content).str();
    logWarning("Can't read {}", path.string());
    return std::nullopt;
}

bool writeFile(const std::filesystem::path& path, std::string_view content) {
    std::string beside = path.string() + ".XXXXXX";
    // Replaces the X's in place, so beside then holds the real name. Being in the same folder lets
    // rename swap the files in one step.
    int file = mkstemp(beside.data());
    bool written = file >= 0 && writeAll(file, content);
    // close stands first so that it also runs after a failed write.
    if (file >= 0) written = close(file) == 0 && written;
    if (written && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    logWarning("Can't write {}: {}", path.string(),
               std::error_code(errno, std::generic_category()).message());
    if (file >= 0) unlink(beside.c_str());
    return false;
}

}  // namespace tessel
