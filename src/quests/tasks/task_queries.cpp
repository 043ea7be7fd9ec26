// What windows and other features ask about the player's tasks.

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// An unknown name gives an empty list, so callers needn't tell it from a name without tasks.
TaskManager::Ids idsNamed(const TaskManager::IdsByName& lists, std::string_view name) {
    const TaskManager::Ids* ids = lists.find(name);
    return ids ? *ids : TaskManager::Ids();
}

}  // namespace

// ---- One task ----

TaskBase* TaskManager::getTaskById(int taskId) const {
    // The task still belongs to allTasks_; callers get a plain pointer, or null for an unknown id.
    const auto* task = allTasks_.find(taskId);
    return task ? task->get() : nullptr;
}

// Goes from name to id to task, so a name whose id isn't in allTasks_ gives null as well.
TaskBase* TaskManager::getTaskByName(std::string_view name) const {
    const auto named = idsByTaskName_.find(name);
    return named == idsByTaskName_.end() ? nullptr : getTaskById(named->second);
}

bool TaskManager::isTaskActive(int taskId) const {
    const TaskBase* task = getTaskById(taskId);
    return task && task->isActiveTask();
}

bool TaskManager::isTaskCompleted(int taskId) const {
    const TaskBase* task = getTaskById(taskId);
    return task && task->isTaskCompleted();
}

// The first check also proves that the task exists, which makes the second lookup fit to
// dereference.
bool TaskManager::isTaskCompletedSuccessfully(int taskId) const {
    return isTaskCompleted(taskId) && !getTaskById(taskId)->isFailedTask();
}

// Walks back through the required goals, whose count holds the id of a task, to the first active
// one. If 30 needs 20 and 21, 20 is completed and 21 waits for the active 22, the answer is 22. A
// completed task ends its branch with null. The requirements must not form a circle, or the search
// would not end.
const TaskBase* TaskManager::firstStepTo(int taskId) const {
    const TaskBase* task = getTaskById(taskId);
    if (!task || task->isTaskCompleted()) return nullptr;
    if (task->isActiveTask()) return task;
    for (const TaskGoal* parent : task->parentTaskGoalsRequired())
        if (const TaskBase* step = firstStepTo(parent->count)) return step;
    return nullptr;
}

// With no task begun this is the largest int, so a caller that subtracts from it or compares with
// it has to expect that.
int TaskManager::minTaskOrder() const {
    int least = std::numeric_limits<int>::max();
    for (const auto& [id, task] : allTasks_)
        if (task->hasBegun()) least = std::min(least, task->taskModel().taskOrder);
    return least;
}

bool TaskManager::hasAnyActiveQuests(const tessel::Json& taskIds) const {
    // Unknown ids count as not active, and an empty list gives false.
    return std::ranges::any_of(taskIds, [&](const tessel::Json& id) { return isTaskActive(id.asInt()); });
}

// ---- Those that belong together ----

TaskManager::Ids TaskManager::getEventTaskIdsByName(std::string_view campaign) const {
    return idsNamed(eventsTaskIdsByName_, campaign);
}

TaskManager::Ids TaskManager::getSpeedrunTaskIdsByName(std::string_view speedrun) const {
    return idsNamed(speedrunTaskIdsByName_, speedrun);
}

TaskManager::Ids TaskManager::getTaskIdsByGroupName(std::string_view group) const {
    Ids ids;
    // Without this, all tasks that have no group would be taken for one group.
    if (group.empty()) return ids;
    for (const auto& [id, task] : allTasks_)
        if (task->taskData().taskGroup == group) ids.push_back(id);
    // In the order of the ids, as getTaskGroupRewardsData and firstTaskWithReward take the front
    // for the first task of the chain and the back for its last.
    std::ranges::sort(ids);
    return ids;
}

bool TaskManager::hasTaskGroupItems(std::string_view group) const {
    // Being in activeTasks_ is not enough: it also holds tasks that have yet to start, hence the
    // call to isActiveTask.
    return !group.empty() && std::ranges::any_of(activeTasks_, [&](const auto& entry) {
        return entry.second->isActiveTask() && entry.second->taskData().taskGroup == group;
    });
}

// The rewards are those written at the last id, so the ids must come in order. Names that the
// config doesn't know are left out.
std::vector<TaskEventRewardInfo> TaskManager::getTaskGroupRewardsData(const Ids& group) const {
    std::vector<TaskEventRewardInfo> rewards;
    const TaskBase* last = group.empty() ? nullptr : getTaskById(group.back());
    if (!last) return rewards;
    for (const auto& [name, quantity] : readItemQuantities(last->taskData().mainEventRewards))
        if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(name))
            rewards.push_back({item, quantity});
    return rewards;
}

// Looks for the item in the rewards of the chain that each shown task is in. They are read from
// the first task, or from the last if the first has none. The answer is the last task of the
// chain: for 11, 12 and 13, with "bench:1,gold:5" at 11, a search for gold gives 13.
TaskBase* TaskManager::firstTaskWithReward(std::string_view itemName) const {
    for (const TaskBase* task : heroActiveTasks()) {
        const Ids group = getTaskIdsByGroupName(task->taskData().taskGroup);
        if (group.empty()) continue;
        TaskBase* last = getTaskById(group.back());
        const std::string& first = getTaskById(group.front())->taskData().mainEventRewards;
        for (const auto& reward :
             readItemQuantities(first.empty() ? last->taskData().mainEventRewards : first))
            if (reward.first == itemName) return last;
    }
    return nullptr;
}

// ---- What the player is shown ----

std::vector<TaskBase*> TaskManager::heroActiveTasks() const {
    std::vector<TaskBase*> tasks;
    for (const auto& [id, task] : activeTasks_)
        if (task->isTask() && task->isActiveTask() && !task->isEventTask() && !task->isHiddenTask() &&
            task->canBeShown())
            tasks.push_back(task);
    // Stable, so tasks with the same sortOrder keep the order that they have in activeTasks_.
    std::ranges::stable_sort(tasks, {}, &TaskBase::sortOrder);
    return tasks;
}

int64_t TaskManager::getTasksCountRequiredAttention() const {
    return std::ranges::count_if(heroActiveTasks(), &TaskBase::isRequiredAttention);
}

// Rows are added as speedruns, campaigns and tasks, and then the tasks that can be completed move
// to the front. Speedrun, campaign, task 1 and a ready task 2 become task 2, speedrun, campaign,
// task 1.
std::vector<TasksListItemData> TaskManager::getTasksListWindowData() const {
    std::vector<TasksListItemData> rows;
    const int here = LocationManager::instance().currentLocation().id;
    for (const auto& [name, speedrun] : SpeedrunManager::instance().speedruns())
        if ((speedrun->isActiveState() || speedrun->isCompletedState()) &&
            speedrun->isVisibleOnLocation(here))
            rows.push_back({.itemType = TaskListItemType::Speedrun, .speedrun = speedrun.get()});
    for (const auto& [name, event] : TaskEventManager::instance().taskEvents())
        if (event->needShowIcon())
            rows.push_back({.itemType = TaskListItemType::TaskEvent, .taskEvent = event.get()});
    // The deeds get no rows here.
    for (TaskBase* task : heroActiveTasks())
        if (!DailyDeedsManager::isDeedsTask(*task)) rows.push_back({TaskListItemType::Task, task});
    // What is to be had comes before what is to be done.
    std::ranges::stable_partition(
        rows, [](const TasksListItemData& row) { return row.task && row.task->canCompleteTask(); });
    return rows;
}

// If the trigger has several rewards, the first one stands for them.
const ItemMeta* TaskManager::additionalQuestRewardItemMeta() const {
    const auto* rewards =
        RewardedVideoManager::instance().rewardsController.getRewardsByTrigger("additional_quest_reward");
    return rewards && !rewards->empty() ? rewards->front().itemMeta : nullptr;
}

void TaskManager::openTaskWindow(int taskId) {
    WindowProvider::showWindow(Windows::TaskWindow, {{"task_id", taskId}});
}

void TaskManager::openTasksListWindow() {
    // The list doesn't open while a task's own window is open.
    if (!WindowsManager::instance().hasOpenedWindow(Windows::TaskWindow))
        WindowProvider::showWindow(Windows::TasksListWindow);
}

}  // namespace wrenholt
