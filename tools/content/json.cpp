/*
 * Parses with a callback that keeps a set of names for each object still open, so a name may recur
 * in a nested object but not within the same one.
 */
#include "json.h"

#include <set>
#include <stdexcept>
#include <vector>

namespace wrenholt {

Json parseJson(std::string_view text) {
    std::vector<std::set<std::string>> open;
    std::string twice;
    auto watch = [&](int, Json::parse_event_t event, Json& value) {
        if (event == Json::parse_event_t::object_start) open.emplace_back();
        if (event == Json::parse_event_t::object_end) open.pop_back();
        if (event == Json::parse_event_t::key && !open.back().insert(value.get<std::string>()).second) {
            twice = value.get<std::string>();
        }
        return true;
    };
    Json result = Json::parse(text, watch, true, true);
    // Broken syntax has thrown before this. Of several doubled names the last is told.
    if (!twice.empty()) throw std::runtime_error("\"" + twice + "\" stands twice in one object");
    return result;
}

}  // namespace wrenholt
