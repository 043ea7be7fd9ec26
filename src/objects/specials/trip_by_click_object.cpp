/*
 * Leads a tap through three steps: the required task, the question, the journey.
 * executeSmartAction() stops at an unfinished task and hands it to the helper, tryGoToLocation()
 * asks, and goToLocation() starts the loading on a yes. The last checks neither task nor minigame,
 * so whoever calls it directly passes over both.
 */
#include "objects/specials/trip_by_click_object.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/warm_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "quests/help/task_helper.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void TripByClickObject::executeSmartAction(const ParametersCollection&) {
    const int task = meta().requiredTask();
    if (task < 1 || TaskManager::instance().isTaskCompleted(task)) return tryGoToLocation();
    // The task may be unknown here; the helper then gets its id with an empty text.
    const TaskBase* required = TaskManager::instance().getTaskById(task);
    TaskHelper::handleTask(
        task, required ? tessel::formatText(localized("msgNeedCompleteTask"), required->taskTitle()) : "");
}

void TripByClickObject::tryGoToLocation() {
    if (!CombinationsGameManager::instance().checkGameSpecialInactive()) return;
    const Location* location = GameLocations::instance().getLocationById(meta().locationId());
    std::string question = localized(meta().customTitle());
    if (location && location->needWarmClothes()) question += "\n" + WarmManager::instance().forecast();
    // The answer comes later, when the object may be gone; whileAlive() ties the call to its life.
    MessageBoxUtil::showAsk(question, localized("btnYes"), whileAlive(this, [this] { goToLocation(); }),
                            localized("btnNo"));
}

void TripByClickObject::goToLocation() {
    if (Location* location = GameLocations::instance().getLocationById(meta().locationId()))
        LocationManager::instance().setupNewLocationLoading(location, player(), {}, arrivalPosition());
}

// Both numbers must be readable: 120 and 85 give (120, 85, 0), while one alone counts as none.
std::optional<Vec3> TripByClickObject::arrivalPosition() const {
    const auto x = tessel::readNumber<int>(meta().newAvatarPositionX());
    const auto y = tessel::readNumber<int>(meta().newAvatarPositionY());
    if (!x || !y) return {};
    return Vec3(*x, *y, 0);
}

// A model named "cave" gives "objects/cave/"; without a name the path is empty too.
std::string TripByClickObject::model3dPath() const {
    const std::string name = model3dName();
    return name.empty() ? "" : "objects/" + name + "/";
}

}  // namespace wrenholt
