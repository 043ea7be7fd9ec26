/*
 * Decides what a tap on a building place does: tell what is lacking, hand over to the ordinary
 * building steps, or send the command that completes it. The plain place looks at the level, then
 * the task, then whether its definition names something to produce on a click. The cave has a tap
 * and conditions of its own, yet ends in the same completeBuild().
 */
#include "objects/specials/building_places.h"

#include "core/commands/command.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/unlock_manager.h"
#include "objects/model/object_commands.h"
#include "platform/users/game_user.h"
#include "quests/locations/game_locations.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

const Location* locationBefore(const ItemMeta& cave) {
    const int id = cave.requiredLocation();
    return id > 0 ? GameLocations::instance().getLocationById(id) : nullptr;
}

}  // namespace

bool CreatableBuildingPlaces::isTaskDone() const {
    const int task = meta().requiredTask();
    return task < 1 || TaskManager::instance().isTaskCompleted(task);
}

// The order decides which lack is told when there are several: at level 3 of 5 with the task open
// too, only the level is named.
void CreatableBuildingPlaces::executeSmartActionInner(const ParametersCollection& parameters) {
    if (player().level < requiredLevel())
        WindowProvider::showVuzuvuDialogWindow(
            fmt::format("{}\n{}\n{}", description(), descriptionText(),
                        tessel::formatText(localized("not_enough_level"), requiredLevel())));
    else if (!isTaskDone() && !meta().descriptionTextLocked.empty())
        WindowProvider::showVuzuvuDialogWindow(meta().descriptionTextLocked);
    else if (!isTaskDone())
        tellOfRequiredTask();
    else if (meta().produceOnClick().empty())
        BuildingBase::executeSmartActionInner(parameters);
    else
        completeBuild();
}

// Says nothing when the place may not be completed, so a caller that wants to tell the player
// checks first, as open() does.
void CreatableBuildingPlaces::completeBuild() {
    if (mayBeCompleted()) sendCommand(Command::COMPLETE_BUILD, *this, {{"typeID", typeId()}});
}

// ---- A cave ----

bool CreatableCaveBuildingPlace::isLevelEnough() const {
    return player().level >= meta().requiredLevel();
}

// A closed location speaks for the cave, since the tap then opens it. Without a required location
// this is false, and the cave depends on its unlock alone.
bool CreatableCaveBuildingPlace::locationIsClosed() const {
    const Location* location = locationBefore(meta());
    return location && location->isLocationClosed();
}

bool CreatableCaveBuildingPlace::requiredUnlockExists() const {
    const ItemMeta* unlock = itemNamed(meta().requiredUnlock());
    return unlock && UnlockManager::instance().hasUnlock(unlock->id);
}

void CreatableCaveBuildingPlace::executeSmartAction(const ParametersCollection&) {
    if (&meta() == &ItemMeta::none()) return;
    if (!isLevelEnough()) {
        WindowProvider::showVuzuvuDialogWindow(
            tessel::formatText(localized("not_enough_level"), meta().requiredLevel()));
    } else if (locationIsClosed() || requiredUnlockExists()) {
        open();
    } else if (itemNamed(meta().requiredUnlock())) {
        // Reached only with a known unlock that the player doesn't own.
        const Location* location = locationBefore(meta());
        WindowProvider::showVuzuvuDialogWindow(
            tessel::formatText(localized("msgBlockedLocation"), location ? location->description() : ""));
    }
}

// The good news is only for one who can build it. Any other is shown what he lacks.
void CreatableCaveBuildingPlace::open() {
    if (!mayBeCompleted()) return void(tryOpenBuildWindow());
    // Put together before the command goes out, so that the text doesn't depend on what completing
    // does to the place.
    const std::string news = localized("levelUpItemsAvailable") + "\n" + description();
    completeBuild();
    WindowProvider::showVuzuvuDialogWindow(news);
}

}  // namespace wrenholt
