// What keeps a task from being played: it names an item, a dialog or a task that isn't there, it waits for
// itself, or it asks for something before the level at which that can be had.
//
// A task's level is the highest that it requires, or that one of the tasks before it asks for. One without
// any is opened by something else, as a campaign, and may ask for anything.
#pragma once

#include <string>
#include <vector>

#include "json.h"

namespace wrenholt {

// Of the task that stands under this name in the whole configuration, once that has its lists of tags.
std::vector<std::string> faultsOfTask(const std::string& name, const Json& config);

}  // namespace wrenholt
