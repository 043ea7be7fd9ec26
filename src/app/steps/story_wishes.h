// What the story asks for, and how its goods are come by. Whoever plays it has hands of his own: the
// StoryPlayer taps, and the tests that measure its pace do everything by the rules alone. So all of it stands
// here, as the tests can't link the client's program.
//
// Each wish does at most one thing, and tells whether there was one to do.
#pragma once

#include <map>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/factories/factory_base.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/pseudo_fog_item.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

// Turns a goal into the one step that can be taken for it now. playOn picks the goal, pursue its
// kind, and from there building, buying and crafting call each other through payFor and obtain
// until something can be done at once. True means that a step was taken and everything must be
// looked at anew; false means that only time or another goal can help. The virtual methods do the
// work, and are called once the rules here allow it.
class StoryWishes {
public:
    virtual ~StoryWishes() = default;

protected:
    // It only refers to the task and the goal, so it must not be kept beyond the call. Whoever
    // wants to remember one keeps their ids.
    struct Wish {
        const TaskBase& task;
        const TaskGoal& goal;
    };

    // ---- His hands ----

    virtual bool isWanted(const TaskBase& task) const = 0;
    virtual void complete(TaskBase& task) = 0;
    // Called at the start of every pursuit, even if nothing can be done for the goal yet. An
    // override must therefore cope with hearing of the same wish many times.
    virtual void beginWith(const Wish&) {}
    virtual void look(const Wish& wish) = 0;  // into a window
    virtual void buy(const Wish& wish, const ItemMeta& item) = 0;
    virtual void buyPet(PetHouseBase& house, const ItemMeta& pet) = 0;
    virtual void restore(const ItemMeta& relic) = 0;
    virtual void finish(ObjectBase& site) = 0;
    virtual void make(FactoryBase& factory, const ItemMeta& product) = 0;
    virtual void collect(FactoryBase& factory, const FactorySlotItem& slot) = 0;
    virtual void sow(GardenBedBase& bed, const ItemMeta& seed) = 0;
    virtual void use(ObjectBase& object) = 0;  // a ripe bed, a tree, whatever grows wild
    virtual void tend(AnimalBase& animal) = 0;
    virtual void fill(PetHouseBase& house) = 0;
    virtual void deliver(const OrderDetailBase& order, int row) = 0;
    virtual void empty(FactoryHelperBase& hut) = 0;
    virtual void fell(FactoryHelperBase& hut, WildObjectBase& tree) = 0;
    // Being out of reach only puts an object behind the others, so it is still used when nothing
    // else is left.
    virtual bool isInReach(const ObjectBase&) const { return true; }
    virtual bool hasGivenUp(const ObjectBase&) const { return false; }  // rather waits until others grow
    // Of an animal or a tree that he hasn't got, though no task has asked for it.
    virtual bool getFirst(const ItemMeta&) { return false; }

    // ---- What he knows ----

    static WorldObjects& estate() { return GameContext::world->objects; }
    static int64_t stock(const ItemMeta& item) { return RewardManager::instance().getResourceGetter(item); }
    template <class Test>
    static const ItemMeta* itemThat(Test test) {
        // The first match in the map's order wins, and null means that there is none.
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
            if (test(*item)) return item;
        return nullptr;
    }
    // Lets a step without a result end a decision in one expression. If the step throws, no
    // success is reported.
    static bool did(auto step) {
        step();
        return true;
    }

    bool playOn() {
        isEarning_ = false;  // something may have come amid the last one
        // Tasks are taken in their order. One that can be completed comes before its own goals,
        // but an earlier task's goals come before the completion of a later one.
        for (TaskBase* task : TaskManager::instance().heroActiveTasks()) {
            if (!isWanted(*task)) continue;
            if (task->canCompleteTask()) return did([&] { complete(*task); });
            for (const TaskGoal* goal : task->getVisibleTaskGoals())
                if (!task->isReadyGoal(goal->index) &&
                    pursue({*task, *goal}, goal->count - task->goalCurrent(goal->index)))
                    return true;
        }
        return false;
    }

    // The order of the tests matters, as several look at the same action: a "create" of a real
    // thing is bought before the general case makes goods, and a "pick" with a maxState of 0 is
    // sown before any seed is grown for harvest.
    bool pursue(const Wish& wish, int missing) {
        beginWith(wish);
        const TaskGoal& goal = wish.goal;
        // A goal without an item is treated as one for the dog, so the lines below may rely on
        // there being one.
        const ItemMeta* item = goal.itemMeta ? goal.itemMeta : itemNamed("dog");
        if (goal.className == "level" || goal.action == "order_complete") return earn();
        if (goal.hasFieldType()) return build(wish, *item);
        // Here the stock itself counts, so the whole count is asked for and not what is missing.
        if (!goal.hasEventType()) return obtain(*item, goal.count);
        if (goal.action == "do_picks") return clear(goal.className);
        if (goal.action == "create" && !item->pseudoItem) return purchase(wish, *item);
        if (goal.action == "pick" && goal.maxState == 0) return sowOne(*item);
        if (goal.action == "pick" && item->isSeed()) return grow(*item, missing);
        if (goal.action == "pick") return tendOne(*item);
        if (goal.action == "add_food_to_bowl") return fillBowl();
        if (goal.action == "factory_helper_collect") return fellByHelper();
        if (goal.action == "create" || goal.action == "factory_collect_product")
            return obtain(*item, stock(*item) + missing);
        return did([&] { look(wish); });
    }

    // ---- Paying and building ----

    bool payFor(const ResourceRequirements& price, auto step) {
        // Runs the step only when every cost is covered. Otherwise it takes one step towards the
        // first cost for which something can be done. A cost that must wait doesn't end the loop,
        // so that the others are worked for meanwhile.
        bool lacks = false;
        for (const RewardItem& cost : price.getNegativeRewardsArray()) {
            if (cost.isEnoughForApply()) continue;
            if (!cost.unlockerName.empty() && obtain(*itemNamed(cost.unlockerName), 1)) return true;
            // Costs are negative quantities, so the sign is turned: -3 asks for a stock of 3.
            if (obtain(*cost.meta, -wholePieces(cost.requiredQuantity))) return true;
            lacks = true;
        }
        return !lacks && did(step);
    }

    bool purchase(const Wish& wish, const ItemMeta& item) {
        return payFor(GameShopUtils::getResourceRequirements(item), [&] { buy(wish, item); });
    }

    // Works backwards from the finished thing. What the shop doesn't sell grows out of a stage
    // that names it in produceBuild; if no such stage stands on the estate, that one is built
    // first in the same way. The chain ends at something the shop sells, or with false where no
    // stage leads there.
    bool build(const Wish& wish, const ItemMeta& item) {
        if (item.itemName == "dog") return getPet(item);
        if (item.shoppable()) return purchase(wish, item);
        const ItemMeta* stage =
            itemThat([&](const ItemMeta& other) { return other.produceBuild == item.itemName; });
        if (!stage) return false;
        ObjectBase* site = estate().getFirstByItemName(stage->itemName);
        if (!site) return build(wish, *stage);
        return payFor(GameShopUtils::getResourceRequirements(*stage, "produce_build"),
                      [&] { finish(*site); });
    }

    bool getPet(const ItemMeta& pet) {
        const auto houses = estate().getAllByClass<PetHouseBase>();
        return !houses.empty() &&
               payFor(GameShopUtils::getResourceRequirements(pet), [&] { buyPet(*houses[0], pet); });
    }

    // ---- Goods ----

    bool obtain(const ItemMeta& item, int64_t count) {
        // The count is the stock to be reached, not an amount to add. With 4 in the barn and a
        // count of 7, 3 are missing.
        const int64_t missing = count - stock(item);
        // Nothing here can bring energy, so false leaves it to time.
        if (missing <= 0 || item.itemName == "energy") return false;
        if (item.itemName == "coins") return earn();
        if (item.itemName == "relic_shard") return grow(*itemNamed("potato"), 6);
        if (item.itemName == "relic_cog") return clear("all_stones");
        if (item.itemName == "relic_glass") return clear("all_bushes");
        if (item.itemName == "relic_jug")
            return payFor(GameShopUtils::getResourceRequirements(item), [&] { restore(item); });
        // What an animal, a tree or a seed yields leads back to its source. For seeds two pieces
        // are reckoned to a bed, rounded up: 5 missing ask for 3 beds, and 1 for one.
        if (const ItemMeta* source =
                itemThat([&](const ItemMeta& it) { return it.shopProduct == item.itemName; }))
            return source->isSeed() ? grow(*source, static_cast<int>(missing + 1) / 2) : tendOne(*source);
        // Only factories that already stand on the estate count, and the first with a recipe is
        // taken. None is built for the sake of the goods.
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
            // Any finished product is taken out, not just the one that is wanted. The lambda holds
            // its own copy of the slot's pointer rather than a reference into the queue.
            if (slot->isFinished()) return did([&, held = slot] { collect(factory, *held); });
            // What is already in the works counts as had. With 3 missing and 2 of them in the
            // queue, 1 is left to make; with 3 in the queue, he waits. Items are compared by
            // address.
            missing -= slot->itemMeta == &product;
        }
        return missing > 0 && factory.canAddToCraft() &&
               payFor(factory.getIngredientByCraftItem(product), [&] { make(factory, product); });
    }

    // The number is how many beds shall bear this seed at once. Whatever is ripe is reaped first,
    // as this also frees a bed. With 3 wanted and 2 growing, one more is sown, and the next only
    // at the next step.
    bool grow(const ItemMeta& seed, int beds) {
        const auto ripe = bedsThat(&GardenBedBase::isCOMPLETED);
        if (!ripe.empty()) return did([&] { use(*ripe[0]); });
        for (const GardenBedBase* bed : bedsThat(&GardenBedBase::isGROW))
            beds -= &bed->plant() == &seed;
        return beds > 0 && sowOne(seed);
    }

    bool sowOne(const ItemMeta& seed) {
        // Unlike payFor, this doesn't work for a price that can't be paid. It only gives up for
        // now, without a message.
        if (!GameShopUtils::isEnoughToBuy(seed, Command::CREATE, ShowMessage::no)) return false;
        const auto empty = bedsThat(&GardenBedBase::isWait);
        return !empty.empty() && did([&] { sow(*empty[0], seed); });
    }

    std::vector<GardenBedBase*> bedsThat(bool (GardenBedBase::*test)() const) const {
        auto beds = estate().getAllByClass<GardenBedBase>();
        std::erase_if(beds, [test](const GardenBedBase* bed) { return !(bed->*test)(); });
        return reachedFirst(std::move(beds));
    }

    template <class Kind>
    std::vector<Kind*> reachedFirst(std::vector<Kind*> all) const {
        // Those out of reach move to the end but stay in the list, and the order within both
        // groups is kept. So the callers that take the first one still get one when none is in
        // reach.
        std::ranges::stable_partition(all, [this](const ObjectBase* one) { return isInReach(*one); });
        return all;
    }

    // An animal or a fruit tree.
    bool tendOne(const ItemMeta& kind) {
        const auto all = reachedFirst(estate().getObjectsByItemName(kind.itemName));
        for (ObjectBase* one : all)
            if (const auto* tree = dynamic_cast<FruitTreeBase*>(one)) {
                // A tree that isn't ready, or for which there is no energy, is passed over, and
                // the next one is looked at.
                if (tree->isReadyForAction() && stock(*itemNamed("energy")) > 0)
                    return did([&] { use(*one); });
            } else if (auto& animal = dynamic_cast<AnimalBase&>(*one); !animal.isWorking()) {
                const bool isHungry = animal.isWaiting() && stock(animal.feedProduct()) < 1;
                return isHungry ? obtain(animal.feedProduct(), 1) : did([&] { tend(animal); });
            }
        // If all are busy, this is false and time has to pass. Only when there are none at all may
        // getFirst get one.
        return all.empty() && getFirst(kind);
    }

    // Or else cuts a way to the nearest one under the fog.
    bool clear(const std::string& tag) {
        if (stock(*itemNamed("energy")) < 1) return false;
        const auto nearest = [](const auto& objects, const Vec2& to) {
            // It needs a list that isn't empty, since the result is dereferenced at once. Both
            // uses test that before.
            return *std::ranges::min_element(
                objects, {}, [&](const auto* object) { return glm::distance(placeOf(*object), to); });
        };
        const Vec2 well = placeOf(*estate().getFirstByItemName("well"));
        auto growing = wildOnes(tag);
        if (!growing.empty()) return did([&] { use(*nearest(growing, well)); });
        const auto hidden = estate().getFogObjectsByTaskTag(tag);
        growing = wildOnes("all_wild_objects");
        std::erase_if(growing, [](const ObjectBase* object) { return !object->fogItem; });
        return !hidden.empty() && !growing.empty() &&
               did([&] { use(*nearest(growing, placeOf(*nearest(hidden, well)))); });
    }
    // Those that he reaches, if there are any.
    WorldObjects::Objects wildOnes(const std::string& tag) const {
        // What is already being removed or has been given up is left out for good. What is merely
        // out of reach comes back if nothing else remains.
        auto all = estate().getObjectsByTaskTag(tag, WorldObjects::Land::opened);
        std::erase_if(all, [this](const ObjectBase* object) {
            return object->inProcessRemoving || hasGivenUp(*object);
        });
        auto reached = all;
        std::erase_if(reached, [this](const ObjectBase* object) { return !isInReach(*object); });
        return reached.empty() ? all : reached;
    }
    static Vec2 placeOf(const ObjectBase& object) { return Vec2(object.x(), object.y()); }
    // The two overloads let one search measure distances between things on the estate and things
    // under the fog.
    static Vec2 placeOf(const PseudoFogItem& hidden) { return Vec2(hidden.x, hidden.y); }

    // ---- The rest ----

    // Orders, and carrots while there is nothing to do for those.
    bool earn() {
        // Orders need goods, goods may cost coins, and coins lead back here. The flag makes that
        // inner call return false, so the search goes on elsewhere instead of calling itself
        // forever.
        if (std::exchange(isEarning_, true)) return false;
        constexpr size_t seenAtOnce = 7;
        const auto& orders = OrderManager::instance().ordersData();
        bool worked = false;
        // Ends at the first order for which something was done, so no more than one step is taken
        // for all rows.
        for (size_t row = 0; row < std::min(orders.size(), seenAtOnce) && !worked; row++)
            worked = workFor(*orders[row], static_cast<int>(row));
        worked = worked || grow(*itemNamed("carrot"), 6);
        isEarning_ = false;
        return worked;
    }

    bool workFor(const OrderDetailBase& order, int row) {
        if (order.isReady()) return did([&] { deliver(order, row); });
        // any_of stops at the first item for which a step was taken. Items that are in stock
        // already give false and are passed over.
        return order.isActive() && std::ranges::any_of(order.itemsData(), [&](const OrderItemBase& item) {
                   return obtain(*item.itemMeta, item.count);
               });
    }

    bool fillBowl() {
        const auto houses = estate().getAllByClass<PetHouseBase>();
        // Without pet food nothing happens, and none is obtained for it here.
        return stock(*itemNamed("product_pet_food")) > 0 && did([&] { fill(*houses.at(0)); });
    }

    bool fellByHelper() {
        const auto huts = estate().getAllByClass<FactoryHelperBase>();
        if (huts.empty()) return false;
        FactoryHelperBase& hut = *huts[0];
        // The hut's store is emptied before it gets another tree, and a new one is only chosen
        // while none is being felled.
        if (hut.currentBarnSize() > 0) return did([&] { empty(hut); });
        auto trees = estate().getAllByClass<WildObjectBase>(WorldObjects::Land::opened);
        std::erase_if(trees, [&](WildObjectBase* tree) { return !tree->canBeRemovedByFactory(hut.meta()); });
        return std::ranges::none_of(trees, &WildObjectBase::isBeingRemovedByFactory) &&
               did([&] { fell(hut, *trees.at(0)); });
    }

private:
    // True while earn() runs. A step that throws leaves it set, which is why playOn clears it
    // before anything else.
    bool isEarning_ = false;
};

}  // namespace wrenholt
