// The help of the first task at the beds. It points at the nearest bed of a kind, or at the nearest of all,
// until something happens to that; and it runs until one goal of the task is reached.
#pragma once

#include "quests/help/handlers/guided_help.h"
#include "quests/help/handlers/task_help_handler.h"

namespace wrenholt {

class GardenBedHelp final : public ITaskHelpHandler {
public:
    enum class Bed { dirty, empty, ripeWheat };

    GardenBedHelp(Bed wanted, int taskGoalIndex) : wanted_(wanted), taskGoalIndex_(taskGoalIndex) {}

    void handle(const TaskGoal& goal) override;
    void stop() override;

private:
    bool qualifies(const ObjectBase& bed) const;
    ObjectBase* getGardenBed() const;
    void accentOnGardenBed(ObjectBase* gardenBed);
    void checkGoal();

    const Bed wanted_;
    const int taskGoalIndex_;
    int taskId_ = 0;
    ObjectAccent accent_;
    // They own its handlers: for as long as it runs, and as it points at one bed.
    std::unique_ptr<tessel::Trackable> running_, pointing_;
};

}  // namespace wrenholt
