/*
 * Joins the season by way of its introduction, then works on a task, the golden pass and a reward
 * in the same call. While no track is open, playTheSeason goes no further than joinTheSeason.
 * After that a call sees to one slot from the first two task groups, tries the golden pass and
 * asks for one of the first three rewards. noteTheSeason writes the points, the completed rewards
 * and whether the pass is golden.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void joinTheSeason() {
    constexpr int introduction = 380;
    if (player().level < 7) CheatManager::instance().performCustomCommand("setUserLevel", {"7"});
    // With the introduction done but no track open, the client's data is refreshed and the task
    // isn't started again.
    if (TaskManager::instance().isTaskCompleted(introduction))
        return SeasonPassManager::instance().refreshClientData();
    // The task is started before the cheat is asked to complete it.
    TaskManager::instance().startTasks({introduction});
    CheatManager::instance().performCustomCommand("completeTask", {std::to_string(introduction)});
}

void playTheSeason(std::mt19937& random) {
    SeasonPassManager& pass = SeasonPassManager::instance();
    // There must be a current season, as the pointer is used without a test.
    const SeasonModel& season = *pass.seasonCurrentModel();
    WindowProvider::closeWindow(Windows::SeasonPassPromoWindow);
    if (!season.hasOpenTrack()) return joinTheSeason();

    const SeasonTaskGroupModel& group = season.listSeasonsTaskModel()[random() % 2];
    // An empty group gives a default slot. Any other must hold at least three tasks, as the draw
    // runs from 0 to 2.
    const SeasonTaskModel slot = group.tasks.empty() ? SeasonTaskModel() : group.tasks[random() % 3];
    const TaskBase* task = slot.task();
    // Completing and counting need a task, while a daily slot may be changed without one. The
    // counter goes up by all that the goal requires, so one such call can be enough to fill it.
    if (task && task->canCompleteTask())
        (slot.isDaily ? pass.completeDailyTask : pass.completeWeeklyTask)(slot.taskNumber, *task);
    else if (slot.isDaily && random() % 4 == 0 && pass.enoughChangeTaskItemsToChangeTask())
        pass.changeDailyTask(slot.taskNumber);
    else if (task && task->isActiveTask())
        task->sendGoalIncCounter(0, task->goalRequired(0));

    // From here on everything runs whatever became of the task. The activation is tried in each
    // such call, not just after a pass was added.
    if (random() % 8 == 0) CheatManager::instance().performCustomCommand("addItem", {"golden_pass", "1"});
    pass.activateGoldSeasonPass();
    pass.takeReward(season.rewardsData[random() % 3].rewardPointsQuantity, IsGolden{random() % 2 == 0});
}

void noteTheSeason(std::map<std::string, int64_t>& has) {
    has["season points"] = player().seasonPassPoints;
    // The completed rewards are written out as text and serve as the key, so a difference in them
    // shows as another key. The 1 carries no meaning.
    has[SeasonPassManager::instance().state()[SeasonPassKeys::INFO_REWARDS_COMPLETED_ATTR].write()] = 1;
    has["golden pass"] = SeasonPassManager::instance().isGoldSeasonPass();
}

const Mix seasonPassInMix(playTheSeason, noteTheSeason);

}  // namespace
}  // namespace wrenholt
