// The server counts views and keeps the rewards that wait. What the triggers pay stands beside that in the
// same element, as the player's first state had it.
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addAdvertsShare(StateWriters& writers) {
    writers.push_back({"rewarded_video_manager_data", savedBy<RewardedVideoManager>});
    writers.push_back({"rv_monetization_manager_data", savedBy<RVMonetizationManager>});
}

}  // namespace wrenholt
