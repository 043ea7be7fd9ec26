// A player who does what the story asks and nothing else, without diamonds and without cheats. It shows that
// every goal can be reached, and prints the pace. A long run: --gtest_also_run_disabled_tests.

#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "core/time/game_ticker.h"
#include "display/world/world.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/factories/factory_base.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "platform/users/game_user.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// Each of its wishes does at most one step, and tells whether there was one to do.
class StoryWalk : public testing::Test {
protected:
    static constexpr int secondsPerStep = 5;

    StoryWalk() {
        game.start();
        beginning = tessel::Clock::instance().utc();
    }

    void walkUntil(auto isThere) {
        while (!isThere() && minutes() < 3000 && !HasFailure()) {
            if (!playOn()) idleSeconds += secondsPerStep;
            letTimePass();
        }
    }
    // He does no task after this one.
    void walkTo(int task) {
        lastTask = task;
        walkUntil([&] { return TaskManager::instance().isTaskCompleted(task); });
        for (const TaskBase* left : TaskManager::instance().heroActiveTasks())
            EXPECT_GT(left->taskId(), task)
                << "stuck at " << left->goalDescription(left->getFirstNotCompletedGoal());
        EXPECT_TRUE(TaskManager::instance().isTaskCompleted(task));
        game.save();
        EXPECT_FALSE(game.wasRefused());
    }
    bool playOn() {
        for (TaskBase* task : TaskManager::instance().heroActiveTasks()) {
            if (task->taskId() > lastTask) continue;
            if (task->canCompleteTask()) return complete(*task);
            for (const TaskGoal* goal : task->getVisibleTaskGoals())
                if (!task->isReadyGoal(goal->index) &&
                    pursue(*goal, goal->count - task->goalCurrent(goal->index)))
                    return true;
        }
        return false;
    }
    void letTimePass() {
        game.runUntil([] {
            return !GameActionProcessor::instance().actionInSync() &&
                   queue().countCommandsInQueueByFilter([](const GameAction&) { return true; }) == 0;
        });
        do {
            WindowsManager::instance().closeAll();
            game.run(0.05);
        } while (LevelUpManager::instance().isInProcess());
        tessel::Clock::instance().jump(secondsPerStep);
        GameTicker::instance().doTick();
    }
    double minutes() const {
        return static_cast<double>(tessel::Clock::instance().utc() - beginning) / 60'000;
    }

    RunningGame game;
    int64_t beginning = 0;
    int lastTask = 0;
    int idleSeconds = 0;  // since the last task

private:
    static ActionsQueue& queue() { return GameActionProcessor::actionsQueue(); }
    static WorldObjects& estate() { return GameContext::world->objects; }
    static int64_t stock(const ItemMeta& item) { return RewardManager::instance().getResourceGetter(item); }
    template <class Test>
    static const ItemMeta* itemThat(Test test) {
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
            if (test(*item)) return item;
        return nullptr;
    }
    static Vec2 placeOf(const ObjectBase& object) { return Vec2(object.x(), object.y()); }
    static Vec2 placeOf(const PseudoFogItem& hidden) { return Vec2(hidden.x, hidden.y); }
    static bool did(auto step) {
        step();
        return true;
    }

    bool complete(TaskBase& task) {
        fmt::print("{:6.1f} min, {:3} s idle, level {:2}, {:5} exp, {:5} coins, {:3} energy: {}\n", minutes(),
                   std::exchange(idleSeconds, 0), player().level, player().exp(), player().game_coins,
                   stock(*itemNamed("energy")), task.taskName());
        return did([&] { task.completeQuest(); });
    }

    bool pursue(const TaskGoal& goal, int missing) {
        const ItemMeta* item = goal.itemMeta ? goal.itemMeta : itemNamed("dog");
        if (goal.hasFieldType()) return build(*item);
        if (goal.className == "level" || goal.action == "order_complete") return earn();
        if (!goal.hasEventType()) return obtain(*item, goal.count);
        if (goal.action == "do_picks") return clear(goal.className);
        if (goal.action == "create" && !item->pseudoItem) return buy(*item);
        if (goal.action == "pick" && goal.maxState == 0) return sow(*item);
        if (goal.action == "pick" && item->isSeed()) return grow(*item, missing);
        if (goal.action == "pick") return tend(*item);
        if (goal.action == "add_food_to_bowl") return fillBowl();
        if (goal.action == "factory_helper_collect") return fellByHelper(*item);
        if (goal.action == "create" || goal.action == "factory_collect_product")
            return obtain(*item, stock(*item) + missing);
        // A look into a window.
        return did([&] { TaskManager::instance().generateFakeEventAction(goal.action, goal.className); });
    }

    // ---- Paying and building ----

    bool payFor(const ResourceRequirements& price, auto step) {
        bool lacks = false;
        for (const RewardItem& cost : price.getNegativeRewardsArray()) {
            if (cost.isEnoughForApply()) continue;
            if (!cost.unlockerName.empty() && obtain(*itemNamed(cost.unlockerName), 1)) return true;
            if (obtain(*cost.meta, -wholePieces(cost.requiredQuantity))) return true;
            lacks = true;
        }
        return !lacks && did(step);
    }

    bool buy(const ItemMeta& item) {
        return payFor(GameShopUtils::getResourceRequirements(item), [&] {
            if (item.pseudoItem) return void(GameShopUtils::buyPseudoItem(item));
            const auto object = ObjectManager::createNewObjectBase(item);
            for (int x = 300; x < 349; x++)
                for (int y = 280; y < 312; y++)
                    if (GameContext::world->map.canPlaceObject(*object, x, y))
                        return queue().enqueueAction(Command::CREATE,
                                                     {{"className", item.itemName}, {"x", x}, {"y", y}});
            clear("all_wild_objects");
        });
    }

    bool build(const ItemMeta& item) {
        if (item.itemName == "dog") return estate().getFirstByItemName("pet_house") && buy(item);
        const ItemMeta* stage =
            itemThat([&](const ItemMeta& other) { return other.produceBuild == item.itemName; });
        if (!stage) return buy(item);
        ObjectBase* site = estate().getFirstByItemName(stage->itemName);
        if (!site) return build(*stage);
        return payFor(GameShopUtils::getResourceRequirements(*stage, "produce_build"),
                      [&] { sendCommand(Command::COMPLETE_BUILD, *site); });
    }

    // ---- Goods ----

    bool obtain(const ItemMeta& item, int64_t count) {
        const int64_t missing = count - stock(item);
        if (missing <= 0 || item.itemName == "energy") return false;
        if (item.itemName == "coins") return earn();
        if (item.itemName == "relic_shard") return grow(*itemNamed("potato"), 6);
        if (item.itemName == "relic_cog") return clear("all_stones");
        if (item.itemName == "relic_glass") return clear("all_bushes");
        if (item.itemName == "relic_jug") return buy(item);
        if (const ItemMeta* source =
                itemThat([&](const ItemMeta& it) { return it.shopProduct == item.itemName; }))
            return source->isSeed() ? grow(*source, static_cast<int>(missing + 1) / 2) : tend(*source);
        for (const auto& [id, object] : estate().objects)
            if (auto* factory = dynamic_cast<FactoryBase*>(object.get());
                factory && factory->recipeOf(item).exists())
                return craft(*factory, item, missing);
        static const std::map<std::string, std::string> wild = {{"product_wood", "all_trees"},
                                                                {"product_stone", "all_stones"},
                                                                {"product_clay", "all_clay"},
                                                                {"product_grass", "all_grass"},
                                                                {"product_berries", "bush_berry"}};
        return wild.contains(item.itemName) && clear(wild.at(item.itemName));
    }

    bool craft(FactoryBase& factory, const ItemMeta& product, int64_t missing) {
        for (const auto& slot : factory.items()) {
            if (slot->isFinished()) return did([&] { factory.collectProduct(*slot); });
            missing -= slot->itemMeta == &product;
        }
        return missing > 0 && factory.canAddToCraft() &&
               payFor(factory.getIngredientByCraftItem(product),
                      [&] { factory.startCreateProduct(product); });
    }

    bool grow(const ItemMeta& seed, int beds) {
        for (GardenBedBase* bed : estate().getAllByClass<GardenBedBase>()) {
            if (bed->isCOMPLETED()) return did([&] { bed->executeSmartAction(); });
            beds -= &bed->plant() == &seed && bed->isGROW();
        }
        return beds > 0 && sow(seed);
    }

    bool sow(const ItemMeta& seed) {
        if (!GameShopUtils::isEnoughToBuy(seed, Command::CREATE, ShowMessage::no)) return false;
        for (GardenBedBase* bed : estate().getAllByClass<GardenBedBase>())
            if (bed->isWait()) return did([&] { bed->seedPlant(seed); });
        return false;
    }

    // An animal or a fruit tree.
    bool tend(const ItemMeta& kind) {
        const auto all = estate().getObjectsByItemName(kind.itemName);
        for (ObjectBase* one : all) {
            const auto tap = [&] { one->executeSmartAction(); };
            if (const auto* tree = dynamic_cast<FruitTreeBase*>(one)) {
                if (tree->isReadyForAction() && stock(*itemNamed("energy")) > 0) return did(tap);
            } else if (const auto& animal = dynamic_cast<AnimalBase&>(*one); !animal.isWorking()) {
                const bool isHungry = animal.isWaiting() && stock(animal.feedProduct()) < 1;
                return isHungry ? obtain(animal.feedProduct(), 1) : did(tap);
            }
        }
        if (!all.empty()) return false;
        const ItemMeta* chick =
            itemThat([&](const ItemMeta& it) { return it.produceBuild == kind.itemName; });
        return chick ? tend(*chick) : buy(kind);
    }

    // Or else cuts a way to the nearest one under the fog.
    bool clear(const std::string& tag) {
        if (stock(*itemNamed("energy")) < 1) return false;
        constexpr auto opened = WorldObjects::Land::opened;
        const auto nearest = [](const auto& objects, const Vec2& to) {
            return *std::ranges::min_element(objects, {}, [&](const auto* object) {
                return std::hypot(placeOf(*object).x - to.x, placeOf(*object).y - to.y);
            });
        };
        const Vec2 well = placeOf(*estate().getFirstByItemName("well"));
        auto seen = estate().getObjectsByTaskTag(tag, opened);
        if (!seen.empty()) return did([&] { nearest(seen, well)->executeSmartAction(); });
        const auto hidden = estate().getFogObjectsByTaskTag(tag);
        seen = estate().getObjectsByTaskTag("all_wild_objects", opened);
        std::erase_if(seen, [](const ObjectBase* object) { return !object->fogItem; });
        return !hidden.empty() &&
               did([&] { nearest(seen, placeOf(*nearest(hidden, well)))->executeSmartAction(); });
    }

    // ---- The rest ----

    // Orders, and carrots while there is nothing to do for those.
    bool earn() {
        if (std::exchange(isEarning_, true)) return false;
        const auto workFor = [&](const auto& order) {
            if (order->isReady())
                return did([&] {
                    queue().enqueueAction(Command::COMPLETE_ORDER, {{"orderNumber", order->id()}});
                });
            return order->isActive() &&
                   std::ranges::any_of(order->itemsData(), [&](const OrderItemBase& item) {
                       return obtain(*item.itemMeta, item.count);
                   });
        };
        const bool worked = std::ranges::any_of(OrderManager::instance().ordersData(), workFor) ||
                            grow(*itemNamed("carrot"), 6);
        isEarning_ = false;
        return worked;
    }

    bool fillBowl() {
        const ItemMeta& food = *itemNamed("product_pet_food");
        return stock(food) > 0 &&
               did([&] { estate().getAllByClass<PetHouseBase>().at(0)->onAddFoodAction(); });
    }

    bool fellByHelper(const ItemMeta& wood) {
        const auto huts = estate().getAllByClass<FactoryHelperBase>();
        if (huts.empty()) return false;
        if (huts[0]->currentBarnSize() > 0) return did([&] { huts[0]->takeAllOfType(wood.id, {}); });
        auto trees = estate().getAllByClass<WildObjectBase>(WorldObjects::Land::opened);
        std::erase_if(
            trees, [&](const WildObjectBase* tree) { return !tree->canBeRemovedByFactory(huts[0]->meta()); });
        return std::ranges::none_of(trees, &WildObjectBase::isBeingRemovedByFactory) &&
               did([&] { huts[0]->startRemoveWildObject(*trees.at(0)); });
    }

    bool isEarning_ = false;
};

TEST_F(StoryWalk, DISABLED_leadsFromTheFirstBedToTheFeast) {
    walkTo(37);
}

// After the feast he gets on at half the pace of the first two hours or better.
TEST_F(StoryWalk, DISABLED_goesOnToTheLastLevel) {
    walkTo(37);
    const double feast = minutes(), earned = static_cast<double>(player().exp());
    lastTask = 47;
    walkUntil([] { return player().level == 20; });
    EXPECT_GT((static_cast<double>(player().exp()) - earned) / (minutes() - feast), earned / feast / 2);
    walkTo(47);
}

}  // namespace
}  // namespace wrenholt
