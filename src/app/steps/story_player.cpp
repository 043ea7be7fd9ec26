#include "app/steps/story_player.h"

#include "app/steps/hand.h"
#include "app/steps/place.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "display/tools/line_of_sight.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/factories/factory_base.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "platform/users/game_user.h"
#include "quests/help/task_help_controller.h"
#include "quests/orders/order_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

std::string fileOf(const std::string& picture) {
    return picture.substr(picture.rfind('/') + 1);
}

std::string quoted(const std::string& text) {
    return '"' + text + '"';
}

// Each of its wishes does at most one thing, and tells whether there was one to do.
class StoryPlayer {
public:
    StoryPlayer(Session& session, std::vector<int> tasks)
        : session_(session), hand_(session), tasks_(std::move(tasks)) {}

    void play() {
        constexpr double secondsPerLook = 10, longest = 5 * 3600;
        double idle = 0;
        while (!isDone()) {
            lookUp();
            if (tryToPlayOn()) {
                idle = 0;
                session_.waitForCommands();
                continue;
            }
            if ((idle += secondsPerLook) > longest) throw StepFailed("the story doesn't go on");
            Clock::instance().jump(secondsPerLook);
            session_.wait(0.1);
        }
        lookUp();
    }

private:
    // What pops up amid a step, as a new level, makes him begin that again.
    bool tryToPlayOn() {
        for (int interruptions = 0;; interruptions++)
            try {
                return playOn();
            } catch (const StepFailed&) {
                isEarning_ = false;
                if (interruptions == 2) throw;
                lookUp();
            }
    }

    static WorldObjects& estate() { return GameContext::world->objects; }
    static int64_t stock(const ItemMeta& item) { return RewardManager::instance().getResourceGetter(item); }
    template <class Test>
    static const ItemMeta* itemThat(Test test) {
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
            if (test(*item)) return item;
        return nullptr;
    }
    static bool did(auto step) {
        step();
        return true;
    }

    // ---- His hand ----

    void tap(const std::string& place) { hand_.tap(hand_.reach(Place(place))); }
    static bool isThere(const std::string& place) { return Place(place).tapPixel().has_value(); }
    void waitFor(const std::string& place) {
        session_.until([&] { return isThere(place); }, place + " doesn't come");
    }
    static std::string nameOf(const ObjectBase& object) {
        return fmt::format("{}#{}", object.itemName(), object.objectDBID());
    }

    // A tutorial holds him by the hand.
    void obey() {
        while (TutorManager::instance().isInProgress()) {
            std::optional<Vec2> pixel;
            session_.until(
                [&] {
                    pixel = Place("arrow").tapPixel();
                    if (!pixel) pixel = Place("AvatarMessageWindow/ContinueButton").tapPixel();
                    return pixel || !TutorManager::instance().isInProgress();
                },
                "the tutorial points at nothing that can be tapped");
            if (pixel) hand_.tap(*pixel);
            session_.wait(1);
        }
    }

    // Closes what has popped up, as a new level or a talk.
    void lookUp() {
        const WindowsManager& windows = WindowsManager::instance();
        session_.waitForEstate();
        obey();
        for (int calmFrames = 0, tries = 0; calmFrames < 12; calmFrames++) {
            session_.frame();
            if (windows.openedOrOpeningWindowNames().empty()) continue;
            calmFrames = 0;
            if (!windows.activeWindow()) continue;
            if (++tries > 100) throw StepFailed("a window stays");
            hand_.type({.key = Key::escape});
            session_.wait(0.3);
        }
    }

    // The tools stand above what was tapped: three in an arc, one or two side by side.
    void useTool(const ObjectBase& object, int number = 1) {
        tap(nameOf(object));
        useOpenTool(number);
    }
    void useOpenTool(int number) {
        const auto tool = [](int slot) { return fmt::format("action_{}_detection_area", slot); };
        session_.until([&] { return isThere(tool(1)) || isThere(tool(4)); }, "it offers no tools");
        tap(tool(isThere(tool(1)) ? number : 3 + number));
    }

    // ---- The task book ----

    void openTask(const TaskBase& task) {
        tap("QuestButton");
        waitFor("TasksListWindow");
        session_.wait(0.5);
        for (int page = 0; page < 10; page++) {
            std::map<float, std::string> cards;
            for (const Object* button : tappableButtons())
                if (button->name().starts_with("TasksListItemIcon"))
                    cards[pixelsOf(*button).min.x] = button->name();
            for (const auto& [x, card] : cards) {
                tap(card);
                if (titleOfTask().starts_with(task.taskTitle())) return;
                tap("TaskWindow/CloseButton");
                session_.until([] { return !Place("TaskWindow").isThere(); }, "the task's window stays");
                session_.wait(0.3);
                if (isThere("PlayButton")) hand_.type({.key = Key::escape});
                waitFor("TasksListWindow");
            }
            tap("TasksListWindow/RightArrow");
            session_.wait(0.5);
        }
        throw StepFailed(task.taskTitle() + " isn't in the task book");
    }

    // A chapter begins with a talk, and a chain has its map.
    std::string titleOfTask() {
        const Place title("TaskWindow/TitleLabel");
        session_.until(
            [&] {
                if (isThere("FirstMessageText")) hand_.type({.key = Key::escape});
                if (isThere("PlayButton")) tap("PlayButton");
                return title.shown() && !isThere("FirstMessageText");
            },
            "its card opens nothing");
        return textsOn(*title.shown());
    }

    bool complete(const TaskBase& task) {
        fmt::print("{:3} min, level {:2}, {:5} coins, {:3} energy: {}\n",
                   (Clock::instance().utc() - beginning_) / 60'000, player().level, player().game_coins,
                   stock(*itemNamed("energy")), task.taskTitle());
        openTask(task);
        tap("TaskWindow/OkButton");
        session_.until([] { return !Place("TaskWindow").isThere(); }, "the task's window stays");
        session_.wait(1.1);  // its card shrinks first
        return true;
    }

    // What the game shows him must be something that he can tap, or a window. Of a level it can only speak.
    void askForHelp(const TaskBase& task, const TaskGoal& goal) {
        const bool isToldOnly = goal.className == "level";
        bool isTold = false;
        openTask(task);
        const std::string title = goal.description().substr(0, goal.description().find('{'));
        tap(quoted(title) + "/FindButton");
        session_.until(
            [&] {
                if (isThere("AvatarMessageWindow")) {
                    tap("AvatarMessageWindow");
                    isTold = true;
                }
                return isShownAWindow() || Place("arrow").isThere() || (isToldOnly && isTold);
            },
            fmt::format("\"Show me\" shows nothing for \"{}\"", goal.description()));
        if (Place("arrow").isThere()) hand_.reach(Place("arrow"));
    }

    // Neither words nor the book that he has come from.
    static bool isShownAWindow() {
        constexpr std::string_view shownNothing[] = {Windows::AvatarMessageWindow, Windows::MessageWindow,
                                                     Windows::TaskWindow, Windows::TasksListWindow};
        const UIWindow* window = WindowsManager::instance().activeWindow();
        return window && std::ranges::count(shownNothing, window->windowName()) == 0;
    }

    bool playOn() {
        for (TaskBase* task : TaskManager::instance().heroActiveTasks()) {
            if (std::ranges::count(tasks_, task->taskId()) == 0) continue;
            if (task->canCompleteTask()) return complete(*task);
            for (const TaskGoal* goal : task->getVisibleTaskGoals())
                if (!task->isReadyGoal(goal->index) &&
                    pursue(*task, *goal, goal->count - task->goalCurrent(goal->index)))
                    return true;
        }
        return false;
    }

    // Before he does it in his own way, he asks once where it is done.
    bool pursue(const TaskBase& task, const TaskGoal& goal, int missing) {
        const std::pair about(task.taskId(), goal.index);
        if (TaskHelpController::canProcess(goal) && !asked_.contains(about)) {
            askForHelp(task, goal);
            asked_.insert(about);
            lookUp();
        }
        const ItemMeta* item = goal.itemMeta ? goal.itemMeta : itemNamed("dog");
        if (goal.className == "level" || goal.action == "order_complete") return earn();
        if (goal.hasFieldType()) return build(task, goal, *item);
        if (!goal.hasEventType()) return obtain(*item, goal.count);
        if (goal.action == "do_picks") return clear(goal.className);
        if (goal.action == "create" && !item->pseudoItem) return buy(task, goal, *item);
        if (goal.action == "pick" && goal.maxState == 0) return sow(*item);
        if (goal.action == "pick" && item->isSeed()) return grow(*item, missing);
        if (goal.action == "pick") return tend(*item);
        if (goal.action == "add_food_to_bowl") return fillBowl();
        if (goal.action == "factory_helper_collect") return fellByHelper();
        if (goal.action == "create" || goal.action == "factory_collect_product")
            return obtain(*item, stock(*item) + missing);
        return look(task, goal);
    }

    // The game leads him from one thing to the next.
    bool look(const TaskBase& task, const TaskGoal& goal) {
        askForHelp(task, goal);
        for (int step = 0; step < 6 && !task.isReadyGoal(goal.index); step++) {
            tap("arrow");
            session_.wait(1.5);
        }
        return true;
    }

    // ---- Paying and building ----

    bool payFor(const ResourceRequirements& price, auto step) {
        bool lacks = false;
        for (const RewardItem& cost : price.getNegativeRewardsArray()) {
            if (cost.isEnoughForApply()) continue;
            if (obtain(*cost.meta, -wholePieces(cost.requiredQuantity))) return true;
            lacks = true;
        }
        return !lacks && did(step);
    }

    bool buy(const TaskBase& task, const TaskGoal& goal, const ItemMeta& item) {
        return payFor(GameShopUtils::getResourceRequirements(item), [&] {
            askForHelp(task, goal);
            tap("arrow/BuyForCoinButton");
            place();
        });
    }

    // Where the game proposes. If there is no room, it shows him what to clear.
    void place() {
        session_.until([] { return isThere("button_accept") || isThere("AvatarMessageWindow"); },
                       "no place is offered");
        if (isThere("AvatarMessageWindow")) {
            tap("AvatarMessageWindow");
            tap("arrow");
            return useOpenTool(1);
        }
        tap("button_accept");
        session_.wait(1);
        if (isThere("button_cancel")) tap("button_cancel");
    }

    bool build(const TaskBase& task, const TaskGoal& goal, const ItemMeta& item) {
        if (item.itemName == "dog") return buyPet(item);
        const ItemMeta* stage =
            itemThat([&](const ItemMeta& other) { return other.produceBuild == item.itemName; });
        if (!stage) return buy(task, goal, item);
        const ObjectBase* site = estate().getFirstByItemName(stage->itemName);
        if (!site) return build(task, goal, *stage);
        return payFor(GameShopUtils::getResourceRequirements(*stage, "produce_build"), [&] {
            tap(nameOf(*site));
            tap("ButtonComplete");
        });
    }

    bool buyPet(const ItemMeta& pet) {
        const ObjectBase* house = estate().getFirstByItemName("pet_house");
        return house && payFor(GameShopUtils::getResourceRequirements(pet), [&] {
                   useTool(*house);
                   tap(quoted(pet.description) + "/BuyForCoinButton");
                   place();
               });
    }

    // ---- Goods ----

    bool obtain(const ItemMeta& item, int64_t count) {
        const int64_t missing = count - stock(item);
        if (missing <= 0 || item.itemName == "energy") return false;
        if (item.itemName == "coins") return earn();
        if (item.itemName == "relic_shard") return grow(*itemNamed("potato"), 6);
        if (item.itemName == "relic_jug") return restore(item);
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
        for (const auto& slot : std::vector(factory.items())) {
            if (slot->isFinished())
                return did([&] {
                    tap(nameOf(factory));
                    tap("AnchorQueue/" + fileOf(slot->itemMeta->iconName));
                });
            missing -= slot->itemMeta == &product;
        }
        return missing > 0 && factory.canAddToCraft() &&
               payFor(factory.getIngredientByCraftItem(product), [&] {
                   product.isRelic() ? openRelic("RelicPartIcon1/ButtonMake") : tap(nameOf(factory));
                   tap(findRecipe(product) + "/ButtonCreate");
               });
    }

    std::string findRecipe(const ItemMeta& product) {
        const UIWindow* window = nullptr;
        session_.until([&] { return window = WindowsManager::instance().activeWindow(); }, "no window opens");
        // The card with his next step may name it, too.
        const std::string title = fmt::format("{}/{}", window->windowName(), quoted(product.description));
        for (const char* arrow : {"ArrowRight", "ArrowLeft"})
            for (int page = 0; page < 6; page++) {
                session_.wait(0.8);
                if (isThere(title + "/ButtonCreate")) return title;
                if (isThere(arrow)) tap(arrow);
            }
        throw StepFailed("there is no recipe for " + title);
    }

    bool restore(const ItemMeta& relic) {
        return payFor(GameShopUtils::getResourceRequirements(relic), [&] {
            openRelic("\"Restore\"");
            tap("\"Take\"");
        });
    }

    // Its own recipes are only offered there.
    void openRelic(const std::string& button) {
        tap("RelicsButton");
        tap("jug.png");
        tap(button);
    }

    bool grow(const ItemMeta& seed, int beds) {
        for (const GardenBedBase* bed : estate().getAllByClass<GardenBedBase>()) {
            if (bed->isCOMPLETED()) return did([&] { useTool(*bed); });
            beds -= &bed->plant() == &seed && bed->isGROW();
        }
        return beds > 0 && sow(seed);
    }

    bool sow(const ItemMeta& seed) {
        if (!GameShopUtils::isEnoughToBuy(seed, Command::CREATE, ShowMessage::no)) return false;
        for (const GardenBedBase* bed : estate().getAllByClass<GardenBedBase>())
            if (bed->isWait())
                return did([&] {
                    tap(nameOf(*bed));
                    findSeed(seed);
                });
        return false;
    }

    void findSeed(const ItemMeta& seed) {
        const std::string picture = fmt::format("cursor_{}.png", seed.pickCursor());
        for (int page = 0; page < 5; page++) {
            session_.wait(0.6);
            if (isThere(picture)) return tap(picture);
            tap(fmt::format("ObjectBaseCropsTooltipPaginatorIcon{}", page + 1));
        }
        throw StepFailed("the bed doesn't offer " + picture);
    }

    // An animal or a fruit tree.
    bool tend(const ItemMeta& kind) {
        for (ObjectBase* one : estate().getObjectsByItemName(kind.itemName)) {
            const auto use = [&] { useTool(*one); };
            if (const auto* tree = dynamic_cast<FruitTreeBase*>(one)) {
                if (tree->isReadyForAction() && stock(*itemNamed("energy")) > 0) return did(use);
            } else if (const auto& animal = dynamic_cast<AnimalBase&>(*one); !animal.isWorking()) {
                const ItemMeta& shown =
                    animal.isWaiting() ? animal.feedProduct() : ItemMeta::orNone(itemNamed(kind.shopProduct));
                if (animal.isWaiting() && stock(shown) < 1) return obtain(shown, 1);
                // Its bubble does the same, and hides whatever stands behind.
                const std::string bubble = fileOf(shown.iconName);
                return did([&] { isThere(bubble) ? tap(bubble) : use(); });
            }
        }
        return false;
    }

    // Or else cuts a way to the nearest one under the fog.
    bool clear(const std::string& tag) {
        if (stock(*itemNamed("energy")) < 1) return false;
        constexpr auto opened = WorldObjects::Land::opened;
        const auto nearest = [](const auto& objects, const Vec2& to) {
            return *std::ranges::min_element(
                objects, {}, [&](const auto* object) { return glm::distance(placeOf(*object), to); });
        };
        const Vec2 well = placeOf(*estate().getFirstByItemName("well"));
        const auto growing = [this](const std::string& tag) {
            auto objects = estate().getObjectsByTaskTag(tag, opened);
            std::erase_if(objects, [](const ObjectBase* object) { return object->inProcessRemoving; });
            auto seen = objects;
            std::erase_if(seen, [this](const ObjectBase* object) {
                return isHidden(*object) || outOfReach_.contains(object->objectDBID());
            });
            return seen.empty() ? objects : seen;
        };
        auto seen = growing(tag);
        if (!seen.empty()) return did([&] { cut(*nearest(seen, well)); });
        const auto hidden = estate().getFogObjectsByTaskTag(tag);
        seen = growing("all_wild_objects");
        std::erase_if(seen, [](const ObjectBase* object) { return !object->fogItem; });
        return !hidden.empty() && did([&] { cut(*nearest(seen, placeOf(*nearest(hidden, well)))); });
    }
    // If a hen's bubble hangs before it, he takes another one next time.
    void cut(const ObjectBase& plant) {
        outOfReach_.insert(plant.objectDBID());
        useTool(plant);
        outOfReach_.erase(plant.objectDBID());
    }
    static Vec2 placeOf(const ObjectBase& object) { return Vec2(object.x(), object.y()); }
    static Vec2 placeOf(const PseudoFogItem& hidden) { return Vec2(hidden.x, hidden.y); }

    // ---- The rest ----

    // Orders, and carrots while there is nothing to do for those.
    bool earn() {
        if (std::exchange(isEarning_, true)) return false;
        constexpr size_t seenAtOnce = 7;
        const auto& orders = OrderManager::instance().ordersData();
        bool worked = false;
        for (size_t row = 0; row < std::min(orders.size(), seenAtOnce) && !worked; row++)
            worked = workFor(*orders[row], static_cast<int>(row));
        worked = worked || grow(*itemNamed("carrot"), 6);
        isEarning_ = false;
        return worked;
    }

    bool workFor(const OrderDetailBase& order, int row) {
        if (order.isReady()) return did([&] { deliver(row); });
        return order.isActive() && std::ranges::any_of(order.itemsData(), [&](const OrderItemBase& item) {
                   return obtain(*item.itemMeta, item.count);
               });
    }

    void deliver(int row) {
        tap(nameOf(*estate().getFirstByItemName("trade_post")));
        waitFor("CompleteOrderButton");
        tap(fmt::format("OrderItemIcon{}", row));
        tap("CompleteOrderButton");
        session_.wait(0.5);
    }

    bool fillBowl() {
        const auto houses = estate().getAllByClass<PetHouseBase>();
        return stock(*itemNamed("product_pet_food")) > 0 && did([&] { useTool(*houses.at(0), 3); });
    }

    bool fellByHelper() {
        const auto huts = estate().getAllByClass<FactoryHelperBase>();
        if (huts.empty()) return false;
        if (huts[0]->currentBarnSize() > 0)
            return did([&] {
                tap(nameOf(*huts[0]));
                tap("take_all_button");
            });
        auto trees = estate().getAllByClass<WildObjectBase>(WorldObjects::Land::opened);
        std::erase_if(
            trees, [&](const WildObjectBase* tree) { return !tree->canBeRemovedByFactory(huts[0]->meta()); });
        return std::ranges::none_of(trees, &WildObjectBase::isBeingRemovedByFactory) && did([&] {
                   tap(nameOf(*huts[0]));
                   tap("choose_tree_button");
                   tap(nameOf(*trees.at(0)));
               });
    }

    const int64_t beginning_ = Clock::instance().utc();
    bool isEarning_ = false;
    std::set<std::pair<int, int>> asked_;  // tasks and their goals
    std::set<int> outOfReach_;
    bool isDone() const {
        return std::ranges::all_of(tasks_,
                                   [](int id) { return TaskManager::instance().isTaskCompleted(id); });
    }

    Session& session_;
    Hand hand_;
    const std::vector<int> tasks_;
};

}  // namespace

void playStory(Session& session, std::vector<int> tasks) {
    StoryPlayer(session, std::move(tasks)).play();
}

}  // namespace wrenholt
