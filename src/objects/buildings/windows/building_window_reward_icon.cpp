#include "objects/buildings/windows/building_window_reward_icon.h"

#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/dialog_manager.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

// Every diamond counts, so their number is never shortened.
void BuildingWindowRewardIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {100, 100});
    setTooltip(imageHolder(), getTooltip(), {.align = Align::LowerLeft});
    const int64_t quantity = data().quantity;
    const bool isShort = quantity > 0 && data().itemMeta->itemName != "gold";
    getTextField("TextQuantity")
        ->setText("+" + (isShort ? NumberHelper::formatToShortForm(quantity) : std::to_string(quantity)));
}

std::string BuildingWindowRewardIcon::getTooltip() const {
    const ItemMeta& item = *data().itemMeta;
    const bool isOpen =
        (item.requiredTask() < 1 || TaskManager::instance().isTaskCompleted(item.requiredTask())) &&
        player().level >= item.requiredLevel() &&
        (item.requiredDialog() < 1 || DialogManager::instance().isDialogCompleted(item.requiredDialog()));
    return item.description + "\n" + (isOpen ? item.descriptionText : item.descriptionTextLocked);
}

}  // namespace wrenholt
