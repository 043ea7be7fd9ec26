// A goal as a row shows it. It holds only numbers, as an answer of the server may replace every task while a
// window or a question is open.
#pragma once

#include <vector>

namespace wrenholt {

class TaskBase;
struct TaskGoal;

struct ShownGoal {
    // Or the goal that stands in for it in windows, if there is such a one.
    static ShownGoal of(const TaskGoal& goal);
    static std::vector<ShownGoal> allOf(const TaskBase& task);

    // Null once they are gone.
    TaskBase* task() const;
    const TaskGoal* goal() const;

    int taskId = 0, index = 0;
    int current = 0, required = 0;  // without the goal's start count
    bool isDone = false;
};

}  // namespace wrenholt
