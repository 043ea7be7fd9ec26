// The helps of two tasks around the mill, which have three goals each. Whichever goal is asked for, they lead
// to the first that is still open.
#pragma once

#include <array>
#include <memory>

#include "quests/help/handlers/goal_custom_handler_base.h"
#include "quests/help/handlers/task_help_handler.h"

namespace wrenholt {

using GoalSteps = std::array<std::unique_ptr<GoalCustomHandlerBase>, 3>;

// To the building, and in its window to the help for a material, in one go; when asked again, to clay.
class Task6Handler final : public ITaskHelpHandler, private IGoalHelpResultListener {
public:
    void handle(const TaskGoal& goal) override;
    void stop() override;

private:
    void onGoalCompleteHandler() override;
    void onGoalFailedHandler() override;
    void checkGoals();
    void start(GoalCustomHandlerBase& step);
    void resetSteps();
    void finish();

    int taskId_ = 0;
    GoalSteps steps_;
    GoalCustomHandlerBase* activeHandler_ = nullptr;  // while the help runs
};

// To a linden, to a stone, and to the button that builds the mill: one of them each time it is asked.
class Task206Handler final : public ITaskHelpHandler, private IGoalHelpResultListener {
public:
    void handle(const TaskGoal& goal) override;
    void stop() override;

private:
    void onGoalCompleteHandler() override;

    int taskId_ = 0;
    GoalSteps steps_;
};

}  // namespace wrenholt
