/*
 * Turns the record of one task into a "task" element and back, and copies the shared part of one
 * record into another. Absence carries meaning in the element: toXmlTask leaves out what is at its
 * default, and loadFromXml takes a missing attribute as a statement or keeps the field's value.
 * The two must therefore change together. The value -1 stands for "no time" throughout.
 */
#include "quests/tasks/task_base_model.h"

#include <fmt/ranges.h>

#include "core/data/string_helper.h"
#include "core/data/value_text.h"
#include "core/data/xml_element.h"
#include "core/time/time_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

// What is left until the worker is done, negative once that moment has passed. It means nothing
// while workerCompletedTaskTime is -1, so toXmlTask checks that first.
int64_t TaskBaseModel::finishWorkerTime() const {
    return workerCompletedTaskTime - tessel::Clock::instance().utc();
}

// A number that can't be read is logged and counts as 0: a task that lost its whole record would pay again.
template <class Number>
static void readCounters(const std::string& text, std::vector<Number>& counters) {
    const std::vector<std::string> listed = StringHelper::splitList(text);
    if (listed.empty()) return;
    // Sized before reading, so that an empty or unreadable part keeps its place as 0 and later
    // counters stay with their goals.
    counters.assign(listed.size(), 0);
    for (size_t i = 0; i < listed.size(); i++)
        if (!listed[i].empty()) readValue(listed[i], counters[i]);
}

void TaskBaseModel::loadFromXml(const XmlElement& task) {
    task.read("order", taskOrder);
    readCounters(task.get("counters"), taskCounters);
    readCounters(task.get("uncounted"), uncounted);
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
    if (!isCompleted() && std::ranges::any_of(uncounted, std::identity()))
        task.setAttribute("uncounted", fmt::format("{}", fmt::join(uncounted, ",")));
    // A running task gets no time, a waiting one gets -1, and loadFromXml tells them apart by
    // that.
    if (isCompleted() || !isActiveTask) task.setAttribute("completed_at", completedTaskTime);
    if (failed) task.setAttribute("failed", "true");
    if (workerCompletedTaskTime != -1) task.setAttribute("worker_completed_tick", finishWorkerTime());
    if (refreshTime != -1)
        task.setAttribute("refresh_time", TimeManager::instance().currentServerTimeInSeconds(refreshTime));
}

}  // namespace wrenholt
