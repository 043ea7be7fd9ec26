/*
 * Answers what windows ask about an expedition and its orders, and picks what a tap on the map
 * leads to. Every answer is read from the expedition or the order at the time of the call, so no
 * copy here can go stale. A tap is sorted by kind and state and ends in a window or in words of
 * the traveller. The windows opened here receive this object itself as their parameter and read it
 * back with among().
 */
#include "quests/expeditions/expedition_window_data.h"

#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/characters_helper.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/tasks/task_base.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void travellerSays(const std::string& text, std::function<void()> onClose) {
    WindowProvider::showCharacterDialogWindow(CharactersHelper::TRAVELER_CHARACTER_ID, text,
                                              std::move(onClose));
}

const std::string& TravellerExpeditionWindowData::id() const {
    return expeditionItem.expeditionId();
}

const std::string& TravellerExpeditionWindowData::description() const {
    return expeditionItem.description();
}

bool TravellerExpeditionWindowData::isPrepare() const {
    return expeditionItem.isPreparing();
}

bool TravellerExpeditionWindowData::isActive() const {
    return expeditionItem.isActive();
}

bool TravellerExpeditionWindowData::isDone() const {
    return expeditionItem.isFinished();
}

// An active expedition whose time has run out gives -1 as well, not 0: 90 seconds left give 90,
// none left give -1.
int64_t TravellerExpeditionWindowData::timeToFinishSec() const {
    return isActive() && expeditionItem.timeToFinishSec() > 0 ? expeditionItem.timeToFinishSec() : -1;
}

Vec2 TravellerExpeditionWindowData::iconDisplacement() const {
    return expeditionItem.getIconPosition();
}

TravellerExpeditionColor TravellerExpeditionWindowData::expeditionColor() const {
    using enum TravellerExpeditionColor;
    return expeditionItem.isBonus() ? PURPLE : expeditionItem.isGrand() ? YELLOW : WHITE;
}

TravellerExpeditionIconType TravellerExpeditionWindowData::iconType() const {
    using enum TravellerExpeditionIconType;
    // TRANSPORT is left for two states: not chosen yet, and prepared but waiting to start.
    return isActive() || isPrepare() ? FACE : isDone() ? DONE_MARK : TRANSPORT;
}

// Empty if no complexity band covers the expedition's points.
std::string TravellerExpeditionWindowData::complexityKey() const {
    return expeditionItem.complexity() ? expeditionItem.complexity()->textKey : "";
}

std::string TravellerExpeditionWindowData::complexityTextColor() const {
    return expeditionItem.complexity() ? expeditionItem.complexity()->color : "";
}

// ---- Which window opens ----

void TravellerExpeditionWindowData::openWindow() {
    // Grand ones branch off first, as their start hangs on canStartPreparation() and not on
    // whether another expedition is selected.
    if (expeditionItem.isGrand()) return openGrandExpeditionWindow();
    if (!expeditionItem.isNotActive()) return showSelected();
    if (ExpeditionManager::instance().hasSelectedExpedition().empty()) return showInfoWindow();
    travellerSays(localized("you_already_prepare_to_expedition"));
}

void TravellerExpeditionWindowData::openGrandExpeditionWindow() {
    if (!expeditionItem.isNotActive()) return showSelected();
    if (expeditionItem.canStartPreparation()) return showInfoWindow();
    // The dialog may close after the season has taken this object away, so the callback is tied to
    // its life.
    travellerSays(localized("grandiose_cant_start"), whileAlive(this, [this] { showInfoWindow(); }));
}

void TravellerExpeditionWindowData::showSelected() {
    // A prepared expedition is started from the same window in which it was prepared. A finished
    // one matches neither line, so a tap on it opens nothing.
    if (isPrepare() || expeditionItem.canStart()) showPrepareWindow();
    if (isActive()) showActiveWindow();
}

void TravellerExpeditionWindowData::show(Windows::Name window) {
    if (hasScreen()) WindowProvider::showWindow(window, {{EXPEDITION_PARAM_NAME, this}});
}

// ---- An order ----

std::vector<RewardData> ExpeditionOrderWindowData::getRewards() const {
    std::vector<RewardData> rewards;
    if (const ItemMeta* points = itemNamed(ResourceNames::EXPEDITION_PREPARATION_POINTS))
        rewards.emplace_back(*points, order->preparationPoints);
    // Without a task the list still has the points, provided their item is known.
    if (!task()) return rewards;
    for (const RewardItem& reward : task()->rewardTaskItems().getPositiveRewardsArray())
        rewards.emplace_back(*reward.meta, static_cast<int64_t>(reward.requiredQuantity));
    return rewards;
}

}  // namespace wrenholt
