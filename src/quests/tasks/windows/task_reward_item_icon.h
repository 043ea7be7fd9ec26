// One reward of a task: its picture, and "+1.5K".
//
//     rewards_.show(TaskRewardItemIcon::rewardsOf(task));
#pragma once

#include "ui/icons/reward_icon_base.h"

namespace wrenholt {

class TaskBase;

class TaskRewardItemIcon : public RewardIconBase {
public:
    static constexpr Size ITEM_ICON_SIZE = {95, 96};

    explicit TaskRewardItemIcon(std::string resourcePath = "windows/QZTaskRewardItemIcon.json",
                                std::string resourceClass = "TaskRewardItemIcon",
                                const Size& iconSize = ITEM_ICON_SIZE);

    // What it gives, without what it takes.
    static std::vector<RewardData> rewardsOf(const TaskBase& task);

protected:
    void onRefresh() override;
    virtual void setRewardTooltip() { setItemTooltip(loadedView(), *data().itemMeta); }
};

}  // namespace wrenholt
