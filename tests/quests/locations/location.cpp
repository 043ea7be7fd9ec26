/*
 * Checks what a location makes of its settings, from regions and camera data to the rules on who
 * may enter. configure has to run before a Location is made, since the id is all that the
 * constructor gets to look up the rest.
 */
#include "quests/locations/location.h"

#include "display/world/world_test.h"

namespace wrenholt {

using tessel::Json;

struct LocationTest : WorldTest {
    void configure(const char* locations) {
        const auto config = Json::object({{"location", Json::parse(locations)}});
        DynamicConfig::instance().setClientConfig(ClientConfig(
            Json::object({{"items_by_name", Json::object()},
                          {"tasks_by_id", Json::object()},
                          {"optimized_task_tags", Json::object()},
                          {"game_settings", Json::object({{"tilvane_locations_config", config}})}})));
    }
};

TEST_F(LocationTest, isBuiltFromItsConfiguration) {
    configure(R"({"3": {
        "name": "reef", "size_x": 100, "size_y": 80, "spawn_fog_point": "12, 34",
        "regions": ["land,10,20,30,40,True,0.5", "sea,-5,60,200,70,1", "half,1,2"],
        "fog_wall_regions": ["wall,10,19,30,20,false,0xFF0000"],
        "camera_zooms": ["40,12.5", "45,20"], "camera_bounds": ["1,2", "30,2", "30,40"],
        "default_avatar_position": "11.5,21,0.25", "back_model_shift": "50"
    }})");
    const Location reef(3);
    ASSERT_EQ(reef.regions.size(), 2);  // the last one isn't one
    EXPECT_TRUE(reef.regions[0].passable);
    EXPECT_EQ(reef.regions[0].mapElevation, 0.5f);
    // A region is passable for the word True but not for 1.
    EXPECT_FALSE(reef.regions[1].passable);
    ASSERT_EQ(reef.fogPathRegions.size(), 2);
    EXPECT_FALSE(reef.fogPathRegions[0].passable);
    // The box around both regions, from (-5, 20) to (200, 70), cut to the size of 100 by 80.
    EXPECT_EQ(reef.fogPathRegions[1].rect, Rectangle::fromLTRB(0, 20, 100, 70));
    EXPECT_EQ(reef.spawnFogPoint, (Point{12, 34}));
    EXPECT_EQ(reef.initialCameraZooms.back().y, 20);
    EXPECT_EQ(reef.locationBounds.size(), 3);
    EXPECT_EQ(reef.defaultPosition, Vec3(11.5f, 21, 0.25f));
    // Numbers that are missing from the text become 0.
    EXPECT_EQ(reef.backModelShift, Vec3(50, 0, 0));
}

TEST_F(LocationTest, readsSettingsForThePlatformFirst) {
    configure(R"({"3": {"next_location": 9, "next_location_FB_": 4, "close_location": 2,
                        "close_location_FB_": null, "need_warm_clothes": "true",
                        "required_task": 7, "required_tasks": [12, 3],
                        "disabled_on_networks": "_VK_,_FB_"}, "4": {}})");
    const Location some(3), plain(4);
    // The test runs as the platform _FB_: its 4 beats the general 9, but its null gives way to the
    // general 2.
    EXPECT_EQ(some.nextLocationId(), 4);
    EXPECT_EQ(some.closeLocationId(), 2);
    // The text "true" doesn't count as the boolean.
    EXPECT_FALSE(some.needWarmClothes());
    // The single task and the list are merged and sorted, so 3 is the first one open.
    EXPECT_THAT(some.requiredTasks(), testing::ElementsAre(3, 7, 12));
    EXPECT_EQ(some.getFirstUncompletedTask(), 3);
    EXPECT_FALSE(some.canViewLocation());
    EXPECT_EQ(plain.nextLocationId(), -1);
    EXPECT_EQ(plain.timeForClose(), "-1");
    EXPECT_TRUE(plain.canViewLocation());
    EXPECT_TRUE(plain.isTaskReady());
}

}  // namespace wrenholt
