// The server only remembers which rewards of relics were taken. The relics themselves are unlocks.

#include "economy/relics/relic_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addRelicsShare(StateWriters& writers) {
    writers.push_back({"relic_manager_data", savedBy<RelicManager>});
}

}  // namespace wrenholt
