#include "quests/tasks/task_base_model.h"

#include "core/data/string_helper.h"
#include "core/data/value_text.h"
#include "core/data/xml_element.h"
#include "core/time/time_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

int64_t TaskBaseModel::finishWorkerTime() const {
    return workerCompletedTaskTime - tessel::Clock::instance().utc();
}

// A number that can't be read is logged and counts as 0: a task that lost its whole record would pay again.
void TaskBaseModel::loadFromXml(const XmlElement& task) {
    task.read("order", taskOrder);
    if (const auto counters = StringHelper::splitList(task.get("counters")); !counters.empty()) {
        taskCounters.assign(counters.size(), 0);
        for (size_t i = 0; i < counters.size(); i++)
            if (!counters[i].empty()) readValue(counters[i], taskCounters[i]);
    }
    completedTaskTime = task.hasAttribute("completed_at") ? task.get<int64_t>("completed_at") : -1;
    if (!task.hasAttribute("completed_at")) isActiveTask = true;
    task.read("failed", failed);
    if (task.hasAttribute("isNew")) isNew = isNewAndShouldBeAnimated = true;
    if (int64_t seconds = 0; task.read("refresh_time", seconds))
        refreshTime = TimeManager::instance().toClientTime(seconds);
}

void TaskBaseModel::loadFromModel(const TaskBaseModel& other) {
    taskOrder = other.taskOrder;
    taskCounters = other.taskCounters;
    completedTaskTime = other.completedTaskTime;
    isActiveTask = other.isActiveTask;
    isNew = isNewAndShouldBeAnimated = other.isNew;
    isNewForPanelSort = other.isNewForPanelSort;
}

void TaskBaseModel::toXmlTask(XmlElement& task) const {
    task.setAttribute("id", taskId);
    task.setAttribute("order", taskOrder);
    task.setAttribute("counters", fmt::format("{}", fmt::join(taskCounters, ",")));
    if (isCompleted()) task.setAttribute("completed_at", completedTaskTime);
    if (failed) task.setAttribute("failed", "true");
    if (workerCompletedTaskTime != -1) task.setAttribute("worker_completed_tick", finishWorkerTime());
    if (refreshTime != -1)
        task.setAttribute("refresh_time", TimeManager::instance().currentServerTimeInSeconds(refreshTime));
}

}  // namespace wrenholt
