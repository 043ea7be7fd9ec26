// The ids of tasks as commands and answers list them: "7,12".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

// Each only once. What is no number is left out with a line in the log.
std::vector<int> readTaskIds(std::string_view list);
std::string writeTaskIds(const std::vector<int>& ids);

}  // namespace wrenholt
