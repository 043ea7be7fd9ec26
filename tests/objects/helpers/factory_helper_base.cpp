/*
 * Sends a helper from his hut to fell wild growth and checks his barn, the deadline of his next
 * strike and what reaches storage. start gives him an object, a TICK after the deadline makes a
 * strike whose yield goes into his own barn, and take or a take-all command carries it over to
 * storage. The fixture loads hut, oak and rock with fixed ids, and play fills in the helper's id
 * where a test names no other.
 */
#include "objects/helpers/factory_helper_base.h"

#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "economy/storage/storage_manager.h"
#include "objects/farm/wild_object_base.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

constexpr int HUT = 1, OAK = 2, ROCK = 3;
constexpr int WOOD = 101, WHEAT = 102, GOLD = 105;

struct Helper : WorldTest {
    Helper() {
        define(R"({
            "hut": {"superClass": "factory_helper_base", "barnSize": 2, "produceBuild": "lodge",
                    "objectStates": [{"stage_length": "60s"}]},
            "lodge": {"superClass": "factory_helper_base", "barnSize": 9, "objectStates": [{"stage_length": "20s"}]},
            "oak": {"superClass": "wild_object_base", "needChops": 3, "rewardItem": "wood",
                    "canBeRemovedBy": {"factories": "hut,lodge", "reward": "wood"}},
            "rock": {"superClass": "wild_object_base", "needChops": 3, "canBeRemovedBy": {"factories": "lodge"}},
            "wood": {"id": 101, "itemType": "inventory", "pseudoItem": true},
            "wheat": {"id": 102, "itemType": "inventory", "pseudoItem": true},
            "clay": {"id": 103, "itemType": "inventory", "pseudoItem": true},
            "moss": {"id": 104, "itemType": "inventory", "pseudoItem": true},
            "gold": {"id": 105, "itemType": "reward"}
        })");
        UserManager::instance().player()->level = 9;
        loadHut("");
    }

    void loadHut(const std::string& attributes) {
        world->forceFieldUpdate = true;
        load(fmt::format(R"(<field><hut id="1" x="1" y="1" {}/><oak id="2" x="4" y="4" state="1"/>
                            <rock id="3" x="6" y="6" state="1"/></field>)",
                         attributes));
        // The field brings its ids along, so the counter is moved past them; otherwise a new
        // object, such as the lodge, could be given one in use.
        while (WorldObjectsManager::instance().lastItemId() < ROCK)
            WorldObjectsManager::instance().getNextItemId();
    }
    // Looked up at each call, because COMPLETE_BUILD puts another object in the hut's place.
    static FactoryHelperBase& helper() {
        return static_cast<FactoryHelperBase&>(
            *GameContext::world->objects.getById(FactoryHelperBase::OBJECTS_IDS().at(0)));
    }
    WildObjectBase* oak() const { return static_cast<WildObjectBase*>(world->objects.getById(OAK)); }

    // Whether the server hears of it.
    bool play(std::string_view command, URLVariables variables = {}, ParametersCollection clientParams = {}) {
        last = GameActions::instance().getAction(command);
        last->urlVars = last->heard(variables);
        last->clientParams = std::move(clientParams);
        for (const char* name : {"itemID", "factoryID"})
            if (!last->urlVars.hasItem(name)) last->urlVars.set(name, helper().objectDBID());
        EXPECT_TRUE(last->play()) << command;
        return !last->shouldSkipRequest();
    }
    bool start(int object) { return play(Command::START_REMOVE_WILD_OBJ_BY_FACTORY, {{"targetID", object}}); }
    bool take(int index) { return play(Command::REMOVE_FROM_FACTORY_BARN, {{"itemAtBarnIndex", index}}); }
    bool strikeAfter(double seconds) {
        tessel::Clock::instance().jump(seconds);
        return play(Command::TICK);
    }

    StorageManager& barn = StorageManager::instance();
    std::shared_ptr<GameAction> last;
};

TEST_F(Helper, restsWhileHisBarnIsFullAndKeepsWhatTheLastStrikeYields) {
    ASSERT_TRUE(start(OAK));
    EXPECT_EQ(oak()->isBeingRemovedByFactory(), &helper());
    EXPECT_FALSE(strikeAfter(59));
    EXPECT_TRUE(strikeAfter(1) && strikeAfter(60));
    // Two strikes have filled the barn of 2, so however long he waits, no third one follows.
    EXPECT_FALSE(strikeAfter(600));
    EXPECT_EQ(barn.getItemQuantity(WOOD), 0);

    ASSERT_TRUE(take(1));
    EXPECT_EQ(barn.getItemQuantity(WOOD), 1);
    // Taking one from a full barn starts a whole new 60 seconds; the 600 spent resting are not
    // credited.
    EXPECT_EQ(helper().getFinishStatusTime(), 60'000);
    EXPECT_TRUE(strikeAfter(60));
    EXPECT_FALSE(oak());
    EXPECT_FALSE(helper().hasObjectForRemoving());
    // One wood had been left, and the third strike, which fells the oak, adds its own.
    EXPECT_EQ(helper().currentBarnSize(), 2);
}

TEST_F(Helper, isNotSentToATreeThatIsFading) {
    oak()->inProcessRemoving = true;
    EXPECT_FALSE(start(OAK));
    oak()->inProcessRemoving = false;
}

TEST_F(Helper, skipsWhatCannotBeDone) {
    // The rock yields to the lodge only, the hut is no wild object, and no object has id 99.
    EXPECT_FALSE(start(ROCK) || start(HUT) || start(99));
    EXPECT_FALSE(play(Command::START_REMOVE_WILD_OBJ_BY_FACTORY, {{"factoryID", ROCK}, {"targetID", OAK}}));
    EXPECT_FALSE(play(Command::RESET_REMOVING_OBJ) || play(Command::TAKE_ALL_FROM_FACTORY_BARN) || take(0));
    ASSERT_TRUE(start(OAK) && strikeAfter(60));
    // He is already at work, and with one item in the barn only index 0 exists.
    EXPECT_FALSE(start(OAK) || take(-1) || take(1));
}

TEST_F(Helper, leavesStrikesAndBarnAsTheyAreWhenHeStops) {
    ASSERT_TRUE(start(OAK) && strikeAfter(60) && play(Command::RESET_REMOVING_OBJ));
    EXPECT_FALSE(strikeAfter(60) || oak()->isBeingRemovedByFactory());
    EXPECT_EQ(oak()->madeChops(), 1);

    ASSERT_TRUE(start(OAK));
    world->removeObject(*oak());
    // The oak has gone by other means, yet the tick is accepted: he lets go of it and adds nothing
    // to his barn.
    EXPECT_TRUE(strikeAfter(60));
    EXPECT_FALSE(helper().hasObjectForRemoving());
    EXPECT_EQ(helper().currentBarnSize(), 1);
}

TEST_F(Helper, losesNoStrikeThatIsDueWhenSomethingIsTaken) {
    ASSERT_TRUE(start(OAK) && strikeAfter(60));
    tessel::Clock::instance().jump(61);
    // With one item of two the barn was not full, so taking it leaves the deadline alone, and the
    // strike that fell due a second ago follows at once.
    EXPECT_TRUE(take(0) && strikeAfter(0));
}

TEST_F(Helper, handsBarnObjectAndDeadlineToHisNextHut) {
    ASSERT_TRUE(start(OAK) && strikeAfter(60));
    tessel::Clock::instance().jump(15);
    ASSERT_TRUE(play(Command::COMPLETE_BUILD));
    EXPECT_EQ(helper().itemName(), "lodge");
    EXPECT_EQ(helper().removingObject(), oak());
    EXPECT_EQ(helper().currentBarnSize(), 1);
    // The 60 seconds begun in the hut go on with 45 left, though the lodge's own strikes take 20.
    EXPECT_EQ(helper().getFinishStatusTime(), 45'000);
}

TEST_F(Helper, showsFourKindsAndGivesThemByKindOrAll) {
    // Seven items are loaded although the hut's barn holds 2. The unknown 999 is missing from the
    // bubble, and gold is left out as the fifth kind.
    loadHut(R"(barn_data="[101, 102, 999, 103, 104, 105, 101]")");
    std::vector<std::string> bubble;
    const auto descriptor = helper().getTooltipIconsDescriptor();
    for (const TooltipItemInfo& kind : descriptor->items)
        bubble.push_back(kind.itemMeta->itemName + kind.text);
    EXPECT_THAT(bubble, ElementsAre("woodx2", "wheatx1", "clayx1", "mossx1"));

    EXPECT_TRUE(play(Command::TAKE_ALL_OF_TYPE_FROM_FACTORY_BARN, {{"typeID", 999}}));
    EXPECT_TRUE(play(Command::TAKE_ALL_OF_TYPE_FROM_FACTORY_BARN, {{"typeID", WOOD}}));
    EXPECT_EQ(barn.getItemQuantity(WOOD), 2);

    const int64_t diamonds = UserManager::instance().player()->premium;
    const FactoryHelperBase::Ways ways{{{.duration = 1}, {.duration = 2}}};
    EXPECT_TRUE(play(Command::TAKE_ALL_FROM_FACTORY_BARN, {}, {{"visualParams", ways}}));
    // Wheat, clay, moss and gold are left, one event each. There are two ways for four rewards,
    // and the last reward must still get one, here that of duration 2.
    EXPECT_EQ(std::ranges::count(last->events, "factory_helper_collect", &TaskEvent::eventName), 4);
    EXPECT_EQ(last->rewards.back().meta->id, GOLD);
    EXPECT_EQ(last->rewards.back().dropParams->duration, 2);
    // Gold goes to the player's premium rather than to storage. The fixture does not set his
    // earlier amount, so the difference is compared.
    EXPECT_EQ(UserManager::instance().player()->premium, diamonds + 1);
    EXPECT_EQ(barn.getItemQuantity(WHEAT), 1);
    EXPECT_FALSE(helper().getTooltipIconsDescriptor());
}

}  // namespace
}  // namespace wrenholt
