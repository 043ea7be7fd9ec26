// Where the help for a goal ends on a new player's estate, and that it leaves nothing behind.
#include <gmock/gmock.h>

#include "core/data/xml_element.h"
#include "core/startup/shortcuts.h"
#include "core/startup/window_event_args.h"
#include "display/world/world_3d.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/dialogs/avatar_message_base.h"
#include "objects/characters/avatar_manager.h"
#include "objects/characters/game_avatar_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/game_user.h"
#include "quests/help/handlers/guided_help.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/running_game.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/ui/text.h"
#include "ui/controls/point_arrow.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Takes the inside of a JSON object without its braces, which are added here: "type": "barn"
// becomes {"type": "barn"}, and an empty text becomes {}.
TaskGoal goalOf(std::string_view keys) {
    return {2, 0, tessel::Json::parse(fmt::format("{{{}}}", keys))};
}

// Runs a real game and writes down in seen what the help shows: windows, the foreman's words,
// remarks and arrows. A test starts a help, waits until the expected piece of that record appears,
// and then lets expectNothingLeft() clear the estate for the next one.
struct TaskHelp : testing::Test {
    static constexpr int HOME = 0, BAY = 1, FJORD = 2;

    TaskHelp() {
        game.screenSize = {1920, 1080};
        game.serverOptions.developer = true;
        game.start();
        game.save();
        game.run(1);
        // A message is recorded by its first line, as in “says Chop.”. Other windows give their
        // name, a space and the parameters they have, as in “GameShopWindow carrot”; without any,
        // the space remains, as in “NeighboursWindow ”.
        GameContext::eventManager->OnOpenWindow.add(&here, [this](const WindowEventArgs& window) {
            const ParametersCollection& parameters = window.parameters;
            const auto lines = parameters.get<AvatarMessages>("messages");
            if (!lines.empty()) return note("says " + lines.front().text());
            note(window.windowName + " " + parameters.get("itemName") + parameters.get("department") +
                 parameters.get("executedForClass"));
        });
    }

    // He hears out whoever greets him there.
    void travel(int place) {
        const auto isLoading = [] {
            return WindowsManager::instance().hasOpenedWindow(Windows::FarmFriendLoaderWindow);
        };
        LocationManager::instance().viewPlayerLocation(GameLocations::instance().getLocationById(place));
        // The loader has to be seen first. Otherwise the next wait could end at once, while the
        // old estate still stands.
        game.runUntil(isLoading);
        game.runUntil([&] { return !isLoading() && Game::instance().hasEstate(); });
        // Closes the windows again and again, because a greeting may open another one after the
        // last was closed.
        game.runUntil([] {
            WindowsManager::instance().closeAll();
            return !LocationBonusManager::instance().isGreeting() &&
                   !WindowsManager::instance().activeWindow();
        });
    }
    void cheat(const std::string& name, const CheatManager::Arguments& arguments) {
        CheatManager::instance().performCustomCommand(name, arguments);
        game.save();
    }

    // Leaves out what repeats the last entry, since an arrow is looked at frame by frame. If
    // something else came in between, it is recorded again.
    void note(const std::string& what) {
        if (!seen.ends_with(what + ";")) seen += what + ";";
    }
    // Goes through the layer and everything below it and records every text as a remark.
    void noteRemarks(tessel::Object& layer) {
        if (const auto* text = layer.get<tessel::Text>()) note("remark " + text->text());
        for (const auto& child : layer.children())
            noteRemarks(*child);
    }
    // The player reads what the foreman says, and watches.
    void watchFrame() {
        // One frame at a time, so that an arrow shown only briefly isn't missed. An object is
        // recorded with its state, as in “arrow garden_bed:2”, an element of the interface by its
        // name alone.
        game.run(tessel::Engine::frameLength);
        if (const auto arrow = PointArrow::latestTarget(); arrow && arrow->object)
            note(fmt::format("arrow {}:{}", arrow->object->itemName(), arrow->object->state()));
        else if (arrow && arrow->element)
            note("arrow " + arrow->element->name());
        // What was said has already been recorded when the window opened, so it can be closed for
        // the help to go on.
        if (WindowsManager::instance().hasOpenedWindow(Windows::AvatarMessageWindow))
            WindowProvider::closeWindow(Windows::AvatarMessageWindow);
    }
    // Gives the help up to 600 frames. The end is sought in the whole record, so it may reach over
    // several entries, as “says Chop.;arrow stump_” does.
    void watchUntil(std::string_view end) {
        for (int frame = 0; frame < 600 && seen.find(end) == seen.npos; frame++) {
            watchFrame();
            // The remarks are gathered only when one is expected; otherwise the texts of the layer
            // would fill the record.
            if (end.starts_with("remark")) noteRemarks(UIContext::instance().staticsGui->object());
        }
        // The record is emptied before the check, so the next help starts with a blank one even if
        // this one fails.
        EXPECT_THAT(std::exchange(seen, {}), testing::HasSubstr(end));
    }
    // Calm means that the estate takes input, the camera has stopped zooming, no arrow points
    // anywhere and the high objects are fully opaque again. Alpha is compared with exactly 1, so a
    // fade has to be completed.
    static bool isCalm() {
        const World3D& world = *GameContext::world3D;
        return world.controller.enabledWorld() && !world.camera.zooming() && !PointArrow::latestTarget() &&
               std::ranges::all_of(world.objects.getHighObjects(),
                                   [](const ObjectBase* high) { return high->view->alpha() == 1; });
    }
    // An arrow stays until he taps what it shows.
    void followArrow() {
        const auto arrow = PointArrow::latestTarget();
        if (!arrow) return;
        // An object gets its click as an event, without the pointer. The event takes a mutable
        // object while the arrow holds a const one, hence the cast.
        if (arrow->object)
            return GameContext::eventManager->onGameFieldObjectMouseClick.raise(
                const_cast<ObjectBase*>(arrow->object.get()));
        tessel::Input& input = tessel::Input::instance();
        if (arrow->element) input.feedPointer(Vec2(arrow->element->getScreenCoords()));
        input.feedButton(true);
        // A frame has to pass between press and release for the game to see the button down.
        game.run(tessel::Engine::frameLength);
        input.feedButton(false);
        input.feedPointer(tessel::Screen::instance().size() /
                          2.0f);  // over the interface it would hold up the estate
    }
    // Waits up to 70 times a tenth of a second. For the first two seconds or so the help may end
    // by itself; after that its arrow is tapped, as some go only then. The wait stops early once
    // the estate is calm and no window is open or opening.
    void expectNothingLeft() {
        for (int tenth = 0; tenth < 70; tenth++) {
            WindowsManager::instance().closeAll();
            game.run(0.1);
            if (tenth > 20) followArrow();
            if (isCalm() && WindowsManager::instance().openedOrOpeningWindowNames().empty()) break;
        }
        EXPECT_TRUE(isCalm());
        // Windows that opened during the clearing must not count for the next help.
        seen.clear();
    }
    // Plays the goals one after another on the same estate, clearing up after each. The trace
    // names the goal that failed.
    void follow(std::initializer_list<std::pair<std::string_view, std::string_view>> cases) {
        for (const auto& [keys, end] : cases) {
            SCOPED_TRACE(keys);
            TaskHelpController::instance().process(goalOf(keys));
            watchUntil(end);
            expectNothingLeft();
        }
    }

    RunningGame game;
    // The listener for windows is registered under this member. It is declared after the game and
    // so is destroyed before it.
    tessel::Trackable here;
    // The entries in the order they came, each ended by a semicolon.
    std::string seen;
};

TEST_F(TaskHelp, endsAtSomethingThatThePlayerCanDo) {
    StorageManager::instance().addItemToStorage(*itemNamed("product_wheat"), 3);
    // On the left is the goal, on the right a piece of the record that must turn up. A name cut
    // short, like “stump_” or “stone_”, accepts any object that begins so. The first two differ in
    // the state of the bed: wheat with min_state 2 leads to a bed in state 2, carrots without it
    // to one in state 0.
    follow({
        {R"("type": "event", "action": "pick", "className": "wheat", "min_state": 2)", "arrow garden_bed:2"},
        {R"("type": "event", "action": "pick", "className": "carrot")", "arrow garden_bed:0"},
        {R"("type": "event", "action": "do_picks", "className": "all_stumps", "tip": "Chop.")",
         "says Chop.;arrow stump_"},
        {R"("type": "event", "action": "create", "className": "garden_bed")", "GameShopWindow garden_bed"},
        {R"("type": "event", "action": "order_complete")", "arrow trade_post:0;OrderWindow"},
        {R"("type": "event", "action": "speed_up_by_speed_mixture", "className": "garden_bed")",
         "arrow garden_bed"},
        {R"("type": "barn", "className": "product_carrot")", "GameShopWindow carrot"},
        {R"("type": "barn", "className": "product_flour", "tip": "Grind.")",
         "says Grind.;GameShopWindow mill_building1"},
        {R"("type": "event", "action": "visit_friend")", "NeighboursWindow "},
        {R"("type": "event", "action": "open_window", "className": "RateWindow")", "arrow RateButton"},
        {R"("type": "event", "action": "open_tab", "className": "achievements")", "arrow QuestButton"},
        {R"("type": "barn", "className": "relic_cog", "tip": "Chip.")", "says Chip.;arrow stone_"},
        {R"("type": "barn", "className": "relic_glue")", "BuildingWindow"},
        {R"("type": "barn", "className": "product_lamp_oil")", "arrow boat_building:-1;LocationMapWindow"},
        {R"("type": "event", "action": "read_news", "tip": "Read.")", "says Read.;arrow MailButton"},
        {R"("type": "event", "action": "gift_from_barn_weight")", "StorageWindow ;arrow AdditionalGift"},
        {R"("type": "field", "className": "exchange_post_factory1")", "GameShopWindow exchange_post"},
        {R"("type": "barn", "className": "coins")", "GameShopWindow premium"},
        {R"("type": "field", "className": "farmhouse_factory")", "BuildingWindow"},
        {R"("type": "location", "tip": "Sail.")", "says Sail.;arrow "},
        {R"("type": "task", "count": 99, "left_required": 1)", "TaskWindow"},
        {R"("type": "user", "task_helper_handler": "TaskSpendCurrencyInShop", "target_object": "decor")",
         "GameShopWindow decor"},
        {R"("type": "user", "task_helper_handler": "TaskFindObjectHandler", "target_object": "well")",
         "arrow well"},
        {R"("type": "user", "task_helper_handler": "TaskRelicHandler", "className": "relic_glue")",
         "BuildingWindow"},
        {R"("type": "user", "task_helper_handler": "AchievementHedgehogCatcherHandler")",
         "GameShopWindow hedgehog_glade"},
    });
}

TEST_F(TaskHelp, saysWhyThereIsNothingToDo) {
    // Even a class, task or action that doesn't exist must get an answer. The goal's own tip is
    // used if it has one, as in “Later.”; the unknown field class without a tip gets the general
    // sentence that there is nothing to show.
    follow({
        {R"("type": "field", "className": "chest_rich")", "remark Family chest: out of reach"},
        {R"("type": "field", "className": "landing_pier_big")", "arrow boat_building:-1;LocationMapWindow"},
        {R"("type": "field", "className": "loco")", "the shop doesn’t sell it"},
        {R"("type": "field", "className": "no_such_thing")", "says I’ve nothing to show"},
        {R"("type": "barn", "className": "no_such_thing", "tip": "Later.")", "says Later."},
        {R"("type": "task", "count": 5)", "comes first"},
        {R"("type": "task", "count": 4711, "tip": "Gone.")", "says Gone."},
        {R"("type": "unlock", "className": "cave_map", "tip": "Dig.")", "MessageWindow"},
        {R"("type": "event", "action": "unheard_of", "tip": "Try.")", "says Try."},
        {R"("type": "event", "action": "ship_order_complete")", "says No ship can call"},
        {R"("type": "user", "task_helper_handler": "Task63Handler", "tip": "On the island.")",
         "says On the island."},
        {R"("type": "user", "task_helper_handler": "Task4HelpHandler", "tip": "Who?", "text_help_blocked": true)",
         "says Who?"},
    });
}

TEST_F(TaskHelp, saysAtAnotherLocationWhatIsDoneAtHome) {
    // The level is raised and saved at home, before he leaves.
    cheat("setUserLevel", {"6"});
    travel(BAY);
    // Three answers are told apart at the bay: orders and wheat belong at home, chicken and cow
    // are not on this shore, and amber can be had right here, so it gets an arrow.
    follow({
        {R"("type": "event", "action": "order_complete")", "says That’s done at home"},
        {R"("type": "event", "action": "ship_order_complete")", "says That’s done at home"},
        {R"("type": "event", "action": "pick", "className": "wheat")", "says That’s done at home"},
        {R"("type": "event", "action": "pick", "className": "chicken")", "Not on this shore"},
        {R"("type": "event", "action": "pick", "className": "cow")", "Not on this shore"},
        {R"("type": "barn", "className": "product_amber")", "arrow amber_rock"},
    });
}

// Prints where each goal of the content leads, wherever its task is shown, and whether or not its buildings
// stand. A long run: --gtest_also_run_disabled_tests.
TEST_F(TaskHelp, DISABLED_answersForEveryGoalOfTheContent) {
    // Tasks with an id up to this one are passed over below.
    constexpr int LAST_PLAYED = 10;  // by tests/plays/help.play
    cheat("setUserLevel", {"10"});
    for (const int place : {HOME, BAY, FJORD}) {
        if (place != HOME) travel(place);
        expectNothingLeft();
        // Goals with the same type, action, class and tip are tried once for each place; emplace
        // keeps the first. They are copies, so they stay valid whatever the help does to the
        // tasks.
        std::map<std::string, TaskGoal> goals;
        for (const auto& [id, task] : TaskManager::instance().allTasks())
            for (const TaskGoal& goal : task->goalsTaskData())
                if (task->isAvailableForCurrentLocation() && id > LAST_PLAYED && !goal.hidden &&
                    !goal.helpBlocked && !goal.onlyTextHelp && TaskHelpController::canProcess(goal))
                    goals.emplace(
                        fmt::format("{} {} {} ({})", goal.type, goal.action, goal.className, goal.tip), goal);
        for (const auto& [what, goal] : goals) {
            SCOPED_TRACE(what);
            TaskHelpController::instance().process(goal);
            // No end is known beforehand, so each help is watched for the same 240 frames and its
            // whole record is printed.
            for (int frame = 0; frame < 240; frame++)
                watchFrame();
            noteRemarks(UIContext::instance().staticsGui->object());
            fmt::print("at {}, task {}, {}: {}\n", place, goal.parentTaskId, what, seen);
            // Two things would be wrong for a goal of the content: no reaction at all, and the
            // sentence that there is nothing to show.
            EXPECT_NE(seen, "");
            EXPECT_THAT(seen, testing::Not(testing::HasSubstr(localized("helpNothingToShow"))));
            expectNothingLeft();
        }
    }
}

TEST_F(TaskHelp, leadsToWhatIsUnderTheFog) {
    // Puts a loco under the fog by hand. The id 9000 has to be the same in the element, in the
    // item and as the key of the map.
    XmlElement covered("loco");
    covered.setAttribute("id", 9000);
    covered.setAttribute("x", 335);
    covered.setAttribute("y", 282);
    GameContext::world->objects.objectsFogItems[9000] =
        std::make_shared<PseudoFogItem>(9000, *itemNamed("loco"), covered);
    // The remark must name the object and the fog. For removing it, some remark is enough.
    follow({{R"("type": "field", "className": "loco")",
             "remark " + itemNamed("loco")->description + ": under the fog"},
            {R"("type": "event", "action": "remove", "className": "loco")", "remark "}});
    // The camera must have moved there too, to less than 3 from the spot. The y of the estate is
    // the z of the camera's world.
    const Vec3 center = GameContext::world3D->camera.getCurrentWorldCenterPosition();
    EXPECT_LT(TaskHelper::getDistance({335, 282}, center.x, center.z), 3);
}

TEST_F(TaskHelp, theLighthouseAsksForItsBridgeFirst) {
    player().level = 7;
    // Sets up both building sites side by side. The x is part of the id, which gives 9329 and
    // 9337, so they don't collide.
    for (const auto& [name, x] : {std::pair{"lighthouse_building1", 329}, {"bridge_building2", 337}}) {
        const auto site = ObjectManager::createNewObjectBase(*itemNamed(name));
        site->init(9000 + x);
        site->setPosition(x, 302);
        GameContext::world->registerObject(site);
    }
    TaskHelper::handleField("lighthouse");
    // The semicolon joins the two entries, so the window must follow the foreman's words directly.
    watchUntil("says " + localized("msgNeedBridgeToBuildLighthouse") + ";BuildingWindow");
    game.run(0.5);
    // The help was asked for the lighthouse, but the window that opens has to belong to the
    // bridge.
    EXPECT_EQ(WindowsManager::instance().activeWindow()->target()->itemName(), "bridge_building2");
}

TEST_F(TaskHelp, aSeedFromTheShopLeadsToABedForIt) {
    // No help is called here; buying the seed alone must start it.
    EXPECT_TRUE(GameShopManager::instance().getShopItemByName("wheat")->buy());
    watchUntil("says " + localized("helpPlantCropToCleanBedText"));
    game.run(0.5);
    // The beds are marked only after the message is gone. One waiting bed with a tooltip is
    // enough.
    WindowsManager::instance().closeAll();
    game.run(1);
    EXPECT_TRUE(std::ranges::any_of(
        GameContext::world->objects.getAllByClass<GardenBedBase>(),
        [](GardenBedBase* bed) { return bed->isWait() && bed->objectUI()->isCropsTooltipDisplayed(); }));
}

TEST_F(TaskHelp, someGoalsHaveNone) {
    // The last of these is a goal without a single key. The goal for invitees below shows that a
    // “user” goal is not refused for its type alone.
    for (const char* keys : {R"("type": "user", "className": "level")", R"("type": "mechanic_level")",
                             R"("type": "event", "action": "catch_buttefly")", ""})
        EXPECT_FALSE(TaskHelpController::canProcess(goalOf(keys))) << keys;
    EXPECT_TRUE(TaskHelpController::canProcess(goalOf(R"("type": "user", "className": "invitees")")));
}

TEST_F(TaskHelp, leavesNothingBehindWhenItsObjectGoesOrAnotherHelpComes) {
    ObjectBase* stump = GameContext::world->objects.getFirstByItemName("stump_small");
    TaskHelper::highlightObject(stump);
    game.run(0.3);
    // Proves that the highlight has really begun; otherwise the calm after the removal would say
    // nothing.
    EXPECT_FALSE(isCalm());
    // The object goes while it is still highlighted. The stump must not be used from here on.
    GameContext::world->removeObject(*stump);
    expectNothingLeft();

    // This one waits for the player, however long he takes.
    TaskHelpController::instance().process(
        {1, 0, tessel::Json::parse(R"({"type": "user", "task_helper_handler": "Task3Goal1Handler"})")});
    // Lets four seconds pass before watching, and the arrow to the bed must still come.
    game.run(4);
    watchUntil("arrow garden_bed:0");
    EXPECT_TRUE(TaskHelpController::isHelpRunned());
    // The new help takes the place of the waiting one. As follow() ends with a calm estate, the
    // arrow to the bed has to be gone as well.
    follow({{R"("type": "event", "action": "fog_remove", "tip": "Clear.")", "says Clear."}});
    EXPECT_FALSE(TaskHelpController::isHelpRunned());
}

TEST_F(TaskHelp, theForemanFindsHisSeatFromWhereTheTutorialHasLeftHim) {
    // Hides him and sends him back at once. After three seconds he must stand at 18, -10, and the
    // estate must be calm.
    GameAvatarBase* foreman = AvatarManager::instance().createTaskSupplierAvatar();
    hideVuzuvu();
    returnVuzuvuToStartPos();
    game.run(3);
    EXPECT_EQ(foreman->x(), 18);
    EXPECT_EQ(foreman->y(), -10);
    expectNothingLeft();
}

TEST_F(TaskHelp, aButtonOfTheBarIsPointedAtOnceWhenTheBarIsBackAfterTheTip) {
    std::string order;
    const Tip tip{"Look at the bar."};
    // The two callbacks are registered only when the tip is over, while the bar is still on its
    // way back. They must wait for it and then run in the order they were given.
    tip.then([&] {
        TaskHelpController::instance().doOnShowHudCompleted([&] { order += "a"; });
        TaskHelpController::instance().doOnShowHudCompleted([&] { order += "b"; });
    });
    // The second pass shows the tip again with nothing to follow, so the bar goes and returns once
    // more. The text must still be “ab” and not “abab”: a callback runs for one return only.
    for (int time = 0; time < 2; time++) {
        game.run(1);
        WindowsManager::instance().closeAll();
        game.run(1.5);
        EXPECT_EQ(order, "ab");
        tip.then([] {});
    }
}

}  // namespace
}  // namespace wrenholt
