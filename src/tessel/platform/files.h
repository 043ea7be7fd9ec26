// Whole files, read and written at once. What goes wrong is logged.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace tessel {

// Empty when the file can't be read. A missing file is no fault and isn't logged.
std::optional<std::string> readFile(const std::filesystem::path& path);

// Replaces the file as a whole: whatever happens meanwhile, either the old or the new content is there.
// Only the user may read it.
bool writeFile(const std::filesystem::path& path, std::string_view content);

}  // namespace tessel
