// The server remembers which tasks the player has looked at. It runs no tests of its own: the groups of
// "abtest_manager_data" stay as the player's first state had them.
#include "platform/analytics/analytics_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addAnalyticsShare(StateWriters& writers) {
    writers.push_back({"analytics_data", savedBy<AnalyticsManager>});
}

}  // namespace wrenholt
