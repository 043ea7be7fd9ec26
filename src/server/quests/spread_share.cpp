// The client draws what spreads, and where. The server keeps the deadlines, each with its location.

#include "quests/locations/spread/spread_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addSpreadShare(StateWriters& writers) {
    writers.push_back({"spread_data", savedBy<SpreadManager>});
}

}  // namespace wrenholt
