// One step of a help that goes through the goals of a task. Once started, it watches its goal and tells its
// owner when that is reached, or when the task is over. It knows the task by its id, as answers replace it.
#pragma once

#include <memory>

#include "quests/help/handlers/guided_help.h"

namespace wrenholt {

class TaskBase;

class IGoalHelpResultListener {
public:
    virtual ~IGoalHelpResultListener() = default;

    virtual void onGoalCompleteHandler() = 0;
    // The player has left the way.
    virtual void onGoalFailedHandler() {}
};

class GoalCustomHandlerBase {
public:
    GoalCustomHandlerBase(int taskId, int goalIndex, IGoalHelpResultListener& taskHandler)
        : taskId_(taskId), goalIndex_(goalIndex), taskHandler_(taskHandler) {}
    virtual ~GoalCustomHandlerBase() = default;

    bool isCompletedGoal() const;
    // It was started, and may have completed since.
    bool isActivated() const { return isActivated_; }
    bool isRunning() const { return running_ != nullptr; }

    // Starts it, unless it is activated.
    void handle();
    // Shows its target again, while it runs.
    void handleAgain();
    // It ends without a word, and may be started anew.
    void deactivate();

protected:
    virtual void onHandle() = 0;
    virtual void onHandleAgain() { onHandle(); }
    // In each frame, and before it starts.
    virtual void beforeCheck() {}
    // Takes back whatever else it has shown.
    virtual void cleanUp() {}
    virtual void onComplete();

    const TaskBase* task() const;
    // Owns its handlers while it runs; else null.
    const tessel::Trackable* running() const { return running_.get(); }

    const int taskId_, goalIndex_;
    IGoalHelpResultListener& taskHandler_;
    ObjectAccent accent_;

private:
    void checkGoal();
    void end();

    bool isActivated_ = false;
    std::unique_ptr<tessel::Trackable> running_;
};

}  // namespace wrenholt
