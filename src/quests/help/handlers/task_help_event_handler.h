// The help for goals that count events: each action has its own, in one table.
#pragma once

#include <optional>

#include "tessel/base/routine.h"
#include "ui/controls/point_arrow.h"

namespace wrenholt {

struct TaskGoal;

class TaskHelpEventHandler : public tessel::Trackable {
public:
    // False for an action that it doesn't know.
    bool handle(const TaskGoal& goal);

private:
    void handleGiftFromBarnWeight(const TaskGoal& goal);
    tessel::Routine pointAtGiftedIcon();

    std::optional<PointArrow> pointArrow_;
};

}  // namespace wrenholt
