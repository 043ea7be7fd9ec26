// Leads the player to where a goal of a task can be reached. Whoever shows a goal gives it a button:
//
//     help_->setActive(TaskHelpController::canProcess(goal));
//     TaskHelpController::instance().process(goal);            // on its click
//
// The goal goes to one handler, by its type or by the name in its "task_helper_handler". That keeps a copy
// for as long as the foreman speaks. Help with an item that is no goal is the TaskHelper's.
#pragma once

#include <functional>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class TaskHelpHudPanelData;
struct TaskGoal;

class TaskHelpController : public Singleton<TaskHelpController>, public tessel::Trackable {
public:
    // Never before the player has learnt to play.
    static bool canProcess(const TaskGoal& goal);
    void process(const TaskGoal& goal);

    // Of the first running task that has help on the screen.
    TaskHelpHudPanelData* getTaskHelpHudPanelData() { return nullptr; }
};

}  // namespace wrenholt
