// All running tasks are looked at after every command, so they must cost next to nothing.

#include <deque>

#include "core/commands/game_action_processor.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/rewarding_game.h"
#include "support/speed.h"

namespace wrenholt {
namespace {

// A new player's estate with 60 running tasks of three goals each, and 500 that wait for them. Every
// twentieth of those that run counts the harvest.
struct TaskSpeed : RewardingGame {
    static constexpr int firstId = 5000, running = 60, waiting = 500;

    TaskSpeed() {
        for (int i = 0; i < running + waiting; i++) {
            tessel::Json data = tessel::Json::parse(fmt::format(
                R"({{"id": {}, "superClass": "task_base", "autoStart": true, "autoComplete": true, "goal": [
                    {{"type": "event", "action": "pick", "className": "{}", "count": 100000}},
                    {{"type": "barn", "className": "product_wheat", "count": 100000}},
                    {{"type": "field", "className": "{}", "count": 100000}}]}})",
                firstId + i, i % 20 == 0 ? "wheat" : "carrot", i % 2 ? "garden_bed" : "wild_object_base"));
            if (i >= running)
                data.child("require").add(tessel::Json::object(
                    {{"type", "task"}, {"action", "completed"}, {"count", firstId + i - running}}));
            GameContext::dynamicConfig->allTasksById.set(firstId + i, &metas.emplace_back(data));
        }
        const auto answer = GameActions::instance().getAction(Command::SAVE_GAME);
        answer->xml = XmlDocument::fromText("<answer><tasks need_full_refresh='true'/></answer>");
        TaskManager::instance().loadState(*answer);
    }
    ~TaskSpeed() override { game.end(); }

    std::deque<TaskMeta> metas;
};

// A benchmark for the release build: --gtest_also_run_disabled_tests. The aim is 1 ms for a command.
TEST_F(TaskSpeed, DISABLED_ofACommandWithSixtyRunningTasks) {
    constexpr int harvests = 200;
    GameActions::instance().add("harvest", {}, [](GameAction& action) {
        action.rewards = {reward("product_wheat", 2)};
        action.events = {{"pick", "wheat", 1}};
    });
    Speed speed;
    // A harvest together with the three commands that count it
    for (int i = 0; i < harvests; i++)
        speed.measure([] { GameActionProcessor::actionsQueue().enqueueAction("harvest"); });
    ASSERT_EQ(TaskManager::instance().getTaskById(firstId)->goalCurrent(0), harvests);
    ASSERT_GE(TaskManager::instance().heroActiveTasks().size(), running);
    speed.print();
}

}  // namespace
}  // namespace wrenholt
