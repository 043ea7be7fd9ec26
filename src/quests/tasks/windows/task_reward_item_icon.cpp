#include "quests/tasks/windows/task_reward_item_icon.h"

#include "quests/tasks/task_base.h"

namespace wrenholt {

TaskRewardItemIcon::TaskRewardItemIcon(std::string resourcePath, std::string resourceClass,
                                       const Size& iconSize)
    : RewardIconBase(std::move(resourcePath), std::move(resourceClass),
                     {.imageSize = iconSize,
                      .stretchTextField = false,
                      .shortNumbersFormat = true,
                      .imageAnchor = "ItemIconAnchor",
                      .quantityText = "ItemQuantityLabel"}) {}

std::vector<RewardData> TaskRewardItemIcon::rewardsOf(const TaskBase& task) {
    std::vector<RewardData> rewards;
    for (const RewardItem& reward : task.rewardTaskItems().getPositiveRewardsArray())
        rewards.emplace_back(*reward.meta, static_cast<int64_t>(reward.requiredQuantity));
    return rewards;
}

void TaskRewardItemIcon::onRefresh() {
    RewardIconBase::onRefresh();
    resetTooltip(imageHolder());
    setRewardTooltip();
}

}  // namespace wrenholt
