/*
 * Reads and writes how two players stand to each other, from the side of the one this object is
 * made for. set() keeps a row for each of the two, so that either can look up the tie by his own
 * farm id, and with() reads just the one of its own side.
 */
#include "server/social/ties.h"

#include "server/players.h"

namespace wrenholt {

// A request that goes out from one is coming in for the other. Other states look the same from
// both ends.
static NeighbourStatus seenFromOtherEnd(NeighbourStatus status) {
    using enum NeighbourStatus;
    if (status == INCOMING_REQUEST) return OUTGOING_REQUEST;
    return status == OUTGOING_REQUEST ? INCOMING_REQUEST : status;
}

NeighbourStatus Ties::with(std::string_view other) const {
    const auto rows =
        players_.run("SELECT status FROM ties WHERE farm_id = ? AND other_id = ?", {farmID_, other});
    // UNDEFINED stands for a missing row. set() deletes the rows for it and doesn't store it.
    return rows.empty() ? NeighbourStatus::UNDEFINED
                        : static_cast<NeighbourStatus>(rows.front()["status"].asInt());
}

void Ties::set(std::string_view other, NeighbourStatus status) {
    if (status == NeighbourStatus::UNDEFINED)
        players_.run(
            "DELETE FROM ties WHERE farm_id = ?1 AND other_id = ?2 OR farm_id = ?2 AND other_id = ?1",
            {farmID_, other});
    else
        players_.run("REPLACE INTO ties VALUES (?1, ?2, ?3), (?2, ?1, ?4)",
                     {farmID_, other, static_cast<int>(status), static_cast<int>(seenFromOtherEnd(status))});
}

void Ties::accept(std::string_view other) {
    players_.run("UPDATE ties SET status = ? WHERE farm_id = ? AND other_id = ?",
                 {static_cast<int>(NeighbourStatus::ACTIVE), farmID_, other});
}

}  // namespace wrenholt
