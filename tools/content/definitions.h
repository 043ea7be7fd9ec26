// Joins the definitions of all features into the client's configuration. Each file holds a piece of it, in
// the same form. Beside that:
//   "ids": [[20000, 20099]]   the ids of items that belong to this file and no other
//   "task_ids": [[1, 200]]    the same for tasks
//   "parts": {...}            parts for layouts
// An item's "itemName" is the name it stands under. The lists of the shop's departments and of the task
// tags are made out of the items.
#pragma once

#include <vector>

#include "json.h"
#include "source.h"

namespace wrenholt {

struct Definitions {
    Json config;
    Json parts = Json::object();
};

// What stands twice, lies outside the file's ids or names an item that doesn't exist becomes a fault; so does
// a recipe or a building that takes goods before their level, and a task that can't be played (tasks.h).
// The fields tell what stands at the locations from the beginning.
Definitions joinDefinitions(const std::vector<const Source*>& sources,
                            const std::vector<const Source*>& fields, Faults& faults);

}  // namespace wrenholt
