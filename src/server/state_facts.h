// All that the server would keep of the running game, in a form that can be compared: whatever has a state
// writer is in it. Taken before the client ends and again when it has started at the same time, it shows
// where the server has played otherwise, and what was not kept.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace wrenholt {

// By paths like "field/garden_bed#6/state". Where somebody happens to walk is left out.
using StateFacts = std::map<std::string, std::string>;

StateFacts stateFacts();
// A line for each.
std::vector<std::string> differences(const StateFacts& client, const StateFacts& server);

}  // namespace wrenholt
