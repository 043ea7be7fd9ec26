/*
 * Turns a tap on a shore building into the window of its feature, after checking level and task
 * where journeys begin.
 */
#include "objects/posts/piers.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// The passed definition is ignored; the one with YML_ID is used instead.
LandingPier::LandingPier(const ItemMeta&) : ObjectBase(ItemMeta::orNone(itemWithId(YML_ID))) {}

void LandingPier::executeSmartAction(const ParametersCollection&) {
    const int level = meta().requiredLevel(), task = meta().requiredTask();
    // The level is checked first, so a player who lacks both is told about the level. A task of 0
    // or less means that none is required.
    if (player().level < level)
        WindowProvider::showVuzuvuDialogWindow(tessel::formatText(localized("msgTripNotEnoughLevel"), level));
    else if (task > 0 && !TaskManager::instance().isTaskCompleted(task))
        WindowProvider::showVuzuvuDialogWindow(localized("tripsNotAvailableNow"));
    else
        WindowProvider::showWindow(Windows::LocationMapWindow);
}

SeaTradersHouse::SeaTradersHouse(const ItemMeta&) : ObjectBase(ItemMeta::orNone(itemWithId(YML_ID))) {}

void SeaTradersHouse::executeSmartAction(const ParametersCollection&) {
    WindowProvider::showWindow(Windows::ShipmentLoyaltyWindow);
}

void ShipmentPierObjectBase::executeSmartAction(const ParametersCollection&) {
    // The item's id tells the manager which pier was tapped.
    ShipmentManager::instance().openPierWindow(typeId());
}

}  // namespace wrenholt
