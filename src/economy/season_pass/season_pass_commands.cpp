// The commands of the season pass: how each is given, and what it does.
#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/shop_item.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/enums.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Shared by both kinds of task. A task that can't be completed yet queues nothing, and the caller
// isn't told. completeTask() makes the same test again when the command runs, as the task may have
// changed while it waited.
void sendCompletion(std::string_view command, int taskNumber, const TaskBase& task) {
    if (!task.canCompleteTask()) return;
    GameActionProcessor::actionsQueue().enqueueAction(
        command, {{"task_number", taskNumber}, {"task_id", task.taskId()}});
}

// Counts the slots of the weekly groups that aren't completed. A slot without a task, be it empty
// or of an unknown id, counts as open too: of six slots with four completed, one empty and one in
// progress, 2 are open. Daily and future groups add nothing, since isWeekly() is false for them.
int openWeeklyTasksOf(const SeasonModel& season) {
    int open = 0;
    for (const SeasonTaskGroupModel& group : season.listSeasonsTaskModel())
        for (const SeasonTaskModel& slot : group.tasks)
            open += group.isWeekly() && !(slot.task() && slot.task()->isTaskCompleted());
    return open;
}

}  // namespace

// The player takes one reward after the other while the first still flies.
void addSeasonPassCommands(GameActions& commands) {
    using Pass = SeasonPassManager;
    // The names in "takes" must match those that takeReward() sends and processLocalTakeReward()
    // reads.
    commands.add(Command::SEASON_PASS_TAKE_REWARD, &Pass::processLocalTakeReward,
                 {.takes = {Variable::id("rewardPoints"), Variable::flag("isGolden")},
                  .needServerSyncRequest = true,
                  .canBeFrozen = false});
    commands.add(Command::SEASON_PASS_COMPLETE_DAILY_TASK, &Pass::processLocalDailyCompleteTask,
                 {.takes = {Variable::id("task_number"), Variable::id("task_id")}, .canBeFrozen = false});
    commands.add(Command::SEASON_PASS_COMPLETE_WEEKLY_TASK, &Pass::processLocalWeeklyCompleteTask,
                 {.takes = {Variable::id("task_number"), Variable::id("task_id")}, .canBeFrozen = false});
    commands.add(
        Command::SEASON_PASS_CHANGE_DAILY_TASK, &Pass::processLocalChangeDailyTask,
        {.takes = {Variable::id("task_number")}, .needServerSyncRequest = true, .timeoutProgress = 1});
    // It carries no variables: the key to use up is looked up in the settings when the command
    // runs.
    commands.add(Command::ACTIVATE_GOLD_SEASON_PASS, &Pass::processLocalActivateGoldSeasonPass,
                 {.needServerSyncRequest = true});
    commands.add(Command::SEASON_PASS_REFRESH_DATA, &Pass::processLocalRefreshClientData,
                 {.needServerSyncRequest = true, .timeoutProgress = 500});
}

// The local half changes nothing. refreshClientData() has tested the same before queueing, but the
// season may have become undefined by the time the command runs.
void SeasonPassManager::processLocalRefreshClientData(GameAction& action) {
    if (season_.isSeasonUndefined()) action.skip();
}

// ---- Rewards ----

void SeasonPassManager::takeReward(int points, IsGolden track) {
    // The track travels as text. The handler compares it with "true", ignoring case, and takes
    // anything else for the free track.
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::SEASON_PASS_TAKE_REWARD,
        {{"rewardPoints", points}, {"isGolden", track == IsGolden::yes ? "True" : "False"}});
}

// Everything is tested anew here, because the queue may hold two commands for one reward. The
// first marks the step as taken, so the second fails in canTakeReward() and is skipped.
void SeasonPassManager::processLocalTakeReward(GameAction& action) {
    const int points = action.urlVars.get("rewardPoints", -1);
    const IsGolden track{tessel::equalIgnoringCase(action.urlVars["isGolden"], "true")};
    const auto& steps = season_.rewardsData;
    const auto step = std::ranges::find(steps, points, &SeasonPassPairRewardItemData::rewardPointsQuantity);
    // The end is tested before the step is read. Past this line the track surely has a reward,
    // since canTakeReward() demands one, so on(track) can be dereferenced below.
    if (step == steps.end() || !canTakeReward(*step, track)) return action.skip();

    // A buff that starts at once comes with the server's answer.
    if (!step->on(track)->meta->dynamicBuff()) {
        // The step's position in rewardsData serves as its index in the "rewards" of the settings:
        // the third step reads entry 2. Both lists must therefore keep the same order, with no
        // step left out.
        const Json record = seasons()[season_.name]["rewards"][step - steps.begin()];
        RewardManager::instance().collectAllRequirements(record, keyOf(track), action);
        for (RewardItem& reward : action.rewards)
            processDropAnimation(reward);
    }
    // Marked for buffs as well, at once and without waiting for the server. Taking the golden
    // reward at 300 points leaves {"300": {"golden_reward": "True"}}, which isRewardCompleted()
    // reads back.
    completedRewards_.child(std::to_string(points)).set(keyOf(track), "True");
}

// Parameters that the reward already has are kept, and only the split and the start are
// overwritten. The start is whatever a window set last, and may be unset.
void SeasonPassManager::processDropAnimation(RewardItem& reward) const {
    if (!reward.dropParams) reward.dropParams.emplace();
    reward.dropParams->needSplitDrop = true;
    reward.dropParams->startPoint = seasonPointsStartPosition;
    reward.dropParams->startSize = seasonPointsStartSize;
}

// ---- Tasks ----

void SeasonPassManager::completeDailyTask(int taskNumber, const TaskBase& task) {
    sendCompletion(Command::SEASON_PASS_COMPLETE_DAILY_TASK, taskNumber, task);
}

void SeasonPassManager::completeWeeklyTask(int taskNumber, const TaskBase& task) {
    sendCompletion(Command::SEASON_PASS_COMPLETE_WEEKLY_TASK, taskNumber, task);
}

// The common part of both completions. False means that nothing was changed and the caller has to
// skip the command.
bool SeasonPassManager::completeTask(GameAction& action) const {
    TaskBase* task = TaskManager::instance().getTaskById(action.urlVars.get("task_id", 0));
    if (!task || !task->canCompleteTask()) return false;
    task->processLocalTaskComplete(action);
    // Only the season's points get an end to fly to; other rewards keep their parameters as they
    // are. The end is set after processDropAnimation(), which makes sure that dropParams exists.
    for (RewardItem& reward : action.rewards) {
        if (reward.meta->itemName != ResourceNames::SEASON_PASS_POINTS) continue;
        processDropAnimation(reward);
        reward.dropParams->endPoint = seasonPointsEndPosition;
        reward.dropParams->endSize = seasonPointsEndSize;
    }
    return true;
}

void SeasonPassManager::processLocalDailyCompleteTask(GameAction& action) {
    if (!completeTask(action)) return action.skip();
    track("daily_finish");
}

// The task counts as open until the command's changes are applied.
void SeasonPassManager::processLocalWeeklyCompleteTask(GameAction& action) {
    if (!completeTask(action)) return action.skip();
    track("weekly_finish");
    // A count of 1 is thus this very task, the last one. With two slots open before the command it
    // is 2, and "finish" isn't reported. A weekly slot without a task also keeps the count above
    // 1.
    if (openWeeklyTasksOf(season_) == 1) track("finish");
}

void SeasonPassManager::changeDailyTask(int taskNumber) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SEASON_PASS_CHANGE_DAILY_TASK,
                                                      {{"task_number", taskNumber}});
}

// The server's answer brings the other task.
void SeasonPassManager::processLocalChangeDailyTask(GameAction& action) {
    // The slot is looked up by its number as text, in the state as the server told it: "0" finds
    // {"task_id": 7}. The change is skipped if the season isn't active or that task no longer is.
    const Json slot = state_[INFO_DAILY_TASKS_IDS_ATTR][action.urlVars["task_number"]];
    if (!season_.isSeasonActive() || !TaskManager::instance().isTaskActive(slot["task_id"].asInt()))
        return action.skip();
    RewardManager::instance().collectAllRequirements(SeasonsPassSettings(), "change_task_requirements",
                                                     action);
}

// ---- The golden pass ----

void SeasonPassManager::buyGoldSeasonPass() {
    // The window closes even if the settings name no known pack; then nothing is bought. Buying
    // doesn't set the golden flag here, which is left to the activation with a key.
    WindowProvider::closeWindow(Windows::BuyGoldSeasonPassWindow);
    if (const auto pack = goldSeasonPassPackShopItem()) pack->buy();
}

// Only the key is tested before queueing. Whether the pass is already golden and the track open is
// decided when the command runs.
void SeasonPassManager::activateGoldSeasonPass() const {
    if (canActiveGoldSeasonPass())
        GameActionProcessor::actionsQueue().enqueueAction(Command::ACTIVATE_GOLD_SEASON_PASS);
}

// A key that would open nothing stays for the next season.
void SeasonPassManager::processLocalActivateGoldSeasonPass(GameAction& action) {
    if (!canActiveGoldSeasonPass() || isGoldSeasonPass_ || !season_.hasOpenTrack()) return action.skip();
    // The key is paid as a reward of -1, so one is taken from the storage.
    action.rewards.push_back({.meta = itemWithId(goldSeasonPassKeyId()), .requiredQuantity = -1});
    // Set at once, so golden rewards can be taken before the server answers, and a second
    // activation in the queue is skipped without costing another key.
    isGoldSeasonPass_ = true;
}

}  // namespace wrenholt
