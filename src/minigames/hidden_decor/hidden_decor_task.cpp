/*
 * Converts a task to and from JSON, counts its finds, and supplies the texts and numbers that
 * daily deeds are shown with. The decoration is a pointer in memory but an id in JSON. A task goes
 * from active to waiting in advance(), and from waiting to complete only when the manager pays its
 * reward.
 */
#include "minigames/hidden_decor/hidden_decor_task.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/transaction_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"

namespace wrenholt {

using tessel::Json;

HiddenDecorTask HiddenDecorTask::read(const Json& record) {
    const Json goal = record[INFO_GOAL_ATTR];
    HiddenDecorTask task;
    // A record without a state gets -1, which is none of the three: such a task is not active,
    // can't be completed and ignores advance().
    task.state = record[INFO_TASK_STATE_ATTR].orElse(-1).asInt();
    task.currentCountProgress = goal[INFO_CURRENT_COUNT_PROGRESS_ATTR].asInt();
    task.maxCountProgress = goal[INFO_MAX_COUNT_PROGRESS_ATTR].asInt();
    task.taskId = record["id"].asInt();
    // The common task has no "item", so its decor stays null; whoever uses decor must allow for
    // that.
    task.decor = record.has("item") ? itemWithId(record["item"].asInt()) : nullptr;
    task.tirDecor = record["tir"].asInt();
    task.taskReward = readRewards(record[INFO_TASK_REWARD_ATTR]);
    for (const Json& thing : record["found"])
        task.found.push_back(thing.asText());
    return task;
}

Json HiddenDecorTask::write() const {
    Json record = Json::object({{"id", taskId}, {"tir", tirDecor}, {"found", Json::array(found)}});
    // Left out when null, so that read() gives null back.
    if (decor) record.set("item", decor->id);
    for (const RewardItem& reward : taskReward)
        record.child(INFO_TASK_REWARD_ATTR).set(reward.meta->itemName, wholePieces(reward.requiredQuantity));
    record.child(INFO_GOAL_ATTR).set(INFO_CURRENT_COUNT_PROGRESS_ATTR, currentCountProgress);
    record.child(INFO_GOAL_ATTR).set(INFO_MAX_COUNT_PROGRESS_ATTR, maxCountProgress);
    record.set(INFO_TASK_STATE_ATTR, state);
    return record;
}

std::vector<RewardItem> HiddenDecorTask::readRewards(const Json& quantities) {
    std::vector<RewardItem> rewards;
    for (const auto& [name, quantity] : quantities.members())
        if (const ItemMeta* item = itemNamed(name))
            rewards.push_back({.meta = item,
                               .requiredQuantity = quantity.asDouble(),
                               .transactionType = TransactionManager::HIDDEN_DECOR_GAME_TRANS});
    return rewards;
}

// With 2 of 3 found, a call makes it 3 and the task waits for its player. Another call changes
// nothing, as the task is no longer active. One that is active but already full gets no extra
// find, yet still moves on to waiting.
void HiddenDecorTask::advance() {
    if (lacksFinds()) currentCountProgress++;
    if (currentCountProgress >= maxCountProgress) takeWaitingState();
}

std::string HiddenDecorTask::title() const {
    return {};
}

std::string HiddenDecorTask::description() const {
    return localized("hiddenTaskDescription");
}

std::string HiddenDecorTask::finishText() const {
    return localized("hiddenDecorIsFound");
}

int64_t HiddenDecorTask::refreshTime() const {
    // The player's end of day, not the manager's own day timer.
    return player().endOfDayTick.milliseconds();
}

int HiddenDecorTask::totalDeedsCount() const {
    return HiddenDecorGameManager::instance().hiddenTasksCount;
}

}  // namespace wrenholt
