/*
 * Adds campaigns and speedruns to the mix. Each first needs an introductory task, which takes a
 * whole move and is skipped once it is done. After that a move pushes the goals of the current
 * task forward, and campaigns may also be given more time. The notes read the saved data of both,
 * so that progress must be the same after a restart.
 */
#include "guidance/cheats/cheat_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "mix.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/tasks/task_base.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Goals that count events have their counter raised by the full count, and the others get their
// items by a cheat command. Only then is the task finished.
void rushThrough(const TaskBase& task) {
    for (const TaskGoal& goal : task.goalsTaskData())
        if (goal.hasEventType())
            task.sendGoalIncCounter(goal.index, goal.count);
        else
            CheatManager::instance().performCustomCommand("addItem",
                                                          {goal.className, std::to_string(goal.count)});
    TaskManager::instance().finishTasks({task.taskId()});
}

// Whatever his level. False once it is done.
bool worksOnIntroduction(int taskId) {
    const TaskManager& tasks = TaskManager::instance();
    if (tasks.isTaskCompleted(taskId)) return false;
    tasks.startTasks({taskId});
    rushThrough(*tasks.getTaskById(taskId));
    return true;
}

void seeToCampaigns(std::mt19937& random) {
    if (worksOnIntroduction(300)) return;
    // Waiting campaigns are started by closing their promo window, so this comes before the active
    // ones are listed.
    for (const auto& [name, campaign] : TaskEventManager::instance().taskEvents())
        if (campaign->isWaitToStart()) campaign->onClosePromoWindow();
    WindowProvider::closeWindow(Windows::PromoTaskEventWindow);
    for (const TaskEventBase* campaign : TaskEventManager::instance().activeEvents()) {
        const TaskBase* task = campaign->getCurrentActiveTask();
        // Three times in four the task is rushed. Otherwise, or when there is no task, the
        // campaign gets more time if the player can pay for it.
        if (task && random() % 4 != 0)
            rushThrough(*task);
        else if (TaskEventManager::additionTimeCost(0)->isEnoughForApply())
            campaign->addTimeToEvent(0);
    }
}

void noteCampaigns(std::map<std::string, int64_t>& has) {
    for (const TaskEventBase* campaign : TaskEventManager::instance().activeEvents())
        has[campaign->eventName()] = campaign->saveData()["tet"].asLong();
}

void seeToSpeedruns(std::mt19937&) {
    if (worksOnIntroduction(301)) return;
    SpeedrunTask& dash = *SpeedrunManager::instance().getByName("market_dash");
    if (const TaskBase* task = dash.getFirstNotCompletedTask()) task->sendGoalIncCounter(0, 3);
    // Every step is asked for its reward, whether or not the goal above has just completed it.
    for (const auto& step : dash.steps())
        step->receiveReward();
    if (dash.canClose()) dash.closeSpeedRun();
}

void noteSpeedruns(std::map<std::string, int64_t>& has) {
    for (const auto& [name, speedrun] : SpeedrunManager::instance().speedruns())
        has[name + speedrun->saveData().write()] = 1;
}

const Mix campaignsInMix(seeToCampaigns, noteCampaigns);
const Mix speedrunsInMix(seeToSpeedruns, noteSpeedruns);

}  // namespace
}  // namespace wrenholt
