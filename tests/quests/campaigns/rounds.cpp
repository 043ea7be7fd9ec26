// Campaigns and speedruns of the content, with the estate server and a player who is away for long.

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/users/game_user.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/tasks/task_base.h"
#include "support/running_game.h"
#include "tessel/data/dates.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Runs the whole game against its server from a fixed date, so that the calendar of campaigns is
// the same in each run. The tests move time on in two ways: stayAway() restarts the game later,
// while a jump of the clock keeps it open. After either, windows and server answers need to settle
// before state is read.
struct Rounds : testing::Test {
    static constexpr int invitation = 300, dashBegins = 301, firstLantern = 1100010, firstDashStep = 1100100;
    // In milliseconds, like the campaign times; restartAfter() and the clock's jump() count in
    // seconds.
    static constexpr int64_t day = 86'400'000;

    Rounds() {
        game.serverOptions.developer = true;
        game.startTime = tessel::readDate("2027-06-13 10:00Z")->time();  // the last day of a Lantern Night
        game.start();
        game.settle();
    }

    // Saves before leaving, because the restarted game has to find the progress made so far. A
    // refused save would make the rest of the test meaningless, so it is checked here.
    void stayAway(int days) {
        game.save();
        EXPECT_FALSE(game.wasRefused());
        game.restartAfter(days * int64_t{86400});
        game.settle();
    }
    // Hands over 6 of the goods by cheat and finishes the task directly, which triggers whatever
    // the content ties to its completion.
    void completeByBringing(int taskId, const char* goods) {
        TaskManager::instance().startTasks({taskId});
        CheatManager::instance().performCustomCommand("addItem", {goods, "6"});
        TaskManager::instance().finishTasks({taskId});
        game.settle();
    }
    // Waits for the promo window, makes sure that it belongs to the given campaign and clicks the
    // named child of its view. When two promos follow each other, the order of the calls therefore
    // also checks the order in which they appear.
    void tapInPromoOf(TaskEventBase& campaign, const char* name) {
        const auto shown = [] {
            const UIWindow* window =
                WindowsManager::instance().getOpenedWindowInstance(Windows::PromoTaskEventWindow);
            // A closing window counts as gone, so that the promo of the previous campaign is not
            // taken for the next one.
            return window && !window->isClosing() ? window->parameters().get<TaskEventBase*>("taskEvent")
                                                  : nullptr;
        };
        game.runUntil([&] { return shown() != nullptr; });
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_EQ(shown(), &campaign);
        const Ref<IJXObject> button = WindowsManager::instance().activeWindow()->loadedView()->getChild(name);
        button->onMouseClick.raise(*button, 0, 0);
        game.runUntil([] { return !isPromoOpen(); });
        game.settle();
    }
    void closePromoOf(TaskEventBase& campaign) {
        tapInPromoOf(campaign, "PlayButton");
        WindowProvider::closeWindow(Windows::AvatarMessageWindow);  // it begins with a talk
        game.settle();
    }
    static bool isPromoOpen() {
        return WindowsManager::instance().hasOpenedWindow(Windows::PromoTaskEventWindow);
    }
    static TaskEventBase& lanterns() { return *TaskEventManager::instance().getEventByName("lantern_night"); }
    static TaskEventBase& fair() { return *TaskEventManager::instance().getEventByName("harvest_fair"); }
    static SpeedrunTask& dash() { return *SpeedrunManager::instance().getByName("market_dash"); }

    RunningGame game;
};

TEST_F(Rounds, aCampaignThatRanOutWhileHeWasAwayPaysItsConsolationOnceAndComesAgain) {
    EXPECT_TRUE(lanterns().isUndefinedState());
    completeByBringing(invitation, "product_bread");
    EXPECT_TRUE(fair().isOnPromo());
    closePromoOf(lanterns());
    EXPECT_EQ(lanterns().getTimeFinish() - lanterns().getTimeStart(), 3 * day);

    // Four days are longer than the three that the campaign lasts, so it runs out during the
    // absence.
    stayAway(4);
    // Read after the return but before the promos are closed, since the consolation of 50 coins
    // arrives with the closing.
    const int64_t coins = player().game_coins, gold = player().premium;
    closePromoOf(lanterns());
    closePromoOf(fair());
    EXPECT_EQ(player().game_coins, coins + 50);

    // A restart without any time passing must not pay the consolation again.
    stayAway(0);
    EXPECT_EQ(lanterns().eventStatus(), TaskEventBase::STATE_PROMO);
    EXPECT_FALSE(lanterns().isCompleteEvent());
    EXPECT_EQ(player().game_coins, coins + 50);
    EXPECT_EQ(player().premium, gold);

    // 521 weeks is an odd number, and the two campaigns take turns by the week, so the lanterns'
    // turn follows the fair's.
    stayAway(7 * 521);  // ten years, so nobody tells him how he did at the fair
    CompensationsManager::instance().onGiveRewards("earned");
    game.settle();
    // Still measured from the first return: 50 coins for the lanterns and 50 more through the
    // compensation.
    EXPECT_EQ(player().game_coins, coins + 100);
    WindowsManager::instance().closeAll();
    closePromoOf(lanterns());
    EXPECT_TRUE(lanterns().isActive());
    EXPECT_EQ(lanterns().getCurrentActiveTask(), TaskManager::instance().getTaskById(firstLantern));
}

// However he closes an invitation, he has accepted it.
TEST_F(Rounds, eachMondayBringsTheNextWhileTheGameStaysOpen) {
    completeByBringing(invitation, "product_bread");
    tapInPromoOf(lanterns(), "CloseButton");
    EXPECT_TRUE(lanterns().isActive());
    // Two rounds, from lanterns to fair and from fair to lanterns, show that a campaign can come
    // back without a restart.
    for (const auto& [last, next] : {std::pair(&lanterns(), &fair()), std::pair(&fair(), &lanterns())}) {
        WindowsManager::instance().closeAll();
        tessel::Clock::instance().jump(7 * 86400);
        // The window of the campaign that ended comes first, and the invitation to the next one
        // follows it.
        closePromoOf(*last);
        closePromoOf(*next);
        EXPECT_TRUE(next->isActive());
    }
}

TEST_F(Rounds, aSpeedrunThatRanOutWhileHeWasAwayPaysWhatHeEarnedAndComesAgain) {
    completeByBringing(dashBegins, "product_carrot");
    ASSERT_TRUE(dash().isActiveState());
    // Progress made before leaving is what earns the 150 coins later on.
    dash().getFirstNotCompletedTask()->sendGoalIncCounter(0, 2);

    stayAway(30);
    EXPECT_TRUE(dash().isUndefinedState());
    // Read just before the compensation is given, so the difference is that payment alone.
    const int64_t coins = player().game_coins;
    CompensationsManager::instance().onGiveRewards("earned");
    game.settle();
    EXPECT_EQ(player().game_coins, coins + 150);

    completeByBringing(dashBegins, "product_carrot");
    EXPECT_TRUE(dash().isActiveState());
    // Coming again means starting over: the first step's task is active and its reward has not
    // been received.
    EXPECT_TRUE(TaskManager::instance().isTaskActive(firstDashStep));
    EXPECT_FALSE(dash().steps().front()->received);
}

// An answer changes only those that it names, so the server has to name each that comes again.
TEST_F(Rounds, aSpeedrunRunsOnAndComesAgainWhileTheGameStaysOpen) {
    completeByBringing(dashBegins, "product_carrot");
    dash().getFirstNotCompletedTask()->sendGoalIncCounter(0, 2);
    game.settle();
    // Marks the first step as received, so that the test can tell a kept state from a reset one,
    // both after the answer below and after the week has passed.
    dash().steps().front()->receiveReward();
    const auto others = GameActions::instance().getAction(Command::REFRESH_DAY_DATA);
    // Its "iea" is empty and so says nothing about the dash, which must keep running with its
    // received step.
    others->xml = XmlDocument::fromText(R"(<answer><speedrun_data value='{"iea": {}}'/></answer>)");
    SpeedrunManager::instance().loadState(*others);
    EXPECT_TRUE(dash().isActiveState());
    EXPECT_TRUE(dash().steps().front()->received);

    tessel::Clock::instance().jump(7 * 86400);
    // The jump only moves the clock; the game has to run on before the speedrun is seen to be
    // over.
    game.runUntil([] { return dash().isUndefinedState(); });
    completeByBringing(dashBegins, "product_carrot");
    EXPECT_TRUE(dash().isActiveState());
    // The second run must not inherit the reward mark set in the first.
    EXPECT_FALSE(dash().steps().front()->received);
}

}  // namespace
}  // namespace wrenholt
