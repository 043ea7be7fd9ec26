/*
 * Checks when, where and how many objects spread over the map, on a client and on a server. A test
 * describes one type with configure, gives it a deadline with answer, moves time with wait and
 * counts what stands on the map. configure comes first, since answer already makes up for missed
 * time by what the type allows. It also clears the world, which keeps one case out of the next.
 */
#include "quests/locations/spread/spread_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

// A client without a screen, whose commands are never sent. Its one type is called "weeds".
struct Spreading : WorldTest {
    static constexpr const char* onEightTiles =
        R"("objects_pool": "1", "spread_positionX": "0,1,2,3,4,5,6,7", "spread_positionY": "9,9,9,9,9,9,9,9")";

    Spreading() {
        UserManager::instance().player()->level = 1;
        GameActionProcessor::actionsQueue().enable = true;
    }

    // The pools refer to ids: weed is 1, log is 2. type is pasted in after spread_time, so a case
    // may name a key again, and the later value holds.
    void configure(const std::string& type, const char* tool = "[]", const char* kind = "object_base") {
        world->destroyObjects();
        define(
            fmt::format(R"({{"weed": {{"superClass": "{}", "spreadRotations": "90", "defaultSpreadState": 1}},
                   "log": {{"width": 3, "height": 3}},
                   "stump": {{"relatedSpreadObjectsPool": "1", "relatedSpreadCount": 1,
                             "relatedSpreadPositionX": "-1", "relatedSpreadPositionY": "2"}}}})",
                        kind)
                .c_str(),
            fmt::format(R"({{"spread_config": {{"location_0": {{"enabled": true,
                   "spread_types": {{"weeds": {{"enabled": true, "spread_time": 10, {}}}}},
                   "location_spread_tool_config": {{"items": {}}}}}}}}})",
                        type, tool)
                .c_str());
        load("<field/>");
    }
    // With a deadline that has passed so many minutes ago.
    static void answer(int64_t minutes) {
        GameAction action;
        // Minutes below 0 put the deadline in the future. The type "unknown" has no configuration
        // and must not keep the weeds from being read.
        action.xml = XmlDocument::fromText(fmt::format(
            R"(<answer><spread_data value='{{"it": {{"unknown": {{}}, "weeds": {{"nst": {}}}}}}}'/></answer>)",
            TimeManager::instance().currentServerTimeInSeconds() - minutes * 60));
        SpreadManager::instance().loadState(action);
    }
    // A single tick follows the jump, however long that is.
    static void wait(int minutes) {
        tessel::Clock::instance().jump(minutes * 60);
        GameTicker::instance().doTick();
    }
    WorldObjects::Objects weeds() const { return world->objects.getAllByTypeID(1); }
};

TEST_F(Spreading, makesUpForAnAbsenceAsFarAsItMay) {
    const std::string listed = onEightTiles;
    constexpr int month = 30 * 24 * 60;
    // 31 minutes late at one per 10 minutes gives 4, the first being due at the deadline itself. A
    // month is bounded by the 8 tiles or the maximum of 7, but brings a single object at random
    // places. Eight x with one y, an unknown pool or region, a level above the player's 1 and an
    // anchor that isn't on the map give none.
    const struct {
        std::string type;
        int minutesAway;
        size_t appear;
    } cases[] = {
        {listed, -5, 0},
        {listed, 31, 4},
        {listed + R"(, "spread_max_count": 7)", 31, 5},
        {listed + R"(, "spread_max_count": 7)", month, 7},
        {listed, month, 8},
        {listed + R"(, "level": 99)", month, 0},
        {listed + R"(, "spread_time": 0)", month, 0},
        {listed + R"(, "spread_positionY": "9")", month, 0},
        {listed + R"(, "objects_pool": "404")", month, 0},
        {R"("objects_pool": "1", "random_pos": true)", month, 1},
        {R"("objects_pool": "1", "random_pos": true, "regions": ["pond"])", month, 0},
        {R"("spread_params_from_anchor": "stump")", month, 0},
    };
    for (const auto& [type, minutesAway, appear] : cases) {
        configure(type);
        answer(minutesAway);
        EXPECT_EQ(weeds().size(), appear) << type << " after " << minutesAway;
    }
}

TEST_F(Spreading, growsThroughNothingThatStandsThere) {
    constexpr int month = 30 * 24 * 60;
    // The log covers x 0 to 2 on the row y = 9, which takes three of the eight tiles from the wild
    // kind; the plain one grows there all the same.
    for (const auto& [kind, appear] : {std::pair("wild_object_base", 5), {"object_base", 8}}) {
        configure(onEightTiles, "[]", kind);
        put("log", 0, 8);
        answer(month);
        EXPECT_EQ(weeds().size(), appear) << kind;
    }
}

TEST_F(Spreading, goesOnByItselfUntilThePlayerLeaves) {
    configure(R"("objects_pool": "1", "random_pos": true)");
    answer(-5);
    wait(6);
    // The first came at minute 6, so the next is due at 16 and not at 15, where this wait ends.
    wait(9);
    ASSERT_EQ(weeds().size(), 1);
    EXPECT_EQ(weeds()[0]->state(), 1);
    EXPECT_EQ(weeds()[0]->rotation(), 90);
    wait(2);
    EXPECT_EQ(weeds().size(), 2);

    // spread_config has no entry for this location, so an hour here adds nothing.
    Location other{7, "other", size, size, {ground({0, 0, size, size})}, {}, {0, 0}};
    LocationManager::instance().setCurrentLocation(other);
    answer(0);
    wait(60);
    EXPECT_EQ(weeds().size(), 2);
}

// What has grown in summer still stands then, and takes its place.
TEST_F(Spreading, bringsWinterGrowthInTheSnow) {
    configure(
        R"("objects_pool": "1", "objects_pool_winter_season": "2", "random_pos": true, "spread_max_count": 2)");
    answer(1);
    ASSERT_EQ(weeds().size(), 1);
    // Set after the first growth, since the pool is chosen when something is due. The weed and one
    // log then make up the maximum of 2, and the second wait brings no more.
    GameContext::dynamicConfig->gameSettingsData.set("seasons_settings",
                                                     tessel::Json::object({{"is_winter", true}}));
    wait(11);
    wait(11);
    EXPECT_EQ(weeds().size(), 1);
    EXPECT_EQ(world->objects.getAllByTypeID(2).size(), 1);
}

TEST_F(Spreading, waitsOnceForAnAnchorThatIsCarried) {
    configure(R"("spread_params_from_anchor": "stump")");
    ObjectBase& stump = put("stump", 3, 3);
    stump.isInDrag = true;
    answer(1);
    // A second answer must not put a second weed in the queue.
    answer(1);
    EXPECT_TRUE(weeds().empty());
    // The anchor counts where it is put down: (8 - 1, 8 + 2) is (7, 10). The drag has to be over
    // before the event tells of it.
    stump.setPosition(8, 8);
    stump.isInDrag = false;
    GameContext::eventManager->onSomeThingDragged.raise();
    ASSERT_EQ(weeds().size(), 1);
    EXPECT_EQ(weeds()[0]->getPosition2D(), (Point{7, 10}));
}

TEST_F(Spreading, isTakenByTheServerOnlyIfItIsDueAndOfThePool) {
    configure(onEightTiles);
    GameActionProcessor::actionsQueue().enable = false;
    TimeManager::instance().goesByCommands = true;
    const auto isTaken = [](const std::string& variables) {
        const auto action = GameActions::instance().getAction(Command::SPREAD_ITEM_CREATE);
        action->urlVars =
            URLVariables::fromQuery("spreadType=weeds&x1=2&y1=9&x2=3&y2=9&spreadItem1=1&" + variables);
        return action->play() && !action->shouldSkipRequest();
    };
    // Due in 5 minutes, so at minute 6 there is room for one object and at 16 for two. Item 2
    // isn't in the pool and spoils the whole command. Once two are accepted the deadline has moved
    // on, and the next one is too early.
    answer(-5);
    EXPECT_FALSE(isTaken("spreadCount=1"));
    wait(6);
    EXPECT_FALSE(isTaken("spreadCount=2&spreadItem2=1"));
    wait(10);
    EXPECT_FALSE(isTaken("spreadCount=2&spreadItem2=2"));
    EXPECT_TRUE(isTaken("spreadCount=2&spreadItem2=1"));
    EXPECT_FALSE(isTaken("spreadCount=1"));
    EXPECT_EQ(weeds().size(), 2);
}

TEST_F(Spreading, byTheToolPutsLargeThingsFirstAndNothingOnTopOfAnother) {
    configure("\"level\": 1", R"(["weed,500", "log,2"])");
    // With this log standing the map ends up with 2 logs, not 3, and with 200 of the 500 weeds.
    put("log", 0, 0);
    const auto action = GameActions::instance().getAction(Command::CREATE_ITEM_BY_SPREAD_TOOL);
    ASSERT_TRUE(action->play());
    EXPECT_EQ(action->urlVars["spreadCount"], "200");
    EXPECT_EQ(world->objects.getAllByTypeID(2).size(), 2);
    EXPECT_EQ(weeds().size(), 200);
    world->map.withTiles({0, 0, size, size},
                         [](const WorldMapTile& tile) { EXPECT_LE(tile.objects.size(), 1); });
}

}  // namespace
}  // namespace wrenholt
