/*
 * Leads the player through the goals of two tasks, with one step object for each goal. The first
 * handler chains its steps: a completed step calls back, and the next is chosen from what is done
 * and what has been started. The second runs the first open step and ends there until it is asked
 * again. Both build their steps anew when the task's id changes.
 */
#include "quests/help/handlers/mill_help_chains.h"

#include "quests/help/handlers/mill_help_steps.h"
#include "quests/help/task_help_controller.h"
#include "quests/tasks/task_goal.h"

namespace wrenholt {

// ---- The building, its window, clay ----

void Task6Handler::handle(const TaskGoal& goal) {
    if (!steps_[0] || taskId_ != goal.parentTaskId) {
        stop();
        taskId_ = goal.parentTaskId;
        IGoalHelpResultListener& owner = *this;
        steps_ = {std::make_unique<Task6Goal0Handler>(taskId_, 0, owner),
                  std::make_unique<Task6Goal1Handler>(taskId_, 1, owner),
                  std::make_unique<WildObjectStep>(taskId_, 2, owner, WildObjectStep::CLAY)};
    }
    if (activeHandler_) return activeHandler_->handleAgain();
    // Completed steps still count as activated, and checkGoals reads that as having had their
    // turn, so each new round must clear it.
    resetSteps();
    beginGuidedHelp();
    checkGoals();
    // Its window may be closed, and then that step shows nothing by itself.
    if (activeHandler_ == steps_[1].get()) activeHandler_->handleAgain();
}

void Task6Handler::stop() {
    if (!activeHandler_) return;
    resetSteps();
    endGuidedHelp();
}

// The building's step runs first even if just the window's goal is open; it then completes at
// once. Clay starts here if both goals are already reached.
void Task6Handler::checkGoals() {
    const auto& [building, window, clay] = steps_;
    if (!building->isCompletedGoal() || !window->isCompletedGoal()) {
        if (!building->isActivated()) return start(*building);
        if (!window->isActivated()) return start(*window);
    }
    clay->isActivated() ? finish() : start(*clay);
}

// It may complete at once, and start the next one.
void Task6Handler::start(GoalCustomHandlerBase& step) {
    // This must be set before the step is handled: if that completes at once, a nested call sets
    // the next step, which a later assignment would overwrite.
    activeHandler_ = &step;
    step.handle();
}

void Task6Handler::onGoalCompleteHandler() {
    const auto& [building, window, clay] = steps_;
    // When building and window have both had their turn, the round ends, and clay is left for the
    // next request.
    building->isActivated() && window->isActivated() && !clay->isActivated() ? finish() : checkGoals();
}

void Task6Handler::onGoalFailedHandler() {
    // Clearing the activation lets the chain start over from the building; goals already reached
    // are passed through.
    resetSteps();
    checkGoals();
}

void Task6Handler::resetSteps() {
    activeHandler_ = nullptr;
    // The steps must exist here, which holds because the callers run after handle has made them.
    for (const auto& step : steps_)
        step->deactivate();
}

void Task6Handler::finish() {
    activeHandler_ = nullptr;
    returnVuzuvuToStartPos();
    endGuidedHelp();
}

// ---- A linden, a stone, the button ----

void Task206Handler::handle(const TaskGoal& goal) {
    if (!steps_[0] || taskId_ != goal.parentTaskId) {
        stop();
        taskId_ = goal.parentTaskId;
        IGoalHelpResultListener& owner = *this;
        steps_ = {std::make_unique<WildObjectStep>(taskId_, 0, owner, WildObjectStep::LINDEN_TREES),
                  std::make_unique<WildObjectStep>(taskId_, 1, owner, WildObjectStep::STONES),
                  std::make_unique<Task206Goal2Handler>(taskId_, 2, owner)};
    }
    // The order of the steps decides: an open first goal is helped before the later ones.
    const auto open = std::ranges::find_if(steps_, [](const auto& step) { return !step->isCompletedGoal(); });
    if (open == steps_.end()) return endGuidedHelp();
    if ((*open)->isRunning()) return (*open)->handleAgain();
    // Goods can be spent, so a step that has completed may be needed again.
    stop();
    (*open)->handle();
}

void Task206Handler::stop() {
    // The steps are null until the first handle, which itself calls this before it makes them.
    for (const auto& step : steps_)
        if (step) step->deactivate();
}

void Task206Handler::onGoalCompleteHandler() {
    returnVuzuvuToStartPos();
    TaskHelpController::onHelpCompleted();
}

}  // namespace wrenholt
