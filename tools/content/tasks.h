// What keeps a task from being played: it names an item, a dialog or a task that isn't there, it waits for
// itself, or it asks for something before the level at which that can be had, for what can't be had at all,
// or for what no player can do.
//
// A task's level is the highest that it requires, or that one of the tasks before it asks for. One without
// any is opened by something else, as a campaign, and may ask for anything.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "json.h"
#include "source.h"

namespace wrenholt {

// What an item may turn into, as its "produceBuild" says: "birch,oak:0-70,71-95" has a chance for each name.
std::vector<std::string> productsOf(const Json& item);

// The items that a player can come by: they are sold, stand on one of the fields, are given for a task or
// named by a setting, or another such item drops them, makes them or is built into them.
std::set<std::string> itemsWithinReach(const Json& config, const std::vector<const Source*>& fields);

// Of the task that stands under this name in the whole configuration, once that has its lists of tags.
std::vector<std::string> faultsOfTask(const std::string& name, const Json& config,
                                      const std::set<std::string>& withinReach);

}  // namespace wrenholt
