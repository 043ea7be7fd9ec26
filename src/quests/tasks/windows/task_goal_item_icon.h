// A row for one goal of a task: what it asks for, how far the player is, and the ways to get on: help, and
// diamonds or videos in place of the work.
//
//     goals_.show(ShownGoal::allOf(task));
#pragma once

#include "quests/tasks/windows/shown_goal.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class TaskGoalItemIcon : public GameItemIcon<ShownGoal> {
public:
    static constexpr std::string_view COMPLETED_GOAL_COUNTER_COLOR = "#77c300ff";
    static constexpr std::string_view ACTIVE_GOAL_COUNTER_COLOR = "#f31c06ff";
    static constexpr Size ITEM_ICON_SIZE = {150, 150}, PREMIUM_ICON_SIZE = {89, 90};
    static constexpr float SHIFT_COMPLETE_ICON_Y = 50;

    TaskGoalItemIcon() : GameItemIcon("windows/QZTaskGoalItemIcon.json", "TaskGoalItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override { showTick(); }
    void onRemoveFromScene() override { tick_->setActive(false); }

    void showCounter();
    void showPicture(const TaskBase& task, const TaskGoal& goal);
    void showButtons(const TaskBase& task, const TaskGoal& goal);
    void showTick();

    void onHelpClick();
    void onBuyClick();
    void onSkipClick();

    Ref<IJXObject> tick_, buyButton_, findButton_, takeButton_;
    float tickY_ = 0;  // as the layout has it
};

}  // namespace wrenholt
