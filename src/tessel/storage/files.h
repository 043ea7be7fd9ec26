// Whole files, read and written so that nobody ever finds half of one: a file holds its old content until the
// new one is complete and on the disk, whatever happens meanwhile. Files are for their owner's eyes only.
// What goes wrong is logged.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace tessel {

// Nothing if there is no such file or it can't be read.
std::optional<std::string> readFile(const std::filesystem::path& path);

// Also makes the folders on the way. Whether it worked.
bool writeFile(const std::filesystem::path& path, std::string_view content);

// Leaves a file alone that is there already, and gives what it holds now. Nothing if that fails.
std::optional<std::string> readOrMakeFile(const std::filesystem::path& path, std::string_view firstContent);

// Writes a text for people into the folder "logs" of the cache, and gives its path.
std::optional<std::filesystem::path> writeLogFile(const std::filesystem::path& cache, std::string_view name,
                                                  std::string_view text);

}  // namespace tessel
