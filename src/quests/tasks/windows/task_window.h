// One task: who gives it and why, its goals and its rewards. Its main button completes a task that is ready,
// once the window has gone, so that the rewards fly over the estate.
//
// It is given a "task_id". With "OnCompleteClick", completing is left to that. It closes if the task is gone.
#pragma once

#include "quests/tasks/task_base.h"
#include "quests/tasks/windows/task_goal_item_icon.h"
#include "quests/tasks/windows/task_reward_item_icon.h"
#include "ui/controls/speech_bubble.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TaskWindow : public UIWindow {
public:
    TaskWindow() : UIWindow({.resourcePath = "windows/QZTaskWindow.json", .needPlaySoundClose = false}) {}

    // For the tutorial
    Ref<IJXObject> ButtonClose() const { return getChild("CloseButton"); }
    Ref<IJXObject> ButtonComplete() const { return getChild("OkButton"); }
    bool hasData() const { return taskId_ != NO_TASK; }

private:
    static constexpr int NO_TASK = -1;
    static constexpr int TUTORIAL_TASK = 1;
    static constexpr Vec2 GOAL_ITEM_SIZE{759, 233.68f}, GOAL_LIST_OFFSET{-4.72f, 289.4f};
    static constexpr Vec2 REWARDS_ITEM_SIZE{202, 98}, REWARDS_LIST_OFFSET{24, 0};
    static constexpr Size CHARACTER_IMAGE_SIZE{433, 977}, CHARACTER_IMAGE_SIZE_SMALL{433, 490};
    static constexpr Size ADDITIONAL_REWARD_ITEM_SIZE{140, 140}, VIDEO_ICON_IMAGE_SIZE{130, 114};

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    TaskBase* task() const;
    void showCharacter(const TaskBase& task);
    void showBonus();
    void speakAnew();

    void onOkClick();
    void repeatDialog();
    void watchVideo();

    ScrollablePanel<TaskGoalItemIcon> taskGoalsList_{
        *this, {.tableSize = {3, 1}, .itemsCellSize = GOAL_ITEM_SIZE, .panelCorrection = GOAL_LIST_OFFSET}};
    InfiniteScrollablePanel<TaskRewardItemIcon> taskRewardsList_{*this,
                                                                 {.orientation = Orientation::Horizontal,
                                                                  .tableSize = {1, 3},
                                                                  .itemsCellSize = REWARDS_ITEM_SIZE,
                                                                  .deltaPosition = REWARDS_LIST_OFFSET,
                                                                  .centerByOrientation = true}};
    SpeechBubble taskTooltip_;
    ImageItem characterImageItem_, additionalRewardItem_, imageVideoIcon_;

    int taskId_ = NO_TASK;
    TaskBase::OnCompleteClick onCompleteClick_;
    TaskBase::DropParamsByItem rewardFlights_;  // from where the icons stood at the click
    bool taskCanComplete_ = false;              // the character has said so
    bool needShowAdditionalRewardPanel_ = true;
    bool completeQuest_ = false;  // from the main button's click until the window has gone
    bool isOnScene_ = false;
};

}  // namespace wrenholt
