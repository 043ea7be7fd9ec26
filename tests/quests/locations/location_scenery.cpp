/*
 * Checks the model that a location puts into the 3D field layer. Models are served from the
 * answers map and load over time, so the tests set a location and then run until an arrival is
 * told or the mesh appears. The number of children in the layer tells whether a model is shown.
 */
#include "quests/locations/location_scenery.h"

#include "core/startup/game_event_manager.h"
#include "display/world/world_3d_test.h"

namespace wrenholt {

TEST_F(World3DTest, sceneryComesAndGoesWithItsLocation) {
    // The shape doesn't matter here, so the home is given the hen's model.
    answers.emplace("/mobilestessel/tilvane/gfx/2d_models/world/home_location.fbx", answers.at("/hen.fbx"));
    int arrivals = 0;
    GameContext::eventManager->onLocationLoaded.add(this, [&] { arrivals++; });
    const Ref<IJXObject>& field = estate3D->layers.field;
    const size_t bare = field->children().size();

    Location& home = GameLocations::instance().HOME;
    LocationManager::instance().setCurrentLocation(home);
    runUntil([&] { return arrivals == 1; });
    ASSERT_EQ(field->children().size(), bare + 1);
    EXPECT_EQ(field->children().back()->getPosition(), home.backModelShift);

    // Without a model the player gets there all the same.
    Location cave(7, "cave", 10, 10, {}, {}, {});
    LocationManager::instance().setCurrentLocation(cave);
    // The old model goes at once, before the cave has finished loading.
    EXPECT_EQ(field->children().size(), bare);
    runUntil([&] { return arrivals == 2; });

    // One that comes too late isn't shown.
    LocationManager::instance().setCurrentLocation(home);
    LocationManager::instance().setCurrentLocation(cave);
    // Two moves, but one more arrival is awaited: home was left before its model came.
    runUntil([&] { return arrivals == 3; });
    EXPECT_EQ(field->children().size(), bare);
    LocationManager::instance().setCurrentLocation(home);  // the cave ends before the game does
}

TEST_F(World3DTest, theDescriptionOfASceneryHasTheLastWordOnItsWater) {
    answers.emplace("/mobilestessel/tilvane/gfx/2d_models/world/home_location.fbx", model("water"));
    shaders.add(R"({"name": "Nimbrel Works/Unlit/OceanWater", "queue": 3000}
        vec4 paint(vec2 uv, vec4 color) { return color; })");
    // Has to be in place before the location is set, because the description decides the shader
    // that the loaded mesh called water ends up with: Dirt, not OceanWater.
    describe(tessel::Json::parse(R"({"filters": {"DirtShader": {"meshSelector": "water"}}})"),
             "home_location");

    LocationManager::instance().setCurrentLocation(GameLocations::instance().HOME);
    const auto water = [&] { return estate3D->layers.field->findChildByName("water").as<WorldJXObject>(); };
    runUntil([&] { return bool(water()); });
    EXPECT_EQ(water()->renderer()->materials()[0]->shader().name(), "Nimbrel Works/Unlit/Dirt");
}

}  // namespace wrenholt
