// Where the program's files lie.
#pragma once

#include <filesystem>
#include <string>

#include "tessel/base/errors.h"
#include "tessel/base/service.h"

namespace tessel {

struct FolderSettings {
    std::string program;            // names the folders among those of the user's other programs
    std::filesystem::path data;     // if given, everything the program writes stays in here
    std::filesystem::path content;  // if empty, "content/packaged" beside the program
};

struct LockedFolder : ApplicationError {
    explicit LockedFolder(const std::filesystem::path& folder)
        : ApplicationError("Can't write to the folder " + folder.string()), folder(folder) {}
    std::filesystem::path folder;
};

class Folders : public Service<Folders> {
public:
    using Path = std::filesystem::path;

    // Makes the folders that are missing. Throws LockedFolder when nothing could be kept in them.
    explicit Folders(const FolderSettings& settings);

    const Path& data() const { return data_; }        // what must not get lost
    const Path& cache() const { return cache_; }      // what can be fetched or made again
    const Path& content() const { return content_; }  // what came with the program, only to be read

private:
    Path data_;
    Path cache_;
    Path content_;
};

}  // namespace tessel
