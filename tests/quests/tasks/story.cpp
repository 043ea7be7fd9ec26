// The first tasks of the content, with the estate server.

#include "core/commands/game_action_processor.h"
#include "core/data/log_keeper.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// Each helper plays one step and waits until the bed shows its result, so a test can call them one
// after another.
struct Story : testing::Test {
    static constexpr int firstBed = 1, firstHarvest = 2, sowAndReap = 3;

    Story() {
        game.serverOptions.developer = true;
        game.start();
        game.settle();
    }

    // A refusal is checked before the game ends, so it is reported for the session that caused it.
    // What holds afterwards has come through saving and loading.
    void restart() {
        EXPECT_FALSE(game.wasRefused());
        game.end();
        game.start();
        game.settle();
    }
    // Takes the state to look for as a member function and returns the first bed in that state. It
    // returns a reference, so with no match it throws, which fails the test.
    static GardenBedBase& bedThat(bool (GardenBedBase::*is)() const) {
        for (const auto& [id, object] : GameContext::world->objects.objects)
            if (auto* bed = dynamic_cast<GardenBedBase*>(object.get()); bed && (bed->*is)()) return *bed;
        throw std::logic_error("There is no such bed");
    }
    // Needs a bed that is ripe already and doesn't wait for one to ripen. The bed is empty on
    // return, so sow() can use it.
    void harvest() {
        GardenBedBase& bed = bedThat(&GardenBedBase::isCOMPLETED);
        bed.executeSmartAction();
        game.runUntil([&] { return bed.isWait(); });
    }
    void sow() {
        GardenBedBase& bed = bedThat(&GardenBedBase::isWait);
        bed.seedPlant(*itemNamed("wheat"));
        game.runUntil([&] { return bed.isGROW(); });
    }
    static TaskBase& task(int id) { return *TaskManager::instance().getTaskById(id); }

    RunningGame game;
};

TEST_F(Story, countsAHarvestAndPaysOnceOverRestarts) {
    const int64_t coinsAtFirst = player().game_coins;
    CheatManager::instance().performCustomCommand("completeTask", {std::to_string(firstBed)});
    // The second task starts only as a result of the first, so the game has to run until it is
    // active.
    game.runUntil([] { return task(firstHarvest).isActiveTask(); });
    EXPECT_EQ(player().game_coins, coinsAtFirst + 20);

    harvest();
    sow();
    harvest();
    EXPECT_EQ(task(firstHarvest).goalCurrent(0), 2) << "sowing is no harvest";
    restart();
    EXPECT_EQ(task(firstHarvest).goalCurrent(0), 2);
    // Two harvests are not enough; the third one below makes the task ready.
    EXPECT_FALSE(task(firstHarvest).canCompleteTask());

    harvest();
    // Taken after the last harvest and outside the loop, so both rounds are held to the same sum:
    // one reward of 30.
    const int64_t paid = player().game_coins + 30;
    // Each round tries to complete the task in two ways. Only the first of the four attempts may
    // pay, and the second round shows that this still holds after a restart.
    for (int round = 0; round < 2; round++) {
        task(firstHarvest).completeQuest();
        TaskManager::instance().finishTasks({firstHarvest});
        EXPECT_EQ(player().game_coins, paid);
        restart();
        EXPECT_EQ(player().game_coins, paid);
        EXPECT_TRUE(task(firstHarvest).isTaskCompleted());
        EXPECT_TRUE(task(sowAndReap).isActiveTask());
    }
}

TEST_F(Story, hasOnlyTasksThatCanBePlayedAndRead) {
    // The log notes tasks that were dropped on loading. They are missing from allTasks(), so the
    // loop below couldn't find them.
    EXPECT_EQ(GameContext::logKeeper->getStoredLog().find("is left out"), std::string::npos);
    for (const auto& [id, task] : TaskManager::instance().allTasks()) {
        EXPECT_NE(task->taskTitle(), "") << id;
        for (const RewardItem& reward : task->rewardTaskItems().getPositiveRewardsArray())
            EXPECT_NE(reward.meta->itemType(), "") << id << " would lose its " << reward.meta->itemName;
        for (const TaskGoal& goal : task->goalsTaskData()) {
            // Players don't see hidden goals, so these need neither text nor picture.
            if (goal.hidden) continue;
            EXPECT_NE(goal.description(), "") << id;
            // The picture may come from the item or from a path of its own. A hidden task needs
            // none.
            EXPECT_TRUE(task->isHiddenTask() || goal.itemMeta || !goal.itemIconPath.empty())
                << id << " lacks a picture";
        }
    }
}

}  // namespace
}  // namespace wrenholt
