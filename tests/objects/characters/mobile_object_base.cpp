/*
 * Moves vehicles and characters across the test world and checks timing, routes, endings and the
 * crossing of water. Each walk gets a delegate that appends its outcome and final tile to a text,
 * so a missing, doubled or wrong ending shows as a different text. Time passes only through the
 * simulated frames, whose length decides how finely a walk is seen.
 */
#include "display/world/world_test.h"
#include "objects/characters/character_object_base.h"

namespace wrenholt {
namespace {

struct WalkTest : WorldTest {
    WalkTest() {
        define(R"({"truck": {"superClass": "mobile_object_base"}, "rock": {},
                   "hen": {"superClass": "character_object_base", "runSpeed": 0.15}})");
    }

    template <class Kind>
    Kind& start(const char* name, int x, int y) {
        return dynamic_cast<Kind&>(put(name, x, y));
    }
    MobileObjectBase::OnMoveCompleteDelegate note() {
        return [this](bool success, const Point& place) {
            notes += fmt::format("{} {},{};", success ? "there" : "stopped", place.x, place.y);
        };
    }

    std::string notes;
};

// With inertia the first and last of the four steps take longer: 224 and 258 milliseconds against
// 200 for those between.
TEST_F(WalkTest, startsAndStopsGently) {
    auto& truck = start<MobileObjectBase>("truck", 1, 1);
    truck.inertia = 0.56f;
    int time = 0;
    std::vector<int> steps, stops;
    truck.onAboutToStop.add([&] { stops.push_back(time); });
    truck.moveToPosition({5, 1}, note());
    for (int last = truck.x(); truck.isMoving() && time < 5000; time++) {
        frames.run(0.001);
        // The exchange compares with the previous tile and stores the new one at once. The second
        // condition catches the end of the last step.
        if (truck.x() != std::exchange(last, truck.x()) || !truck.isMoving()) steps.push_back(time);
    }
    ASSERT_EQ(steps.size(), 4);
    const int expected[] = {224, 424, 624, 882};
    for (int i = 0; i < 4; i++)
        EXPECT_NEAR(steps[i], expected[i], 8);
    // The stop is announced once, on reaching the third tile, so one tile remains for slowing
    // down.
    EXPECT_EQ(stops, std::vector{steps[2]});
    EXPECT_EQ(notes, "there 5,1;");
}

TEST_F(WalkTest, goesAroundObstaclesAndIsFoundWhereItIs) {
    // The wall covers rows 0 to 4 at x 5, so the hen has to leave her row to get past it.
    for (int y = 0; y < 5; y++)
        put("rock", 5, y);
    auto& hen = start<CharacterObjectBase>("hen", 3, 2);
    hen.moveToPosition({7, 2}, note());
    for (int i = 0; i < 100; i++) {
        frames.run(0.05);
        // During the walk she must be found on her current tile, yet not count as its main object.
        EXPECT_EQ(world->getObjectMainAtPosition(hen.x(), hen.y()), nullptr);
        EXPECT_EQ(world->getFirstObjectAtPosition(hen.x(), hen.y()), &hen);
    }
    EXPECT_EQ(notes, "there 7,2;");
    // The goal is taken by a rock, so the walk ends on a tile next to it.
    hen.moveToPosition({5, 0}, note());
    frames.run(0.05, 100);
    EXPECT_TRUE(hen.isNeighbourToObject(*world->getObjectMainAtPosition(5, 0)));
}

TEST_F(WalkTest, tellsOnceHowAWalkEnded) {
    auto& truck = start<MobileObjectBase>("truck", 1, 1);
    // A walk to the own tile succeeds immediately, before any frame runs.
    truck.moveToPosition({1, 1}, note());
    EXPECT_EQ(std::exchange(notes, ""), "there 1,1;");

    truck.moveToPosition({9, 1}, note());
    frames.run(0.1);
    truck.stop();
    // Stopping early in the step from 1 to 2 reports the tile being entered, and the truck stays
    // there.
    EXPECT_EQ(std::exchange(notes, ""), "stopped 2,1;");
    frames.run(0.1, 20);
    EXPECT_EQ(truck.getPosition2D(), (Point{2, 1}));

    truck.moveToPosition({9, 1}, note());
    frames.run(0.1);
    // A new goal replaces the old walk without calling its delegate, so one note appears, not two.
    truck.moveToPosition({3, 4}, note());
    frames.run(0.1, 20);
    EXPECT_EQ(std::exchange(notes, ""), "there 3,4;") << "the old walk is forgotten";

    // The delegate starts another walk while the first is being stopped; clearing the state after
    // the call would lose it.
    truck.moveToPosition({9, 9}, [&](bool, const Point&) { truck.moveToPosition({9, 8}, note()); });
    frames.run(0.1);
    truck.stop();
    frames.run(0.1, 40);
    EXPECT_EQ(std::exchange(notes, ""), "there 9,8;") << "the next walk may begin when one is stopped";

    truck.moveToPosition({1, 1}, note());
    frames.run(0.1);
    // Removal ends the walk as stopped. The frames after it show that nothing left over still
    // moves the truck.
    world->removeObject(truck);
    EXPECT_THAT(notes, testing::StartsWith("stopped"));
    frames.run(0.1, 20);
}

TEST_F(WalkTest, cutsLongWaysShort) {
    Location road{0, "road", 200, 1, {ground({0, 0, 200, 1})}, {}, {0, 0}};
    goTo(road);
    const struct {
        int tiles;
        int then;
    } cases[] = {{99, 5}, {100, 98}};
    // After the same four frames the walk of 99 tiles is at 5, while that of 100 has skipped to
    // 98. Both report the full goal as reached.
    for (const auto& [tiles, then] : cases) {
        auto& hen = start<CharacterObjectBase>("hen", 0, 0);
        hen.moveToPosition({tiles, 0}, note());
        frames.run(0.15, 4);
        EXPECT_EQ(hen.x(), then) << tiles;
        frames.run(0.15, 110);
        EXPECT_EQ(std::exchange(notes, ""), fmt::format("there {},0;", tiles));
    }
}

TEST_F(WalkTest, crossesWaterSlowly) {
    auto& hen = start<CharacterObjectBase>("hen", 10, 1);
    EXPECT_FLOAT_EQ(hen.walkSpeed(), 0.3f);
    EXPECT_FLOAT_EQ(hen.speed(), 0.15f);
    hen.moveToPosition({13, 1});
    // The state is chosen inside moveToPosition from land or water at both ends, so it is read
    // before a frame runs.
    EXPECT_EQ(hen.moveState(), CharacterObjectBase::STATE_JUMP_ON_RAFT);
    frames.run(0.15, 30);
    // On water the speed value is five times that on land, 0.75 against 0.15, and a larger value
    // means a slower walk.
    EXPECT_FLOAT_EQ(hen.speed(), 0.75f);
    EXPECT_EQ(hen.z(), -1);
    hen.moveToPosition({14, 2});
    EXPECT_EQ(hen.moveState(), CharacterObjectBase::STATE_RAWING);
    frames.run(0.15, 30);
    hen.moveToPosition({10, 2});
    EXPECT_EQ(hen.moveState(), CharacterObjectBase::STATE_JUMP_FROM_RAFT);
    frames.run(0.15, 30);
    EXPECT_FLOAT_EQ(hen.speed(), 0.15f);
}

}  // namespace
}  // namespace wrenholt
