/*
 * Plays the carrying of an object from beginning to end: it is held or newly bought, dragged and
 * turned, and then accepted, cancelled, sold or stored by the buttons that come with it. While
 * this lasts, the drag manager holds the object, and the tests read its place from there;
 * afterwards they look at the map, the coins and the messages. The return of the smart tool marks
 * the end. What has to last is checked after a restart, when only the loaded game can answer.
 */
#include "display/tools/drag_manager.h"
#include "display/tools/offered_place.h"
#include "economy/storage/shed_manager.h"
#include "estate_test.h"
#include "objects/farm/wild_object_base.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {
namespace {

constexpr const char *shed = "action_1_detection_area", *turn = "action_2_detection_area",
                     *sell = "action_3_detection_area";

struct Placing : HandTest {
    // Null as soon as nothing is carried, so a test may use its place only between the start of a
    // move and its end.
    static ObjectBase* carried() { return tools().dragDropManager->dragObject(); }
    void dragCarriedTo(const Point& tile) {
        // Called only for its wait: the buttons are there, and half a second has passed, before
        // the object is grasped.
        pixel("button_accept");
        press(tessel::Camera::main()->worldToScreen(carried()->center3d()));
        // The drag is the difference of two places, so it doesn't matter where the object is
        // grasped: from {3, 3} to {0, 2} it goes by {-3, -1}.
        dragBy(tile - placeOf(*carried()));
        release();
    }
    Point offeredPlaceOf(std::string_view name) {
        tools().setBuyAction(item(name));
        const Point place = placeOf(*carried());
        tap("button_cancel");
        // Brings the camera back, so that the next offer starts from the same view.
        lookAtMeadow();
        return place;
    }
};
INSTANTIATE_TEST_SUITE_P(With, Placing, testing::Bool(), HandTest::handName);

TEST_P(Placing, movesAndTurnsAHeldObjectForGood) {
    // The id is kept and not the reference, because the restart below makes the object anew.
    const int id = create("bench", {1, 1}).objectDBID();
    // This is the second tile of the bench, which stands at {1, 1}. A tool that put its corner
    // under the pointer would move it to {1, 2}.
    hold({1, 2});
    ASSERT_TRUE(carried());
    EXPECT_EQ(placeOf(*carried()), (Point{1, 1})) << "it doesn't jump into the hand";
    dragBy({2, 1});
    release();
    tap(turn);
    tap("button_accept");
    EXPECT_TRUE(hasSmartTool());

    restart();
    const ObjectBase& bench = *world().objects.getById(id);
    // {1, 1} and the drag by {2, 1} make {3, 2}; the turn in place doesn't change that.
    EXPECT_EQ(placeOf(bench), (Point{3, 2}));
    EXPECT_EQ(bench.fieldWidth(), 2);
}

TEST_P(Placing, keepsAPressOnAButtonFromTheEstateThoughItTakesTheButtonAway) {
    create("bench", {1, 1});
    hold({1, 1});
    release();
    int presses = 0;
    tessel::Trackable here;
    GameContext::eventManager->onGameFieldObjectMouseDown.add(&here, [&] { presses++; });
    tap(sell);
    // Waits for the question about the sale, which proves that the press did reach the button.
    pixel("WarningCancelButton");
    EXPECT_EQ(presses, 0);
}

TEST_P(Placing, putsAnObjectBackHoweverTheMoveEnds) {
    ObjectBase& bench = create("bench", {1, 1});
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"cancelled", [&] { tap("button_cancel"); }},
        {"escape", [] { GameContext::apiManager->platform->handleBackButtonClick(); }},
        {"a window", [&] { MessageBoxUtil::showAsk("Well?", "Yes", {}, "No"), tap("AskCancelButton"); }},
        {"not sold after all", [&] { tap(sell), tap("WarningCancelButton"); }},
        {"its command is dropped",
         [&] {
             // The button is found and pressed before the handlers are added, so they see only
             // what the release sets off.
             const Vec2 accept = pixel("button_accept");
             press(accept);
             tessel::Trackable here;
             // A save is queued first, so that the command of the bench has to wait behind it and
             // can still be dropped by the next handler.
             GameContext::eventManager->onSomeThingDragged.add(
                 &here, [] { queue().enqueueAction(Command::SAVE_GAME); });
             GameContext::eventManager->onCommandAddedToQueue.add(&here, [&] {
                 if (queue().objectInQueue(&bench)) GameActionProcessor::instance().stopGameActions();
             });
             release();
         }},
    };
    // Each round relies on the one before having put the bench back to {1, 1}, where hold() grasps
    // it again.
    for (const auto& [how, end] : ends) {
        SCOPED_TRACE(how);
        hold({1, 1});
        dragBy({3, 0});
        release();
        tap(turn);
        ASSERT_EQ(placeOf(bench), (Point{4, 1}));
        end();
        lookAtMeadow();
        // The second tile shows that the turn is undone too: a bench still turned would cover {2,
        // 1} and not {1, 2}.
        EXPECT_EQ(at({1, 2}), &bench);
        EXPECT_EQ(at({4, 1}), nullptr);
        EXPECT_FALSE(bench.isLifted() || bench.isInDrag || bench.moved);
        EXPECT_TRUE(hasSmartTool() && world().controller.isDragEnabled());
    }
}

TEST_P(Placing, offersNoPlaceThatWouldCloseAWay) {
    const Point middle = offeredPlaceOf("lamp_1");
    // The lamps stand on both sides of the place and leave it free. If it isn't offered any more,
    // the reason is the way and not a lack of room.
    create("lamp_1", middle + Point{1, 0});
    create("lamp_1", middle - Point{1, 0});
    EXPECT_NE(offeredPlaceOf("lamp_1"), middle);
}

TEST_P(Placing, offersATreeNoPlaceWhereItHidesABed) {
    for (const std::string tree : {"apple_tree", "planted_linden"}) {
        const Point middle = offeredPlaceOf(tree);
        // A bed is two tiles wide and deep, so this one starts two tiles to the side and two
        // further in y. It doesn't touch the tree's own tile.
        create("garden_bed", middle + Point{-2, 2});
        EXPECT_NE(offeredPlaceOf(tree), middle) << tree;
    }
}

TEST_P(Placing, refusesAPlaceThatIsTaken) {
    ObjectBase &bench = create("bench", {1, 1}), &lamp = create("lamp_1", {4, 1});
    hold({1, 1});
    dragBy({3, 0});
    release();
    tap("button_accept");
    EXPECT_TRUE(isTold("msgCanNotPutObjectHere"));
    // A refusal doesn't end the move: the bench stays in the hand, the lamp in its way is marked,
    // and the same move goes on below.
    EXPECT_EQ(carried(), &bench);
    EXPECT_TRUE(lamp.objectUI()->isSelectionDisplayed());

    dragCarriedTo({4, 3});
    EXPECT_FALSE(lamp.objectUI()->isSelectionDisplayed());
    tap("button_accept");
    EXPECT_EQ(carried(), nullptr);
    EXPECT_EQ(at({4, 3}), &bench);
}

TEST_P(Placing, sellsStoresAndBringsBackFromTheShed) {
    create("bench", {1, 1});
    create("lamp_1", {5, 5});
    const int64_t before = coins();
    for (const auto& [tile, button] : {std::pair{Point{1, 1}, sell}, {Point{5, 5}, shed}}) {
        hold(tile);
        release();
        tap(button);
        tap("WarningAcceptButton");
        // Both ways out take time, so the tile is watched until it is empty before the camera
        // returns.
        game.runUntil([&, tile = tile] { return !at(tile); });
        lookAtMeadow();
    }
    EXPECT_GT(coins(), before);
    const int64_t afterSale = coins();

    tools().setBuyAction(item("lamp_1"));
    // The lamp comes from the shed and not from the shop, which is why the coins must stay as they
    // were after the sale.
    dragCarriedTo({2, 2});
    tap("button_accept");
    EXPECT_TRUE(hasSmartTool()) << "there was only one";
    // Gives the lamp time to land before the game is ended.
    game.run(0.5);
    restart();
    EXPECT_EQ(at({2, 2})->itemName(), "lamp_1");
    EXPECT_FALSE(at({1, 1}) || at({5, 5}) || ShedManager::instance().hasObjectInShed(item("lamp_1")));
    EXPECT_EQ(coins(), afterSale);
}

TEST_P(Placing, goesOnAlongTheRowThatThePlayerBegins) {
    tools().setBuyAction(item("garden_bed"));
    dragCarriedTo({0, 2});
    tap("button_accept");
    dragCarriedTo({2, 2});
    tap("button_accept");
    // Measured once for both taps, since pixel() waits half a second for a name and would let the
    // bed land in between.
    const Vec2 accept = pixel("button_accept");
    tap(accept);
    tap(accept);  // the last one hasn't landed
    tap("button_cancel");

    restart();
    for (int x = 0; x < meadowSize; x++)
        EXPECT_EQ(at({x, 2}) != nullptr, x < 6) << x;
}

TEST_P(Placing, offersAFreePlaceWhereARowEnds) {
    // The lamp stands just where the row of beds at 0 and 2 would go on, so the next offer has to
    // leave the row and still touch the last bed.
    create("lamp_1", {4, 2});
    tools().setBuyAction(item("garden_bed"));
    for (const int x : {0, 2}) {
        dragCarriedTo({x, 2});
        tap("button_accept");
    }
    EXPECT_TRUE(world().map.canPlaceObject(*carried()));
    EXPECT_TRUE(carried()->isNeighbourToObject(*at({2, 2})));
}

using PlacingAnyhow = EstateTest;

TEST_F(PlacingAnyhow, hasItsButtonsThoughTheCameraIsBusy) {
    world().camera.zoomOutToScreenCenter();
    tools().setBuyAction(item("bench"));
    tap("button_cancel");
    EXPECT_TRUE(hasSmartTool());
}

TEST_F(PlacingAnyhow, asksForTheLeastWorkWhereThereIsNoRoom) {
    const ItemMeta meta(tessel::Json::object({{"width", 5}, {"height", 5}}));
    // Never placed in the world: it only serves as the measure of five by five tiles.
    const ObjectBase house(meta);
    create("bench", {1, 1});
    EXPECT_EQ(obstacleInTheWay(house).first->itemName(), "bush_green") << "at the edge of the woods";
    ObjectBase* obstacle = obstacleInTheWay(house).first;
    // Clears the wild objects one by one as they are named, until something else is in the way. So
    // the bench may be named only when no wild object is an easier choice.
    for (; dynamic_cast<WildObjectBase*>(obstacle); obstacle = obstacleInTheWay(house).first)
        world().removeObject(*obstacle, World::Farewell::none);
    EXPECT_EQ(obstacle->itemName(), "bench");
}

TEST_F(PlacingAnyhow, staysInTheAreaThatATutorialAllows) {
    DragManager& drag = *tools().dragDropManager;
    // Two tiles in a row, {2, 2} and {3, 2}.
    drag.setupDragArea({meadow.x + 2, meadow.y + 2, 2, 1}, UserActionBase::GREEN);
    tools().setBuyAction(item("lamp_1"));
    pixel("button_accept");
    press(pixel(placeOf(*drag.dragObject())));
    // From {2, 2} this aims at {-1, 4}, from {3, 2} at {0, 4}; held within the area, both give {2,
    // 2}.
    dragBy({-3, 2});
    EXPECT_EQ(placeOf(*drag.dragObject()), (Point{2, 2}));
    // The pointer was never let go, and goes on from where it really is, outside the area. Both
    // drags together make {3, -2}, which ends beyond the right tile and is held at {3, 2}.
    dragBy({6, -4});
    EXPECT_EQ(placeOf(*drag.dragObject()), (Point{3, 2}));
}

}  // namespace
}  // namespace wrenholt
