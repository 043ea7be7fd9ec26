// The client's own program, which stands beside those of the tests.
#pragma once

#include <filesystem>
#include <fmt/format.h>
#include <string>

namespace wrenholt {

inline std::filesystem::path clientProgram() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "wrenholt-client";
}

// For a shell. A client that hangs is ended after ten minutes, and that is told where it prints its errors.
inline std::string clientCommand(std::string_view options) {
    return fmt::format("timeout --verbose 600 {} {}", clientProgram().native(), options);
}

}  // namespace wrenholt
