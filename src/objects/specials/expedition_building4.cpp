/*
 * Answers a tap on the camp and picks the icon over it, both by whether the traveller's season is
 * on, and queues a traveller update once the object is created.
 */
#include "objects/specials/expedition_building4.h"

#include "objects/decor/decor_tooltips.h"
#include "platform/users/user_manager.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_airship.h"
#include "quests/expeditions/traveller_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void ExpeditionBuilding4::executeSmartAction(const ParametersCollection&) {
    if (!TravellerManager::instance().isSeasonActive())
        return WindowProvider::showVuzuvuDialogWindow(localized("no_fest"));
    TravellerManager::instance().tryOpenTravellerWindow();
}

std::optional<ObjectBaseTooltipIconsDescriptor> ExpeditionBuilding4::getTooltipIconsDescriptor() {
    // There is no icon on an estate that isn't the player's own, nor out of season.
    if (!UserManager::instance().sceneOwner()->isPlayer() || !TravellerManager::instance().isSeasonActive())
        return {};
    constexpr int airship = TravellerAirship::AIRSHIP_META_ID, traveller = 190053;
    const TravellerExpeditionBase* expedition = ExpeditionManager::instance().currentExpedition();
    // The airship stands for an active expedition; without one, or with one that isn't active, the
    // traveller is shown.
    const ItemMeta* shown = itemWithId(expedition && expedition->isActive() ? airship : traveller);
    return iconOver(*this, shown, ObjectBaseIconsTooltipType::Ask);
}

void ExpeditionBuilding4::onObjectCreated() {
    BuildingBase::onObjectCreated();
    GameActionProcessor::actionsQueue().enqueueAction(Command::TRAVELLER_UPDATE);
}

}  // namespace wrenholt
