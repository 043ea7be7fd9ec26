// The deeds of the day or of the week, as one task holds them. Each of its goals names another task by its
// "count": first the deeds, then the final task, whose completion pays the bonus. The last goal isn't read.
//
// It keeps nothing but that task's id, so it tells how things stand after any answer of the server. Once the
// task is gone, it has no deeds.
#pragma once

#include <vector>

#include "quests/deeds/idaily_task.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

struct DailyDeedItemData;

class DailyDeedsTask : public IDailyTask {
public:
    explicit DailyDeedsTask(const TaskBase& dailyDeedsTask) : taskId_(dailyDeedsTask.taskId()) {}

    std::string title() const override;
    std::string description() const override;
    std::string finishText() const override;
    bool canComplete() const override;
    bool isCompleted() const override;
    int64_t refreshTime() const override;
    int totalDeedsCount() const override;

    // ---- The deeds ----
    TaskBase* getDeedTaskByIndex(int deedIndex) const;
    static bool isAvailableDeed(const TaskBase* deedTask);
    // Only those that are available are listed and counted.
    std::vector<DailyDeedItemData> getDeedsData() const;
    int getAvailableDeedsCount() const;
    int getCompletedDeedsCount() const;     // whether their rewards are taken or not
    int64_t getNotificationsCount() const;  // whose rewards wait

    // ---- What the player has seen ----
    void setCompletedDeedAsTracked(int deedIndex) const;
    void setCompletedDeedsAsTracked() const;
    void setAllDeedsAsNew() const;

    // ---- The bonus ----
    TaskBase* getMainTask() const { return getDeedTaskByIndex(totalDeedsCount()); }
    // As it is shown. What is paid, the final task says.
    std::vector<RewardItem> getBonusRewardsData() const;
    void tryComplete(TaskBase::DropParamsByItem dropParams) const;

private:
    TaskBase* dailyDeedsTask() const;

    int taskId_;
};

struct DailyDeedItemData {
    DailyDeedsTask dailyDeedsParentTask;
    tessel::Handle<TaskBase> deedTask;
    int deedIndex;
};

}  // namespace wrenholt
