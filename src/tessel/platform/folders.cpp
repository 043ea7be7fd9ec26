#include "tessel/platform/folders.h"

#include <cstdlib>
#include <unistd.h>

namespace tessel {
namespace {

using Path = std::filesystem::path;

// A start that was given up may have left an empty one.
bool isInUse(const Path& folder) {
    std::error_code ignored;
    return exists(folder, ignored) && !is_empty(folder, ignored);
}

// The user's folder for the program's files of one kind. One that is in use already is found again, first
// where the variable says: some editors set it for the terminal in them, and a start from the desktop may
// lack it.
Path userFolder(const char* variable, const char* usualPlace, const std::string& program) {
    const char* home = std::getenv("HOME");
    const Path usual = home && *home ? Path(home) / usualPlace / program : Path();
    const char* variablesFolder = std::getenv(variable);
    const bool isChosen = variablesFolder && Path(variablesFolder).is_absolute();
    const Path chosen = isChosen ? Path(variablesFolder) / program : usual;
    if (chosen.empty()) throw ApplicationError("The user has no home folder. Name a folder for the data");
    return !isInUse(chosen) && isInUse(usual) ? usual : chosen;
}

void make(const Path& folder) {
    std::error_code error;
    bool isNew = std::filesystem::create_directories(folder, error);
    if (isNew) std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    if (error || access(folder.c_str(), W_OK | X_OK) != 0) throw LockedFolder(folder);
}

}  // namespace

Folders::Folders(const FolderSettings& settings) {
    if (settings.data.empty()) {
        data_ = userFolder("XDG_DATA_HOME", ".local/share", settings.program);
        cache_ = userFolder("XDG_CACHE_HOME", ".cache", settings.program);
    } else {
        data_ = std::filesystem::absolute(settings.data);
        cache_ = data_ / "cache";
    }
    make(data_);
    make(cache_);

    content_ = settings.content.empty()
                   ? std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/packaged"
                   : std::filesystem::absolute(settings.content);
}

}  // namespace tessel
