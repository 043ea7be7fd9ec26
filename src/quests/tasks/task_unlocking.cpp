// A goal may be paid for instead of reached: with diamonds, or with videos that the player has watched.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {
namespace {

// What the statistics call the goal: "barn:product_wheat".
std::string unlockStats(const TaskGoal& goal) {
    // Each part is replaced on its own, so a goal with neither gives "other:other" and the text
    // has two parts in any case.
    return fmt::format("{0}:{1}", goal.type.empty() ? "other" : goal.type,
                       goal.className.empty() ? "other" : goal.className);
}

}  // namespace

// ---- Prices ----

int64_t TaskBase::goalUnlockCost(int index) const {
    // Nothing is left to pay for a goal that is missing or reached. This also makes sure that
    // goal(index) can be dereferenced below.
    if (!hasGoal(index) || isReadyGoal(index)) return 0;
    const TaskGoal& wanted = *goal(index);
    if (wanted.hasBarnType()) return goalBarnCost(index);
    if (!wanted.hasUnlockCost() || wanted.hasMechanicLevelType()) return 0;
    // The full price holds for goals that don't count events. The two other checks keep a price or
    // count below 1 out of the division.
    if (!wanted.hasEventType() || wanted.unlockCost < 1 || wanted.count < 1) return wanted.unlockCost;
    // An event goal costs its missing share, rounded up: at a price of 10 with 1 of 4 done, 10 * 3
    // / 4 = 7.5 gives 8. The double keeps the division from dropping the fraction too early.
    const double missing = wanted.count - calculateCountForGoal(index);
    return static_cast<int64_t>(std::ceil(wanted.unlockCost * missing / wanted.count));
}

int64_t TaskBase::goalBarnCost(int index) const {
    const TaskGoal* wanted = goal(index);
    if (!wanted || !wanted->hasBarnType() || !wanted->itemMeta || !wanted->itemMeta->shoppable()) return 0;
    // Having more than is asked for counts as missing nothing, so the price can't turn negative by
    // it.
    const int64_t missing = std::max(wanted->count - calculateCountForGoal(index), 0);
    // The multiplier goes on the whole sum, and the fraction is dropped at the end: 5 missing at 3
    // each with 1.5 gives 22.5, so 22.
    const auto plain = static_cast<float>(GameShopUtils::getPremiumCurrencyCost(*wanted->itemMeta) * missing);
    return static_cast<int64_t>(plain * wanted->unlockCostMultiplier);
}

int TaskBase::goalUnlockVideoCost(int index) const {
    const int perVideo = diamondsCountPerVideo();
    // Rounds up to whole videos: a cost of 12 at 5 per video gives (12 + 4) / 5 = 3, and a cost of
    // 0 stays 0. The check for less than 1 also prevents a division by zero.
    return perVideo < 1 ? 0 : static_cast<int>((goalUnlockCost(index) + perVideo - 1) / perVideo);
}

// A level that was paid for would still not be reached.
bool TaskBase::canUnlockGoal(int index) const {
    // Asked before the command is queued and again when it runs, as the goal may have been reached
    // in between.
    const TaskGoal* wanted = goal(index);
    return wanted && isActiveTask() && !isTaskCompleted() && !isOutsideItsCampaign() &&
           !wanted->unlockIsBlocked && !wanted->hasMechanicLevelType() &&
           calculateCountForGoal(index) < goalRequired(index);
}

// ---- What the player asks for ----

void TaskBase::unlockGoal(int index, ByVideo byVideo) {
    if (!canUnlockGoal(index)) return;
    // With diamonds, a barn goal is met by buying the missing items. With videos it takes the same
    // command as the other goals.
    if (byVideo == ByVideo::no && goal(index)->hasBarnType()) return unlockBarnGoal(*goal(index));
    URLVariables variables{{"task_id", taskId()}, {"counter", index}};
    if (byVideo == ByVideo::yes) variables.set("unlock_by_video", "true");
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::TASK_UNLOCK_COUNTER, this,
                                                                std::move(variables));
}

void TaskBase::unlockBarnGoal(const TaskGoal& goal) {
    const int missing = goal.count - calculateCountForGoal(goal.index);
    // The checks stop at the first that fails, so the player isn't told of both. The second one
    // uses the price with the multiplier.
    if (!goal.itemMeta ||
        !GameShopUtils::isEnoughToBuy(*goal.itemMeta, Command::CREATE, ShowMessage::yes, 0, missing) ||
        !GameShopUtils::isEnoughPremiumCurrency(goalBarnCost(goal.index), ShowMessage::yes))
        return;
    const std::string source =
        fmt::format("{}:{}:{}", Command::TASK_UNLOCK_COUNTER, unlockStats(goal), unlockLabel(goal.index));
    // This buys what is missing and leaves the goal's counter alone. The multiplier goes along so
    // that the command can charge the price that was checked.
    GameActionProcessor::actionsQueue().enqueueAction(Command::CREATE,
                                                      {{"className", goal.itemMeta->itemName},
                                                       {"quantity", missing},
                                                       {"quest_source", source},
                                                       {"premium_multiplier", goal.unlockCostMultiplier}});
}

// ---- What the command does ----

void TaskBase::processLocalTaskUnlockCounter(GameAction& action) {
    const int index = action.urlVars.get("counter", -1);
    // Barn goals are bought with CREATE instead. A goal without an unlock cost has to stop here,
    // since its price would be 0, which payForGoal accepts.
    if (!canUnlockGoal(index) || goal(index)->hasBarnType() || !goal(index)->hasUnlockCost())
        return action.skip();
    payForGoal(action, index, GameContext::dynamicConfig->getItemMetaByName(ResourceNames::PREMIUM_CURRENCY),
               goalUnlockCost(index));
}

void TaskBase::processLocalTaskUnlockCounterByVideo(GameAction& action) {
    const int index = action.urlVars.get("counter", -1);
    // This is 0 for a goal that is missing or reached, or if a video is worth nothing, and the
    // check for less than 1 then skips the command.
    const int videos = goalUnlockVideoCost(index);
    const ItemMeta* video = GameContext::dynamicConfig->getItemMetaByName(
        RewardedVideoManager::instance().itemSkipGoalForVideo());
    if (!canUnlockGoal(index) || videos < 1 || !video ||
        RewardManager::instance().getResourceGetter(*video) < videos)
        return action.skip();
    payForGoal(action, index, video, videos);
}

// Both ways of paying end here. The caller has made sure that the goal can be unlocked; here only
// the currency and the sign of the price are checked.
void TaskBase::payForGoal(GameAction& action, int index, const ItemMeta* currency, int64_t price) {
    if (!currency || price < 0) return action.skip();
    // A cost is a reward with a negative quantity: a price of 8 is entered as -8.
    action.rewards.push_back(
        {.meta = currency,
         .requiredQuantity = static_cast<double>(-price),
         .transactionType = TransactionManager::TASK_ACTION,
         .trackLabelStatsItem = unlockLabel(index),
         .trackActionSource = fmt::format("{}_{}", action.name(), unlockStats(*goal(index)))});
    RewardManager::instance().checkCosts(action);
    // Set before the model is added to the action, so that the action carries the goal as
    // unlocked.
    model_.taskCounters[index] = UNLOCKED_GOAL_COUNTER_VALUE;
    action.tasksModels.push_back(model_);
    if (GameContext::sound) GameContext::sound->playSound(Sounds::speedUpWithPremium);
}

std::string TaskBase::unlockLabel(int index) const {
    return fmt::format("unlock_goal_{0}_task_id_{1}", index, taskId());
}

}  // namespace wrenholt
