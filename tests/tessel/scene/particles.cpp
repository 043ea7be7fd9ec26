/*
 * Runs particle effects from settings written as JSON and checks how long they live, where they
 * fly and what they draw. run() moves the particles in equal frames. Where motion matters, the
 * size is 0, so the world box shrinks to the bare positions and can be compared with formulas. The
 * last test draws one particle and reads its pixels.
 */
#include "tessel/scene/particles.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "support/offscreen_screen.h"
#include "tessel/base/clock.h"
#include "tessel/data/json.h"
#include "tessel/gfx/shader.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

class ParticlesTest : public testing::Test {
protected:
    // Declared before the scene, so that it outlives the scene and the effects in it.
    World world_;
    Scene scene_;
    Object& object_ = Object::make("effect");

    Particles& add(std::string_view settings) {
        return object_.add<Particles>(particleSettings(Json::parse(settings)), MaterialList());
    }
    void run(float seconds, int frames = 1) {
        for (int i = 0; i < frames; i++)
            scene_.moveParticles(seconds / float(frames));
    }
};

TEST_F(ParticlesTest, liveFromPlayUntilTheLastOneIsDead) {
    Particles& smoke = add(R"({"rate": 10, "duration": 1, "life": [1, 2]})");
    EXPECT_FALSE(smoke.alive());
    smoke.play();
    // Counts as alive from play() on, even before a frame has brought out the first particle.
    EXPECT_TRUE(smoke.alive());
    run(1.1f, 11);
    EXPECT_FALSE(smoke.playing());
    EXPECT_TRUE(smoke.alive());
    // The last particles start at about 1 and live for 2 at most, so by 3.1 all are gone.
    run(2, 20);
    EXPECT_FALSE(smoke.alive());

    Particles& fire = add(R"({"rate": 10, "duration": 1, "life": 1, "loop": true})");
    fire.play();
    run(100, 150);
    EXPECT_TRUE(fire.playing());
    // The last effect in the copy belongs to the playing fire, but a copy does not play until told
    // to.
    EXPECT_FALSE(object_.copy().getAllBelow<Particles>().back()->alive());
    object_.setActive(false);
    EXPECT_TRUE(fire.worldBox().empty());
    object_.setActive(true);
    run(0.5f);
    EXPECT_FALSE(fire.worldBox().empty());
    // Stops new particles; those in the air live out their second.
    fire.stop();
    EXPECT_TRUE(fire.alive());
    run(1);
    EXPECT_FALSE(fire.alive());
}

TEST_F(ParticlesTest, flyInTheWorldFromWhereTheyStarted) {
    object_.transform().setPosition({10, 0, 0});
    object_.transform().setRotation({0, 90, 0});
    Particles& stone = add(R"({"rate": 0, "bursts": [{"count": 3}], "life": 9, "speed": 2, "size": 0,
                               "direction": [0, 0, 1], "gravity": 1})");
    stone.play();
    // The burst comes out in this first short frame. Moving the object afterwards must not drag
    // the particles along.
    run(0.01f);
    object_.transform().setPosition({-500, 0, 0});
    run(3, 3000);
    // Turned by 90 degrees, +z points to +x. After 3.01 seconds x is 10 + 2 * 3.01 = 16.02, and y
    // is -0.5 * 1 * 3.01 * 3.01 = -4.53.
    EXPECT_TRUE(near(stone.worldBox().center(), {16.02f, -4.53f, 0}, 0.01f));
    EXPECT_TRUE(near(stone.worldBox().size(), Vec3(0)));
}

TEST_F(ParticlesTest, areSlowedByTheAirAndFlyInCurves) {
    Particles& paper = add(R"({"rate": 0, "bursts": [{"count": 1}], "life": 99, "speed": 2, "size": 0,
                               "direction": [1, 0, 0], "drag": 1, "curve": 90})");
    paper.play();
    run(1, 200);
    const Vec3 place = paper.worldBox().center();
    // The speed fades as exp(-t) while the direction turns by 90 degrees a second. Adding this up
    // gives a distance of 1.14 after one second and 2 / sqrt(1 + (pi / 2)^2) = 1.07 in the end.
    EXPECT_NEAR(glm::length(place), 1.14f, 0.03f);
    EXPECT_GT(std::abs(place.z), 0.4f);
    run(20, 4000);
    EXPECT_NEAR(glm::length(paper.worldBox().center()), 1.07f, 0.05f);  // the air has stopped it
}

TEST_F(ParticlesTest, fillTheirAreaAlikeForTheSameSeed) {
    auto boxFor = [this](uint32_t seed, const Vec3& area) {
        Particles& rain =
            add(R"({"area": [4, 0, 2], "rate": 0, "bursts": [{"count": 900}], "speed": 0, "size": 0})");
        rain.setSeed(seed);
        // Replaces the area from the settings, which is how the last check gets its width of 40.
        rain.setArea(area);
        rain.play();
        // A new seed is not accepted while the effect plays, or the same seed could give different
        // pictures.
        rain.setSeed(seed + 1);
        EXPECT_EQ(rain.seed(), seed);
        run(0.01f);
        return rain.worldBox();
    };
    const Box box = boxFor(174, {4, 0, 2});
    // The area is centred on the object. 900 particles come close to its edges but need not touch
    // them, hence the tolerance.
    EXPECT_TRUE(near(box.min, {-2, 0, -1}, 0.05f));
    EXPECT_TRUE(near(box.max, {2, 0, 1}, 0.05f));
    EXPECT_EQ(boxFor(174, {4, 0, 2}), box);
    EXPECT_NE(boxFor(261, {4, 0, 2}), box);
    EXPECT_GT(boxFor(174, {40, 0, 2}).size().x, 39);
}

TEST_F(ParticlesTest, surviveSettingsWithoutSense) {
    // Empty text, wrong types, negative and huge numbers, no columns, a reversed range and a
    // direction without length. None may throw, make countless particles or spoil the box with
    // NaN.
    for (const char* text :
         {"", "[]", R"({"life": "x", "duration": -1, "loop": true, "rate": 1e30})",
          R"({"most": -5, "rate": 1e30, "bursts": [{"count": 1e30}, 7], "columns": 0})",
          R"({"life": [3, 1], "direction": [0, 0, 0], "spread": 1e30, "colorOverLife": [""]})"}) {
        Particles& particles = add(text);
        particles.play();
        run(1, 3);
        const Box box = particles.worldBox();
        EXPECT_TRUE(box.empty() || std::isfinite(box.size().x)) << text;
        particles.stop();
    }
}

TEST(Particles, showTheCellsOfTheirSheetFacingTheCamera) {
    Clock clock;
    OffscreenScreen screen(200, 100);
    Shaders shaders;
    World world;
    Scene scene;
    Object& eye = Object::make("eye");
    eye.transform().setRotation({90, 0, 0});  // from above
    eye.transform().setPosition({0, 10, 0});
    Camera& camera = eye.add<Camera>();
    camera.setFieldOfView(90);

    // Four cells of 8 by 8 pixels, of which three are painted; the one at (8, 0) stays white.
    auto sheet = std::make_shared<Texture>("sheet", Bitmap::filled(16, 16, Color()));
    sheet->setBlock(0, 8, Bitmap::filled(8, 8, colorFrom(0xFF0000)));
    sheet->setBlock(8, 8, Bitmap::filled(8, 8, colorFrom(0x00FF00)));
    sheet->setBlock(0, 0, Bitmap::filled(8, 8, colorFrom(0x0000FF)));
    auto material = std::make_shared<Material>(shaders.find("Plain"));
    material->set("_MainTex", sheet);
    const Json settings = Json::parse(R"({"rate": 0, "bursts": [{"count": 1}], "life": 4, "speed": 0,
                                          "size": 4, "columns": 2, "rows": 2})");
    Particles& particles =
        Object::make("effect").add<Particles>(particleSettings(settings), MaterialList{material});
    particles.play();
    // A life of 4 gives each of the four cells one second. Starting at 0.5 looks at each in the
    // middle of its time, away from the changes.
    scene.moveParticles(0.5f);
    for (uint32_t expected : {0xFF0000, 0x00FF00, 0x0000FF, 0xFFFFFF}) {
        startPicture(screen.size(), colorFrom(0));
        world.draw(camera.view());
        const Bitmap picture = screen.picture();
        EXPECT_EQ(picture.pixels[50 * 200 + 100], packed(colorFrom(expected)));
        // From 10 above, 50 pixels show 10 units, so a size of 4 covers 10 pixels to each side:
        // 100 is inside and 130 outside.
        EXPECT_EQ(picture.pixels[50 * 200 + 130], packed(colorFrom(0)));
        scene.moveParticles(1);
    }
}

}  // namespace
}  // namespace tessel
