#include "core/commands/game_action_processor.h"
#include "mix.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {
namespace {

// Now and then he sails out and takes what he is offered there. The mix brings him home again.
void makeShortTrip(std::mt19937& random) {
    if (random() % 4 != 0) return;
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    queue.enqueueAction(Command::CHANGE_USER_FIELD, {{"view_location_id", static_cast<int>(random() % 3)}});
    queue.enqueueAction(Command::LOCATION_BONUS_GIVE_REWARD);
}

void noteLocations(std::map<std::string, int64_t>& has) {
    for (const int id : LocationManager::instance().locationsOpened)
        has[fmt::format("has been at location {}", id)] = 1;
}

const Mix locationsInMix(makeShortTrip, noteLocations);

}  // namespace
}  // namespace wrenholt
