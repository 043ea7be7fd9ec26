/*
 * Compares the ways that the map's pathfinder finds, written out as text, with the tiles they
 * ought to pass. Rocks and a house are put on the ground of the shared fixture, and each way is
 * asked for afresh, so that it shows the map as it is at that moment.
 */
#include "display/world/pathfinder.h"

#include "display/world/world_test.h"

namespace wrenholt {
namespace {

struct PathfinderTest : WorldTest {
    Pathfinder& finder() { return world->map.pathfinder; }
    // Each point ends with a space, the last one too, so the expected texts end with one as well.
    static std::string text(const Pathfinder::Path& path) {
        std::string text;
        for (const Point& point : path)
            text += fmt::format("{},{} ", point.x, point.y);
        return text;
    }
};

TEST_F(PathfinderTest, findsTheShortestWayAround) {
    for (int y = 0; y < 5; y++)
        put("rock", 5, y);
    const struct {
        Point from, to;
        const char* path;
    } cases[] = {
        {{1, 7}, {4, 7}, "1,7 2,7 3,7 4,7 "},
        {{1, 7}, {2, 8}, "1,7 2,8 "},
        {{1, 7}, {1, 7}, "1,7 1,7 "},
        {{4, 3}, {6, 3}, "4,3 4,4 5,5 6,4 6,3 "},
        {{4, 0}, {5, 2}, "4,0 4,1 5,2 "},            // into the wall itself
        {{14, 14}, {16, 14}, "14,14 15,14 16,14 "},  // out of the map
    };
    for (const auto& [from, to, path] : cases)
        EXPECT_EQ(text(finder().getPath(from, to)), path);
    EXPECT_EQ(text(finder().getPath({4, 3}, {6, 3}, Pathfinder::Way::straight)), "4,3 5,3 6,3 ");

    world->removeObject(*world->getObjectMainAtPosition(5, 3));
    EXPECT_EQ(text(finder().getPath({4, 3}, {6, 3})), "4,3 5,3 6,3 ");
    // The location is changed in place, without goTo(). With this id the way leads over the new
    // rock at 5,3, although the same wall was walked around before.
    location.id = 7;
    put("rock", 5, 3);
    EXPECT_EQ(text(finder().getPath({4, 3}, {6, 3})), "4,3 5,3 6,3 ");
}

// The ring has no gap, so the way crosses it at 5,7, the one wall tile on the straight line.
TEST_F(PathfinderTest, goesThroughWallsOnlyToWhatIsShutIn) {
    for (int x = 5; x < 10; x++)
        for (int y = 5; y < 10; y++)
            if (x == 5 || x == 9 || y == 5 || y == 9) put("rock", x, y);
    EXPECT_EQ(text(finder().getPath({3, 7}, {8, 7})), "3,7 4,7 5,7 6,7 7,7 8,7 ");
}

TEST_F(PathfinderTest, stopsBesideAnObject) {
    ObjectBase& house = put("house", 6, 6);
    // The house covers x 6 to 7 and y 6 to 8, so the way ends at 5,6, the last tile before it.
    EXPECT_EQ(text(finder().getPathToObject({2, 6}, house)), "2,6 3,6 4,6 5,6 ");
    EXPECT_EQ(text(finder().getPathToObject({7, 12}, house)), "7,12 7,11 7,10 7,9 ");
    // Somebody who is already beside it still gets two points, start and end on the same tile.
    EXPECT_EQ(text(finder().getPathToObject({5, 6}, house)), "5,6 5,6 ");
}

}  // namespace
}  // namespace wrenholt
