// The classes of tasks, as the "superClass" of a definition names them.
#pragma once

#include <memory>

#include "quests/tasks/task_base.h"

namespace wrenholt {

// One that the server makes up, as the orders of an expedition.
class DynamicTaskBase : public TaskBase {
public:
    using TaskBase::TaskBase;

    bool isVideoEnable() const override;
    bool needAnalytics() const override { return false; }
};

// Null for a class that doesn't exist.
std::unique_ptr<TaskBase> createTaskObject(const TaskMeta& taskData);

}  // namespace wrenholt
