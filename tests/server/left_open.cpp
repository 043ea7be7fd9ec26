// Ann's estate is left open for weeks, at home, at the bay and on a visit. Whenever a date has turned it
// shows what a new start would show, so a start brings nothing to light.
#include <gmock/gmock.h>

#include "economy/offers/compensations/compensations_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "quests/locations/game_locations.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/players.h"
#include "server/social/scores.h"
#include "server/state_facts.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

using testing::Contains, testing::Not;

// The fixture builds an estate far enough along to have offers, deeds and a neighbour, then gives
// the tests three things: places to stay, days that pass, and a comparison of the open game with a
// restarted one. Everything in told was seen by the listener that start() adds.
struct LeftOpen : testing::Test, tessel::Trackable {
    LeftOpen() {
        game.serverOptions = {.developer = true};
        game.startTime = tessel::readDate("2027-06-09 20:00Z")->time();  // a Wednesday
        start();
        cheat("set_user_level", {{"level", 10}});
        cheat(Command::ADD_ALL_ITEMS_TO_STORAGE);
        // Each task is settled before the next one starts, and completed by a cheat, so that none
        // of them has to be played.
        for (const int task : {11, 300, 301, 340, 360, 380, 381, 391, 394, 398}) {
            TaskManager::instance().startTasks({task});
            game.settle();
            cheat(Command::COMPLETE_TASK, {{"task_id", task}});
        }
        NeighborsManager::instance().sendNeighbourhoodRequest("101");
        restart();
    }

    void cheat(std::string_view command, URLVariables variables = {}) {
        CheatManager::cheat(command, std::move(variables));
        game.settle();
    }
    void start() {
        game.start();
        GameContext::eventManager->OnWindowOpened.add(
            this, [this](const WindowEventArgs&, UIWindow& window) { told.push_back(window.windowName()); });
    }
    // At the same moment.
    void restart() {
        // Ending, starting and settling take time of their own. The clock is read before and set
        // back afterwards, else the new start would be compared at a later moment than the open
        // game.
        const int64_t now = tessel::Clock::instance().utc();
        game.end();
        start();
        game.settle();
        RunningGame::setClock(now);
    }

    // ---- Where she spends the time ----
    void stayAtHome() {
        travel([] { LocationManager::instance().viewPlayerLocation(home()); });
    }
    void stayAtTheBay() {
        travel([] {
            LocationManager::instance().setupNewLocationLoading(GameLocations::instance().getLocationById(1),
                                                                player(),
                                                                {{itemNamed("product_bread")->id, 5}});
        });
        EXPECT_FALSE(LocationManager::instance().inHomeLocation());
    }
    void visitANeighbour() {
        travel([] { LocationManager::instance().viewFriendLocation(GameUser::get("101")); });
        EXPECT_FALSE(player().isSceneOwner());
    }
    // The loading gets three seconds to begin before settle() waits for its end; the callers may
    // then check at once where she is.
    void travel(void (*setOut)()) {
        setOut();
        game.run(3);
        game.settle();
    }
    static Location* home() { return &GameLocations::instance().HOME; }

    void letDaysPass(int days) {
        // The days go by one at a time, each with some seconds of play and a save. Seventeen days
        // are seventeen turns of the date that the open game has to notice, not one long jump.
        for (; days > 0; days--) {
            tessel::Clock::instance().jump(86400);
            takeWhatComes();
        }
    }
    void takeWhatComes() {
        for (int second = 0; second < 8; second++) {
            game.run(1);
            // Closing the window would not take the reward, so it is given here by hand while the
            // window is still open.
            if (WindowsManager::instance().hasOpenedWindow(Windows::VisitFriendBonusWindow))
                CompensationsManager::instance().onGiveRewards("earned");
            WindowsManager::instance().closeAll();
        }
        game.save();
    }

    // ---- What she is owed when the date has turned ----
    static void finishADeed() {
        for (const auto& [id, task] : TaskManager::instance().activeTasks())
            if (id > 1000900 && id < 1000920) return task->sendGoalIncCounter(0, task->goalRequired(0));
        ADD_FAILURE() << "there is none";
    }
    void leadTheWeek() const {
        // The score goes straight into the players' file, past the game, which has to find it by
        // itself when the week is over. Without commit() it would be lost as players goes out of
        // scope.
        Players players(game.data());
        Scores(players, tessel::Clock::instance().utc() / 1000)
            .add(player().farmID(), "earned_game_coins", 1'000'000);
        players.commit();
    }

    // Names in a set, so that two starts which list the same offers in another order still compare
    // equal.
    static std::set<std::string> offers() {
        std::set<std::string> names;
        for (const auto& [key, set] : PaymentsSetManager::instance().sortedActivePaymentSetItems())
            names.insert(set->name());
        return names;
    }
    void expectThatAStartShowsTheSame() {
        // As a start does, this counts what was played after the last ping.
        GameActionProcessor::actionsQueue().enqueueAction(Command::TIME_REWARD_REFRESH);
        game.settle();
        // Offers and facts are taken before the restart, as they belong to the game that is about
        // to end. told is emptied just before it, so that what it holds afterwards comes from the
        // new start.
        const std::set<std::string> offered = offers();
        const StateFacts open = stateFacts();
        told.clear();
        restart();
        EXPECT_EQ(offered, offers());
        for (const std::string& line : differences(open, stateFacts()))
            ADD_FAILURE() << line;
        // As long as takeWhatComes() waits: a reward that the open game had missed would show its
        // window within this time.
        game.run(8);
        EXPECT_THAT(told, Not(Contains(Windows::VisitFriendBonusWindow)));
        WindowsManager::instance().closeAll();
    }

    RunningGame game;
    std::vector<std::string> told;
};

TEST_F(LeftOpen, showsAfterEachDateWhatANewStartWouldShow) {
    // Counted from Wednesday, June 9, the stays end on June 10, June 14, July 1 and July 6. The
    // clock is not set back between them, so a changed length shifts all dates after it.
    const struct {
        const char* date;
        int days;
        void (LeftOpen::*stay)();
    } dates[] = {{"a midnight", 1, &LeftOpen::stayAtHome},
                 {"a Monday", 4, &LeftOpen::stayAtTheBay},
                 {"the first of a month", 17, &LeftOpen::stayAtHome},
                 {"days later, at the end of a visit", 5, &LeftOpen::visitANeighbour}};
    for (const auto& [date, days, stay] : dates) {
        SCOPED_TRACE(date);
        stayAtHome();
        finishADeed();
        leadTheWeek();
        (this->*stay)();
        // Noted after the deed and the score but before the days pass, so that a gain can come
        // from the stay alone.
        const int64_t diamonds = player().premium;
        letDaysPass(days);
        // After a visit she first goes home, and what has waited for her there is taken before the
        // checks.
        if (!player().isSceneOwner()) {
            stayAtHome();
            takeWhatComes();
        }
        // From the second round on, told has been found without this window at the end of the
        // round before, so this stay has brought it.
        EXPECT_THAT(told, Contains(Windows::VisitFriendBonusWindow)) << "the deed is paid";
        // One day from Wednesday to Thursday passes no Monday. The others do: four days reach June
        // 14, seventeen pass June 21 and 28, five pass July 5.
        if (days >= 4) EXPECT_GT(player().premium, diamonds) << "the week is won";
        expectThatAStartShowsTheSame();
    }
    EXPECT_EQ(SeasonPassManager::instance().seasonCurrentModel()->name, "blossom_fair");
}

}  // namespace
}  // namespace wrenholt
