// How tasks go on: what counts for them after each command, and which of them start and end by it.

#include "core/commands/game_action.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Events without prms that share a key become one, at the place of the first: counts of 2 and 3
// give one event with 5. Those with prms stay as they are.
std::vector<TaskEvent> mergedEvents(const std::vector<TaskEvent>& events) {
    std::vector<TaskEvent> merged;
    std::map<std::string, size_t> places;
    for (const TaskEvent& event : events) {
        // merged.size() is the index that the event gets if it is pushed below. For a known key
        // try_emplace keeps the earlier index, which is where the count is added.
        if (event.prms.empty())
            if (const auto [place, isFirst] = places.try_emplace(event.getUniqKey(), merged.size());
                !isFirst) {
                merged[place->second].count += event.count;
                continue;
            }
        merged.push_back(event);
    }
    return merged;
}

// Deeds are tracked through their manager, other tasks each by themselves.
void trackReadyGoals(TaskBase& task) {
    const DailyDeedsManager& deeds = DailyDeedsManager::instance();
    if (deeds.isDailyDeedsTask(task)) return deeds.setCompletedDeedsAsTracked();
    if (deeds.isWeeklyDeedsTask(task)) return deeds.setCompletedWeeklyDeedsAsTracked();
    task.setCompletedTaskGoalsAsTracked();
}

void refreshTaskViews() {
    // Windows and HUD are checked separately, since either may be missing while the other is
    // there.
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
    if (!UIContext::exists()) return;
    for (HUDPanel* panel : {UIContext::instance().currentTopHUD, UIContext::instance().currentBottomHUD}) {
        panel->refreshTasksIcon();
        panel->refreshDailyIcon();
    }
}

}  // namespace

// The commands that come of it wait for the one that is running.
void TaskManager::listenGameEvents(const std::vector<TaskEvent>& events) const {
    if (listeningGoals_.empty()) return;
    for (const TaskEvent& event : mergedEvents(events))
        for (const auto& [task, index] : listeningGoals_)
            task->tryUpdateEventGoalCounter(index, event);
}

void TaskManager::rememberEvents(const std::vector<TaskEvent>& events, std::optional<int> location) const {
    if (events.empty()) return;
    // Unlike listenGameEvents, this goes through all tasks instead of the listening goals, and
    // hands on each event unmerged, with its location.
    for (const auto& [id, task] : allTasks_)
        if (task->hasEventGoal() && isAwake(*task))
            for (const TaskEvent& event : events)
                task->rememberEvent(event, location);
}

void TaskManager::countMissedEvents() const {
    for (const auto& [id, task] : allTasks_)
        if (!task->isTaskCompleted()) task->countMissedEvents();
}

// What it starts or completes is a command, after which it runs again, until nothing is left to do.
void TaskManager::updateActiveTasks(const GameAction& action, bool hasUpdatedTask) {
    // Filled in the loop and acted on after it, so that nothing starts or ends while activeTasks_
    // is being walked.
    Ids toStart, toComplete;
    for (const auto& [id, task] : activeTasks_) {
        const TaskMeta& meta = task->taskData();
        if (task->canStartTask() && (!meta.onlyFirstRequestStart || action.urlVars.hasItem("first_request")))
            toStart.push_back(id);
        if (task->isTask()) {
            // False for a task with neither flag, which then isn't asked at all.
            const bool canComplete =
                (meta.autoComplete || meta.autoOpenCompleteWindow) && task->canCompleteTask();
            // One that he can't pay for would tell him so after every command, and stop all that wait.
            if (canComplete && meta.autoComplete &&
                std::ranges::all_of(task->completionCosts(), &RewardItem::isEnoughForApply))
                toComplete.push_back(id);
            openWindowsOf(*task, canComplete);
        }
        // Until a run has got to the end, goals already reached are marked as tracked and are no
        // news. After that, one task with completed goals is enough for a refresh, so the others
        // aren't asked.
        if (!isInitialized_)
            trackReadyGoals(*task);
        else if (!hasUpdatedTask)
            hasUpdatedTask = task->hasCompletedGoals();
    }
    // Starts go before completions, and either ends this run early: the views, the campaigns and
    // isInitialized_ wait for a run that has nothing to start or finish.
    if (!toStart.empty()) return startTasks(toStart);
    if (!toComplete.empty()) return finishTasks(toComplete);
    if (hasUpdatedTask) refreshTaskViews();
    TaskEventManager::instance().processTasksEvents();
    isInitialized_ = true;
}

void TaskManager::openWindowsOf(TaskBase& task, bool canComplete) {
    const TaskMeta& meta = task.taskData();
    if (meta.needShowStartPromoWindow && !task.isStartPromoActivated && task.isNewTask())
        task.openPromoTaskWindow();
    if (!meta.autoOpenCompleteWindow) return;
    // shownAsReady_ keeps the window from opening again after every command. A task that can't be
    // completed any more is forgotten, so its window opens once more when it is ready again.
    if (!canComplete)
        shownAsReady_.erase(task.taskId());
    else if (shownAsReady_.insert(task.taskId()).second)
        openTaskWindow(task.taskId());
}

void TaskManager::removeTasksFromActive(const Ids& ids, int64_t endedAt) {
    for (const int id : ids) {
        TaskBase* task = getTaskById(id);
        // A task that is already completed keeps its end time and its outcome.
        if (!task || task->isTaskCompleted()) continue;
        task->setTaskCompleted(endedAt);
        task->model_.failed = true;
    }
    // Done once, after all the ids have their new state.
    initListeningGoals();
    refreshTaskViews();
}

}  // namespace wrenholt
