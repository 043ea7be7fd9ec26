// What an object tells of itself, in tooltips.

#include "core/commands/command.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/special_tooltip_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

GameObjectUI* ObjectBase::objectUI() {
    // Made on first need and then kept. Until there is both a view and a 3D world the result is
    // null, so callers have to check it.
    if (!objectUI_ && view && GameContext::world3D) objectUI_ = std::make_unique<GameObjectUI>(*this);
    return objectUI_.get();
}

void ObjectBase::updateUI() {
    // The descriptor is asked for first, so an object without offers doesn't get a UI made just
    // for this.
    if (GameObjectUI* ui = getSpecialTooltipDescriptor() ? objectUI() : nullptr) ui->showSpecialTooltip();
}

std::optional<ObjectBaseSpecialTooltipDescriptor> ObjectBase::getSpecialTooltipDescriptor() const {
    const GameUser* owner = UserManager::instance().sceneOwner();
    // Offers show only while the owner of the scene is the player.
    if (!owner || !owner->isPlayer()) return {};
    SpecialTooltipManager::Offers offers =
        SpecialTooltipManager::instance().tooltipForObjects(meta().itemName);
    if (offers.empty()) return {};
    return ObjectBaseSpecialTooltipDescriptor{.items = std::move(offers), .isFrozen = true};
}

ObjectBaseClickTooltipDescriptor ObjectBase::getSpeedUpClickTooltipDescriptor(int64_t timeToComplete,
                                                                              const ItemMeta* rewardItem) {
    // Without a reward item the indicator shows "exp". If that has no definition either, orNone()
    // still gives an item to read the texts from.
    if (!rewardItem) rewardItem = GameContext::dynamicConfig->getItemMetaByName("exp");
    const ItemMeta& shown = ItemMeta::orNone(rewardItem);
    return getSpeedUpClickTooltipDescriptor(timeToComplete, shown.description, shown.iconName);
}

ObjectBaseClickTooltipDescriptor ObjectBase::getSpeedUpClickTooltipDescriptor(
    int64_t timeToComplete, const std::string& indicatorTitle, const std::string& iconName) {
    ObjectBaseClickTooltipDescriptor tooltip;
    if (meta().speedUpByMixtureEnabled()) {
        // The cursor shows the first item that speeding up costs in the current state, and
        // "speed_mixture" if no cost is listed.
        const auto costs = RewardManager::instance().collectAllRequirements(
            defaultDropRootByState(), Command::SPEED_UP_BY_SPEED_MIXTURE);
        const std::string mixture = costs.rewards.empty() ? "" : costs.rewards[0].meta->itemName;
        tooltip.items.push_back({{.iconCursorName = mixture.empty() ? "speed_mixture" : mixture},
                                 &ObjectBase::speedUpBySpeedMixture});
    }
    if (meta().customizeEnabled)
        tooltip.items.push_back({{.showLabel = false, .iconCursorName = meta().customizeCursorTooltip()},
                                 &ObjectBase::openCustomizeWindow});
    // The buttons are pushed in the order mixture, skins, gold, and each depends on its own
    // setting, so the list may also stay empty.
    if (meta().speedUpByGoldEnabled())
        tooltip.items.push_back(
            {{.quantity = getSpeedUpPremiumCost(), .iconCursorName = "gold", .needsPause = true},
             &ObjectBase::speedUpByPremiumCurrency});
    // The remaining time is in seconds, so timeToComplete has to be in seconds too, not in the
    // milliseconds that timeForState() gives.
    tooltip.firstIndicatorDescriptor = {.currentValue = timerForNextTick.evalSecondsToFinish(),
                                        .totalValue = timeToComplete,
                                        .titleText = indicatorTitle,
                                        .iconUrl = ResourcePaths::getItemBundleSpecificUrl(iconName)};
    return tooltip;
}

std::string ObjectBase::getCanBeMovedTooltipForJapanese(const std::string& inputText) const {
    // The hint waits for the end of the base tutorial and is left out while canBeMovedByTool()
    // refuses, for example during a drop. In other cases the text comes back unchanged.
    const bool isTold = GameContext::apiManager->isJapanNetwork() &&
                        TutorManager::instance().isCompletedBaseTutor() && canBeMovedByTool();
    return isTold ? inputText + "\n\n" + GameContext::text->get("objectCanBeMovedByTool") : inputText;
}

void ObjectBase::popup(const std::string& text, uint32_t color) {
    if (!view || !GameContext::world3D) return;
    // The offset grows with the screen's scale: at a factor of 2 the text stands 180 to the left
    // of the object.
    const Vec3 toTheLeft(90 * GameContext::resolutionProvider->scaleFactor(), 0, 0);
    UIContext::instance().showNotificationAt(view->getScreenCoords() - toTheLeft, text, color);
}

}  // namespace wrenholt
