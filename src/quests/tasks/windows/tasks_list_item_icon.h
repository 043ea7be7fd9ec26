// A card of the task book: a task, a campaign or a speedrun, with how far it is and what comes next. A tap
// opens it. A task that is completed in the window of its card shrinks away before it pays.
#pragma once

#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct TaskCardFace;

class TasksListItemIcon : public GameItemIcon<TasksListItemData> {
public:
    static constexpr Size ITEM_ICON_SIZE = {223, 268}, GOAL_ICON_SIZE = {52, 52};
    static constexpr int BLUE_IMPORTANT_BADGE_FRAME_NUMBER = 2;
    static constexpr std::string_view COMPLETED_GOAL_COUNTER_COLOR = "#84a500ff";
    static constexpr std::string_view ACTIVE_GOAL_COUNTER_COLOR = "#f31c06ff";

    TasksListItemIcon() : GameItemIcon("windows/QZTasksListItemIcon.json", "TasksListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override { refresh(); }
    void onRemoveFromScene() override;
    void onMouseOver() override { loadedView()->setScale(1.05f, 1.05f, 1); }
    void onMouseOut() override { loadedView()->setScale(1, 1, 1); }
    void onMouseClick() override;

    void showMarks(const TaskCardFace& face, bool isReady);
    void showProgress(const TaskCardFace& face, bool isReady);
    void showTime(bool isReady);

    void openTask(TaskBase& task);
    void executeCompleteQuest(TaskBase& task, const TaskBase::DropParamsByItem& dropParams);

    ImageItem goalImageItem_;
    CountdownText timer_;
};

}  // namespace wrenholt
