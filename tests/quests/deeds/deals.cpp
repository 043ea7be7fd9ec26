// The deeds of the content, as the estate server deals and pays them.

#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_manager.h"
#include "support/two_players.h"
#include "tessel/data/dates.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Runs a game against a server whose clock begins at a chosen moment. There are no deeds until
// introduce() has completed the introduction, so day() and week(), which take the value unasked,
// may only be called after it.
struct Deals : testing::Test {
    static constexpr int introduction = 360, dayTask = 1000001, dayBonus = 1000002;

    Deals() {
        game.serverOptions.developer = true;
        // The weekday matters: one day later is Sunday of the same week, two days later is Monday
        // the 14th, when a new week begins.
        game.startTime = tessel::readDate("2027-06-12 10:00Z")->time();  // a Saturday
        game.start();
        game.settle();
    }

    void introduce() {
        TaskManager::instance().startTasks({introduction});
        task(introduction).sendGoalIncCounter(0, 4);
        task(introduction).completeQuest();
        game.settle();
    }
    // Saves first and checks that nothing was refused, so that a count missing afterwards comes
    // from the change of day and not from a rejected save. With 0 days it is a plain restart on
    // the same day.
    void stayAway(int days) {
        game.save();
        EXPECT_FALSE(game.wasRefused());
        game.restartAfter(days * int64_t{86400});
        game.settle();
    }
    // Meets the goal in one step but doesn't take the reward, which is why the deed still counts
    // as a notification.
    static void finish(const DailyDeedItemData& deed) {
        deed.deedTask->sendGoalIncCounter(0, deed.deedTask->goalRequired(0));
    }
    static TaskBase& task(int id) { return *TaskManager::instance().getTaskById(id); }
    static DailyDeedsTask day() { return DailyDeedsManager::instance().getActiveDailyDeedsTask().value(); }
    static DailyDeedsTask week() { return DailyDeedsManager::instance().getActiveWeeklyDeedsTask().value(); }

    RunningGame game;
};

TEST_F(Deals, comeWithTheirTaskAndTurnOverWhileHeIsAway) {
    EXPECT_FALSE(DailyDeedsManager::instance().hasActiveDailyDeedsTask());
    ASSERT_TRUE(task(1).isNewTask());
    introduce();
    EXPECT_TRUE(task(1).isNewTask()) << "the answer has only the deeds";

    // The day's deed is finished and left, the week's is also completed. After the restart the
    // first gives a notification and the second doesn't.
    finish(day().getDeedsData().front());
    finish(week().getDeedsData().front());
    week().getDeedTaskByIndex(0)->completeQuest();
    stayAway(0);
    EXPECT_EQ(day().getNotificationsCount(), 1);
    EXPECT_EQ(day().getCompletedDeedsCount(), 1);
    EXPECT_EQ(week().getNotificationsCount(), 0);

    // On Sunday the day's deeds are new, while the week keeps its completed one.
    stayAway(1);
    EXPECT_EQ(day().getCompletedDeedsCount(), 0);
    EXPECT_EQ(week().getCompletedDeedsCount(), 1);

    // Monday brings a new week, which lasts until the Monday after it, the 21st.
    stayAway(1);
    EXPECT_EQ(week().getCompletedDeedsCount(), 0);
    EXPECT_EQ(week().refreshTime(), tessel::readDate("2027-06-21 00:00Z")->time());
}

TEST_F(Deals, payOnceWhateverIsSentByHand) {
    // Her commands are sent directly, without the managers of the game in between, so the server
    // alone decides what they are worth.
    PlayerByHand eve(game, "Eve");
    const auto count = [&](int id, int goal = 0) {
        eve.send(Command::TASK_GOAL_INC_COUNTER, {{"task_id", id}, {"counter", goal}, {"count", 2'000'000}});
    };
    // Asks the server for the balance each time; a field that is absent counts as 0.
    const auto has = [&](const char* what) {
        return eve.send(Command::GET_USER_DATA).findElement("game_data").get(what, 0);
    };
    // Tries everything that could lead to a reward, on goals 0 to 4 whether the task has them or
    // not. The answers are ignored, as only the balances are compared.
    const auto takeAll = [&](int id) {
        eve.send(Command::TASK_TICK, {{"task_id", dayTask}});
        eve.send(Command::TASK_ACCEPT, {{"task_ids", id}});
        for (int goal = 0; goal < 5; goal++) {
            count(id, goal);
            eve.send(Command::TASK_UNLOCK_COUNTER, {{"task_id", id}, {"counter", goal}});
        }
        eve.send(Command::TASK_COMPLETE, {{"task_ids", id}});
    };
    takeAll(introduction);
    const int gold = has("gold"), coins = has("game_coins");

    // No deed has been dealt to her yet, so neither an unknown deed nor the bonus nor the task of
    // the day may pay.
    constexpr int notDealt = 1000913;
    for (const int id : {notDealt, dayBonus, dayTask})
        takeAll(id);
    EXPECT_EQ(has("gold"), gold);
    EXPECT_EQ(has("game_coins"), coins);

    introduce();  // he has the same deeds as she
    int paid = 0;
    for (const DailyDeedItemData& deed : day().getDeedsData())
        paid += static_cast<int>(deed.deedTask->rewardTaskItems().getFirstMoneyReward()->requiredQuantity);
    // The second round repeats the first command for command, and both must end at the same
    // balances: one gold and the sum of the deeds' coins.
    for (int round = 0; round < 2; round++) {
        // Goes one past the last deed on purpose, so getDeedTaskByIndex must also have a task for
        // totalDeedsCount().
        for (int index = 0; index <= day().totalDeedsCount(); index++)
            takeAll(day().getDeedTaskByIndex(index)->taskId());
        takeAll(dayTask);
        EXPECT_EQ(has("gold"), gold + 1);
        EXPECT_EQ(has("game_coins"), coins + paid);
    }
}

TEST_F(Deals, askOnlyForWhatHeCanMake) {
    // The level comes before the introduction, so that the first deeds are already dealt for level
    // 4.
    CheatManager::instance().performCustomCommand("setUserLevel", {"4"});
    game.settle();
    introduce();
    std::set<std::string> asked;
    // Collects from today and the three days after it; the set drops what is asked for twice.
    for (int round = 0; round < 4; round++) {
        if (round > 0) stayAway(1);
        for (const DailyDeedItemData& deed : day().getDeedsData())
            asked.insert(deed.deedTask->goalClass(0));
    }
    // He has no factory, no cow and no pier.
    EXPECT_EQ(asked, (std::set<std::string>{"", "all_wild_objects", "apple_tree", "carrot", "corn", "tomato",
                                            "wheat"}));
}

TEST_F(Deals, haveTextsAndWaitForTheLevelOfWhatTheyAskFor) {
    for (const Json& deal : DailyDeedsManager::config()["deals"])
        for (const Json& group : deal["groups"])
            for (const Json& deed : group) {
                const std::string name = deed["task"]["qname"].asText();
                for (const char* key : {":name", ":descriptionText", ":completeText", ":goal_0_tip"})
                    EXPECT_NE(localized(name + key), "") << name << key;
                const ItemMeta* goods = itemNamed(deed["goods"].asText());
                // Goods that are named must exist as an item. A mismatch ends the test here,
                // before the levels are compared.
                ASSERT_EQ(deed.has("goods"), goods != nullptr) << name;
                // A goal may not need a higher level than the goods: goods of level 5 allow a
                // subject of level 5 but not of 6. Without goods the limit is 0. Classes that are
                // no item are passed over.
                if (const ItemMeta* subject = itemNamed(deed["goal"]["className"].asText()))
                    EXPECT_LE(subject->requiredLevel(), goods ? goods->requiredLevel() : 0) << name;
            }
}

}  // namespace
}  // namespace wrenholt
