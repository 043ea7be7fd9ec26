// The estate server of `./play --serve`, on which several people play at this machine. It runs until somebody
// ends it, whether in a terminal or in the background, and is found at the same host the next time.
#pragma once

#include <filesystem>

namespace wrenholt {

struct Options;

// Serves the files below the first folder, and keeps its players in the second one.
void serveFriends(const std::filesystem::path& files, const std::filesystem::path& players,
                  const Options& options);

}  // namespace wrenholt
