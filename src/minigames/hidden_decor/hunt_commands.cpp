// What the player does in the hunt: when each command is sent, and what it does.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/random_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/gifts/gift_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "objects/model/object_base.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Tasks whose reward was taken; those still waiting don't count towards it.
constexpr int COMPLETE_TASKS_FOR_RESET = 6;

// Farm 12 and object 7 give "12:7". The farm is part of it because wouldCount() must tell apart
// objects with the same number on two farms.
std::string thingAt(const std::string& farmID, int objectDBID) {
    return fmt::format("{}:{}", farmID, objectDBID);
}

// The one rule for a find, used for the tap and again when the command runs. A task at 2 of 3 that
// holds "12:7" refuses "12:7" but takes "12:8" or "15:7". The common task has no decoration and so
// never takes one.
bool wouldCount(const HiddenDecorTask& task, int decorID, const std::string& thing) {
    return task.lacksFinds() && task.decor && task.decor->id == decorID &&
           std::ranges::count(task.found, thing) == 0;
}

// Callers must check canComplete() first: the state changes only for a waiting task, but the
// rewards are added in any case.
void payTask(HiddenDecorTask& task, const std::string& eventName, GameAction& action) {
    task.takeCompleteState();
    // Copied, since the task stays in the list and its window still shows what it paid.
    std::ranges::copy(task.taskReward, std::back_inserter(action.rewards));
    action.events.push_back({eventName, "hidden_game", 0, 1});
}

// Skips a tick when no deadline is set or it hasn't passed yet. Otherwise the deadline is cleared,
// and read() sets the next one from the server's answer.
void tickOnce(RenewalTimer& deadline, GameAction& action) {
    deadline.isUndefined() || !deadline.isEllapsed() ? action.skip() : deadline.reset();
}

}  // namespace

void addHiddenDecorCommands(GameActions& commands) {
    using Hunt = HiddenDecorGameManager;
    // One find or reward follows the other, while the last still flies.
    const CommandTraits anywhere{.isAllowedOnFriendFarm = true, .canBeFrozen = false};
    commands.add(
        Command::HIDDEN_CLICK_ON_DECOR, &Hunt::processLocalTakeInterimAward,
        anywhere.with({Variable::id("taskId"), Variable::id("currentCountProgress"), Variable::id("decorTir"),
                       Variable::id("objectDBID"), Variable::id("decorID"), Variable::text("userFarmID")}));
    commands.add(Command::HIDDEN_COMPLETE_TASK, &Hunt::processLocalCompleteTask,
                 anywhere.with({Variable::id("taskId")}));
    commands.add(Command::HIDDEN_COMPLETE_COMMON_TASK, &Hunt::processLocalCompleteCommonTask, anywhere);
    // Asks for a server sync, as the handler only charges the price and the new tasks have to come
    // from outside.
    commands.add(Command::HIDDEN_RESET_TASKS, &Hunt::processLocalResetTasks,
                 {.needServerSyncRequest = true, .isAllowedOnFriendFarm = true});
    const CommandTraits renews{.needServerSyncRequest = true, .clearOnStop = false};
    commands.add(Command::HIDDEN_DAY_TICK, &Hunt::processLocalDayTick, renews);
    commands.add(Command::HIDDEN_WEEK_TICK, &Hunt::processLocalWeekTick, renews);
    // Handled by the gift manager, not by the hunt, though giveGiftToUser() is what starts it
    // here.
    commands.add(Command::SEND_HIDDEN_GIFT_TO_USER, &GiftManager::processLocalSendHiddenGiftToUser,
                 anywhere.with({Variable::id("giftItemId"), Variable::text("friendID")}));
}

// The server has no queue: its deadlines wait for the client's commands.
void HiddenDecorGameManager::send(std::string_view command, URLVariables variables) {
    if (WindowsManager::exists())
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(variables));
}

// True while the queue counts no such command for this object; send() ties each one to it by
// passing this.
bool HiddenDecorGameManager::objectActionStatus(const ActionsQueue& queue,
                                                std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

HiddenDecorTask* HiddenDecorGameManager::taskOf(const GameAction& action) {
    // A missing id becomes -1 and fails the range check like any other bad place. With six tasks,
    // 0 to 5 are accepted.
    const int place = action.urlVars.get("taskId", -1);
    return place >= 0 && place < std::ssize(allTasks) ? &allTasks[place] : nullptr;
}

// ---- Finds ----

void HiddenDecorGameManager::clikOnDecor(const ObjectBase* object, const std::string& userFarmId) {
    if (!object || !isEnoughLevelToPlay()) return;
    // The loop doesn't stop at the first match: if two tasks ask for the same decoration, one tap
    // sends a command for each.
    for (const HiddenDecorTask& task : allTasks) {
        if (!wouldCount(task, object->meta().id, thingAt(userFarmId, object->objectDBID()))) continue;
        // Noted before send(), because the command raises the count and the first find would no
        // longer be recognised.
        const bool isFirst = task.currentCountProgress == 0;
        send(Command::HIDDEN_CLICK_ON_DECOR, {{"taskId", task.taskId},
                                              {"currentCountProgress", task.currentCountProgress},
                                              {"decorTir", task.tirDecor},
                                              {"objectDBID", object->objectDBID()},
                                              {"decorID", object->meta().id},
                                              {"userFarmID", userFarmId}});
        if (isFirst) giveGiftToUser(userFarmId);
    }
}

// What it pays follows from the task, whatever the command says of its tier and its count.
void HiddenDecorGameManager::processLocalTakeInterimAward(GameAction& action) {
    for (const char* name : {"currentCountProgress", "decorTir", "decorID", "userFarmID"})
        if (!action.urlVars.hasItem(name)) return action.skip();
    HiddenDecorTask* task = taskOf(action);
    const int objectDBID = action.urlVars.get("objectDBID", 0);
    const std::string thing = thingAt(action.urlVars["userFarmID"], objectDBID);
    // Checked anew, since the task may have changed after the tap. If the same thing is sent
    // twice, the second command finds it in the list and is skipped.
    if (!task || !wouldCount(*task, action.urlVars.get("decorID", 0), thing)) return action.skip();

    // Must be read before advance() below, which turns 0 into 1.
    const bool isFirst = task->currentCountProgress == 0;
    // A first find on a task of tier 3 is paid from "tir_3" in "tir_first_awards"; later finds
    // take the same key from "tir_last_awards".
    RewardManager::instance().collectAllRequirements(
        config()[isFirst ? "tir_first_awards" : "tir_last_awards"], "tir_" + std::to_string(task->tirDecor),
        action);
    // Covers the rewards collected so far. The unique one is added after this loop and gets no
    // drop parameters.
    for (RewardItem& reward : action.rewards)
        reward.dropParams = DropParams{.isForStorageCollector = true,
                                       .targetObject = GameContext::world->objects.getById(objectDBID)};
    const ItemMeta* unique = itemNamed(ResourceNames::HIDDEN_UNIQUE_DECORS);
    // Paid once for each kind of decoration, however many tasks ask for it later, because the id
    // is saved with the state. wouldCount() has already made sure that decor isn't null. If the
    // unique item is unknown, the id isn't noted either.
    if (isFirst && unique && std::ranges::count(uniqueDecorIds_, task->decor->id) == 0) {
        uniqueDecorIds_.push_back(task->decor->id);
        action.rewards.push_back({.meta = unique, .requiredQuantity = 1});
    }
    // The order of this list matters: processLocalGiveGiftToUser() takes its front as the place
    // where the task began.
    task->found.push_back(thing);
    task->advance();
}

void HiddenDecorGameManager::giveGiftToUser(const std::string& farmId) {
    // Nothing is sent without a farm, without gifts to choose from, or to a neighbour who is
    // already on the list.
    if (farmId.empty() || giftsForNeighbors.empty() || std::ranges::count(neighborsIDs, farmId) > 0) return;
    GiftManager::instance().sendHiddenGiftToUser(
        itemWithId(RandomHelper::Shuffled(giftsForNeighbors).front()), farmId);
}

void HiddenDecorGameManager::processLocalGiveGiftToUser(GameAction& action) {
    const std::string& farmID = action.urlVars["friendID"];
    // The colon keeps farm "12" from matching a find on farm "123", as in "123:7".
    const auto beganThere = [&](const HiddenDecorTask& task) {
        return !task.found.empty() && task.found.front().starts_with(farmID + ":");
    };
    if (std::ranges::none_of(allTasks, beganThere) || std::ranges::count(neighborsIDs, farmID) > 0)
        return action.skip();
    // Added only when the gift is accepted. From then on both this check and giveGiftToUser()
    // refuse the farm, until read() replaces the list.
    neighborsIDs.push_back(farmID);
}

// ---- Rewards ----

void HiddenDecorGameManager::completeHiddenTask(const HiddenDecorTask& task) {
    // The state alone isn't enough: the count must equal the goal as well. The handler applies the
    // same test when the command runs.
    if (task.canComplete() && task.currentCountProgress == task.maxCountProgress)
        send(Command::HIDDEN_COMPLETE_TASK, {{"taskId", task.taskId}});
}

void HiddenDecorGameManager::processLocalCompleteTask(GameAction& action) {
    HiddenDecorTask* task = taskOf(action);
    if (!task || !task->canComplete() || task->currentCountProgress != task->maxCountProgress)
        return action.skip();
    Analytics::trackHiddenGame("complete_hidden_task", std::to_string(task->tirDecor));
    payTask(*task, "complete_hidden_task", action);
    // The common task moves when a reward is taken, not when a task becomes full. At 5 of 6, this
    // payment makes it 6 and its own reward can be taken.
    if (commonTask) commonTask->advance();
}

void HiddenDecorGameManager::getCommonTaskReward() {
    if (commonTask && commonTask->canComplete()) send(Command::HIDDEN_COMPLETE_COMMON_TASK);
}

void HiddenDecorGameManager::processLocalCompleteCommonTask(GameAction& action) {
    if (!commonTask || !commonTask->canComplete()) return action.skip();
    Analytics::trackHiddenGame("complete_common_hidden_task");
    // Leaves the common task complete, which alone is enough for canResetTasks().
    payTask(*commonTask, "complete_common_hidden_task", action);
}

// ---- New tasks, which come with the answer ----

bool HiddenDecorGameManager::canResetTasks() const {
    // Five completed tasks and a sixth that waits are not enough; taking the sixth reward is.
    return (commonTask && commonTask->isCompleted()) || countCompleteTasks() >= COMPLETE_TASKS_FOR_RESET;
}

void HiddenDecorGameManager::resetTasks() {
    if (canResetTasks() && player().premium >= costResetTasks) send(Command::HIDDEN_RESET_TASKS);
}

void HiddenDecorGameManager::processLocalResetTasks(GameAction& action) {
    // Both rules are tested again, as the premium may have been spent after the command was sent.
    if (!canResetTasks() || player().premium < costResetTasks) return action.skip();
    // The price is a negative reward: a cost of 30 is added as -30. The list of tasks isn't
    // touched here.
    action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                              .requiredQuantity = static_cast<double>(-costResetTasks),
                              .transactionType = TransactionManager::HIDDEN_DECOR_GAME_TRANS});
}

void HiddenDecorGameManager::processLocalDayTick(GameAction& action) {
    tickOnce(day, action);
}

void HiddenDecorGameManager::processLocalWeekTick(GameAction& action) {
    tickOnce(week, action);
}

}  // namespace wrenholt
