#include "quests/deeds/windows/deed_claim.h"

#include "core/startup/shortcuts.h"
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
    const auto takeIt = [claim = *this](ParametersCollection = {}) { claim.take(); };
    const auto watch = [trigger = std::string(placement)] {
        RewardedVideoManager::instance().viewAd(trigger);
    };
    showRewardVideoDialogWindow({.rewards = itemCounts(shown),
                                 .rewardVideoTitle = localized("RewardedVideoRewardTitle"),
                                 .rewardVideoDesc = localized("bonusWindowVideoText"),
                                 .acceptButton2Desc = localized("btnTakeReward"),
                                 .accept2Handler = takeIt,
                                 .videoHandler = watch,
                                 .closeHandler = takeIt});
}

}  // namespace wrenholt
