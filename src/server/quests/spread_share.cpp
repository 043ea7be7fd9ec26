// The client draws what spreads, and where. The server keeps the deadlines, each with its location.

#include "core/commands/command.h"
#include "quests/locations/spread/spread_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addSpreadShare(StateWriters& writers) {
    // What waited for the new level begins to spread when the client reads this.
    writers.push_back({"spread_data", savedBy<SpreadManager>, {Command::LEVEL_UP}});
}

}  // namespace wrenholt
