/*
 * Works out how far one step has come and pays its reward once. The task is fetched from
 * TaskManager at each question, so the step holds no pointer to it and copes with its absence.
 * receiveReward() only queues the command; the reward is collected and `received` is set when
 * processLocalReceiveReward() runs.
 */
#include "minigames/speedrun/speedrun_reward.h"

#include "core/commands/game_action_processor.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

TaskBase* SpeedrunReward::task() const {
    return TaskManager::instance().getTaskById(taskID);
}

std::vector<RewardItem> SpeedrunReward::rewards() const {
    return RewardManager::instance()
        .collectAllRequirements(rewardsRoot_, Command::RECEIVE_SPEEDRUN_REWARD)
        .getPositiveRewardsArray();
}

std::string SpeedrunReward::iconPath() const {
    return ResourcePaths::getItemBundleSpecificUrl(rewardsRoot_["icon_path"].orElse("").asText());
}

std::string SpeedrunReward::tooltipText() const {
    return localized(rewardsRoot_["tooltip_key"].asText());
}

// The share of the first goal, scaled to the step's percent: 3 of 4 with a percent of 40 gives 30.
// A missing or failed task gives 0, and failure is asked first, so it outweighs completion. The
// divisor is at least 1, so a goal that requires 0 doesn't divide by zero.
float SpeedrunReward::currentTaskProgressClean() const {
    const TaskBase* own = task();
    if (!own || own->isFailedTask()) return 0;
    const auto whole = static_cast<float>(percent());
    if (own->isTaskCompleted()) return whole;
    return static_cast<float>(own->goalCurrent(0)) / static_cast<float>(std::max(own->goalRequired(0), 1)) *
           whole;
}

bool SpeedrunReward::isViewedByPlayer() const {
    return task() && !task()->isNewTask();
}

void SpeedrunReward::setIsViewedByPlayer(bool isViewed) {
    if (task()) task()->setIsNewTask(!isViewed);
}

bool SpeedrunReward::canReceiveReward() const {
    return !received && TaskManager::instance().isTaskCompletedSuccessfully(taskID);
}

void SpeedrunReward::receiveReward() {
    if (!canReceiveReward()) return;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::RECEIVE_SPEEDRUN_REWARD, this, {{"speedrun", speedrunName}, {"task", taskID}});
}

void SpeedrunReward::processLocalReceiveReward(GameAction& action) {
    // Checked again, as things may have changed while the command was queued. A second request
    // that runs after the first is skipped here and pays nothing.
    if (!canReceiveReward()) return action.skip();
    RewardManager::instance().collectAllRequirements(rewardsRoot_, Command::RECEIVE_SPEEDRUN_REWARD, action);
    received = true;
}

bool SpeedrunReward::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
