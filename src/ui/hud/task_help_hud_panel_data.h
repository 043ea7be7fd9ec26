// The goal that the player is helped with. The TaskHelpController fills it in, and the TaskHelpHudPanel reads
// it. Without a task, or when an answer has replaced that, it tells of nothing.
#pragma once

#include <string>

#include "core/startup/singleton.h"
#include "quests/help/task_help_controller.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

// The card is open, folded while the help runs, done, or has nothing to show.
enum class TaskHelpHudPanelState { STATE_TOGGLED, STATE_COLLAPSED, STATE_COMPLETED, STATE_EMPTY };
enum class TaskHelpHudPanelAlign { ALIGN_BOTTOM_CENTER, ALIGN_TOP_CENTER };

class TaskHelpHudPanelData : public Singleton<TaskHelpHudPanelData> {
public:
    TaskHelpHudPanelState state = TaskHelpHudPanelState::STATE_EMPTY;
    TaskHelpHudPanelAlign align = TaskHelpHudPanelAlign::ALIGN_BOTTOM_CENTER;
    bool isHelpRunning = false;

    void setTask(TaskBase* task) { task_ = task; }
    void setGoal(int index) { taskGoalIndex_ = index; }

    int currentQuantity() const {
        return task_ ? std::min(task_->goalCurrent(taskGoalIndex_), requiredQuantity()) : 0;
    }
    // A goal that names another task asks for that one.
    int requiredQuantity() const {
        if (!task_) return 0;
        return task_->isTaskGoal(taskGoalIndex_) ? 1 : task_->goalRequired(taskGoalIndex_);
    }
    std::string description() const { return task_ ? task_->goalDescription(taskGoalIndex_) : ""; }
    std::string iconPath() const { return task_ ? task_->goalIconPath(taskGoalIndex_) : ""; }

    void processHelp() const {
        const TaskGoal* goal = task_ ? task_->goal(taskGoalIndex_) : nullptr;
        if (goal) TaskHelpController::instance().process(*goal);
    }
    // A task is completed in its window.
    void processComplete() const {
        if (task_) task_->openTaskWindow();
    }

private:
    tessel::Handle<TaskBase> task_;
    int taskGoalIndex_ = 0;
};

}  // namespace wrenholt
