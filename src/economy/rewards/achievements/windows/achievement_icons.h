// The small icons on the card of an achievement: its rewards, and a medal for each tier.
#pragma once

#include "economy/rewards/achievements/achievement_icon_data.h"
#include "quests/tasks/windows/task_reward_item_icon.h"
#include "ui/panels/resizable_scrollable_panel.h"

namespace wrenholt {

class AchievementRewardItemIcon : public TaskRewardItemIcon {
public:
    AchievementRewardItemIcon()
        : TaskRewardItemIcon("windows/AchievRewardItemIcon.json", "AchievRewardItemIcon", {57, 57}) {}

private:
    void setRewardTooltip() override;
};

// While it isn't interactive, its icons have no hints and let taps through.
class AchievementRewardPanel : public ResizableScrollablePanel<AchievementRewardItemIcon> {
public:
    explicit AchievementRewardPanel(IParentPanel& parent)
        : ResizableScrollablePanel(parent, {.tableSize = {1, 2},
                                            .itemsCellSize = REWARDS_ITEM_SIZE,
                                            .centerByX = true,
                                            .centerByY = true}) {}

    bool interactive = true;

private:
    static constexpr Vec2 REWARDS_ITEM_SIZE{120, 57};
};

class AchievementTaskItemIcon : public GameItemIcon<AchievementTaskIconData> {
public:
    AchievementTaskItemIcon()
        : GameItemIcon("windows/AchievementTaskItemIcon.json", "AchievementTaskItemIcon") {}

private:
    static constexpr float SIMPLE_STATE_SHIFT_Y = 0, BIG_STATE_SHIFT_Y = -3;

    void initResourcesIcon() override;
    void onRefresh() override;
};

}  // namespace wrenholt
