/*
 * Looks up a mark of the host's stored state and calls read only if no remembered field has that
 * mark and the same second. The field just used moves to the front, so the one unused for longest
 * drops off the end.
 */
#include "server/quests/visited_fields.h"

#include "server/players.h"

namespace wrenholt {

using tessel::Json;

XmlElement VisitedFields::get(Players& players, const std::string& host, int64_t second,
                              const std::function<XmlElement()>& read) {
    constexpr size_t remembered = 8;
    // Joining text with null gives null, so without coalesce a host with no row in places would
    // have no mark.
    const std::vector<Json> rows = players.run(
        R"(SELECT players.farm_id || players.digest || coalesce(places.digest, '') AS state
           FROM players LEFT JOIN places ON places.farm_id = players.farm_id AND location_id = 0
           WHERE players.farm_id = ?)",
        {host});
    if (rows.empty()) return {};
    const std::string state = rows[0]["state"].asText();
    const auto known = std::ranges::find_if(
        latest_, [&](const Field& field) { return field.state == state && field.second == second; });
    if (known != latest_.end())
        latest_.splice(latest_.begin(), latest_, known);
    else
        latest_.push_front({state, second, read()});
    if (latest_.size() > remembered) latest_.pop_back();
    return latest_.front().element;
}

}  // namespace wrenholt
