// The deeds of the day and of the week: the goals of two tasks that have a window of their own.
// TODO(quests/deeds): everything but what others ask
#pragma once

#include "core/startup/singleton.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

class DailyDeedsManager : public Singleton<DailyDeedsManager> {
public:
    static bool isDailyDeedsTask(const TaskBase& task) {
        return task.taskData().window == "DailyDeedsWindow";
    }
    static bool isWeeklyDeedsTask(const TaskBase& task) { return task.taskData().window == "WeeklyDeeds"; }
    static bool isDeedsTask(const TaskBase& task) {
        return isDailyDeedsTask(task) || isWeeklyDeedsTask(task);
    }

    bool hasActiveDailyDeedsTask() const { return false; }
    // Of what is new in the day's task, and in the week's.
    int getNotificationsCount() const { return 0; }
    int getNotificationsWeeklyTaskCount() const { return 0; }
};

}  // namespace wrenholt
