/*
 * Runs a step from start to completion: handle starts the watch, checkGoal repeats the test, and
 * onComplete ends the step and tells the owner.
 */
#include "quests/help/handlers/goal_custom_handler_base.h"

#include "core/startup/game_context.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

const TaskBase* GoalCustomHandlerBase::task() const {
    return TaskManager::instance().getTaskById(taskId_);
}

bool GoalCustomHandlerBase::isCompletedGoal() const {
    // A missing or inactive task counts as completed, so a step can't wait forever for it.
    return !task() || !task()->isActiveTask() || !task()->hasGoal(goalIndex_) ||
           task()->isReadyGoal(goalIndex_);
}

void GoalCustomHandlerBase::handle() {
    // The flag outlives completion, so a finished step starts again just after deactivate.
    if (std::exchange(isActivated_, true)) return;
    running_ = std::make_unique<tessel::Trackable>();
    GameContext::framesListener->add(running(), [this] { checkGoal(); });
    beforeCheck();
    isCompletedGoal() ? onComplete() : onHandle();
}

void GoalCustomHandlerBase::handleAgain() {
    if (running_) onHandleAgain();
}

void GoalCustomHandlerBase::deactivate() {
    isActivated_ = false;
    end();
}

void GoalCustomHandlerBase::checkGoal() {
    beforeCheck();
    if (isCompletedGoal()) onComplete();
}

void GoalCustomHandlerBase::onComplete() {
    // The step ends before the owner hears of it, as the owner may start another step from that
    // call.
    end();
    taskHandler_.onGoalCompleteHandler();
}

void GoalCustomHandlerBase::end() {
    if (!std::exchange(running_, nullptr)) return;
    accent_.hide();
    cleanUp();
}

}  // namespace wrenholt
