/*
 * Looks the task up by its id at the moment of taking and completes it, either directly or from
 * the callback handed to a video offer.
 */
#include "quests/deeds/windows/deed_claim.h"

#include "economy/rewards/windows/reward_window.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

bool DeedClaim::canOfferVideo() {
    return RewardedVideoManager::instance().isAnyAdvAvailableAndConfigAllows(
        DailyDeedsManager::isVideoEnable());
}

void DeedClaim::take() const {
    TaskBase* task = TaskManager::instance().getTaskById(taskId);
    if (task && task->canCompleteTask()) task->completeQuest(dropParams);
}

void DeedClaim::offerVideo(const std::vector<RewardItem>& shown, std::string_view placement) const {
    // The callback holds its own copy, so the claim it was called on may be gone by then.
    offerVideoThenTake(itemCounts(shown), placement, [claim = *this] { claim.take(); });
}

}  // namespace wrenholt
