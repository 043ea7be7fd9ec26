// Where one play ends and the next one begins. It is a prepared state that holds what the player has done:
// his level, the tasks that he has completed, and what he has built, bought and cleared. Of coins there are
// some less, and no goods, as no two players have the same.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace wrenholt {

// As he is now.
void writeMilestone(const std::filesystem::path& file);
// What he would have at the beginning of the next play, and hasn't now.
std::vector<std::string> missingFrom(const std::filesystem::path& file);

}  // namespace wrenholt
