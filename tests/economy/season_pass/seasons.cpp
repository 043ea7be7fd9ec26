// Seasons from their start to their end, with the estate server.
#include "core/config/dynamic_config.h"
#include "core/storage/local_storage_provider.h"
#include "economy/buffs/buff_manager.h"
#include "economy/offers/compensations/compensations_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/season_pass/windows/season_pass_rewards.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"
#include "quests/locations/game_locations.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

using tessel::Json;

// The season has run for nine days, and has nineteen to go.
struct Seasons : testing::Test {
    // Every test relies on the active season that this waits for. The developer option is set
    // before start(), ahead of the cheats that bring the player to level 7 and finish task 380.
    Seasons() {
        game.serverOptions.developer = true;
        game.start();
        cheat("setUserLevel", {"7"});
        TaskManager::instance().startTasks({380});
        cheat("completeTask", {"380"});
        game.runUntil([] { return season().isSeasonActive(); });
    }
    // Runs after each test while the game still exists, so a command that the server refused fails
    // the test even if its own checks passed.
    ~Seasons() override { expectNoRefusal(); }

    static SeasonPassManager& pass() { return SeasonPassManager::instance(); }
    // Looked up anew at each call, so that after a restart or a change of season the tests and the
    // waiting lambdas see the model that is current then.
    static SeasonModel& season() { return *pass().seasonCurrentModel(); }
    void expectNoRefusal() const { EXPECT_FALSE(game.wasRefused()); }
    void cheat(const char* command, const CheatManager::Arguments& arguments) {
        CheatManager::instance().performCustomCommand(command, arguments);
        game.settle();
    }
    void earn(int points) {
        CheatManager::addSeasonPassPoints(points);
        game.settle();
    }
    // Judges by the sum of coins and premium alone. A reward of another kind, such as a buff,
    // gives false even when it has been taken.
    bool takes(int points, IsGolden track) {
        const int64_t before = player().game_coins + player().premium;
        pass().takeReward(points, track);
        game.settle();
        return player().game_coins + player().premium > before;
    }
    // Refusals are checked first, so that they are reported for the run in which they came. With 0
    // days this is a plain restart, which shows what was really stored.
    void restartAfter(int days) {
        expectNoRefusal();
        game.restartAfter(days * int64_t{86400});
        game.save();
    }

    RunningGame game;
};

TEST_F(Seasons, giveEachRewardOnceAndGoldenOnesOnlyWithThePass) {
    earn(9);
    EXPECT_FALSE(takes(10, IsGolden::no));
    earn(1);
    EXPECT_FALSE(takes(9, IsGolden::no)) << "there is no such step";
    EXPECT_FALSE(takes(10, IsGolden::yes));
    EXPECT_TRUE(takes(10, IsGolden::no));

    cheat("addItem", {"golden_pass", "2"});
    // The second tap must not use up another pass: of the two items one is left, as the quantity
    // after the restart shows.
    for (int tap = 0; tap < 2; tap++)
        pass().activateGoldSeasonPass();
    EXPECT_TRUE(takes(10, IsGolden::yes));
    restartAfter(0);
    EXPECT_FALSE(takes(10, IsGolden::no));
    EXPECT_FALSE(takes(10, IsGolden::yes));
    EXPECT_EQ(StorageManager::instance().getItemQuantity(pass().goldSeasonPassKeyId()), 1);

    // Twenty days are one more than the season has left, so the next one is running, and the pass,
    // the taken rewards and the points must all have been reset.
    restartAfter(20);
    EXPECT_TRUE(season().isSeasonActive());
    EXPECT_EQ(season().name, "blossom_fair");
    EXPECT_FALSE(pass().isGoldSeasonPass());
    EXPECT_FALSE(pass().isRewardCompleted(10, IsGolden::no));
    EXPECT_EQ(player().seasonPassPoints, 0);
}

TEST_F(Seasons, startABuffThatIsTakenHotOrAddItsTime) {
    const auto buff = [] { return BuffManager::instance().findBuff(BuffItemBase::EXP_BUFF); };
    cheat("addItem", {"exp_buff_1", "1"});
    BuffManager::instance().tryBuffActivate(*itemNamed("exp_buff_1"));
    earn(320);
    // The result is ignored because the reward is a buff, which takes() does not see. The 7200
    // seconds are the running buff and one reward together, so a second tap that counted would
    // make them more. The 30 seconds allow for the time that passes meanwhile.
    for (int tap = 0; tap < 2; tap++)
        takes(320, IsGolden::no);
    EXPECT_NEAR(buff()->getTimeToFinish(), 7200, 30);
    restartAfter(0);
    EXPECT_EQ(BuffManager::instance().expBuffMultiplier(), 1.5);
    EXPECT_NEAR(buff()->getTimeToFinish(), 7200, 30);
}

TEST_F(Seasons, keepWhatWasEarnedForWhoeverStaysAwayTenYears) {
    earn(7);
    const TaskBase* task = season().listSeasonsTaskModel()[0].tasks.at(0).task();
    task->sendGoalIncCounter(0, task->goalRequired(0));  // and its points are enough for the first step
    // Noted before the restart, when the first step is reached but not taken. Its 150 coins must
    // come later as a compensation, although the season itself is long over.
    const int64_t coins = player().game_coins;
    restartAfter(3650);
    CompensationsManager::instance().onGiveRewards("earned");
    game.settle();
    EXPECT_EQ(player().game_coins, coins + 150);
    EXPECT_EQ(player().seasonPassPoints, 0);
    ASSERT_TRUE(season().isSeasonActive());
    EXPECT_GT(season().tickEntity.evalSecondsToFinish(), 0);
    // The task is looked up again, as the pointer above was taken before the restart.
    EXPECT_TRUE(season().listSeasonsTaskModel()[0].tasks.at(0).task()->isActiveTask());
}

TEST_F(Seasons, bringNewTasksWithEachDayAndWeek) {
    const auto firstOf = [](int group) { return season().listSeasonsTaskModel()[group].tasks.at(0); };
    // A copy, so that it still leads to the old task when the first group has moved on to the next
    // day's.
    const SeasonTaskModel yesterdays = firstOf(0);
    firstOf(1).task()->sendGoalIncCounter(0, 5);
    EXPECT_EQ(season().listSeasonsTaskModel().size(), 4u);

    // Nine days and five make fourteen, so two weeks are full and the third brings a fifth group.
    // The first group has changed with the day, while the second keeps its task and the progress
    // of 5.
    tessel::Clock::instance().jump(5 * 86400);
    game.runUntil([] { return season().listSeasonsTaskModel().size() == 5; });
    EXPECT_FALSE(yesterdays.task()->isActiveTask());
    EXPECT_TRUE(firstOf(0).task()->isActiveTask());
    EXPECT_EQ(firstOf(1).task()->goalCurrent(0), 5);
}

TEST_F(Seasons, areAnnouncedOnce) {
    const auto news = [] { return GameContext::localStorageProvider->seasonNews(); };
    EXPECT_TRUE(news().exists());
    SeasonPassManager::onNewsSeen();
    const Json slots = pass().state()[SeasonPassManager::INFO_DAILY_TASKS_IDS_ATTR];
    // The slots are the keys of an object and therefore text, hence the conversion. Any slot would
    // do: the point is that a changed state does not bring back news that has been seen.
    pass().changeDailyTask(std::stoi(slots.members().begin()[0].first));
    game.settle();
    EXPECT_NE(pass().state()[SeasonPassManager::INFO_DAILY_TASKS_IDS_ATTR], slots);
    EXPECT_FALSE(news().exists());
}

TEST_F(Seasons, areNotAnnouncedWhereTheyAreSwitchedOff) {
    // The news of the running season has to be cleared first, or it would still be there at the
    // end. The setting is changed before the jump, so that the turn of the season already finds
    // it.
    SeasonPassManager::onNewsSeen();
    DynamicConfig::instance()
        .gameSettingsData.child("season_pass_settings")
        .set("disabled_on_networks", "all");
    tessel::Clock::instance().jump(19 * 86400);
    game.runUntil([] { return season().isSeasonWait(); });
    EXPECT_FALSE(GameContext::localStorageProvider->seasonNews().exists());
}

TEST_F(Seasons, thatEndDuringAVisitAreOverOnTheWayHome) {
    NeighborsManager::instance().sendNeighbourhoodRequest("101");
    game.settle();
    LocationManager::instance().viewFriendLocation(GameUser::get("101"));
    game.runUntil([] { return !player().isSceneOwner() && !GameActionProcessor::instance().actionInSync(); });
    tessel::Clock::instance().jump(19 * 86400);
    // Gives the game time to react to the deadline. During the visit it must leave the season as
    // it is, and only the way home lets it end.
    game.run(3);
    EXPECT_TRUE(season().isSeasonActive());

    LocationManager::instance().viewPlayerLocation(&GameLocations::instance().HOME);
    game.runUntil([] { return season().isSeasonWait(); });
    tessel::Clock::instance().jump(62);
    game.runUntil([] { return season().isSeasonActive(); });
    EXPECT_EQ(season().name, "blossom_fair");
}

TEST_F(Seasons, askEverMoreSeldomWhileTheServerTellsADeadlineThatHasPassed) {
    Json stale = pass().state();
    stale.set("tea", 1000);
    stale.set("itndta", 1000);
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    int questions = 0;
    tessel::Trackable here;
    // Clearing the queue keeps the questions from the server and makes each one count only once.
    // The Trackable is declared after the counter and the queue reference, so it is gone before
    // what the listener uses.
    GameContext::eventManager->onCommandAddedToQueue.add(&here, [&] {
        questions += queue.countCommandsInQueueByFilter(
            [](const GameAction& action) { return action.name() == Command::SEASON_PASS_REFRESH_DATA; });
        queue.clear(ActionsQueue::Remove::all);
    });
    for (int second = 0, answered = -1; second < 600; second += 10) {
        // The stale answer is given once at the start, as -1 differs from 0, and then only after a
        // new question. So each question gets exactly one answer, and that answer never helps.
        if (std::exchange(answered, questions) != questions) pass().setState(stale);
        tessel::Clock::instance().jump(10);
        game.run(0.02);
    }
    // The loop makes 60 rounds of ten seconds. Asking in each would give 60 questions, and six at
    // most means that the pauses grow. Two at least show that the game does not give up.
    EXPECT_GE(questions, 2);
    EXPECT_LE(questions, 6);
}

TEST_F(Seasons, shareTheBarOfPointsAmongTheirSteps) {
    SeasonModel model({});
    model.loadConfigDataFromHash(
        Json::parse(R"({"rewards": [{"points_count": 100}, {"points_count": 200}, {"points_count": 350}]})"));
    // A step's bar is half full at its own points and full midway to the next step. For the step
    // of 200 it runs from 150 to 275, so 175 points fill half of its first 50, which is 0.25. The
    // last step has no next one and takes as much after its points as before them: from 275 over
    // 350 to 425.
    const struct {
        int points;
        std::vector<float> shares;
    } cases[] = {{0, {0, 0, 0}},       {50, {0.25f, 0, 0}}, {100, {0.5f, 0, 0}}, {150, {1, 0, 0}},
                 {175, {1, 0.25f, 0}}, {350, {1, 1, 0.5f}}, {425, {1, 1, 1}}};
    for (const auto& [points, shares] : cases)
        for (size_t step = 0; step < shares.size(); step++)
            EXPECT_FLOAT_EQ(SeasonPassPairRewardItemIcon::filledShare(model.rewardsData.at(step), points),
                            shares[step])
                << points << " points, step " << step;
}

// The cards of the purchase window name amounts.
TEST_F(Seasons, allGiveWhatTheGoldenPassPromises) {
    for (const Json& entry : pass().seasons()) {
        // The current model takes in one season after another, so the sums are those of the entry
        // just loaded.
        season().loadConfigDataFromHash(entry);
        const auto sums = pass().getAllRewardsData();
        EXPECT_EQ(sums.front().itemMeta->itemName, "gold");
        EXPECT_FALSE(sums.back().isGoldReward);
        std::map<std::string, int64_t> golden;
        for (const auto& [item, isGold, quantity, canTake] : sums)
            if (isGold)
                golden[item->data["isBuff"].asBool() ? "boosts"
                       : item->pseudoItem            ? item->itemName
                                                     : "decor"] += quantity;
        golden["diamonds"] = golden["gold"];
        // The descriptions have to begin with a number, as stoi reads the leading digits and
        // throws if there are none. A kind that the season does not give counts as 0.
        for (const char* kind : {"diamonds", "energy", "boosts", "decor"})
            EXPECT_EQ(std::stoi(itemNamed(std::string("golden_track_") + kind)->description), golden[kind])
                << kind;
    }
}

}  // namespace
}  // namespace wrenholt
