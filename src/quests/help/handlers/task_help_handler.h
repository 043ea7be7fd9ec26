// A help that remembers where the player is in it, and stays with him until his goal is reached.
#pragma once

#include "tessel/base/handle.h"

namespace wrenholt {

struct TaskGoal;

class ITaskHelpHandler : public tessel::Trackable {
public:
    virtual void handle(const TaskGoal& goal) = 0;
    // The player has asked for another help: its arrows go. It may be called at any time.
    virtual void stop() = 0;
};

}  // namespace wrenholt
