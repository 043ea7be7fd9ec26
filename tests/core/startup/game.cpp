/*
 * Runs whole games inside a RunningGame and checks how Game and GameUpdateController start, end,
 * pause, reload and wait for servers. RunningGame makes time pass, while the tests reach the game
 * itself through its singletons. Outages are made by exchanging LOADER_PARAMS.configServers for an
 * address where loading fails; the old value has to be put back before a later loading can
 * succeed. The outcome is read from isRunning() and isLoading(), which are both false while the
 * game waits to try again.
 */
#include "core/startup/game.h"

#include <gmock/gmock.h>

#include "core/startup/game_update_controller.h"
#include "core/startup/scene.h"
#include "core/time/entity_tick.h"
#include "core/time/game_ticker.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

std::string farm() {
    return UserManager::instance().player()->farmID();
}

TEST(Game, findsThePlayerAgainAtEveryStart) {
    RunningGame game;
    game.start();
    const std::string first = farm();
    for (int i = 0; i < 3; i++) {
        game.end();
        // Ending has to take the context and the Game singleton with it, or the next start would
        // meet what the last game left.
        EXPECT_EQ(GameContext::apiManager, nullptr);
        EXPECT_FALSE(Game::exists());
        game.start();
        EXPECT_EQ(farm(), first);
    }
}

// What the player comes back to: the game as it was, which hears how long that took, or a new one.
TEST(Game, isLoadedAnewWhenTheEstateHasChangedMeanwhile) {
    struct Case {
        double deadline, away;
        bool goesOn;
    };
    RunningGame game;
    // Seconds until the bed's tick, then seconds away. With 30 and 20 the tick is still 10 seconds
    // off and the game goes on; with 30 and 40 it has passed. With 9.9 and 1 there are 8.9 seconds
    // left, yet the game is loaded anew, as it is with 0, where no tick is set.
    for (const Case& c :
         {Case{30, 20, true}, {40 * 86400, 20, true}, {30, 40, false}, {9.9, 1, false}, {0, 1, false}}) {
        game.start();
        GameTicker::instance().clearAndStopTicks();  // as the end of the day
        EntityTick ripens([] {}, "bed");
        // 40 days are 3456000000 ms, more than a signed 32-bit number holds.
        if (c.deadline > 0) ripens.createTickFromNow(static_cast<int64_t>(c.deadline * 1000));
        std::vector<int64_t> wakeUps;
        GameContext::eventManager->onGameWakeUp.add([&](int64_t away) { wakeUps.push_back(away); });

        game.loader().pause(true);
        tessel::Clock::instance().jump(c.away);
        game.loader().pause(false);
        EXPECT_EQ(Game::instance().isRunning(), c.goesOn) << c.deadline << " " << c.away;
        // The bool counts as 1 or 0: a game that goes on hears of the pause once, one that is
        // loaded anew doesn't hear of it.
        ASSERT_EQ(wakeUps.size(), c.goesOn);
        for (int64_t away : wakeUps)
            EXPECT_NEAR(away, c.away * 1000, 100);
        game.runUntil([] { return Game::instance().isRunning(); });
        game.end();
    }
}

TEST(Game, isLeftAloneWhileItLoads) {
    RunningGame game;
    game.startLoading();
    game.run(0.1);
    game.loader().pause(true);
    tessel::Clock::instance().jump(1000);
    game.loader().pause(false);
    EXPECT_TRUE(Game::instance().isLoading());
    EXPECT_FALSE(Game::instance().reloadGame({}, Game::Reload::ifPossible));
    game.runUntil([] { return Game::instance().isRunning(); });
}

TEST(Game, goesBackToTheSplashWhenSomethingFailsAndTriesAgain) {
    RunningGame game;
    game.startLoading();
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    const ServerSelector right = std::exchange(servers.configServers, ServerSelector({"//127.0.0.1:1/"}));
    // Starts over from the loading under way, so that this one meets the wrong servers.
    Game::instance().loadGame();
    game.runUntil([] { return !Game::instance().isLoading(); });
    EXPECT_FALSE(Game::instance().isRunning());
    servers.configServers = right;
    // No loadGame() comes before this wait: the next try has to follow without it.
    game.runUntil([] { return Game::instance().isRunning(); });
}

TEST(Game, comesBackByItselfOnceTheServersDo) {
    RunningGame game;
    game.start();
    // If messages were confirmed for the player, an open window would prove nothing below.
    game.confirmsMessages = false;
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    const ServerSelector right = std::exchange(servers.configServers, ServerSelector({"//127.0.0.1:1/"}));
    Game::instance().awaitServers("Nobody answers");
    game.run(10);
    EXPECT_TRUE(WindowsManager::instance().hasOpenedWindow(Windows::MessageWindow));
    servers.configServers = right;
    game.waitForEstate();
    game.run(1);
    EXPECT_FALSE(WindowsManager::instance().hasOpenedWindow(Windows::MessageWindow));

    // Whatever else is wrong is for the player to read.
    Game::instance().awaitServers("Something is wrong");
    game.run(10);
    EXPECT_TRUE(WindowsManager::instance().hasOpenedWindow(Windows::MessageWindow));
}

TEST(Game, keepsTheLoginAndTheSceneThroughAReload) {
    RunningGame game;
    game.start();
    const std::string key = GameContext::apiManager->loginInfo->authKey;
    EXPECT_TRUE(Game::instance().reloadGame());
    EXPECT_TRUE(Game::instance().isLoading());
    EXPECT_TRUE(Scene::instance().isInitialized());
    game.runUntil([] { return Game::instance().isRunning(); });
    EXPECT_EQ(GameContext::apiManager->loginInfo->authKey, key);
}

TEST(GameUpdateController, waitsForTheServersAndAsksThemNowAndThen) {
    RunningGame game;
    game.start();
    GameUpdateController& update = GameUpdateController::instance();
    update.onEnableUpdateMessage(12);
    // The later call counts: the game still runs after 19 seconds, past the first 12, and has
    // stopped after 21.
    update.onEnableUpdateMessage(20);
    game.run(19);
    EXPECT_TRUE(update.updateIsComing());
    EXPECT_TRUE(Game::instance().isRunning());
    game.run(2);
    EXPECT_FALSE(Game::instance().isRunning());
    EXPECT_FALSE(Game::instance().isLoading());

    // That they are still away is no news.
    int messages = 0;
    GameContext::eventManager->OnWindowOpeningStarted.add(
        [&](const auto&, UIWindow& window) { messages += window.windowName() == Windows::MessageWindow; });
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    const ServerSelector right = std::exchange(servers.configServers, ServerSelector({"//127.0.0.1:1/"}));
    game.run(31);
    // Lets a try that is still going reach its end, so that a message about its failure would be
    // counted.
    game.runUntil([] { return !Game::instance().isLoading(); });
    game.run(1);
    EXPECT_EQ(messages, 0);
    servers.configServers = right;
    game.run(61);
    game.runUntil([] { return Game::instance().isRunning(); });
}

}  // namespace
}  // namespace wrenholt
