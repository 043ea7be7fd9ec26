#include "app/steps/agreement.h"

#include "app/steps/session.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "guidance/dialogs/dialog_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "server/as_it_stands.h"
#include "server/state_facts.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

StateFacts tutorialSteps(StateFacts facts) {
    std::erase_if(facts, [](const auto& fact) { return !fact.first.starts_with("tutor_data/"); });
    return facts;
}

// What the server deals at a login gives and takes none of these.
StateFacts belongings(StateFacts facts) {
    constexpr std::string_view all[] = {"storage_data/",        "shed_data/",     "energy_data/",
                                        "game_data/game_coins", "game_data/gold", "game_data/exp"};
    std::erase_if(facts, [&](const auto& fact) {
        return std::ranges::none_of(all, [&](auto start) { return fact.first.starts_with(start); });
    });
    return facts;
}

void warnOfDifferences(const StateFacts& client, const StateFacts& server) {
    for (const std::string& difference : differences(client, server))
        tessel::logWarning("Client and server differ: {}", difference);
}

// On a visit he has the field of somebody else before him.
void endVisit(PlaySession& session) {
    session.waitForCommands();
    if (player().isSceneOwner()) return;
    LocationManager::instance().returnOnPlayerCurrentLocation();
    session.until([] { return PlaySession::hasEstate() && player().isSceneOwner(); }, "he doesn't come home");
}

// The server is told of what goes only once it has gone: a felled tree fades, and then the fog behind it
// lifts. A dialog may stay, if nobody reads it.
void awaitFarewells(PlaySession& session) {
    constexpr int longest = 50;
    const auto isLeaving = [](const auto& entry) { return entry.second->inProcessRemoving; };
    for (int i = 0; i < longest && (DialogManager::instance().activeDialog() ||
                                    std::ranges::any_of(GameContext::world->objects.objects, isLeaving));
         i++)
        session.wait(0.1);
}

}  // namespace

void compareWithServer(PlaySession& session) {
    endVisit(session);
    awaitFarewells(session);
    // An answer of the server would set the player's counters right, so they are noted before one comes.
    StateFacts here;
    session.waitForCommands();
    // The server counts the times that it tells from a whole second.
    const int64_t now = TimeManager::instance().currentServerTimeInMilliseconds();
    tessel::Clock::instance().jump(static_cast<double>(1000 - now % 1000) / 1000);
    session.holdClock([&] {
        const tessel::Trackable asking;
        askAsItStands(asking);
        bool hasActed = false;
        int tries = 0;
        GameContext::eventManager->onCommandAddedToQueue.add(&asking, [&](ActionsQueue& queue) {
            const auto isDeed = [](const GameAction& action) { return !action.needServerSyncRequest(); };
            hasActed |= queue.countCommandsInQueueByFilter(isDeed) > 0;
        });
        // While the save is on its way a tutorial's step may end by itself, or a window close and give what
        // it shows. But some tasks count something after every answer, so silence may never come.
        do {
            session.wait(0.1);
            session.waitForCommands();
            here = stateFacts();
            hasActed = false;
            session.flush();
        } while ((hasActed && ++tries < 3) || tutorialSteps(here) != tutorialSteps(stateFacts()));
    });
    session.restart([&] { warnOfDifferences(here, stateFacts()); },
                    [&] { warnOfDifferences(belongings(here), belongings(stateFacts())); });
}

}  // namespace wrenholt
