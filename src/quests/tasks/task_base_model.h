// How far the player is with one task, as the server keeps it. A command that changes more than a counter
// hands a changed copy to the TaskManager in its `tasksModels`, so that all comes into effect with its
// rewards, or nothing.
#pragma once

#include <cstdint>
#include <vector>

namespace wrenholt {

class XmlElement;

// How a step on the map of a campaign looks.
enum class TaskState { Undefined, Locked, Active, Completed };

struct TaskBaseModel {
    int taskId = 0;
    int taskOrder = 0;
    std::vector<int> taskCounters = {};  // one for each goal
    // What has happened for each goal and no command has counted yet. Only the server keeps it.
    std::vector<int64_t> uncounted = {};
    bool isActiveTask = false;
    int64_t completedTaskTime = -1;
    bool failed = false;
    bool isNew = false;
    bool isNewAndShouldBeAnimated = false;
    bool isNewForPanelSort = false;
    int64_t workerCompletedTaskTime = -1;
    int64_t refreshTime = -1;  // by the client's clock

    bool isCompleted() const { return completedTaskTime != -1; }
    int64_t finishWorkerTime() const;

    // A task that the server lists without a time of completion is running. With -1 it still waits.
    void loadFromXml(const XmlElement& task);
    // All but the id and what only the server knows: whether it failed, and the times.
    void loadFromModel(const TaskBaseModel& other);
    // Fills a "task" element, which reads back as this record but for its being new.
    void toXmlTask(XmlElement& task) const;
};

}  // namespace wrenholt
