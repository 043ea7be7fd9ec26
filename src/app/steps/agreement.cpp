#include "app/steps/agreement.h"

#include "app/steps/session.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "server/state_facts.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

StateFacts tutorialSteps(StateFacts facts) {
    std::erase_if(facts, [](const auto& fact) { return !fact.first.starts_with("tutor_data/"); });
    return facts;
}

// On a visit he has the field of somebody else before him.
void endVisit(Session& session) {
    session.waitForCommands();
    if (player().isSceneOwner()) return;
    LocationManager::instance().returnOnPlayerCurrentLocation();
    session.until([] { return Session::hasEstate() && player().isSceneOwner(); }, "he doesn't come home");
}

}  // namespace

void compareWithServer(Session& session) {
    endVisit(session);
    // An answer of the server would set the player's counters right, so they are noted before one comes.
    StateFacts here;
    session.waitForCommands();
    // The server counts the times that it tells from a whole second.
    tessel::Clock& clock = tessel::Clock::instance();
    clock.jump(static_cast<double>(1000 - clock.utc() % 1000) / 1000);
    session.holdClock([&] {
        // A tutorial's step may end by itself while the commands are on their way.
        do {
            session.wait(0.1);
            session.waitForCommands();
            here = stateFacts();
            session.flush();
        } while (tutorialSteps(here) != tutorialSteps(stateFacts()));
    });
    session.restart([&] {
        for (const std::string& difference : differences(here, stateFacts()))
            tessel::logWarning("Client and server differ: {}", difference);
    });
}

}  // namespace wrenholt
