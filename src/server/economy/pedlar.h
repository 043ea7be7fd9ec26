// The goods that a pedlar sells take turns, for a week each. Their definitions get the dates of their turns:
// the client's copy when it is served, the server's own when a player is loaded.
#pragma once

#include <cstdint>

#include "server/periods.h"
#include "tessel/data/json.h"

namespace wrenholt {

// From each of the goods in the "pedlar" of the settings to the keys that its definition needs. A turn that
// is over is followed by the next.
tessel::Json datesOfPedlar(const tessel::Json& settings, int64_t time);

inline Period pedlarsWeekAt(int64_t time) {
    return Period::runningAt(time / 1000, 7);
}

}  // namespace wrenholt
