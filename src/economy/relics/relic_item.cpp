/*
 * Works out how far the player is with a relic or a part by asking the managers anew on each call.
 * Two questions carry the rest: isLocked() joins definition, level, dialog and network, while
 * isCompleted() looks at the unlock or the barn. An item is active when neither holds, and the
 * texts and the windows' buttons follow from these states.
 */
#include "economy/relics/relic_item.h"

#include "core/startup/shortcuts.h"
#include "economy/relics/relic_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

RelicItem::RelicItem(std::string_view itemName, int64_t requiredQuantity)
    : itemMeta_(&ItemMeta::orNone(itemNamed(itemName))), requiredQuantity_(requiredQuantity) {}

int RelicItem::requiredLevel() const {
    return ABTestManager::instance().requiredLevel(itemMeta());
}

bool RelicItem::isLevelEnough() const {
    return player().level >= requiredLevel();
}

bool RelicItem::isDialogCompleted() const {
    const int dialog = itemMeta().requiredDialog();
    // A required dialog below 1 is no condition, so 0 passes without asking the DialogManager.
    return dialog < 1 || DialogManager::instance().isDialogCompleted(dialog);
}

bool RelicItem::isEnoughQuantity() const {
    return StorageManager::instance().getItemQuantity(itemMeta().id) >= requiredQuantity_;
}

bool RelicItem::isCompleted() const {
    if (itemMeta().itemType() == "unlock") return UnlockManager::instance().hasUnlock(itemMeta().id);
    // Without isDefined(), an undefined item with the default requirement of 0 would count as
    // completed, since a count of 0 is already enough.
    return isDefined() && isEnoughQuantity();
}

bool RelicItem::isLocked() const {
    return !itemMeta().allowedToCraft() || !isLevelEnough() || !isDialogCompleted() ||
           GameShopUtils::isDisabledForCurrentNetwork(itemMeta());
}

bool RelicItem::canTakeReward() const {
    const std::string& name = itemMeta().itemName;
    return isCompleted() && RelicManager::bonusOf(name).exists() &&
           !RelicManager::instance().hasInstantReward(name);
}

bool RelicItem::canBeCrafted() const {
    return itemMeta().objectStates[0]["drop"].has(fmt::format("craft_{}", PARTS_FACTORY));
}

const std::string& RelicItem::descriptionText() const {
    // Active rules out completed, so below only completed and locked remain; an item that is both
    // gets the completed text.
    if (isActive()) return itemMeta().descriptionTextInprogress;
    return isCompleted() ? itemMeta().descriptionText : itemMeta().descriptionTextLocked;
}

void RelicItem::showLockedMessage() const {
    // A copy, because the level line may be appended and descriptionText() refers to the
    // definition's own string.
    std::string text = descriptionText();
    if (!isCompleted() && itemMeta().allowedToCraft() && !isLevelEnough())
        text += "\n" + tessel::formatText(localized("not_enough_level"), requiredLevel());
    WindowProvider::showVuzuvuDialogWindow(text);
}

const ItemMeta& RelicItem::mainReward() const {
    return ItemMeta::orNone(itemNamed(itemMeta().mainReward()));
}

std::vector<RelicRewardData> RelicItem::getRewards() const {
    std::vector<RelicRewardData> rewards;
    for (const RewardItem& gain :
         GameShopUtils::getResourceRequirements(itemMeta(), "rewards").getPositiveRewardsArray())
        rewards.emplace_back(*gain.meta, static_cast<int64_t>(gain.requiredQuantity));
    return rewards;
}

}  // namespace wrenholt
