// A player who does what the story asks and nothing else, without diamonds and without cheats. It shows that
// every goal can be reached, and prints the pace. A long run: --gtest_also_run_disabled_tests.

#include "app/steps/story_wishes.h"
#include "core/time/game_ticker.h"
#include "display/world/world.h"
#include "economy/rewards/level_up_manager.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "platform/users/game_user.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// The walk alternates two steps: playOn() looks for something useful to do and calls the overrides
// below, which turn a wish into a command or a direct call, then letTimePass() lets the game
// answer and moves the clock on.
class StoryWalk : public testing::Test, public StoryWishes {
protected:
    // The idle count grows by this much for a step in which nothing could be done, so the printed
    // idle time is a multiple of five.
    static constexpr int secondsPerStep = 5;

    StoryWalk() {
        game.start();
        beginning = tessel::Clock::instance().utc();
    }

    // Ends at the goal, after 3000 minutes of game time or at the first failure, without telling
    // which. The caller has to check what was reached.
    void walkUntil(auto isThere) {
        while (!isThere() && minutes() < 3000 && !HasFailure()) {
            if (!playOn()) idleSeconds += secondsPerStep;
            letTimePass();
        }
    }
    // He does no task after this one.
    void walkTo(int task) {
        // Has to be set before walking, because isWanted() turns down tasks with a higher id.
        lastTask = task;
        walkUntil([&] { return TaskManager::instance().isTaskCompleted(task); });
        // If the walk got stuck, this names each running task up to the target and the first goal
        // that it still lacks.
        for (const TaskBase* left : TaskManager::instance().heroActiveTasks())
            EXPECT_GT(left->taskId(), task)
                << "stuck at " << left->goalDescription(left->getFirstNotCompletedGoal());
        EXPECT_TRUE(TaskManager::instance().isTaskCompleted(task));
        game.save();
        EXPECT_FALSE(game.wasRefused());
    }
    void letTimePass() {
        // The filter accepts every command, so this waits for an empty queue with no action in
        // sync. Jumping earlier would move the clock under commands still on their way.
        game.runUntil([] {
            return !GameActionProcessor::instance().actionInSync() &&
                   queue().countCommandsInQueueByFilter([](const GameAction&) { return true; }) == 0;
        });
        // Runs at least once, so that windows are closed even without a new level. While a
        // level-up is in process, the windows are closed again and again.
        do {
            WindowsManager::instance().closeAll();
            game.run(0.05);
        } while (LevelUpManager::instance().isInProcess());
        tessel::Clock::instance().jump(secondsPerStep);
        GameTicker::instance().doTick();
    }
    // The clock counts milliseconds: 90'000 since the beginning are 1.5 minutes.
    double minutes() const {
        return static_cast<double>(tessel::Clock::instance().utc() - beginning) / 60'000;
    }

    RunningGame game;
    int64_t beginning = 0;
    int lastTask = 0;
    int idleSeconds = 0;  // since the last task

private:
    static ActionsQueue& queue() { return GameActionProcessor::actionsQueue(); }

    bool isWanted(const TaskBase& task) const override { return task.taskId() <= lastTask; }

    void complete(TaskBase& task) override {
        // Printed before the task is completed, so level, coins and energy are those without its
        // reward. The exchange sets the idle time back to 0 for the next task.
        fmt::print("{:6.1f} min, {:3} s idle, level {:2}, {:5} exp, {:5} coins, {:3} energy: {}\n", minutes(),
                   std::exchange(idleSeconds, 0), player().level, player().exp(), player().game_coins,
                   stock(*itemNamed("energy")), task.taskName());
        task.completeQuest();
    }

    // Opens nothing: the goal gets its event directly, as if the player had looked.
    void look(const Wish& wish) override {
        TaskManager::instance().generateFakeEventAction(wish.goal.action, wish.goal.className);
    }

    // ---- Buying and building ----

    void buy(const Wish&, const ItemMeta& item) override { buy(item); }
    void buyPet(PetHouseBase&, const ItemMeta& pet) override { buy(pet); }
    void restore(const ItemMeta& relic) override { buy(relic); }

    void buy(const ItemMeta& item) {
        if (item.pseudoItem) return void(GameShopUtils::buyPseudoItem(item));
        const auto object = ObjectManager::createNewObjectBase(item);
        // Takes the first free place with x from 300 to 348 and y from 280 to 311, trying all y
        // for one x before the next. The object made above only serves to ask the map; the command
        // carries just the name and the place.
        for (int x = 300; x < 349; x++)
            for (int y = 280; y < 312; y++)
                if (GameContext::world->map.canPlaceObject(*object, x, y))
                    return queue().enqueueAction(Command::CREATE,
                                                 {{"className", item.itemName}, {"x", x}, {"y", y}});
        // With no free place nothing is bought this time; wild objects are cleared to make room
        // for a later attempt.
        clear("all_wild_objects");
    }

    bool getFirst(const ItemMeta& kind) override {
        // If some item names this kind as what it grows into through produceBuild, that one is
        // tended. Only a kind without such an item is paid for and bought.
        const ItemMeta* chick =
            itemThat([&](const ItemMeta& item) { return item.produceBuild == kind.itemName; });
        if (chick) return tendOne(*chick);
        return payFor(GameShopUtils::getResourceRequirements(kind), [&] { buy(kind); });
    }

    void finish(ObjectBase& site) override { sendCommand(Command::COMPLETE_BUILD, site); }

    // ---- Work ----

    void make(FactoryBase& factory, const ItemMeta& product) override { factory.startCreateProduct(product); }
    void collect(FactoryBase& factory, const FactorySlotItem& slot) override { factory.collectProduct(slot); }
    void sow(GardenBedBase& bed, const ItemMeta& seed) override { bed.seedPlant(seed); }
    void use(ObjectBase& object) override { object.executeSmartAction(); }
    void tend(AnimalBase& animal) override { animal.executeSmartAction(); }
    void fill(PetHouseBase& house) override { house.onAddFoodAction(); }
    void deliver(const OrderDetailBase& order, int) override {
        queue().enqueueAction(Command::COMPLETE_ORDER, {{"orderNumber", order.id()}});
    }
    void empty(FactoryHelperBase& hut) override { hut.takeAllOfType(itemNamed("product_wood")->id, {}); }
    void fell(FactoryHelperBase& hut, WildObjectBase& tree) override { hut.startRemoveWildObject(tree); }
};

TEST_F(StoryWalk, DISABLED_leadsFromTheFirstBedToTheFeast) {
    walkTo(37);
}

// After the feast he gets on at half the pace of the first two hours or better.
TEST_F(StoryWalk, DISABLED_goesOnToTheLastLevel) {
    walkTo(37);
    const double feast = minutes(), earned = static_cast<double>(player().exp());
    // walkUntil() doesn't set this as walkTo() does. Left at 37, it would keep him from all later
    // tasks on the way to level 20.
    lastTask = 47;
    walkUntil([] { return player().level == 20; });
    // Compares experience per minute: with 6000 earned in 120 minutes, which is 50 a minute, he
    // must make more than 25 a minute from the feast to level 20.
    EXPECT_GT((static_cast<double>(player().exp()) - earned) / (minutes() - feast), earned / feast / 2);
    walkTo(47);
}

}  // namespace
}  // namespace wrenholt
