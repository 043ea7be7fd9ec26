// What is gone from the data folder of somebody who has played there. A new estate would begin in the place
// of his old one, so he is told before the game starts.
//
// Both give what LocalizationManager::getNoticeString() reads, "missing_key:/home/ann/key", or nothing if all
// is there or never was. They change nothing in the folder.
#pragma once

#include <filesystem>
#include <string>

namespace wrenholt {

// The file with the estates.
std::string missingFileIn(const std::filesystem::path& data);

// What opens his own. Whoever visits a server has it there, and others may have theirs in this folder.
enum class Plays { here, elsewhere };
std::string missingKeyIn(const std::filesystem::path& data, Plays plays);

}  // namespace wrenholt
