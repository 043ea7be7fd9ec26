// The land of the real estate, with its server.
#include "display/models/object_base_model.h"
#include "display/tools/estate_test.h"
#include "objects/characters/avatar_manager.h"
#include "support/touch_screen.h"

namespace wrenholt {
namespace {

// Collects, from the first region of the current location, the tiles that say yes to
// isActiveTileFog(), and expects that none of them has a fog object as well. The lists are
// compared as they stand, so the order in which withTiles() visits the tiles counts too.
std::vector<Point> openLand() {
    const WorldMap& map = GameContext::world->map;
    std::vector<Point> open;
    map.withTiles(map.location().regions.front().rect, [&](const WorldMapTile& tile) {
        EXPECT_FALSE(tile.isActiveTileFog() && tile.hasFogObject());
        if (tile.isActiveTileFog()) open.push_back(tile.position());
    });
    return open;
}

TEST_F(EstateTest, fogGoesWithWhatClosedTheLandAndStaysAway) {
    const size_t before = openLand().size();
    asMapMaker([this] {
        // The loop runs over a copy of the map, so objects may leave the world's own map while it
        // goes on. Just the fog items with even ids are sold, which leaves some fog closed.
        for (const auto& [id, object] : std::map(world().objects.objects))
            if (object->fogItem && id % 2 == 0) queue().enqueueAction(Command::SELL, {{"itemID", id}});
        game.run(3);
    });
    const std::vector<Point> opened = openLand();
    EXPECT_GT(opened.size(), before);
    restart();
    // Compares tile by tile, not just by number, since another piece of land of the same size
    // would be wrong too.
    EXPECT_TRUE(openLand() == opened) << openLand().size() << " tiles instead of " << opened.size();
}

// Does with moving what the test before does with selling: the fog items stay in the world, but no
// longer where they closed the land.
TEST_F(EstateTest, whatIsMovedAwayFromTheFogHoldsUpNoLand) {
    const size_t before = openLand().size();
    asMapMaker([this] {
        int moved = 0;
        for (const auto& [id, object] : std::map(world().objects.objects)) {
            // Nothing larger than 2 by 2 is taken, and 16 at most, because the places on the
            // meadow are two tiles apart in four rows of four.
            if (!object->fogItem || object->fieldWidth() > 2 || object->fieldHeight() > 2 || moved == 16)
                continue;
            // The sixth object, with moved at 5, goes to x + 2 and y + 2: 5 % 4 * 2 and 5 / 4 * 2.
            object->setPosition(meadow.x + moved % 4 * 2, meadow.y + moved / 4 * 2);
            queue().enqueueActionWithObject(Command::MOVE, object.get(), object->getMoveAction());
            moved++;
        }
        game.run(3);
    });
    const std::vector<Point> opened = openLand();
    EXPECT_GT(opened.size(), before);
    restart();
    EXPECT_TRUE(openLand() == opened) << openLand().size() << " tiles instead of " << opened.size();
}

// The fence stands at x 4 from y 1 to 6, so the straight line from 2,3 to 6,3 is barred and the
// avatar has to go round an end.
TEST_F(EstateTest, theAvatarGoesAroundAFence) {
    const GameAvatarBase& avatar = *AvatarManager::instance().currentAvatar();
    for (int y = 1; y < 7; y++)
        create("fence_1", {4, y});
    const auto walkTo = [&](const Point& tile) {
        tap(pixel(tile));
        game.runUntil([&] {
            // This stands inside the condition so that it is checked again and again on the way,
            // not just at the goal.
            EXPECT_FALSE(world().getObjectMainAtPosition(avatar.x(), avatar.y()));
            return placeOf(avatar) == tile && !avatar.isMoving();
        });
    };
    walkTo({2, 3});
    walkTo({6, 3});
}

TEST_F(EstateTest, whatIsPointedAtStepsOutOfTheMeshOfItsNeighboursAndBounces) {
    const ObjectBase& fence = create("fence_1", {4, 3});
    // The model may not be there at first, so the wait is for both: that it exists and that it has
    // become inactive. Only then does the pointer have something to change.
    game.runUntil([&] { return fence.model && !fence.model->active(); });
    tessel::Input::instance().feedPointer(pixel({4, 3}));
    game.runUntil([&] { return fence.model->active(); });
    tessel::Input::instance().feedPointer(pixel(Point{0, 0}));
    game.runUntil([&] { return !fence.model->active(); });
}

TEST_F(EstateTest, aBenchStandsOnTheDeckAndComesDownWithIt) {
    CheatManager::instance().performCustomCommand("setUserLevel", {"4"});
    ObjectBase& deck = create("garden_deck", {2, 2});
    const ObjectBase& bench = create("bench", {3, 3});
    EXPECT_NEAR(bench.view->y() - deck.view->y(), deck.meta().elevation, 0.001f);
    deck.setPosition(meadow.x + 6, meadow.y + 6);
    // Without the deck under it the bench loses the added height, though nobody touched the bench
    // itself.
    EXPECT_EQ(bench.view->y(), deck.view->y());
}

TEST_F(EstateTest, thePanelsAreDeafWhileTwoFingersZoom) {
    const Ref<IJXObject> panels = UIContext::instance().gui;
    setTouchScreen(true);
    // The two fingers come down four tiles apart, at x 0 and x 4, and both stay down to the end.
    for (const int finger : {0, 1})
        tessel::Input::instance().feedTouch(finger, tessel::TouchPhase::began, pixel({4 * finger, 2}));
    game.run(0.1);
    EXPECT_FALSE(panels->enable());
    // Switching the world off has to end the zoom as well. Otherwise a window that opens in the
    // middle of one would find the panels still deaf.
    world().controller.setEnabledWorld(WorldController::Enabled::no, "a window");
    EXPECT_TRUE(panels->enable());
}

TEST_F(EstateTest, playsOnWithAFieldFullOfNonsense) {
    GameAction answer;
    // The numbers go to the limits on purpose: the rotation is the greatest 32-bit integer, the
    // tick time the greatest 64-bit one, and 1e99 is more than a float can hold.
    answer.xml = XmlDocument::fromText(R"(<answer><field>
        <dragon id="9001" x="340" y="300"/><well id="9002" x="9000" y="300"/>
        <garden_bed id="9003" x="340" y="300" state="77" extra_int_data="-5" rotation="2147483647"/>
        <garden_bed id="9004" x="341" y="300" state="-3" next_tick_time="9223372036854775807"/>
        <well id="9005" x="389" y="329" current_skin="99" z="1e99"/><bench id="9005" x="344" y="300"/>
    </field></answer>)");
    const size_t before = world().objects.objects.size();
    world().loadState(answer);
    game.run(1);
    // Of six entries three become objects. The two with id 9005 can count only once, because
    // objects are kept by their id, and two more are turned away.
    EXPECT_EQ(world().objects.objects.size(), before + 3);
    // The world must still take new objects after all that.
    EXPECT_TRUE(create("bench", {1, 1}).isInWorld);
}

TEST_F(EstateTest, definitionsNameOnlyItemsThatThereAre) {
    EXPECT_EQ(ObjectManager::checkItems(), 0);
}

}  // namespace
}  // namespace wrenholt
