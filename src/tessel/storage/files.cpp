/*
 * Reads and writes whole files with the calls of the system. A write takes the folder's lock, puts
 * the content under a second name, forces it to the disk and renames it over the old file. Readers
 * take no lock, since the rename swaps old for new in one step.
 */
#include "tessel/storage/files.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "tessel/base/log.h"

namespace tessel {

namespace fs = std::filesystem;

namespace {

// An open file or folder of the system.
class OpenFile {
public:
    OpenFile(const fs::path& path, int flags) : number_(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (number_ >= 0) close(number_);
    }

    explicit operator bool() const { return number_ >= 0; }
    bool read(std::string& content) {
        struct stat status;
        const bool isFile = fstat(number_, &status) == 0 && S_ISREG(status.st_mode);
        // For a file of 10 bytes this makes room for 11: the first read brings 10, and the second
        // finds the end without growing the buffer. What isn't a regular file has no size to go by
        // and grows in pieces of 64 KiB.
        content.resize(isFile ? status.st_size + 1 : 0);  // with room for its end to show
        for (size_t length = 0;;) {
            if (length == content.size()) content.resize(length + (1 << 16));
            const ssize_t count = ::read(number_, content.data() + length, content.size() - length);
            if (count <= 0) {
                content.resize(length);
                return count == 0;
            }
            length += count;
        }
    }
    bool write(std::string_view content) {
        while (!content.empty()) {
            ssize_t written = ::write(number_, content.data(), content.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            // The system may take only a part at a time; the loop goes on with the rest.
            content.remove_prefix(written);
        }
        return true;
    }
    bool reachDisk() { return fsync(number_) == 0; }
    // Until this file is closed, other threads and programs that ask for the same wait.
    void waitForTurn() { flock(number_, LOCK_EX); }

private:
    int number_;
};

enum class IfThere { replace, keep };

bool tryToWrite(const fs::path& path, std::string_view content, IfThere ifThere) {
    // Declared before the file, so it is closed after it, and the lock lasts until all is done.
    OpenFile folder(path.parent_path(), O_RDONLY | O_DIRECTORY);
    if (!folder) return false;
    folder.waitForTurn();  // all who write here use the same name for what isn't complete
    // Looked up under the lock, so of two callers that both want to make the file, the second
    // finds the first one's.
    if (ifThere == IfThere::keep && access(path.c_str(), F_OK) == 0) return true;

    fs::path incomplete = path;
    incomplete += ".new";
    OpenFile file(incomplete, O_WRONLY | O_CREAT | O_TRUNC);
    // The order matters: were the rename to reach the disk before the content, a power cut could
    // leave the final name on an incomplete file. Syncing the folder makes the rename itself last.
    return file && file.write(content) && file.reachDisk() && rename(incomplete.c_str(), path.c_str()) == 0 &&
           folder.reachDisk();
}

bool writeOrLog(const fs::path& path, std::string_view content, IfThere ifThere) {
    std::error_code ignored;  // a folder that can't be made can't be opened either
    // A bare name such as "a.txt" has an empty parent path, which can't be opened; the absolute
    // path always names a folder.
    fs::path whole = fs::absolute(path, ignored);
    fs::create_directories(whole.parent_path(), ignored);
    if (tryToWrite(whole, content, ifThere)) return true;
    logError("Can't write {}: {}", path.native(), std::strerror(errno));
    return false;
}

}  // namespace

std::optional<std::string> readFile(const fs::path& path) {
    OpenFile file(path, O_RDONLY);
    std::string content;
    if (file && file.read(content)) return content;
    // A missing file is an ordinary answer and isn't logged.
    if (errno != ENOENT) logError("Can't read {}: {}", path.native(), std::strerror(errno));
    return std::nullopt;
}

bool writeFile(const fs::path& path, std::string_view content) {
    return writeOrLog(path, content, IfThere::replace);
}

std::optional<std::string> readOrMakeFile(const fs::path& path, std::string_view firstContent) {
    if (!writeOrLog(path, firstContent, IfThere::keep)) return std::nullopt;
    return readFile(path);
}

std::optional<fs::path> writeLogFile(const fs::path& cache, std::string_view name, std::string_view text) {
    // Only the last part of the name counts: "a/b.txt" lands in the logs folder as "b.txt".
    fs::path path = cache / "logs" / fs::path(name).filename();
    if (!writeFile(path, text)) return std::nullopt;
    return path;
}

}  // namespace tessel
