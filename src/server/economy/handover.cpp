/*
 * Pays out what was earned but not taken. Finished tasks are completed one by one through a
 * TASK_COMPLETE action that collects their rewards, and handOver() adds season points to the
 * player at once and leaves the rest with CompensationsManager as owed.
 */
#include "server/economy/handover.h"

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

void handOver(const std::vector<RewardItem>& rewards) {
    std::vector<RewardItem> owed;
    for (const RewardItem& reward : rewards)
        if (reward.meta->itemName == ResourceNames::SEASON_PASS_POINTS)
            player().seasonPassPoints += wholePieces(reward.requiredQuantity);
        else
            owed.push_back(reward);
    // Called with an empty list too, when there were only points.
    CompensationsManager::instance().owe(owed);
}

// One that costs something stays unpaid: nobody has asked him whether he wants to give it.
void handOverFinished(std::span<const int> taskIds) {
    for (const int id : taskIds) {
        TaskBase* task = TaskManager::instance().getTaskById(id);
        if (!task || !task->canCompleteTask() || !task->completionCosts().empty()) continue;
        const auto completion = GameActions::instance().getAction(Command::TASK_COMPLETE);
        task->processLocalTaskComplete(*completion);
        handOver(completion->rewards);
        // Loaded inside the loop, so that the next id is judged with this completion already in
        // place.
        TaskManager::instance().loadState(*completion);
    }
}

}  // namespace wrenholt
