// Where things are made, each only once. What a maker returns is kept in a folder of the cache, named by
// everything it was made from: another build folder or work tree with the same sources finds it there.
#pragma once

#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "built_file.h"

namespace wrenholt {

// Differs when any of the texts does, or where one ends and the next begins.
std::string digest(const std::vector<std::string_view>& texts);

std::string readFile(const std::filesystem::path& file);
void writeFile(const std::filesystem::path& file, std::string_view bytes);

class Workshop {
public:
    using Make = std::function<std::vector<BuiltFile>()>;

    explicit Workshop(std::filesystem::path cache);

    // The folder with what make() returns. `name` says what is made, and `from` are the bytes of all that
    // make() reads, and the version of the maker. Callable from any thread.
    std::filesystem::path folderOf(const std::string& name, const std::vector<std::string_view>& from,
                                   const Make& make);

    // The names of what was really made, in no order.
    std::vector<std::string> made() const;

    // Forgets what nobody asked for in the last 60 days.
    void tidy() const;

private:
    std::filesystem::path cache_;
    mutable std::mutex lock_;
    std::vector<std::string> made_;
};

// Runs job(0) to job(count - 1) on all cores.
void inParallel(size_t count, const std::function<void(size_t)>& job);

}  // namespace wrenholt
