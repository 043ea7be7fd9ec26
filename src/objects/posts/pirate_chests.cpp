/*
 * Runs the chests of the sea trade. A water chest counts down in its tooltips and removes itself
 * when its time is up, while a ground chest ties its completion to a reward from ShipmentManager.
 * doTick() and processLocalCompleteBuild() change the game's state; the other methods only
 * describe the chest to the UI.
 */
#include "objects/posts/pirate_chests.h"

#include "core/commands/game_action.h"
#include "core/data/date.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// What was in it comes up with the next one.
bool PirateWaterChestBase::doTick(GameAction& action) {
    removeSelf(action);
    // Without a 3D world the chest is still removed, but no window opens.
    if (GameContext::world3D) WindowProvider::showRurerodedDialogWindow(localized("pirateChestSank"));
    return true;
}

void PirateWaterChestBase::updateUI() {
    // The icons come first, then the base class adds its special offers if there are any.
    if (GameObjectUI* ui = objectUI()) ui->showIconsTooltip();
    ObjectBase::updateUI();
}

ObjectBasePopupDescriptor PirateWaterChestBase::getPopupDescriptor() const {
    return {description() + "\n", tessel::formatText(localized("pirateChestRemoveTooltip"),
                                                     Date::getFormattedTimeTickString(secondsLeft()))};
}

std::optional<ObjectBaseTooltipIconsDescriptor> PirateWaterChestBase::getTooltipIconsDescriptor() {
    const ItemMeta* sandglass = itemWithId(SANDGLASS_ID);
    // Visitors to the scene don't get the icon, nor does anyone if the sandglass has no
    // definition.
    if (!sandglass || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = sandglass, .relatedObject = *this, .index = -1}},
        .isFrozen = meta().dontHideTooltip(),
        .type = ObjectBaseIconsTooltipType::Reward};
}

std::optional<ObjectBaseClickTooltipDescriptor> PirateWaterChestBase::getClickTooltipDescriptor() {
    const ItemMeta& sandglass = ItemMeta::orNone(itemWithId(SANDGLASS_ID));
    // The single button leads to the chest's own smart action. The total is divided by 1000
    // because state times are in milliseconds while secondsLeft() counts seconds.
    return ObjectBaseClickTooltipDescriptor{
        .items = {{{.quantity = 0,
                    .showLabel = false,
                    .iconCursorName = "butterfly_net",
                    .iconWidth = 48,
                    .iconHeight = 48},
                   [](ObjectBase& chest) { chest.executeSmartAction(); }}},
        .firstIndicatorDescriptor = {
            {.currentValue = secondsLeft(),
             .totalValue = timeForCurrentState() / 1000,
             .titleText = localized("pirateChestRemoveTooltipSimple"),
             .iconUrl = ResourcePaths::getItemBundleSpecificUrl(sandglass.iconName)}}};
}

// All or nothing: a chest without a reward stays shut, and one that wasn't paid for gives none.
void PirateGroundChestBase::processLocalCompleteBuild(GameAction& action) {
    // This check has to precede the base class, which would otherwise complete the chest before
    // the missing reward is noticed.
    if (!ShipmentManager::instance().hasPirateChestReward(meta())) return action.skip();
    BuildingBase::processLocalCompleteBuild(action);
    // The base class may mark the action as skipped, and then no reward is given.
    if (!action.shouldSkipRequest()) ShipmentManager::instance().onChestCompleteBuild(action, meta());
}

}  // namespace wrenholt
