/*
 * Checks the rules by which tasks start, count, get ready, pay, are sold, saved and listed. A test
 * first calls have(), which puts short definitions into the configuration and loads the player's
 * records through a command, then happen(), which plays a command with events and goods, and looks
 * at the tasks right after. The task manager, the command queue and the configuration are shared
 * singletons, so each have() replaces the definitions and asks for a full refresh. The sums
 * expected in the tests build on a starting stock of 100 coins and 10 gold.
 */
#include <deque>
#include <fmt/ranges.h>

#include "../../economy/rewards/rewards_test.h"
#include "core/commands/game_action_processor.h"
#include "core/time/game_ticker.h"
#include "core/time/time_manager.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "quests/tasks/windows/shown_goal.h"
#include "server/state_writers.h"

namespace wrenholt {
namespace {

// A client without a screen, whose commands are never sent.
struct Tasks : RewardsTest {
    Tasks() { queue().enable = true; }

    // They get ids from 1 on and start by themselves, unless they say otherwise.
    void have(const std::string& definitions, const std::string& records = {}) {
        // Only the map is emptied. The older definitions stay in metas, so that tasks made from
        // them don't point to nothing before the refresh.
        config().allTasksById.clear();
        for (Json data : Json::parse(definitions)) {
            // The id is the place in the list, counted from 1, and overrides one given in the
            // definition. Tests refer to each other's tasks by this number.
            data.set("id", static_cast<int>(config().allTasksById.size()) + 1);
            data.set("superClass", data["superClass"].orElse("task_base"));
            data.set("autoStart", data["autoStart"].orElse(true));
            // Short form for rewards: "pays" maps a group to a text such as "coins 5", which is
            // written out under "reward". The group "complete" belongs to the whole task and
            // "complete_goal_1" to its first goal, though the methods count goals from 0.
            for (const auto& [group, amounts] : data["pays"].members())
                data.child("reward").set(group, Json::parse(drops(amounts.asText())));
            TaskMeta& meta = metas.emplace_back(data);
            config().allTasksById.set(meta.id, &meta);
        }
        // The handler holds the records by reference, so the command has to be carried out before
        // have() returns.
        GameActions::instance().add("load", {}, [&](GameAction& action) {
            action.xml = XmlDocument::fromText("<answer><tasks need_full_refresh='true'>" + records +
                                               "</tasks></answer>");
        });
        queue().enqueueAction("load");
    }
    // The amounts are booked as rewards of the command and may be negative, to take goods away.
    // With no events and no amounts it is still a command, after which the tasks are looked at
    // again.
    static void happen(std::vector<TaskEvent> events, const std::string& amounts = {}) {
        GameActions::instance().add("happen", {}, [&](GameAction& action) {
            const Json root = Json::object({{"happen", Json::parse(drops(amounts))}});
            RewardManager::instance().processActionRewards(root, "happen", action);
            action.events = events;
        });
        queue().enqueueAction("happen");
    }
    // Returns the records without the enclosing element, just as have() takes them, so a test can
    // save and load again. It is empty if no task has anything to save.
    static std::string saved() {
        XmlElement element = XmlDocument::fromText("<tasks/>").findElement("tasks");
        tasks().saveState(element);
        return element.html();
    }

    static ActionsQueue& queue() { return GameActionProcessor::actionsQueue(); }
    static TaskManager& tasks() { return TaskManager::instance(); }
    static TaskBase& task(int id = 1) { return *tasks().getTaskById(id); }

    // The configuration keeps pointers to these. A deque doesn't move its elements when it grows
    // at the end, a vector would.
    std::deque<TaskMeta> metas;
};

TEST_F(Tasks, countJustTheEventsThatTheirGoalsName) {
    const auto order = [](TaskEventOrderItems items) {
        return TaskEvent{"order_complete", "", 0, 1, {{"orderItems", items}}};
    };
    const struct {
        // These are the inner fields of one goal; the loop adds the type and a count of 9. In an
        // event the third value is the state and the fourth the quantity, so quantities 1 and 3
        // count as 4, and 50 picks stop at 9. Action names must match in full: "pic" is not
        // "pick".
        std::string goal;
        std::vector<TaskEvent> events;
        int counted;
    } cases[] = {
        {R"("action": "pick,move")", {{"move", "bench"}, {"pick", "well"}, {"pic", "well"}}, 2},
        {R"("action": "pick", "className": "event")", {{"pick", "a", 2, 1}, {"pick", "a", 2, 3}}, 4},
        {R"("action": "pick", "className": "wheat")", {{"pick", "wheat"}, {"pick", "cake"}}, 1},
        {R"("action": "pick", "className": "papers")", {{"pick", "permit"}, {"pick", "cake"}}, 1},
        {R"("action": "pick", "className": "object_base")", {{"pick", "cake"}, {"pick", "nothing"}}, 1},
        {R"("action": "pick", "min_state": 2, "max_state": 3)",
         {{"pick", "a", 1}, {"pick", "a", 2}, {"pick", "a", 3}, {"pick", "a", 4}},
         2},
        {R"("action": "pick", "location": 3)", {{"pick", "wheat"}}, 0},
        {R"("action": "pick", "initial": 5)", {{"pick", "wheat", 0, 50}}, 9},
        {R"("action": "order_complete", "order": "wheat:2,cake:1")",
         {order({{100, 2}}), order({{100, 2}, {101, 1}}), order({{100, 3}}), order({{102, 1}})},
         2},
    };
    for (const auto& [goal, events, counted] : cases) {
        // The empty record makes each case begin with a task that has counted nothing yet.
        have(R"([{"goal": [{"type": "event", "count": 9, )" + goal + "}]}]", "<task id='1'/>");
        happen(events);
        EXPECT_EQ(task().goalCurrent(0), counted) << goal;
    }
}

TEST_F(Tasks, findOtherGoalsReadyByWhatThePlayerHasAndIs) {
    happen({}, "wheat 3");
    put("well", 1, 1);
    // For goods, a count of 0 asks that none are left: with 3 wheat it isn't ready, without cake
    // it is. For a task goal the count is the id of the task, here its own, and the action is read
    // without regard to spaces and case. "skip_if_goal_ready" is an index from 0: the first goal
    // is ready because the second is, while in the last case the second names itself, which must
    // not make it ready.
    const std::pair<std::string, bool> cases[] = {
        {R"({"type": "barn", "className": "wheat", "count": 3})", true},
        {R"({"type": "barn", "className": "wheat", "count": 4})", false},
        {R"({"type": "barn", "className": "wheat", "count": 0})", false},
        {R"({"type": "barn", "className": "cake", "count": 0})", true},
        {R"({"type": "barn", "className": "wheat", "count": 3, "location": 3})", false},
        {R"({"type": "user", "className": "level", "count": 3})", true},
        {R"({"type": "field", "className": "well", "count": 1})", true},
        {R"({"type": "field", "className": "well", "count": 2})", false},
        {R"({"type": "task", "action": " NOT_COMPLETED ", "count": 1})", true},
        {R"({"type": "task", "action": "completed", "count": 1})", false},
        {R"({"type": "event", "count": 1, "left_required": 2})", true},
        {R"({"type": "event", "count": 1, "left_required": 3})", false},
        {R"({"type": "event", "count": 1, "right_required": 4})", true},
        {R"({"count": 1, "skip_if_goal_ready": 1}, {"count": 0})", true},
        {R"({"count": 1, "skip_if_goal_ready": 1}, {"count": 1, "skip_if_goal_ready": 1})", false},
    };
    for (const auto& [goals, isReady] : cases) {
        have(R"([{"goal": [)" + goals + "]}]");
        EXPECT_EQ(task().isReadyGoal(0), isReady) << goals;
    }
}

TEST_F(Tasks, followOneAnotherByThemselvesAndPayOnce) {
    // One pick sets off the whole chain: task 1 completes, task 2 starts and, having no goal,
    // completes at once, and then task 3 starts.
    have(R"([
        {"autoComplete": true, "goal": [{"type": "event", "action": "pick", "count": 1}], "pays": {"complete": "coins 5"}},
        {"autoComplete": true, "require": [{"type": "task", "action": "completed", "count": 1}], "pays": {"complete": "gold 1"}},
        {"require": [{"type": "task", "action": "completed", "count": 2}], "goal": [{"type": "event", "count": 1}]}
    ])");
    EXPECT_FALSE(tasks().isTaskActive(2));
    happen({{"pick", "wheat"}});
    EXPECT_TRUE(tasks().isTaskActive(3));

    // Tasks that are already done and an unknown id must change nothing, so the stock shows one
    // payment each: 100 + 5 coins and 10 + 1 gold.
    tasks().startTasks({1, 2, 99});
    tasks().finishTasks({1, 2, 3, 99});
    EXPECT_EQ(stock("coins"), 105);
    EXPECT_EQ(stock("gold"), 11);
    EXPECT_FALSE(tasks().isTaskCompleted(3)) << "its goal isn't reached";
}

TEST_F(Tasks, beginOnceWhatTheyWaitForHasHappenedAcrossARestart) {
    const std::string waiting = R"([{
        "require": [{"type": "event", "action": "pick", "count": 2}, {"type": "user", "className": "level", "count": 3}],
        "goal": [{"type": "event", "action": "pick", "count": 5}]
    }])";
    have(waiting);
    // A waiting task that has counted nothing leaves no record. After the first pick it has one,
    // though it hasn't begun, or the pick would be lost in a restart.
    EXPECT_EQ(saved(), "");
    happen({{"pick", "wheat"}});
    const std::string record = saved();
    have(waiting, record);
    EXPECT_EQ(saved(), record);
    EXPECT_FALSE(task().isActiveTask());

    queue().enable = false;  // as on the server, which believes the client what it has seen itself
    // The second pick is only remembered, not yet counted. It has to survive saving and loading
    // until countMissedEvents() counts it and the task is ready.
    tasks().rememberEvents({{"pick", "wheat"}}, 0);
    EXPECT_EQ(task().countable(0), 1);
    have(waiting, saved());
    tasks().countMissedEvents();
    EXPECT_TRUE(task().isReadyTask());

    queue().enable = true;
    // Being ready doesn't start the task; the next command does, even an empty one. The picks went
    // to the requirement, so its own goal begins at 0.
    happen({});
    EXPECT_TRUE(task().isActiveTask());
    EXPECT_EQ(task().goalCurrent(0), 0);
}

TEST_F(Tasks, dontWaitForOthersThatAreSkipped) {
    // Task 1 begins because its requirement doesn't apply to this player, and task 2 because task
    // 4 may be unavailable and is passed over. Task 5 really waits for task 3, which doesn't start
    // by itself. Task 6 would wait too, but its first requirement is skipped once its second, the
    // pick, is met.
    have(R"([
        {"require": [{"type": "task", "action": "completed", "count": 3, "right_required": 4}]},
        {"require": [{"type": "task", "action": "completed", "count": 4}]},
        {"autoStart": false},
        {"mayNotBeAvailable": true, "require": [{"type": "user", "className": "level", "count": 4}]},
        {"require": [{"type": "task", "action": "completed", "count": 3}]},
        {"require": [{"type": "task", "action": "completed", "count": 3, "skip_if_goal_ready": 1},
                     {"type": "event", "action": "pick", "count": 1}]}
    ])");
    for (const auto& [id, hasBegun] : {std::pair(1, true), {2, true}, {5, false}, {6, false}})
        EXPECT_EQ(tasks().isTaskActive(id), hasBegun) << id;
    happen({{"pick", "wheat"}});
    EXPECT_TRUE(tasks().isTaskActive(6));
}

TEST_F(Tasks, payOnceWhateverQuantityTheirCommandNames) {
    have(R"([{"pays": {"complete": "coins 5", "complete_goal_1": "gold 1"}, "goal": [{"count": 0}]}])",
         "<task id='1'/>");
    // The quantity of 100 must not multiply the reward: both the task's group and the goal's group
    // are paid a single time.
    queue().enqueueAction(Command::TASK_COMPLETE, {{"task_ids", 1}, {"quantity", 100}});
    EXPECT_EQ(stock("coins"), 105);
    EXPECT_EQ(stock("gold"), 11);
}

TEST_F(Tasks, cantBeStartedByHandBeforeTheirTime) {
    // Names task 6 as one that may be started by hand. Task 5 has the same definition but isn't
    // named, so it stays closed.
    config().gameSettingsData.set("shipment_manager_config", Json::object({{"pirate_tutor_task", 6}}));
    have(R"([
        {"goal": [{"type": "event", "count": 1}]},
        {"require": [{"type": "task", "action": "completed", "count": 1}]},
        {"require": [{"type": "user", "className": "level", "count": 99}]},
        {"activeOnEvent": "fair"}, {"autoStart": false}, {"autoStart": false}
    ])");
    // Task 2 waits for task 1, task 3 for level 99 and task 4 for an event that isn't on.
    tasks().startTasks({2, 3, 4, 5, 6});
    for (const int id : {2, 3, 4, 5, 6})
        EXPECT_EQ(tasks().isTaskActive(id), id == 6) << id;
}

TEST_F(Tasks, dontTakeTheSameGoodsTwice) {
    for (const std::string group : {"complete", "complete_goal_1"}) {
        // Both tasks see 4 wheat and are ready at the same moment, but each takes 3. Once the
        // first is paid only 1 is left, so the second must be looked at anew and stay active.
        const std::string wantsWheat =
            R"({"autoComplete": true, "pays": {")" + group + R"(": "wheat -3, coins 1"},
                                           "goal": [{"type": "barn", "className": "wheat", "count": 3}]})";
        have("[" + wantsWheat + "," + wantsWheat + "]");
        happen({}, "wheat 4");
        EXPECT_TRUE(tasks().isTaskCompleted(1)) << group;
        EXPECT_TRUE(tasks().isTaskActive(2)) << group;
        ASSERT_EQ(stock("wheat"), 1) << group;
        // Removes the last wheat, so the second round starts from none again.
        happen({}, "wheat -1");
    }
}

TEST_F(Tasks, waitUntilTheyCanBePaidForAndHoldUpNoOthers) {
    // Neither task has a goal, so both are ready at once. The first lacks the 3 wheat that it
    // costs and stays active, which must not keep the second from completing.
    have(R"([{"autoComplete": true, "pays": {"complete": "wheat -3"}},
             {"autoComplete": true, "pays": {"complete": "coins 1"}}])");
    EXPECT_TRUE(tasks().isTaskActive(1));
    EXPECT_TRUE(tasks().isTaskCompleted(2));
    happen({}, "wheat 3");
    EXPECT_TRUE(tasks().isTaskCompleted(1));
}

TEST_F(Tasks, sellMissingGoodsAtAPriceThatOnlyTheyMayLower) {
    // One jam costs 2 gold and goes straight into the stock.
    define(
        R"({"gold": {"itemType": "reward", "currencyForShop": true},
        "jam": {"itemType": "inventory", "pseudoItem": true, "shoppable": true, "objectStates": [
        {"drop": {"create": [{"items": [{"gold": {"min_quantity": -2}}, {"jam": {}}]}]}}]}})");
    have(R"([{"goal": [{"type": "barn", "className": "jam", "count": 4, "unlock_cost_muliplier": 0.7}]}])");
    // A multiplier sent with an ordinary purchase must not lower the price, so none of these may
    // bring any jam.
    for (const double multiplier : {-1.0, 0.0, 0.5})
        play(Command::CREATE, {{"className", "jam"}, {"premium_multiplier", multiplier}});
    ASSERT_EQ(stock("jam"), 0);

    happen({}, "jam 1");
    // Three of the four jams are missing: 3 * 2 gold * 0.7 is 4.2, rounded to 4. Rounding the
    // price of each jam first would give 3 or 6.
    EXPECT_EQ(task().goalUnlockCost(0), 4);
    task().unlockGoal(0);
    EXPECT_EQ(stock("jam"), 4);
    EXPECT_EQ(stock("gold"), 6);
}

TEST_F(Tasks, getTheOrderThatTheyAskForFromTheServerOnce) {
    // Plays the command as the client, then has the matching state writers decide on the same
    // action, as the server would.
    const auto askServer = [](std::string_view command) {
        const auto action = play(command, {{"task_ids", 1}});
        for (const StateWriter& writer : stateWriters())
            if (writer.decide && writer.answers(command)) writer.decide(*action);
    };
    OrderManager& board = OrderManager::instance();
    board.loadOrders(Json::parse(R"({"1": {"items": {"0": {"i": 100, "c": 5}}}})"));
    have(R"([{"autoStart": false, "goal": [
        {"type": "event", "action": "order_complete", "className": "dog", "order": "wheat:2,cake:1", "count": 1}]}])");
    // A tick of the board may bring a task's order only once the task is running.
    askServer(Command::ORDER_BOARD_TICK);
    EXPECT_EQ(board.activeOrdersCount(), 1) << "the task hasn't begun";

    player().isDeveloper = true;
    askServer(Command::TASK_ACCEPT);
    ASSERT_EQ(board.activeOrdersCount(), 2);
    // The task's order is on the board already, so another tick must not add a second one.
    askServer(Command::ORDER_BOARD_TICK);
    EXPECT_EQ(board.activeOrdersCount(), 2);

    happen({}, "wheat 2, cake 1");
    // The order that came with the task has number 2, after the one loaded at the start.
    // Completing it has to count for the goal that asked for it.
    play(Command::COMPLETE_ORDER, {{"orderNumber", 2}});
    EXPECT_TRUE(task().canCompleteTask());
}

TEST_F(Tasks, sellWhatIsLeftOfAGoalOnceAndKeepBackItsOwnReward) {
    have(R"([{"goalSkip": [{"gold_per_video": 5}],
              "goal": [{"type": "event", "action": "pick", "count": 3, "unlock_cost": 10},
                       {"type": "event", "action": "move", "count": 1, "unlock_cost": 4}],
              "pays": {"complete": "coins 1", "complete_goal_1": "coins 10", "complete_goal_2": "coins 100"}}])");
    happen({{"pick", "wheat"}});
    // One of three picks is done, so two thirds of the price of 10 are left, rounded to 7 gold. At
    // 5 gold per video that takes 2 videos.
    EXPECT_EQ(task().goalUnlockVideoCost(0), 2);
    task().unlockGoal(0, TaskBase::ByVideo::yes);
    EXPECT_FALSE(task().isReadyGoal(0)) << "no video was watched";

    task().unlockGoal(0);
    // The second call finds the goal reached and must not charge again: 10 - 7 leaves 3 gold.
    task().unlockGoal(0);
    EXPECT_EQ(stock("gold"), 3);
    // Counters are numbered from 0, so this asks for the second goal. It costs 4 and only 3 gold
    // are left, so the command isn't even sent.
    EXPECT_TRUE(play(Command::TASK_UNLOCK_COUNTER, {{"task_id", 1}, {"counter", 1}})->shouldSkipRequest());
    EXPECT_FALSE(task().isReadyGoal(1)) << "too dear";

    happen({{"move", "well"}, {"pick", "wheat"}});
    task().completeQuest();
    // The bought goal forfeits its 10 coins. The task's 1 and the 100 for the goal that was played
    // are paid: 100 + 101.
    EXPECT_EQ(stock("coins"), 201);
}

TEST_F(Tasks, keepTheirRecordsWhateverBecomesOfTheDefinitions) {
    const std::string goals =
        R"("goal": [{"type": "event", "count": 5}, {"type": "event", "count": 5, "initial": 2}])";
    const std::string sound = "[{" + goals + "}, {" + goals + "}]";
    // Task 1 has fewer counters than goals, task 2 can't be created because its class is unknown,
    // and task 9 brings its definition in its own record.
    have("[{" + goals + R"(}, {"superClass": "unheard_of"}])",
         R"(<task id="1" counters="3"/><task id="2" counters="5,5" completed_at="7"/>
            <task id="9" counters=",1" dynamicTaskMeta='{"task_group": "g", "goal": [{"count": 1}, {"count": 4}]}'/>)");
    EXPECT_FALSE(tasks().hasTaskWithId(2));

    // Saving must have kept the record of task 2 although there was no such task. With a sound
    // definition it comes back completed, while task 1 keeps its 3 and gets the initial 2 for the
    // counter it lacked.
    have(sound, saved());
    EXPECT_THAT(task(1).taskModel().taskCounters, testing::ElementsAre(3, 2));
    EXPECT_TRUE(tasks().isTaskCompleted(2));
    EXPECT_EQ(task(9).goalCurrent(1), 1);
    EXPECT_THAT(tasks().getTaskIdsByGroupName("g"), testing::ElementsAre(9));
}

TEST_F(Tasks, stayNewUntilTheyAreReadThoughAnAnswerTellsThemAllAgain) {
    const std::string two = R"([{"goal": [{"type": "event", "action": "pick", "count": 1}]},
                                {"goal": [{"type": "event", "action": "pick", "count": 1}]}])";
    have(two);
    task(2).setIsNewTask(false);
    // The records say nothing about being new, so what the client knows has to outlast the full
    // refresh.
    have(two, "<task id='1'/><task id='2'/>");
    EXPECT_TRUE(task(1).isNewTask());
    EXPECT_FALSE(task(2).isNewTask());
}

TEST_F(Tasks, areLeftOutIfNobodyCouldPlayThem) {
    const auto after = [](int parent, std::string_view state = "completed") {
        return fmt::format(R"({{"require": [{{"type": "task", "action": "{}", "count": {}}}]}})", state,
                           parent);
    };
    const std::string unknownItem = R"({"goal": [{"type": "barn", "className": "moon", "count": 1}]})";
    // Task 1 names an unknown item and task 2 an unknown task, tasks 3 and 4 wait for each other,
    // and task 5 waits for one of them. Tasks 6 and 7 name each other too, but 6 only asks that 7
    // is not completed, which also holds when 7 is gone, so 6 alone remains.
    have(fmt::format("[{}]", fmt::join(std::array{unknownItem, after(99), after(4), after(3), after(4),
                                                  after(7, "not_completed"), after(6)},
                                       ",")));
    EXPECT_FALSE(
        tasks().addDynamicTask(8, Json::parse(R"({"goal": [{"type": "field", "className": "moon"}]})")));
    // A task added later is held to the same rules; this one waits for itself.
    EXPECT_FALSE(tasks().addDynamicTask(7, Json::parse(after(7))));
    EXPECT_THAT(tasks().allTasks(), testing::SizeIs(1));
    EXPECT_TRUE(tasks().isTaskActive(6)) << "it waits for nobody";
}

TEST_F(Tasks, showWhatIsLeftToDoInTheirRows) {
    // The start count is taken off both numbers: 6 of 10 from 4 on is shown as 2 of 6, and a
    // counter below it as 0. More than enough is shown as just enough. A count of 0 means that 3
    // are still to go. For a task goal the count is an id and not an amount, so the row shows 0 of
    // 1. "2:0" shows the first goal of task 2 instead, 5 of 7; as there is no task 9, "9:0" leaves
    // the goal's own numbers.
    const struct {
        std::string goal;
        int counter, current, required;
        bool isDone;
    } cases[] = {
        {R"("type": "event", "count": 10, "start_count": 4)", 6, 2, 6, false},
        {R"("type": "event", "count": 10, "start_count": 4)", 3, 0, 6, false},
        {R"("type": "event", "count": 10)", 12, 10, 10, true},
        {R"("type": "event", "count": 0)", 3, 0, 3, false},
        {R"("type": "event", "count": 0)", 0, 0, 0, true},
        {R"("type": "task", "action": "completed", "count": 2)", 0, 0, 1, false},
        {R"("type": "location", "count": 0)", 0, 1, 1, true},
        {R"("type": "event", "count": 3, "replace_in_window_on": "2:0")", 1, 5, 7, false},
        {R"("type": "event", "count": 3, "replace_in_window_on": "9:0")", 1, 1, 3, false},
    };
    for (const auto& [goal, counter, current, required, isDone] : cases) {
        have(R"([{"goal": [{)" + goal + R"(}]}, {"goal": [{"type": "event", "count": 7}]}])",
             fmt::format("<task id='1' counters='{}'/><task id='2' counters='5'/>", counter));
        const ShownGoal shown = ShownGoal::allOf(task()).at(0);
        EXPECT_EQ(std::tie(shown.current, shown.required, shown.isDone), std::tie(current, required, isDone))
            << goal;
    }
}

TEST_F(Tasks, areListedInTheirOrderWithoutThoseThatArentShown) {
    // Only tasks 1, 2 and 5 are listed. Task 1 comes last because of its sort order. "hidden"
    // alone doesn't take a task off the list, as task 5 shows; task 4 is also marked as a hidden
    // task. Task 6 waits to be shown until task 1 is completed, and task 8 hasn't started.
    have(R"([{"newSortOrder": 9}, {}, {"achievement": "a"}, {"hidden": true, "isHiddenTask": true},
             {"hidden": true}, {"showIfCompleted": 1}, {"availableOnLocations": "1,2"}, {"autoStart": false}])");
    std::vector<int> ids;
    for (const TasksListItemData& row : tasks().getTasksListWindowData())
        ids.push_back(row.task->taskId());
    EXPECT_THAT(ids, testing::ElementsAre(2, 5, 1));
}

TEST_F(Tasks, existOnlyForThePlayersTheyAreMeantFor) {
    const TaskMeta meta(Json::parse(R"({"availableOnLocations": "1, 2,3", "availableOnNetworks": "web,phone",
        "disabledOnNetworks": "phone", "availableForUsersCreatedAfter": "2024-01-01T00:00:00Z"})"));
    constexpr int64_t newYear = 1'704'067'200'000;
    // The same checks run on a copy that went through JSON, so writing and reading must not lose a
    // condition.
    for (const TaskMeta& read : {meta, TaskMeta(meta.toJSON())}) {
        EXPECT_TRUE(read.isAvailableForCurrentLocation("3") && read.isAvailableForCurrentNetwork("web"));
        // Entries are split at the commas and keep their spaces, so " 2" doesn't match "2".
        EXPECT_FALSE(read.isAvailableForCurrentLocation("0") || read.isAvailableForCurrentLocation("2"));
        EXPECT_FALSE(read.isAvailableForCurrentNetwork("phone"));
        // Creation times are compared in whole seconds and must be later: 999 ms after the limit
        // is still the same second, 1000 ms is the next.
        EXPECT_FALSE(read.isAvailableForUsersCreatedAt(newYear + 999));
        EXPECT_TRUE(read.isAvailableForUsersCreatedAt(newYear + 1000));
    }
}

TEST_F(Tasks, askTheServerWhenTheirTimeIsUpUnlessTheyAreGone) {
    const auto record = [](int id) {
        return fmt::format("<task id='{}' refresh_time='{}'/>", id,
                           TimeManager::instance().currentServerTimeInSeconds() + 10 * id);
    };
    // The times are up after 10, 20 and 30 seconds. Task 1 is removed before that and task 2
    // doesn't ask for a tick, so only task 3 may ask.
    have(R"([{"withTickTask": true}, {}, {"withTickTask": true}])", record(1) + record(2) + record(3));
    tasks().removeTasks({1});
    std::vector<int> ticks;
    GameActions::instance().add(Command::TASK_TICK, {}, [&](GameAction& action) {
        ticks.push_back(action.urlVars.get("task_id", 0));
        action.skip();
    });
    for (int second = 1; second < 40; second++) {
        tessel::Clock::instance().jump(1);
        GameTicker::instance().doTick();
        // Nothing may be asked up to and including second 30. The loop goes on to 39, so a
        // repeated request would show as a second entry.
        EXPECT_TRUE(second > 30 || ticks.empty());
    }
    EXPECT_THAT(ticks, testing::ElementsAre(3));
}

TEST_F(Tasks, countAFakeEventOnce) {
    have(R"([{"goal": [{"type": "event", "action": "open_window", "className": "Shop", "count": 5}]}])");
    tasks().generateFakeEventAction("open_window", "Shop");
    // The goal wants 5, so an event counted twice would show as 2 and not be hidden by the limit.
    EXPECT_EQ(task().goalCurrent(0), 1);
}

}  // namespace
}  // namespace wrenholt
