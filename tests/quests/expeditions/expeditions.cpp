/*
 * Plays the commands of the expeditions on the managers themselves, with a few small definitions
 * in place of the real content, and checks which are heard and what they change. A test first
 * loads an answer through underWay() or preparing(), then play() carries out one command and tells
 * whether a request would go out. The expeditions, tasks, storage and player are shared by the
 * steps of a test, so loops load or reset what they need for each case. The season has to be
 * loaded before the expeditions, which the constructor does. Times are given as seconds from
 * now().
 */
#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/private_car.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;
using Slot = TravellerExpeditionOrderState;

// The id that the definitions below give to the feather, for the calls that ask by id.
constexpr int FEATHER = 102;

struct Expeditions : WorldTest {
    Expeditions() {
        // The tests calculate with these numbers: 3 diamonds a minute, 2 feathers for a video, 100
        // points to prepare the dunes, an hour under way and 50 coins at the end.
        define(R"({"coins": {"itemType": "reward"}, "gold": {"itemType": "reward"},
                   "feather": {"id": 102, "itemType": "inventory", "pseudoItem": true}})",
               R"({"traveller_config": {
                    "common_config": {"speed_up_minute_cost": 3, "speed_up_for_video_item": "feather",
                        "speed_up_for_video_cost": 2, "manual_expeditions": ["preparatory"], "positions_list": [{}]},
                    "seasons_data": {"spring": {"expeditions_config": {
                        "preparatory": {"type": "preparatory"},
                        "bonus": {"type": "bonus", "time": "1h"},
                        "dunes": {"type": "casual", "total_expedition_preparation_points": 100, "time": "1h",
                            "complete_rewards": [{"items": [{"coins": {"min_quantity": 50}}]}]}}}}}})");
        player().game_coins = 0;
        player().premium = 10;
        season(1000);
    }

    static int64_t now() { return TimeManager::instance().gameTime(); }
    // A negative number gives a season that is already over.
    static void season(int secondsLeft) {
        TravellerManager::instance().loadSeason(
            Json::object({{"ifcs", 20}, {"ifci", "spring"}, {"etf", now() + secondsLeft}}));
    }
    TravellerExpeditionBase& current(const std::string& id, const Json& entry) {
        all.loadExpeditions(Json::object({{"ieci", id}, {"iea", Json::object({{id, entry}})}}));
        return *all.currentExpedition();
    }
    // The 100 points are just what the dunes need. With 0 or fewer seconds left the expedition has
    // reached its end.
    TravellerExpeditionBase& underWay(int secondsLeft, const std::string& id = "dunes") {
        return current(id,
                       Json::object({{"ep", 0}, {"iecs", 20}, {"ippa", 100}, {"etf", now() + secondsLeft}}));
    }
    // The first order is worth 10 points, and has a task 1 that asks for nothing.
    TravellerExpeditionBase& preparing(int points, int othersWorth, Json first = Json::object(),
                                       const std::string& id = "dunes") {
        const auto accept = GameActions::instance().getAction(Command::TASK_ACCEPT);
        TaskManager& tasks = TaskManager::instance();
        tasks.loadState(*accept);
        tasks.addDynamicTask(1, Json::object())->processLocalAcceptTask(*accept);
        tasks.loadState(*accept);
        // These fields are laid over what the test passes, so it need give only what is special,
        // such as ogtt.
        for (const auto& [key, value] : {std::pair{"otid", 1}, {"oss", 1}, {"opp", 10}})
            first.set(key, value);
        // The same order fills two slots, so othersWorth counts twice.
        const Json other = Json::object({{"otid", 2}, {"oss", 1}, {"opp", othersWorth}});
        return current(
            id, Json::object({{"iecs", 5}, {"ippa", points}, {"os", Json::array({first, other, other})}}));
    }
    // Whether the server hears of it.
    static bool play(std::string_view command, URLVariables variables = {{"task_id", 1}}) {
        // A refused command still plays without failure; the refusal shows only afterwards, in
        // shouldSkipRequest(). That is why the two are checked apart.
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }

    ExpeditionManager& all = ExpeditionManager::instance();
};

TEST_F(Expeditions, aCompletedOrderGetsASuccessorOnlyWhileTheOthersAreNotEnough) {
    // The order adds 10 points, and 100 are needed. 90 + 10 is enough to start. 20 + 10 with 2 ×
    // 30 from the others makes 90, so a successor is needed. 20 + 10 with 2 × 60 makes 150, so the
    // slot can close although the start has to wait.
    const std::tuple<int, int, Slot, bool> cases[] = {{90, 30, Slot::FINISHED, true},
                                                      {20, 30, Slot::WAIT_FOR_INFO, false},
                                                      {20, 60, Slot::FINISHED, false}};
    for (const auto& [points, others, slot, isReady] : cases) {
        const TravellerExpeditionBase& expedition = preparing(points, others);
        ASSERT_TRUE(play(Command::COMPLETE_EXPEDITION_ORDER));
        // Completing it again isn't heard, and the points below have grown by 10 only once.
        EXPECT_FALSE(play(Command::COMPLETE_EXPEDITION_ORDER));
        EXPECT_EQ(expedition.currentPreparationPoints(), points + 10);
        EXPECT_EQ(expedition.orders()[0]->state(), slot) << points << " " << others;
        EXPECT_EQ(expedition.canStart(), isReady);
    }
}

TEST_F(Expeditions, goldenAndManualOrdersCannotBeDeclined) {
    // The golden time is still a minute away, so the order can neither be declined nor run out.
    preparing(0, 10, Json::object({{"ogtt", now() + 60}}));
    EXPECT_FALSE(play(Command::DECLINE_EXPEDITION_TASK));
    EXPECT_FALSE(play(Command::EXPEDITION_GOLDEN_TASK_TICK)) << "nor be got rid of before their time";
    all.onSeasonFinish();
    // This order has no golden time; it is refused because the definitions list preparatory among
    // the manual expeditions.
    preparing(0, 10, Json::object(), "preparatory");
    EXPECT_FALSE(play(Command::DECLINE_EXPEDITION_TASK));
}

TEST_F(Expeditions, theGoldenDeadlineLeavesACompletedOrderAlone) {
    // The golden time is due at once, but with 30 points and 120 to come the completed order is
    // finished for good, and the tick must not touch it.
    preparing(20, 60, Json::object({{"ogtt", now()}}));
    ASSERT_TRUE(play(Command::COMPLETE_EXPEDITION_ORDER));
    EXPECT_FALSE(play(Command::EXPEDITION_GOLDEN_TASK_TICK));
}

TEST_F(Expeditions, theWaitAfterADeclineEndsByItsTimeOrTheWholePrice) {
    const TravellerExpeditionOrder& order = *preparing(0, 10).orders()[0];
    ASSERT_TRUE(play(Command::DECLINE_EXPEDITION_TASK));
    // An hour is 60 minutes at 3 diamonds, which makes 180, and the player has 10.
    EXPECT_EQ(order.timeToDecline(), 3600);
    EXPECT_FALSE(play(Command::REFRESH_DECLINED_EXPEDITION_TASK));
    EXPECT_FALSE(play(Command::SPEED_UP_DECLINE_EXPEDITION_TASK)) << "180 diamonds";

    const URLVariables byVideo{{"task_id", 1}, {"source", "speed_up_for_video_button"}};
    StorageManager& barn = StorageManager::instance();
    // One feather of the two is not enough and the wait goes on. With the second the command is
    // heard and both are used up.
    barn.addItemToStorage(item("feather"), 1);
    EXPECT_FALSE(play(Command::SPEED_UP_DECLINE_EXPEDITION_TASK, byVideo));
    barn.addItemToStorage(item("feather"), 1);
    EXPECT_TRUE(play(Command::SPEED_UP_DECLINE_EXPEDITION_TASK, byVideo));
    EXPECT_EQ(barn.getItemQuantity(FEATHER), 0);
    EXPECT_EQ(order.state(), Slot::WAIT_FOR_INFO);
}

TEST_F(Expeditions, theRadioWorksOnlyInTheFirstHalf) {
    // The dunes take 3600 seconds. With 1800 left exactly half is over, which is already too late;
    // with 1801 it is still the first half.
    underWay(1800);
    EXPECT_FALSE(play(Command::SPEED_UP_EXPEDITION));
    const TravellerExpeditionBase& expedition = underWay(1801);
    EXPECT_TRUE(play(Command::SPEED_UP_EXPEDITION));
    EXPECT_EQ(expedition.timeToFinishSec(), 1801 - 59);
}

TEST_F(Expeditions, paysOnceAndNeverBeforeItsTimeForNothing) {
    // A minute that has begun is paid in full: 61 seconds are two minutes and cost 6, 60 seconds
    // are one and cost 3. Past the end it costs nothing.
    const std::pair<int, int> pricesBySeconds[] = {{61, 6}, {60, 3}, {-500, 0}};
    for (const auto& [seconds, price] : pricesBySeconds) {
        player().game_coins = 0;
        player().premium = 10;
        underWay(seconds);
        // Not tried for the case that is over, where finishing would be allowed and would pay
        // before the speed-up does.
        if (seconds > 0) EXPECT_FALSE(play(Command::EXPEDITION_FINISH));
        // The quantity sent along has no influence on the price.
        EXPECT_TRUE(play(Command::SPEED_UP_FULL_EXPEDITION, {{"quantity", 5}}));
        EXPECT_FALSE(play(Command::SPEED_UP_FULL_EXPEDITION));
        EXPECT_FALSE(play(Command::EXPEDITION_FINISH));
        EXPECT_EQ(player().game_coins, 50) << seconds;
        EXPECT_EQ(player().premium, 10 - price) << seconds;
    }
}

TEST_F(Expeditions, theSeasonWaitsForARunningExpedition) {
    // The season is over, but its end isn't heard before an answer about the expeditions has been
    // loaded.
    season(-5);
    EXPECT_FALSE(play(Command::TRAVELLER_FINISH)) << "nothing is known of the expeditions yet";
    // The definitions know only “bonus”; the id with a number is accepted as well. Its time is up,
    // yet it holds the season until it has been finished.
    const TravellerExpeditionBase& bonus = underWay(0, "bonus_7");
    EXPECT_FALSE(play(Command::TRAVELLER_FINISH));
    ASSERT_TRUE(play(Command::EXPEDITION_FINISH));
    EXPECT_TRUE(bonus.canStartPreparation() && bonus.shouldBePlacedOnMap());
    EXPECT_TRUE(play(Command::TRAVELLER_FINISH));
    EXPECT_TRUE(all.expeditionsData().empty());
}

TEST_F(Expeditions, whatMakesNoSenseInAnAnswerIsLeftOut) {
    // The moon has no definition and is dropped. The dunes stay with the one order they were
    // given, and the slots without an order wait for information.
    all.loadExpeditions(Json::parse(
        R"({"iea": {"moon": {"ep": 0}, "dunes": {"ep": 9, "iecs": 5, "ippa": 0, "os": [{"otid": 4, "oss": 1}]}}})"));
    ASSERT_EQ(all.expeditionsData().size(), 1u);
    EXPECT_TRUE(all.expeditionsMapData().empty());
    EXPECT_EQ(all.getExpeditionByTaskId(4)->orders()[2]->state(), Slot::WAIT_FOR_INFO);
}

TEST_F(Expeditions, theTruckKeepsItsDefinitionToItself) {
    // The second check would fail if making the car had written its model into the shared
    // ItemMeta::none().
    EXPECT_EQ(PrivateCar().model3dPath(), "objects/truck/");
    EXPECT_EQ(ItemMeta::none().modelName(), "");
}

}  // namespace
}  // namespace wrenholt
