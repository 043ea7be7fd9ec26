/*
 * Answers a tap on the boat with the window or message that fits the player's progress, and turns
 * the build window of a building into the enlargement of the hold. It stores neither level nor
 * size: both are read from the BoatManager. Completing a build changes nothing here but queues
 * UPGRADE_BOAT; when that command is processed, the BoatManager comes back to canBuild and
 * buildRewardRoot before it raises the level.
 */
#include "quests/locations/boat/boat_building.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/dialog_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "objects/model/object_manager.h"
#include "platform/users/game_user.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void addBoatObjects(ObjectManager& kinds) {
    kinds.add<BoatBuilding>("BoatBuilding");
}

// Whatever meta is passed in, the boat takes the one with YML_ID.
BoatBuilding::BoatBuilding(const ItemMeta&) : BuildingBase(ItemMeta::orNone(itemWithId(YML_ID))) {}

void BoatBuilding::executeSmartAction(const ParametersCollection&) {
    // The order decides what the player is told: a missing level comes before a missing task. At
    // home the map opens; elsewhere the window for going home does, provided that
    // checkGameSpecialInactive agrees.
    if (!isLevelReached())
        tellOfRequiredLevel();
    else if (!isTaskDone())
        WindowProvider::showVuzuvuDialogWindow(localized("tripsNotAvailableNow"));
    else if (LocationManager::instance().inHomeLocation())
        WindowProvider::showWindow(Windows::LocationMapWindow);
    else if (CombinationsGameManager::instance().checkGameSpecialInactive())
        WindowProvider::showWindow(Windows::LocationWindowGoHome,
                                   {{"location", &GameLocations::instance().HOME}});
}

bool BoatBuilding::isLevelReached() const {
    return player().level >= requiredLevel();
}

bool BoatBuilding::isTaskDone() const {
    // A requiredTask below 1 means that no task is asked for, and the TaskManager isn't consulted.
    return meta().requiredTask() < 1 || TaskManager::instance().isTaskCompleted(meta().requiredTask());
}

void BoatBuilding::tellOfRequiredLevel() const {
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("msgTripNotEnoughLevel"), requiredLevel()));
}

// ---- Its hold ----

int BoatBuilding::barnLevel() const {
    return BoatManager::instance().boatLevel();
}

int BoatBuilding::barnSize() const {
    return BoatManager::instance().storageMaxCapacity();
}

int BoatBuilding::nextBarnSize() const {
    return canBuild() ? BoatManager::barnSizeAt(barnLevel() + 1) : 0;
}

bool BoatBuilding::isActive() const {
    const int dialog = meta().requiredDialog();
    return isLevelReached() && (dialog < 1 || DialogManager::instance().isDialogCompleted(dialog));
}

bool BoatBuilding::canBuild() const {
    return isActive() && !BoatManager::instance().isBoatLevelMax();
}

tessel::Json BoatBuilding::buildRewardRoot() const {
    // The entry of the present level serves the upgrade to the next one. At level 2 entry 2 is
    // used here, while nextBarnSize reads entry 3.
    return GameContext::dynamicConfig->BoatSettings()["upgrades"][barnLevel()];
}

void BoatBuilding::openBuildWindow() {
    if (canBuild())
        BuildingBase::openBuildWindow();
    else if (!isLevelReached())
        tellOfRequiredLevel();
    else
        WindowProvider::showVuzuvuDialogWindow(localized("msgBoatMaxBarnLevel"));
}

void BoatBuilding::completeBuild() {
    if (mayBeCompleted())
        GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::UPGRADE_BOAT,
                                                                    &LocationManager::instance());
}

void BoatBuilding::processLocalCompleteBuild(GameAction& action) {
    action.skip();
}

std::string BoatBuilding::getBuildinfWindowStepString() const {
    return tessel::formatText(localized("boatBuildingWindowTitle"), nextBarnSize());
}

}  // namespace wrenholt
