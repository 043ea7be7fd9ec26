/*
 * Checks what the map knows of its tiles: where one can walk or float, how high the ground is, who
 * stands where, what may be placed or share a tile, and which free places are found nearby.
 * Objects write themselves into the tiles when they are registered, turned or moved, and the
 * questions are answered from there. Some tests change tiles directly, to set up fog or blocked
 * ground without any object.
 */
#include "display/world/world_map.h"

#include "display/world/world_test.h"

namespace wrenholt {
namespace {

struct WorldMapTest : WorldTest {
    WorldMap& map() { return world->map; }
};

TEST_F(WorldMapTest, takesItsGroundFromTheRegionsOfTheLocation) {
    EXPECT_TRUE(map().isPassable(11, 0));
    // The ground reaches to x 15, but the pond, listed after it, covers x 12 to 15 here and
    // decides.
    EXPECT_FALSE(map().isPassable(12, 0));
    EXPECT_TRUE(map().isWaterPassable(15, 3));
    EXPECT_EQ(map().getTotalElevation(12, 3), -1);
    EXPECT_EQ(map().getTileSafe(16, 0), nullptr);
    EXPECT_EQ(map().getTileSafe(0, -1), nullptr);
    // Outside the map there is no tile, yet the elevation can be asked for and is 0.
    EXPECT_EQ(map().getTotalElevation(-1, 99), 0);

    // The region goes from x -5 to 1 and from y 2 to 100. On a map of 4 by 4, x 0 to 1 and y 2 to
    // 3 are left of it.
    Location island(3, "island", 4, 4, {ground({-5, 2, 7, 99})}, {}, {0, 0});
    map().init(island);
    EXPECT_TRUE(map().isPassable(1, 3));
    EXPECT_FALSE(map().isPassable(2, 3));
    EXPECT_EQ(map().getTileSafe(4, 0), nullptr);
}

TEST_F(WorldMapTest, knowsWhoStandsWhere) {
    // The house is 2 by 3, so turned by 90 it covers x 2 to 4 and y 2 to 3. At 180 it is upright
    // again and covers x 2 to 3 and y 2 to 4.
    ObjectBase& house = put("house", 2, 2, 90);  // turned, so it is wide
    EXPECT_EQ(map().getTileSafe(4, 3)->lastNonPassable, &house);
    EXPECT_TRUE(map().isFreeForWalk(2, 4));
    house.setRotation(180);
    EXPECT_TRUE(map().isFreeForWalk(4, 3));
    EXPECT_FALSE(map().isFreeForWalk(2, 4));
    // Only the tiles at x 15, y 14 and 15, are on the map, and these are taken all the same.
    house.setPosition(15, 14);  // partly outside
    EXPECT_TRUE(map().isFreeForWalk(2, 4));
    EXPECT_FALSE(map().isFreeForWalk(15, 15));

    put("path", 5, 5);
    ObjectBase& rock = put("rock", 5, 5);
    // The path gives the height, and it still counts under the rock. The path alone doesn't stop
    // anybody, so the tile is free once the rock is gone.
    EXPECT_EQ(map().getObjectElevation(5, 5), 0.5f);
    EXPECT_FALSE(map().isFreeForWalk(5, 5));
    world->removeObject(rock);
    EXPECT_TRUE(map().isFreeForWalk(5, 5));
    world->removeObject(*map().getTileSafe(5, 5)->firstObject());
    EXPECT_EQ(map().getObjectElevation(5, 5), 0);
}

TEST_F(WorldMapTest, tellsWhatFits) {
    ObjectBase& house = put("house", 2, 2);
    ObjectBase& boat = put("boat", 12, 0);
    const struct {
        ObjectBase& object;
        int x, y;
        bool fits;
    } cases[] = {{house, 2, 2, true},   {house, 3, 3, true}, {house, 11, 0, false}, {house, 15, 8, false},
                 {house, -1, 0, false}, {boat, 15, 3, true}, {boat, 15, 4, false}};
    for (const auto& [object, x, y, fits] : cases)
        EXPECT_EQ(map().canPlaceObject(object, x, y), fits) << object.itemName() << ' ' << x << ' ' << y;

    ObjectBase& rock = put("rock", 9, 9);
    EXPECT_FALSE(map().canPlaceObject(house, 8, 8));
    // Setting a position doesn't ask whether the object fits, so the house can be put on the rock
    // to see the collision reported.
    house.setPosition(8, 8);
    EXPECT_THAT(map().getObjectsCollisions(house), testing::ElementsAre(&rock));

    // Fog closes the land, but no water.
    map().getTileSafe(6, 6)->fogLayer = map().getTileSafe(13, 1)->fogLayer = WorldMapTile::FOG;
    EXPECT_FALSE(map().canPlaceObject(rock, 6, 6));
    EXPECT_TRUE(map().canPlaceObject(boat, 13, 1));
}

// The thing that stands covers x 4 to 6 and the other one x 5 to 6, so they share two tiles. That
// is why a maxConnectingTile of 1 is too little and 2 is enough. The other item has no rules of
// its own; what the standing one says decides, and notConnectingWith goes before connectingWith.
TEST_F(WorldMapTest, letsThingsShareTilesAsTheirItemsSay) {
    const struct {
        const char* standing;  // what the thing that stands there says
        const char* comes;
        bool shared;
    } cases[] = {
        {R"({})", "other", false},
        {R"({"connectingWith": ["all"]})", "other", true},
        {R"({"connectingWith": ["other"]})", "other", true},
        {R"({"connectingWith": ["some_tag"]})", "other", true},
        {R"({"connectingWith": ["stranger"]})", "other", false},
        {R"({"connectingWith": ["self"]})", "other", false},
        {R"({"connectingWith": ["self"]})", "standing", true},
        {R"({"connectingWith": ["all"], "notConnectingWith": ["self"]})", "standing", false},
        {R"({"connectingWith": ["all"], "notConnectingWith": ["some_tag"]})", "other", false},
        {R"({"connectingWith": ["all"], "maxConnectingTile": 1})", "other", false},
        {R"({"connectingWith": ["all"], "maxConnectingTile": 2})", "other", true},
    };
    for (const auto& [standing, comes, shared] : cases) {
        tessel::Json item = tessel::Json::parse(standing);
        item.set("width", 3);
        define(fmt::format(R"({{"standing": {}, "other": {{"width": 2, "taskTags": ["some_tag"]}}}})",
                           item.write())
                   .c_str());
        // The items have just been defined anew, so each case needs a new world.
        goTo(location);
        put("standing", 4, 4);
        ObjectBase& second = put(comes, 5, 4);
        EXPECT_EQ(map().canPlaceObject(second), shared) << standing << ' ' << comes;
    }
    // Two of a kind never hide each other.
    define(R"({"standing": {"connectingWith": ["all"]}})");
    goTo(location);
    put("standing", 4, 4);
    // Both stand on exactly the same tile. Moved by one tile, things of a kind could share, as the
    // cases above show.
    EXPECT_FALSE(map().canPlaceObject(put("standing", 4, 4)));
}

// ---- Free places ----

TEST_F(WorldMapTest, goesThroughSquaresFromTheOutside) {
    using testing::ElementsAre;
    // A radius of 2 gives a square of 3 by 3 without its middle, walked once around from its
    // lowest corner.
    EXPECT_THAT(WorldMap::getAllTilePositionsInRadius(10, 10, 2),
                ElementsAre(Point{9, 9}, Point{9, 10}, Point{9, 11}, Point{10, 11}, Point{11, 11},
                            Point{11, 10}, Point{11, 9}, Point{10, 9}));
    const std::vector<Point> four = WorldMap::getAllTilePositionsInRadius(10, 10, 3);
    // A radius of 3 gives a square of 4 by 4: 12 tiles around the outside, then the 4 inside,
    // among them the middle itself.
    ASSERT_EQ(four.size(), 16);
    EXPECT_THAT(std::vector(four.begin() + 12, four.end()),
                ElementsAre(Point{9, 9}, Point{9, 10}, Point{10, 10}, Point{10, 9}));
    EXPECT_TRUE(WorldMap::getAllTilePositionsInRadius(10, 10, 0).empty());
}

TEST_F(WorldMapTest, findsPlacesBesideAnObject) {
    define(R"({"bed": {"width": 2, "height": 2}})");
    goTo(location);
    ObjectBase& bed = put("bed", 5, 5);
    std::vector<Point> order;
    // Each place is as large as the bed, 2 by 2. Blocking its first tile is enough to rule it out,
    // so the next search must go on to another, first the four sides and then the corners, until
    // nothing is left.
    while (const auto place = map().getNeighbourFreePlace(bed)) {
        order.push_back(*place);
        map().getTileSafe(*place)->passable = false;
    }
    EXPECT_THAT(order, testing::ElementsAre(Point{5, 7}, Point{7, 5}, Point{5, 3}, Point{3, 5}, Point{3, 7},
                                            Point{7, 7}, Point{7, 3}, Point{3, 3}));
    // Along a side, where two tiles are free again
    map().withTiles({4, 7, 2, 2}, [](WorldMapTile& tile) { tile.passable = true; });
    // With 6,7 blocked the place at 5,7 doesn't fit, as it would need x 5 to 6. One tile to the
    // side it does.
    map().getTileSafe(6, 7)->passable = false;
    EXPECT_EQ(map().getNeighbourFreePlace(bed), (Point{4, 7}));
}

TEST_F(WorldMapTest, findsWhereSomebodyCanStandOrGo) {
    ObjectBase& hen = put("rock", 0, 0);
    EXPECT_EQ(map().getFreePosAroundPoint(0, 0, nullptr), (Point{0, 1}));
    // From 12,1 in the pond the nearest land is one tile away, at x 11. From 14,1 it is three
    // tiles away, beyond the limit of 2.
    EXPECT_EQ(map().getNearestFreePlaceForPosition(hen, {12, 1}, 1, 9), (Point{11, 0}));
    EXPECT_EQ(map().getNearestFreePlaceForPosition(hen, {14, 1}, 1, 2), std::nullopt);
    EXPECT_EQ(map().getOutwardFreePosAroundPoint(0, 0, 4, nullptr), (Point{0, 2}));

    // The house covers x 1 to 2 and y 0 to 2, so the hen can leave 0,0 just along x 0.
    put("house", 1, 0);  // leaves one way out, down the side
    using Reachable = WorldMap::Reachable;
    EXPECT_THAT(map().findContinuousPassableCellsInARadius(hen, 0), testing::ElementsAre(Reachable{0, 0, 0}));
    // The third number is the distance as a square around the start, not the steps: 3,0 has 3,
    // although the way there leads all around the house. The tiles come in the order in which they
    // are reached.
    EXPECT_THAT(
        map().findContinuousPassableCellsInARadius(hen, 3),
        testing::ElementsAre(Reachable{0, 0, 0}, Reachable{0, 1, 1}, Reachable{0, 2, 2}, Reachable{0, 3, 3},
                             Reachable{1, 3, 3}, Reachable{2, 3, 3}, Reachable{3, 3, 3}, Reachable{3, 2, 3},
                             Reachable{3, 1, 3}, Reachable{3, 0, 3}));
}

}  // namespace
}  // namespace wrenholt
