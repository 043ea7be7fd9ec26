/*
 * Looks the parent task up by its id for each question, then follows its goals to the tasks they
 * name. The deeds come from the front of the goals and the final task from the place just after
 * them, so totalDeedsCount() decides both. Lists and counts all pass through getDeedsData(), which
 * keeps them in agreement about which deeds are available. When the parent is gone, lookups give
 * null and the answers fall back to empty texts, false, zero or -1.
 */
#include "quests/deeds/daily_deeds_task.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

constexpr int INVITATION_DEED = 1000908;
constexpr int LATE_DEED = 1000913, LATE_DEED_LEVEL = 8;

bool networkTellsOfInvitations() {
    const SocialApiWrapper* network = GameContext::apiManager->social();
    return network && network->supportsFriendInvitationResult();
}

// True from the moment the deed can be completed, and still true after it has been.
bool isDeedDone(const TaskBase& deed) {
    return deed.canCompleteTask() || deed.isTaskCompleted();
}

}  // namespace

TaskBase* DailyDeedsTask::dailyDeedsTask() const {
    return TaskManager::instance().getTaskById(taskId_);
}

std::string DailyDeedsTask::title() const {
    return getMainTask() ? getMainTask()->taskTitle() : "";
}

std::string DailyDeedsTask::description() const {
    return getMainTask() ? getMainTask()->descriptionTaskText() : "";
}

std::string DailyDeedsTask::finishText() const {
    return getMainTask() ? getMainTask()->finishText() : "";
}

bool DailyDeedsTask::canComplete() const {
    return getMainTask() && getMainTask()->canCompleteTask();
}

bool DailyDeedsTask::isCompleted() const {
    return getMainTask() && getMainTask()->isTaskCompleted();
}

int64_t DailyDeedsTask::refreshTime() const {
    return dailyDeedsTask() ? dailyDeedsTask()->taskModel().refreshTime : -1;
}

// With 5 goals there are 3 deeds, at 0 to 2, and getMainTask() reads goal 3. A task with fewer
// than 2 goals would give a negative number, hence the floor of 0.
int DailyDeedsTask::totalDeedsCount() const {
    return dailyDeedsTask() ? std::max(dailyDeedsTask()->goalsCount() - 2, 0) : 0;
}

// ---- The deeds ----

TaskBase* DailyDeedsTask::getDeedTaskByIndex(int deedIndex) const {
    const TaskBase* task = dailyDeedsTask();
    return task ? TaskManager::instance().getTaskById(task->goalRequired(deedIndex)) : nullptr;
}

// The null test has to come first, as the others read the id. The late deed is left out at level 7
// and let through to the general test at level 8.
bool DailyDeedsTask::isAvailableDeed(const TaskBase* deedTask) {
    if (!deedTask) return false;
    if (deedTask->taskId() == INVITATION_DEED && !networkTellsOfInvitations()) return false;
    if (deedTask->taskId() == LATE_DEED && player().level < LATE_DEED_LEVEL) return false;
    return TaskBase::isTaskAvailable(deedTask);
}

std::vector<DailyDeedItemData> DailyDeedsTask::getDeedsData() const {
    std::vector<DailyDeedItemData> deeds;
    for (int index = 0; index < totalDeedsCount(); index++)
        if (TaskBase* deed = getDeedTaskByIndex(index); isAvailableDeed(deed))
            deeds.push_back({*this, deed, index});
    // The stored index is the place among the parent's goals, not in this list. If deed 1 of three
    // is unavailable, the list has two entries with indexes 0 and 2, and tracking relies on those.
    return deeds;
}

int DailyDeedsTask::getAvailableDeedsCount() const {
    return static_cast<int>(getDeedsData().size());
}

int DailyDeedsTask::getCompletedDeedsCount() const {
    return static_cast<int>(
        std::ranges::count_if(getDeedsData(), [](const auto& deed) { return isDeedDone(*deed.deedTask); }));
}

// Leaves out deeds already completed: with three done and one of them taken, this is 2 while
// getCompletedDeedsCount() is 3.
int64_t DailyDeedsTask::getNotificationsCount() const {
    return std::ranges::count_if(getDeedsData(),
                                 [](const auto& deed) { return deed.deedTask->canCompleteTask(); });
}

// ---- What the player has seen ----

void DailyDeedsTask::setCompletedDeedAsTracked(int deedIndex) const {
    const TaskBase* deed = getDeedTaskByIndex(deedIndex);
    // A missing deed is never dereferenced, because isAvailableDeed() is false for null and ends
    // the test. Goals of unavailable deeds are marked too; an available deed still in progress is
    // left alone.
    if (TaskBase* task = dailyDeedsTask(); task && (!isAvailableDeed(deed) || isDeedDone(*deed)))
        task->setGoalAsTracked(deedIndex);
}

void DailyDeedsTask::setCompletedDeedsAsTracked() const {
    for (int index = 0; index < totalDeedsCount(); index++)
        setCompletedDeedAsTracked(index);
}

void DailyDeedsTask::setAllDeedsAsNew() const {
    for (int index = 0; index < totalDeedsCount(); index++)
        if (TaskBase* deed = getDeedTaskByIndex(index)) deed->setIsNewTask(true);
}

// ---- The bonus ----

std::vector<RewardItem> DailyDeedsTask::getBonusRewardsData() const {
    const TaskBase* task = dailyDeedsTask();
    return task ? task->rewardTaskItems().getPositiveRewardsArray() : std::vector<RewardItem>();
}

// Doesn't ask canComplete() itself; the window does so before it makes a claim.
void DailyDeedsTask::tryComplete(TaskBase::DropParamsByItem dropParams) const {
    if (TaskBase* task = getMainTask()) task->completeQuest(std::move(dropParams));
}

}  // namespace wrenholt
