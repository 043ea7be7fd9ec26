/*
 * Drives the running client by taps and the escape key until the given tasks are completed or a
 * stretch of game time is over. The loop in playUntil clears away windows, asks the inherited
 * wishes for one thing to do, and lets the clock jump ahead when there is none. The wishes decide
 * what comes next and call the overrides here, which find places on the screen and tap them
 * through the Hand. A StepFailed amid this closes what has popped up and lets the decision be made
 * afresh, so each override must bear being begun again. What he has asked, bought unasked or
 * failed to reach is remembered between the steps.
 */
#include "app/steps/story_player.h"

#include "app/steps/eager_wishes.h"
#include "app/steps/hand.h"
#include "app/steps/place.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "core/commands/game_action_processor.h"
#include "display/tools/line_of_sight.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/users/game_user.h"
#include "quests/help/task_help_controller.h"
#include "tessel/base/clock.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole name comes back.
// "icons/food/bread.png" gives "bread.png".
std::string fileOf(const std::string& picture) {
    return picture.substr(picture.rfind('/') + 1);
}

// Callers put the words that stand on the screen in quotes, as a shop tab's localized name, and
// leave the names of windows and buttons bare.
std::string quoted(const std::string& text) {
    return '"' + text + '"';
}

class StoryPlayer final : public EagerWishes {
public:
    StoryPlayer(PlaySession& session, std::vector<int> tasks, Eager eager)
        : session_(session), hand_(session), tasks_(std::move(tasks)), eager_(eager) {
        session.lateFrames = 0;  // he talks with nobody
    }

    void play() {
        playUntil([this] { return isDone(); });
    }

    // Both figures count from this player's start: experience as a difference, and the goods from
    // delivered_, which begins at zero. A step under way at the end is still finished, so the run
    // may last a little longer than asked.
    Earnings liveOnOrders(double minutes) {
        const int64_t before = player().exp();
        // The clock counts in milliseconds: 90 minutes are 5,400,000 of them.
        const int64_t end = beginning_ + static_cast<int64_t>(minutes * 60'000);
        playUntil([end] { return Clock::instance().utc() >= end; });
        return {player().exp() - before, delivered_};
    }

private:
    // The test is only asked between whole steps. Throws StepFailed after five hours of game time
    // in which nothing could be done, or if diamonds have been spent.
    void playUntil(const std::function<bool()>& isOver) {
        const int64_t diamonds = stock(*itemNamed("gold"));
        constexpr double secondsPerLook = 10, longest = 5 * 3600;
        double idle = 0;
        while (!isOver()) {
            lookUp();
            if (tryToPlayOn()) {
                idle = 0;
                // The queue is emptied first, so that neither a restart nor the next decision
                // comes while a command still waits in it.
                session_.waitForCommands();
                session_.restartAtTimes();
                continue;
            }
            // Each fruitless look adds 10 seconds, and any success sets the sum back to zero. 1800
            // looks in a row make 18,000 seconds and still pass; the next one throws.
            if ((idle += secondsPerLook) > longest) throw StepFailed("the story doesn't go on");
            Clock::instance().jump(secondsPerLook);
            // The clock has jumped ten seconds, but only a tenth of a second of frames goes by
            // before he looks again.
            session_.wait(0.1);
        }
        lookUp();
        // Only the balance at the end counts: from 50 diamonds, 52 or 50 pass and 49 throws.
        if (stock(*itemNamed("gold")) < diamonds) throw StepFailed("diamonds are gone that he never spent");
    }

    // What pops up amid a step, as a new level, makes him begin that again.
    bool tryToPlayOn() {
        for (int interruptions = 0;; interruptions++)
            try {
                // The order is the priority: what can be had early, then the tasks, then orders.
                // Without tasks playOn does nothing but clear the earning flag, which a throw amid
                // earn() would have left set.
                return (eager_ == Eager::yes && getAhead()) || playOn() || (tasks_.empty() && earn());
            } catch (const StepFailed&) {
                // Four failures are forgiven, and the fifth is passed on to the caller. A failure
                // of lookUp itself isn't caught here and ends the run at once.
                if (interruptions == 4) throw;
                lookUp();
            }
    }

    // ---- His hand ----

    void tap(const std::string& place) { hand_.tap(hand_.reach(Place(place))); }
    // It asks for a pixel that can be tapped, not merely whether the thing exists. Place::isThere,
    // which some steps use instead, is another question.
    static bool isThere(const std::string& place) { return Place(place).tapPixel().has_value(); }
    void waitFor(const std::string& place) {
        session_.until([&] { return isThere(place); }, place + " doesn't come");
    }
    // A place on the estate, as "hen#42": the id tells one object from others of its kind.
    static std::string nameOf(const ObjectBase& object) {
        return fmt::format("{}#{}", object.itemName(), object.objectDBID());
    }

    // A tutorial holds him by the hand.
    void obey() {
        while (TutorManager::instance().isInProgress()) {
            std::optional<Vec2> pixel;
            // The tutorial may end while he waits for its arrow, so that ends the wait as well,
            // and then there is no pixel to tap.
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
        // Twelve frames without a window must pass before he trusts the calm, as one window may
        // follow another. Each window seen starts the count again.
        for (int calmFrames = 0, tries = 0; calmFrames < 12; calmFrames++) {
            session_.frame();
            if (windows.openedOrOpeningWindowNames().empty()) continue;
            calmFrames = 0;
            // A window that is still opening can't be answered yet. Such frames don't count as
            // tries, either.
            if (!windows.activeWindow()) continue;
            if (++tries > 100) throw StepFailed("a window stays");
            isThere("OkayButton") ? tap("OkayButton") : hand_.type({.key = Key::escape});
            session_.wait(0.3);
        }
    }

    // The tools stand above what was tapped: three in an arc, one or two side by side.
    void useTool(const ObjectBase& object, int number = 1) {
        // The state is noted before the tap, since the tap alone may do the work. If the state has
        // changed or the object waits in the queue, no tools are open, and looking for them would
        // fail.
        const tessel::Handle<const ObjectBase> used(&object);
        // The tap may take the object off the estate, so it is held by a handle that is tested
        // before anything is read from it again.
        const int state = object.state();
        tap(nameOf(object));
        // A second tap reaps what is ripe.
        if (used && used->state() == state && !GameActionProcessor::actionsQueue().objectInQueue(&*used))
            useOpenTool(number);
    }
    void useOpenTool(int number) {
        const auto tool = [](int slot) { return fmt::format("action_{}_detection_area", slot); };
        session_.until([&] { return isThere(tool(1)) || isThere(tool(4)); }, "it offers no tools");
        // Slots 1 to 3 belong to the arc, and the others follow from 4. So the first tool is slot
        // 1 in an arc and slot 4 otherwise, and the third of an arc is slot 3.
        tap(tool(isThere(tool(1)) ? number : 3 + number));
    }

    // ---- The task book ----

    void openTask(const TaskBase& task) {
        tap("QuestButton");
        waitFor("TasksListWindow");
        session_.wait(0.5);
        for (int page = 0; page < 10; page++) {
            // The names are gathered before the first tap, as every wrong card closes and opens
            // windows. Sorting by the left edge makes him try them from left to right.
            std::map<float, std::string> cards;
            for (const Object* button : tappableButtons())
                if (button->name().starts_with("TasksListItemIcon"))
                    cards[pixelsOf(*button).min.x] = button->name();
            for (const auto& [x, card] : cards) {
                tap(card);
                // The label may say more than the title, so only its beginning is compared. On
                // success the task's window stays open, which complete() and askForHelp() rely on.
                if (titleOfTask().starts_with(task.taskTitle())) return;
                tap("TaskWindow/CloseButton");
                session_.until([] { return !Place("TaskWindow").isThere(); }, "the task's window stays");
                session_.wait(0.3);
                // A chain's map may be left over when the task's window has closed, and has to go
                // before the list can be tapped.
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
        // Both the talk and the map may come in either order and cover the title, so each look
        // clears whichever is there until the label shows freely.
        session_.until(
            [&] {
                if (isThere("FirstMessageText")) hand_.type({.key = Key::escape});
                if (isThere("PlayButton")) tap("PlayButton");
                return title.shown() && !isThere("FirstMessageText");
            },
            "its card opens nothing");
        return textsOn(*title.shown());
    }

    void complete(TaskBase& task) override {
        fmt::print("{:3} min, level {:2}, {:5} coins, {:3} energy: {}\n",
                   (Clock::instance().utc() - beginning_) / 60'000, player().level, player().game_coins,
                   stock(*itemNamed("energy")), task.taskTitle());
        openTask(task);
        tap("TaskWindow/OkButton");
        session_.until([] { return !Place("TaskWindow").isThere(); }, "the task's window stays");
        session_.wait(1.1);  // its card shrinks first
    }

    // What the game shows him must be something that he can tap, or a window. Of a level it can only speak.
    void askForHelp(const Wish& wish) {
        const auto& [task, goal] = wish;
        const bool isToldOnly = goal.className == "level";
        openTask(task);
        // The text is cut before its first brace, where a value is filled in. Without a brace find
        // gives npos, and substr keeps it all.
        const std::string title = goal.description().substr(0, goal.description().find('{'));
        tap(quoted(title) + "/FindButton");
        session_.until(
            [&] {
                if (isThere("AvatarMessageWindow")) tap("AvatarMessageWindow");
                return isShownAWindow() || Place("arrow").isThere() ||
                       (isToldOnly && isThere("MessageWindow"));
            },
            fmt::format("\"Show me\" shows nothing for \"{}\"", goal.description()));
        // An animal may walk behind another's bubble.
        const Place arrow("arrow");
        if (arrow.isThere() && !dynamic_cast<AnimalBase*>(arrow.object())) hand_.reach(arrow);
    }

    // Neither words nor the book that he has come from.
    static bool isShownAWindow() {
        constexpr std::string_view shownNothing[] = {Windows::AvatarMessageWindow, Windows::MessageWindow,
                                                     Windows::TaskWindow, Windows::TasksListWindow};
        const UIWindow* window = WindowsManager::instance().activeWindow();
        return window && std::ranges::count(shownNothing, window->windowName()) == 0;
    }

    // Before he does it in his own way, he asks once where it is done.
    void beginWith(const Wish& wish) override {
        // The goal's index is only unique within its task, so both make the key.
        const std::pair about(wish.task.taskId(), wish.goal.index);
        if (!TaskHelpController::canProcess(wish.goal) || asked_.contains(about)) return;
        askForHelp(wish);
        // Noted only once the help has worked: if something interrupts it, the next attempt asks
        // again.
        asked_.insert(about);
        lookUp();
    }

    // The game leads him from one thing to the next.
    void look(const Wish& wish) override {
        askForHelp(wish);
        // It stops as soon as the goal is reached, and after six taps in any case. If the goal is
        // still open then, the next decision comes back to it.
        for (int step = 0; step < 6 && !wish.task.isReadyGoal(wish.goal.index); step++) {
            tap("arrow");
            session_.wait(1.5);
        }
    }

    // ---- Buying and building ----

    void buy(const Wish& wish, const ItemMeta& item) override {
        const auto count = [&] { return estate().getObjectsByItemName(item.itemName).size(); };
        const size_t before = count();
        askForHelp(wish);
        // Nothing is bought this time. Selling one was the step, and the wish comes again with
        // room for the new one.
        if (GameShopUtils::limitIsReached(item)) return partWithOne(item);
        // Both conditions are needed: place() may have cleared the ground instead of building, so
        // being in the set doesn't prove that the thing stands.
        if (boughtUnasked_.contains(&item) && estate().getFirstByItemName(item.itemName))
            throw StepFailed("he has to buy again what he has bought already: " + item.description);
        tap("arrow/BuyForCoinButton");
        place();
        // An unchanged count is fine, as place() may only have cleared something. From 2 before, 3
        // passes and 4 throws.
        if (count() > before + 1) throw StepFailed("he has bought more than one " + item.itemName);
    }

    // The game points at one for which something better may come, and he takes one of its kind.
    void partWithOne(const ItemMeta& better) {
        const auto candidates = estate().getObjectsByItemName(Place("arrow").object()->itemName());
        // He prefers one that can be tapped as the view stands. If there is none, he goes to the
        // one under the arrow.
        const auto one = std::ranges::find_if(candidates, [](auto* each) { return isThere(nameOf(*each)); });
        hand_.tap(hand_.reach(Place(one == candidates.end() ? "arrow" : nameOf(**one))), 1.5);
        tap("QZObjectBaseMoveTooltip/action_3_detection_area");
        tap("\"Yes\"");
        session_.until([&] { return !GameShopUtils::limitIsReached(better); }, "it can't be sold");
        keepRoomFor(better);
    }

    void buyInShop(const ItemMeta& item) override {
        // A department that isn't listed makes at() throw std::out_of_range, which tryToPlayOn
        // doesn't catch as it does StepFailed.
        static const std::map<std::string_view, std::string_view> tabs = {
            {GameShopDepartments::FARM, "FarmShopCategory"},
            {GameShopDepartments::BUILDINGS, "HousesShopCategory"},
            {GameShopDepartments::DECOR, "DecorShopCategory"}};
        tap("ShopButtonBack");
        tap(quoted(localized(tabs.at(item.shopDepartment()))));
        const std::string shelf = quoted(localized("subDep_" + item.shopSubDepartment()));
        session_.wait(0.5);
        // The shelf's tab is optional: where there is none, the search goes on in the department
        // as it opened.
        if (isThere(shelf)) tap(shelf);
        tap(findCard(item, "BuyForCoinButton"));
        place();
        boughtUnasked_.insert(&item);
    }

    void buyPet(PetHouseBase& house, const ItemMeta& pet) override {
        useTool(house);
        tap(quoted(pet.description) + "/BuyForCoinButton");
        place();
    }

    // Where the game proposes. If there is no room, it shows him what to clear.
    void place() {
        session_.until([] { return isThere("button_accept") || isThere("AvatarMessageWindow"); },
                       "no place is offered");
        if (isThere("AvatarMessageWindow")) {
            tap("AvatarMessageWindow");
            tap("arrow");
            // This returns with nothing placed. The same wish comes again later and finds more
            // room.
            return useOpenTool(1);
        }
        tap("button_accept");
        session_.wait(1);
        // Accepting may leave the action in hand, ready for another piece. Escape puts it down, so
        // that the next tap doesn't place one more.
        if (GameContext::world3D->actionManager.currentAction()->isInUse()) hand_.type({.key = Key::escape});
    }

    void finish(ObjectBase& site) override {
        tap(nameOf(site));
        tap("ButtonComplete");
    }

    // ---- Workshops and relics ----

    void collect(FactoryBase& factory, const FactorySlotItem& slot) override {
        const std::string picture = fileOf(slot.itemMeta->iconName);
        tap(nameOf(factory));
        tap("AnchorQueue/" + picture);
    }

    void make(FactoryBase& factory, const ItemMeta& product) override {
        product.isRelic() ? openRelic("RelicPartIcon1/ButtonMake") : tap(nameOf(factory));
        tap(findCard(product, "ButtonCreate"));
    }

    // Returns the place of the button without tapping it. The window may open on any page, so he
    // leafs up to twelve times to the right and then to the left.
    std::string findCard(const ItemMeta& item, std::string_view button) {
        const UIWindow* window = nullptr;
        session_.until([&] { return window = WindowsManager::instance().activeWindow(); }, "no window opens");
        // The card with his next step may name it, too.
        const std::string place =
            fmt::format("{}/{}/{}", window->windowName(), quoted(item.description), button);
        for (const char* arrow : {"ArrowRight", "ArrowLeft"})
            for (int page = 0; page < 12; page++) {
                session_.wait(0.8);
                if (isThere(place)) return place;
                if (isThere(arrow)) tap(arrow);
            }
        throw StepFailed("there is no " + place);
    }

    void restore(const ItemMeta&) override {
        openRelic("\"Restore\"");
        tap("\"Take\"");
    }

    // Its own recipes are only offered there.
    void openRelic(const std::string& button) {
        tap("RelicsButton");
        tap("jug.png");
        tap(button);
    }

    // ---- Fields and animals ----

    // If a hen's bubble hangs before it, he takes another one next time.
    void tryAt(const ObjectBase& object, auto step) {
        const int id = object.objectDBID();
        // Marked before the step and cleared after it, without a guard on purpose of the flow: if
        // the step throws, the mark stays, and the next attempt prefers another object. It goes
        // when a later step at the same one succeeds.
        outOfReach_.insert(id);
        step();
        outOfReach_.erase(id);
    }
    void use(ObjectBase& object) override {
        tryAt(object, [&] { useTool(object); });
    }
    bool isInReach(const ObjectBase& object) const override {
        return !isHidden(object) && !outOfReach_.contains(object.objectDBID());
    }

    bool hasGivenUp(const ObjectBase& object) const override {
        return outOfReach_.contains(object.objectDBID());
    }

    void sow(GardenBedBase& bed, const ItemMeta& seed) override {
        // Only the tap on the bed is tried in this way. A seed that can't be found says nothing
        // against the bed.
        tryAt(bed, [&] { tap(nameOf(bed)); });
        const std::string picture = fmt::format("cursor_{}.png", seed.pickCursor());
        // It may open at any page, as the game has been asked for another seed.
        for (int page = 0; page < 5; page++) {
            // The page that is open is looked at first, and only then are the paginator's icons
            // tapped from 0 on.
            session_.wait(0.6);
            if (isThere(picture)) return tap(picture);
            tap(fmt::format("ObjectBaseCropsTooltipPaginatorIcon{}", page));
        }
        throw StepFailed("the bed doesn't offer " + picture);
    }

    // Its bubble does the same, and hides whatever stands behind.
    void tend(AnimalBase& animal) override {
        // The bubble shows what the animal waits for, its feed, or else what it gives.
        const ItemMeta& shown = animal.isWaiting() ? animal.feedProduct()
                                                   : ItemMeta::orNone(itemNamed(animal.meta().shopProduct));
        const std::string bubble = fileOf(shown.iconName);
        isThere(bubble) ? tap(bubble) : use(animal);
    }

    void fill(PetHouseBase& house) override { useTool(house, 3); }

    // ---- The rest ----

    void deliver(const OrderDetailBase& order, int row) override {
        delivered_ += order.sellCoinsInfo();
        tap(nameOf(*estate().getFirstByItemName("trade_post")));
        waitFor("CompleteOrderButton");
        // The row is the order's index in the list that earn() walks, counted from 0.
        tap(fmt::format("OrderItemIcon{}", row));
        tap("CompleteOrderButton");
        session_.wait(0.5);
    }

    void empty(FactoryHelperBase& hut) override {
        tap(nameOf(hut));
        tap("take_all_button");
    }

    void fell(FactoryHelperBase& hut, WildObjectBase& tree) override {
        tap(nameOf(hut));
        tap("choose_tree_button");
        tap(nameOf(tree));
    }

    bool isWanted(const TaskBase& task) const override {
        return std::ranges::count(tasks_, task.taskId()) > 0;
    }
    bool isDone() const {
        // With no tasks this is true at once, so playStory with an empty list only clears the
        // windows and returns.
        return std::ranges::all_of(tasks_,
                                   [](int id) { return TaskManager::instance().isTaskCompleted(id); });
    }

    // In milliseconds. It is taken when the player is made, so the minutes of a run and those
    // printed count from there.
    const int64_t beginning_ = Clock::instance().utc();
    std::set<std::pair<int, int>> asked_;  // tasks and their goals
    // Ids of objects at which the last attempt failed. They are tried last, not ruled out.
    std::set<int> outOfReach_;
    float delivered_ = 0;  // the worth of all goods
    // Bought from the shop before a task asked, so that buy() can notice when it is about to pay
    // for the same thing twice.
    std::set<const ItemMeta*> boughtUnasked_;

    PlaySession& session_;
    Hand hand_;
    const std::vector<int> tasks_;
    const Eager eager_;
};

}  // namespace

// Each call makes a new player, who remembers nothing of what an earlier one asked or couldn't
// reach.
void playStory(PlaySession& session, std::vector<int> tasks, Eager eager) {
    StoryPlayer(session, std::move(tasks), eager).play();
}

Earnings liveOnOrders(PlaySession& session, double minutes) {
    return StoryPlayer(session, {}, Eager::no).liveOnOrders(minutes);
}

}  // namespace wrenholt
