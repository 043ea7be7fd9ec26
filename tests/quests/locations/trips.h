// A whole game whose player is old enough to travel.
#pragma once

#include "core/startup/shortcuts.h"
#include "display/world/world_3d.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "support/running_game.h"

namespace wrenholt {

// The constructor starts the game, so a test begins with a running server and a player of level
// 12. The helpers are mostly static because they read the game's singletons.
struct Trips : testing::Test {
    static constexpr int HOME = 0, BAY = 1, FJORD = 2;

    Trips() {
        game.serverOptions.developer = true;
        game.start();
        cheat("setUserLevel", {"12"});
    }
    // Saves straight away, so that a test which restarts or cuts the game next doesn't depend on
    // when the game would have saved by itself.
    void cheat(const std::string& name, const CheatManager::Arguments& arguments) {
        CheatManager::instance().performCustomCommand(name, arguments);
        game.save();
    }
    static LocationManager& locations() { return LocationManager::instance(); }
    static Location* location(int id) { return GameLocations::instance().getLocationById(id); }
    static int here() { return locations().currentLocation().id; }
    // Counts only the barn of the place he is at, so the same call gives another number after a
    // trip.
    static int64_t stock(std::string_view item) {
        return StorageManager::instance().getItemQuantity(itemNamed(item)->id);
    }
    // Null if the field on show has no such object, which the tests use to tell the places apart.
    static ObjectBase* first(std::string_view item) {
        return GameContext::world->objects.getFirstByItemName(item);
    }
    static bool hasLoader() {
        return WindowsManager::instance().hasOpenedWindow(Windows::FarmFriendLoaderWindow);
    }

    // Of a trip that has just been asked for.
    void awaitEnd() {
        // The loader must be seen first. Right after the request it isn't open yet, and the second
        // wait would be over before the trip began.
        game.runUntil(hasLoader);
        game.runUntil([] { return !hasLoader() && Game::instance().hasEstate(); });
    }
    // He hears out whoever greets him there.
    void travel(int id) {
        locations().viewPlayerLocation(location(id));
        awaitEnd();
        // Windows are closed again at each check, because a greeting may open one after another.
        game.runUntil([] {
            WindowsManager::instance().closeAll();
            return !LocationBonusManager::instance().isGreeting() &&
                   !WindowsManager::instance().activeWindow();
        });
    }
    // Only queues the command. A test that needs it carried out before going on has to save.
    static void close(int id) {
        GameActionProcessor::actionsQueue().enqueueAction(Command::CLOSE_LOCATION, {{"location_id", id}});
    }
    void restart() {
        game.end();
        game.start();
    }

    RunningGame game;
};

}  // namespace wrenholt
