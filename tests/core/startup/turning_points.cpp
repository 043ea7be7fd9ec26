// Where the player is owed something, the game may end in any way: he gets it all the same, and once.
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/running_game.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

bool isOpen(std::string_view window) {
    return WindowsManager::instance().hasOpenedWindow(window);
}

// One thing that the player is owed. The functions are plain pointers, so the lambdas in the table
// can't capture anything and go through the singletons, which may be new ones after an ending.
struct TurningPoint {
    const char* name;
    void (*reach)();
    std::string_view window;  // he closes it when he has read it
    int64_t (*gain)();
    // What gain() has to return after the last restart: 1 for the completed dialog, 2 for the
    // level.
    int64_t once;
};

struct Ending {
    const char* name;
    void (*end)(RunningGame& game);
};

const TurningPoint points[] = {
    {"a dialog opens", [] { DialogManager::instance().startDialog(230101); }, Windows::AvatarMessageWindow,
     [] { return int64_t(DialogManager::instance().isDialogCompleted(230101)); }, 1},
    {"a level comes",
     [] {
         CheatManager::instance().performCustomCommand("addItem", {"exp", "20"});
     },
     Windows::LevelUpWindow, [] { return int64_t(player().level); }, 2},
};

// The trip test below takes quit and reload from here as endings[0] and endings[2], so the order
// matters.
const Ending endings[] = {
    {"quit",
     [](RunningGame& game) {
         game.end();
         game.start();
     }},
    {"kill",
     [](RunningGame& game) {
         game.run(5);  // so old is the oldest move that the server doesn't know of
         game.kill();
         game.start();
     }},
    {"reload",
     [](RunningGame& game) {
         // The one ending that keeps the game object: it loads again without end() or kill().
         Game::instance().reloadGame();
         game.waitForEstate();
     }},
};

TEST(TurningPoints, areFoundAgainHoweverTheGameEnds) {
    for (const TurningPoint& point : points)
        for (const Ending& ending : endings) {
            // Names the pair in a failure, such as "a level comes: kill", since all pairs run
            // through the same lines.
            SCOPED_TRACE(fmt::format("{}: {}", point.name, ending.name));
            RunningGame game;
            game.serverOptions.developer = true;
            game.start();
            // Saved before the point is reached and not after it, so what comes next has to
            // outlast the ending by itself.
            game.save();
            point.reach();
            game.runUntil([&] { return isOpen(point.window); });
            ending.end(game);
            // The window wasn't closed before the ending, so it counts as unread and has to open
            // again.
            game.runUntil([&] { return isOpen(point.window); });
            game.run(1);
            WindowProvider::closeWindow(point.window);
            game.runUntil([&] { return !isOpen(point.window); });
            // Now it has been closed. Another start must neither show it again nor change what was
            // gained.
            game.restartAfter(1);
            game.run(3);
            EXPECT_FALSE(isOpen(point.window));
            EXPECT_EQ(point.gain(), point.once);
        }
}

// Its dialog is told when he opens it for the first time.
TEST(TurningPoints, leaveATaskNewUntilItIsOpened) {
    RunningGame game;
    game.start();
    game.save();
    const int id = TaskManager::instance().heroActiveTasks().at(0)->taskId();
    // Looks the task up by its number each time, because a restart loads the tasks anew.
    const auto isNew = [=] { return TaskManager::instance().getTaskById(id)->isNewTask(); };
    // A restart alone must not make the task old; only after the window has been open may the next
    // one find it so.
    game.restartAfter(1);
    EXPECT_TRUE(isNew());
    TaskManager::openTaskWindow(id);
    game.runUntil([] { return isOpen(Windows::TaskWindow); });
    game.run(1);
    game.restartAfter(1);
    EXPECT_FALSE(isNew());
}

// News that nobody has asked for neither gets lost nor opens on a neighbour's estate.
TEST(TurningPoints, keepWhatWaitsForTheWayHome) {
    RunningGame game;
    game.start();
    game.save();
    // An open window comes first, so that the promo has to wait behind it when the player leaves.
    WindowProvider::showWindow(Windows::StorageWindow);
    game.runUntil([] { return isOpen(Windows::StorageWindow); });
    WindowProvider::showWindow(Windows::SeasonPassPromoWindow,
                               {{"seasonModel", SeasonPassManager::instance().seasonCurrentModel()}});
    LocationManager::instance().viewFriendLocation(GameUser::get("101"));
    game.runUntil([] { return !player().isSceneOwner(); });
    game.run(5);
    EXPECT_FALSE(isOpen(Windows::SeasonPassPromoWindow));
    LocationManager::instance().returnOnPlayerCurrentLocation();
    game.runUntil([] { return isOpen(Windows::SeasonPassPromoWindow); });
    // The window could also have opened too early on the way, so being home is checked as well.
    EXPECT_TRUE(player().isSceneOwner());
}

// He is there and the bread is eaten, or he has never left.
TEST(TurningPoints, makeATripWholeOrNotAtAll) {
    // Has a kill of its own: the one in endings runs the game for 5 seconds first, in which the
    // trip could go on beyond the loading window where it is to be cut off.
    const Ending endsOnTheWay[] = {
        {"quit", endings[0].end},
        {"kill",
         [](RunningGame& game) {
             game.kill();
             game.start();
         }},
        {"reload", endings[2].end},
    };
    for (const Ending& ending : endsOnTheWay) {
        SCOPED_TRACE(ending.name);
        RunningGame game;
        game.serverOptions.developer = true;
        game.start();
        CheatManager::instance().performCustomCommand("setUserLevel", {"6"});
        CheatManager::instance().performCustomCommand("addItem", {"product_bread", "9"});
        game.save();
        const auto bread = [] {
            return StorageManager::instance().getItemQuantity(itemNamed("product_bread")->id);
        };
        ASSERT_EQ(bread(), 9);
        // The trip costs 5 of the 9 loaves, so 4 are left if it is made.
        LocationManager::instance().setupNewLocationLoading(GameLocations::instance().getLocationById(1),
                                                            player(), {{itemNamed("product_bread")->id, 5}});
        // Waits for the middle of the trip: it has been asked for, but the loading window is still
        // open.
        game.runUntil([] { return isOpen(Windows::FarmFriendLoaderWindow); });
        ending.end(game);
        // Looks twice, after the ending and after one more start, as what was loaded first could
        // still differ from what was kept. Either place is right as long as the bread agrees with
        // it: 9 at home, 4 away.
        for (int start = 0; start < 2; start++) {
            game.run(3);
            EXPECT_EQ(bread(), LocationManager::instance().inHomeLocation() ? 9 : 4);
            game.restartAfter(1);
        }
        EXPECT_FALSE(game.wasRefused());
    }
}

// The server tells of a season once.
TEST(TurningPoints, tellTheNewsOfASeasonThatWaitedAtTheEnd) {
    RunningGame game;
    game.start();
    game.save();
    GameAction answer;
    // Takes the manager's present state and adds only the news to it, so that loadState() finds
    // everything else as it was.
    tessel::Json told = SeasonPassManager::instance().state();
    told.set("nspwa", true);
    answer.xml = XmlDocument::fromText("<answer><season_pass_data/></answer>");
    answer.xml.findElement("season_pass_data").setAttribute("value", told);
    SeasonPassManager::instance().loadState(answer);
    // Nothing waits for the window before this restart. It has to open after it, and not again
    // after the second one.
    game.restartAfter(1);
    game.runUntil([] { return isOpen(Windows::SeasonPassPromoWindow); });
    game.restartAfter(1);
    game.run(5);
    EXPECT_FALSE(isOpen(Windows::SeasonPassPromoWindow));
}

}  // namespace
}  // namespace wrenholt
