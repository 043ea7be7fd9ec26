/*
 * Turns a list of task ids into numbers and back, with the ids in the order in which they first
 * appear.
 */
#include "quests/tasks/task_ids.h"

#include <fmt/ranges.h>

#include "core/data/string_helper.h"
#include "core/data/value_text.h"

namespace wrenholt {

std::vector<int> readTaskIds(std::string_view list) {
    std::vector<int> ids;
    // "7,12,7" gives 7 and 12.
    for (const std::string& part : StringHelper::splitList(list))
        if (int id = 0; readValue(part, id) && std::ranges::count(ids, id) == 0) ids.push_back(id);
    return ids;
}

std::string writeTaskIds(const std::vector<int>& ids) {
    return fmt::format("{}", fmt::join(ids, ","));
}

}  // namespace wrenholt
