/*
 * Words a reward for display: rewardCountText() gives the amount with a plus sign, and
 * rewardHint() the description with a second text that depends on the player's progress.
 */
#include "economy/rewards/windows/reward_texts.h"

#include "core/data/number_helper.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/dialog_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

std::string rewardCountText(const ItemMeta& item, int64_t quantity) {
    // Premium currency is written out in full, while other amounts are shortened.
    return "+" + (item.itemName == ResourceNames::PREMIUM_CURRENCY
                      ? std::to_string(quantity)
                      : NumberHelper::formatToShortForm(quantity));
}

std::string rewardHint(const ItemMeta& item) {
    const int task = item.requiredTask(), dialog = item.requiredDialog();
    // A task or dialog number below 1 means that none is required. All three conditions must hold:
    // with task 0, dialog 0 and level 5, a player of level 4 gets the locked text.
    const bool isOpen = (task < 1 || TaskManager::instance().isTaskCompleted(task)) &&
                        (dialog < 1 || DialogManager::instance().isDialogCompleted(dialog)) &&
                        player().level >= item.requiredLevel();
    return item.description + "\n" + (isOpen ? item.descriptionText : item.descriptionTextLocked);
}

}  // namespace wrenholt
