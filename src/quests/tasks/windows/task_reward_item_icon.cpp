/*
 * Supplies the layout's names and the number format to RewardIconBase, and turns a task's positive
 * rewards into the lines that the icons show.
 */
#include "quests/tasks/windows/task_reward_item_icon.h"

#include "economy/rewards/windows/reward_window.h"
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
    return rewardLines(task.rewardTaskItems().getPositiveRewardsArray());
}

void TaskRewardItemIcon::onRefresh() {
    RewardIconBase::onRefresh();
    // The picture's tooltip is reset before the hook runs, as setRewardTooltip() by default puts
    // one on the whole view; a subclass may choose differently.
    resetTooltip(imageHolder());
    setRewardTooltip();
}

}  // namespace wrenholt
