/*
 * Plays game commands against a handful of item definitions and checks what becomes of the objects
 * in a world. A command goes through play, which passes the variables through heard before it runs
 * the action, and the outcome is then read from the world by object id. Ids count up from 1 in the
 * order of creation, so the numbers in a test depend on the commands before them.
 */
#include "objects/model/object_base.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "display/world/world_test.h"
#include "economy/shop/game_shop_utils.h"
#include "server/field_writer.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

// A tick moves the state on by one, and a pick swaps the hive for the barn in its produceBuild.
struct Hive : ObjectBase {
    using ObjectBase::ObjectBase;
    bool doTick(GameAction&) override {
        setState(state() + 1);
        return true;
    }
    void processLocalPick(GameAction& action) override { replaceSelfOrRemove(action); }
};

struct ObjectTest : WorldTest {
    ObjectTest() {
        ObjectManager::instance().add<Hive>("Hive");
        // The negative min_quantity under create is a price of one coin. setStageAfterCreate with
        // defaultCreateState 1 starts a new hive in its two-hour stage instead of state 0.
        define(R"({
            "hive": {"superClass": "hive", "produceBuild": "barn", "produceCoords": "4:5:1",
                     "produceRotation": "90", "setStageAfterCreate": true, "defaultCreateState": 1,
                     "objectStates": [{"drop": {"create": [{"items": [{"coins": {"min_quantity": -1}}]}]}}, {"stage_length": "2h"}]},
            "barn": {"width": 2, "height": 3, "move": true, "canPlaceToShed": true, "customizeEnabled": true,
                     "customizeSkins": [{"model_name": "a"}, {"width": 3, "rotate": "0"}, {"width": 99}]},
            "chest": {"pseudoItem": true, "objectStates": [{"drop": {"create": [{"items": [{"coins": {"min_quantity": -1}}]}]}}]},
            "bank": {"pseudoItem": true, "paymentItem": true, "objectStates": [{"drop": {"create": [{"items": [{"coins": {"min_quantity": 9}}]}]}}]},
            "gift": {"pseudoItem": true}, "coins": {"itemType": "reward"}
        })");
        UserManager::instance().player()->game_coins = 5;
    }

    // Whether the server hears of it.
    static bool play(std::string_view command, const URLVariables& variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        // A refused command still plays successfully; the refusal shows only in shouldSkipRequest.
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }
    std::string field() const {
        XmlElement field("field");
        writeField(field);
        return field.toString();
    }
};

TEST_F(ObjectTest, comesTicksAndTurnsIntoAnotherWithoutAScreen) {
    EXPECT_TRUE(play(Command::CREATE, {{"className", "hive"}, {"x", 2}, {"y", 3}, {"rotation", 90}}));
    const ObjectBase* hive = world->objects.getById(1);
    ASSERT_TRUE(hive);
    EXPECT_EQ(hive->getPosition2D(), (Point{2, 3}));
    EXPECT_EQ(hive->state(), 1);
    EXPECT_EQ(hive->millisecondsToFinish(), 2 * 3600 * 1000);

    EXPECT_FALSE(play(Command::TICK, {{"itemID", 1}})) << "too early";
    // The clock jumps in seconds, and a tick right at the end of the stage already counts.
    tessel::Clock::instance().jump(2 * 3600);
    EXPECT_TRUE(play(Command::TICK, {{"itemID", 1}}));
    EXPECT_EQ(hive->state(), 2);

    EXPECT_TRUE(play(Command::PICK, {{"itemID", 1}}));
    EXPECT_FALSE(play(Command::PICK, {{"itemID", 1}})) << "it is gone";
    EXPECT_FALSE(play(Command::TICK, {{"itemID", 1}}));
    const ObjectBase* barn = world->objects.getById(2);
    ASSERT_TRUE(barn);
    EXPECT_EQ(barn->itemName(), "barn");
    EXPECT_EQ(barn->getPosition2D(), (Point{4, 5}));
    // At 90 degrees the 2 by 3 barn lies 3 wide and 2 high, so from (4,5) it reaches (6,6).
    EXPECT_EQ(barn->fieldWidth(), 3);
    EXPECT_EQ(world->getFirstObjectAtPosition(6, 6), barn);
    EXPECT_EQ(world->getFirstObjectAtPosition(2, 3), nullptr);

    EXPECT_TRUE(play(Command::CREATE, {{"className", "hive"}, {"x", 2}, {"y", 3}, {"rotation", 90}}));
    EXPECT_TRUE(play(Command::PICK, {{"itemID", 3}}));
    // The wanted place is taken, so the new barn moves to x 1 and covers 1 to 3, ending just
    // before the first one at 4.
    EXPECT_EQ(world->objects.getById(4)->getPosition2D(), (Point{1, 5})) << "beside the first barn";
}

TEST_F(ObjectTest, isWrittenAsItWasRead) {
    const std::string text =
        R"(<field><barn id="3" x="1" y="2" z="0.5" rotation="90" scale="1.5" state="2" current_skin="1" )"
        R"(level="4" dependency_object_id="7" extra_int_data="8" next_tick_time="5000"/>)"
        R"(<barn id="4" x="9" y="9" z="0" rotation="0" scale="1" state="0"/></field>)";
    load(text);
    const std::string written = field();
    EXPECT_EQ(XmlDocument::fromText(written).findElement("field").childrens()[0].attributes(),
              XmlDocument::fromText(text).findElement("field").childrens()[0].attributes());
    load(written);
    EXPECT_EQ(field(), written);

    // What was due while nobody played still happens.
    tessel::Clock::instance().jump(60);
    // The tick was due 5 seconds after loading, so after 60 it is overdue and written as 1, not as
    // a negative number.
    EXPECT_THAT(field(), testing::HasSubstr(R"(next_tick_time="1")"));
    // Missing numbers change nothing but the state.
    load(R"(<field><barn id="3" x="1" y="2"/></field>)");
    // The same id updates the barn that is there: level and skin stay, while the missing state
    // falls back from 2 to 0.
    const ObjectBase& barn = *world->objects.getById(3);
    EXPECT_EQ(barn.level(), 4);
    EXPECT_EQ(barn.currentSkinIndex(), 1);
    EXPECT_EQ(barn.state(), 0);
}

TEST_F(ObjectTest, tellsTheOldStateWhileItChanges) {
    ObjectBase& barn = put("barn", 1, 1);
    std::vector<std::pair<int, int>> changes;
    barn.onStateChanged.add(this->world.operator->(),
                            [&] { changes.emplace_back(barn.previousState(), barn.state()); });
    for (const int state : {0, 0, 3})
        barn.setState(state);
    // The barn starts at -1, and the repeated 0 is no change, so it isn't reported. Once the
    // callbacks are over, previousState equals state again.
    EXPECT_THAT(changes, ElementsAre(std::pair(-1, 0), std::pair(0, 3)));
    EXPECT_EQ(barn.previousState(), 3);
}

TEST_F(ObjectTest, turnsAsItsItemAllows) {
    // A turn takes the next angle of the list and wraps at its end; 45 isn't listed, so it goes to
    // the first. A lone 90 swaps with 0, s90 keeps subtracting 90, and a lone 0 or an empty list
    // leaves the angle alone.
    const struct {
        const char* allowed;
        int from;
        std::vector<int> then;
    } cases[] = {
        {"0,90,180", 90, {180, 0, 90}}, {"0,90", 45, {0, 90}}, {"90", 0, {90, 0}},
        {"s90", 0, {-90, -180}},        {"0", 5, {5}},         {"", 5, {5}},
    };
    for (const auto& [allowed, from, then] : cases) {
        const ItemMeta meta(tessel::Json::object({{"rotate", allowed}}));
        ObjectBase object(meta);
        object.setRotation(from);
        for (const int rotation : then) {
            object.rotate();
            EXPECT_EQ(object.rotation(), rotation) << allowed;
        }
    }
}

TEST_F(ObjectTest, goesBackWhenThePlayerIsStopped) {
    ObjectBase& barn = put("barn", 1, 1);
    EXPECT_TRUE(barn.canBeMovedByTool());
    barn.savePositionState();
    EXPECT_FALSE(barn.hasPositionChanged());
    barn.setPosition(8, 8);
    barn.setRotation(90);
    barn.moved = true;
    EXPECT_TRUE(barn.hasPositionChanged());
    EXPECT_FALSE(barn.canBeMovedByTool());
    world->restoreUnfinishedMovedObjects();
    EXPECT_EQ(barn.getPosition2D(), (Point{1, 1}));
    EXPECT_EQ(barn.rotation(), 0);
    EXPECT_EQ(world->getFirstObjectAtPosition(8, 8), nullptr);
}

TEST_F(ObjectTest, takesOnlySkinsThatFit) {
    ObjectBase& barn = put("barn", 1, 1, 90);
    put("barn", 5, 1);
    const int id = barn.objectDBID();
    // -1 and 3 lie outside the three skins, and skin 2 is too wide at 99.
    for (const int skin : {-1, 2, 3})
        EXPECT_FALSE(play(Command::CHANGE_CUSTOMIZE_SKIN, {{"itemID", id}, {"new_skin", skin}})) << skin;
    EXPECT_TRUE(play(Command::CHANGE_CUSTOMIZE_SKIN, {{"itemID", id}, {"new_skin", 1}}));
    EXPECT_EQ(barn.fieldWidth(), 3);
    EXPECT_FALSE(barn.canRotate());
    // Skin 1 makes the base 3 by 3, so the barn that filled rows 1 and 2 now reaches row 3.
    EXPECT_EQ(world->getFirstObjectAtPosition(3, 3), &barn);
    barn.setSkinIndex(77);
    EXPECT_EQ(barn.baseWidth(), 2);
}

TEST_F(ObjectTest, skipsWhatCannotBeMade) {
    EXPECT_FALSE(play(Command::CREATE, {}));
    EXPECT_FALSE(play(Command::CREATE, {{"className", "unknown"}}));
    EXPECT_FALSE(play(Command::CREATE, {{"className", "gift"}})) << "it has no price";
    EXPECT_FALSE(play(Command::CREATE, {{"className", "bank"}})) << "it costs real money";
    EXPECT_FALSE(play(Command::CREATE_BY_VIDEO, {{"className", "chest"}})) << "no video brings it";
    EXPECT_TRUE(play(Command::CREATE, {{"className", "chest"}}));
    EXPECT_FALSE(play(Command::RECEIVE_ITEM_FROM_SHED, {{"className", "barn"}}));
    // The chest was bought, but a pseudoItem takes no id and no place in the world.
    EXPECT_EQ(WorldObjectsManager::instance().lastItemId(), 0);
    EXPECT_TRUE(world->objects.objects.empty());
}

TEST_F(ObjectTest, costsLessPerSecondTheLongerItTakes) {
    // Ten times 3600 seconds costs 14 against 5, less than three times as much. The last duration
    // doesn't fit in 32 bits, hence int64_t.
    const std::pair<int64_t, int> prices[] = {{0, 0}, {1, 2}, {3600, 5}, {36000, 14}, {1000000000000, 20}};
    for (const auto& [seconds, price] : prices)
        EXPECT_EQ(GameShopUtils::getSpeedPremiumCurrencyCost(seconds), price) << seconds;
}

}  // namespace
}  // namespace wrenholt
