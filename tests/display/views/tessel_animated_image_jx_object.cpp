/*
 * Draws animated pictures offscreen and looks at single pixels to see where a clip has moved them.
 * makeModel() builds the object with its clip, run() lets time pass for the clips, and isSeenAt()
 * paints the canvas and looks for white.
 */
#include "display/views/tessel_animated_image_jx_object.h"

#include "display/objects/display_test.h"
#include "support/offscreen_screen.h"
#include "tessel/scene/renderer.h"

namespace wrenholt {
namespace {

using namespace tessel;

using Loop = TesselAnimatedImageJXObject::Loop;

struct AnimatedImageTest : DisplayTest {
    OffscreenScreen screen{1000, 500};
    Shaders shaders;
    Painter painter;

    // A white box that the clip "rise" lifts by 200 within a second.
    static Object& makeModel() {
        Object& model = Object::make("lift");
        Object& cabin = Object::make("cabin");
        model.addChild(cabin);
        cabin.add<MeshRenderer>(boxMesh(Vec3(50)),
                                MaterialList{std::make_shared<Material>(Shaders::instance().fallback())});
        auto rise = std::make_shared<Clip>();
        rise->name = "rise";
        rise->length = 1;
        rise->tracks = {{"cabin", ClipTrack::Moves::position, false, {0, 1}, {Vec4(0), Vec4(0, 200, 0, 0)}}};
        model.add<ClipPlayer>(std::vector{rise});
        return model;
    }
    void run(float seconds) {
        // The frames before and after have no length, so only the clips get time.
        frames.run(0);
        scene.moveClips(seconds);
        frames.run(0);
    }
    bool isSeenAt(const Vec2& fromCenter) {
        startPicture(screen.size(), colorFrom(0));
        canvas.draw(painter);
        // Counted from the middle of 1000 by 500: (300, 100) is column 800 in row 350, and rows
        // are 1000 pixels long.
        const glm::ivec2 pixel = fromCenter + Vec2(500, 250);
        return screen.picture().pixels[pixel.y * 1000 + pixel.x] == 0xFFFFFFFF;
    }
};

TEST_F(AnimatedImageTest, showsWhatItsAnimationDoes) {
    const auto loaded = IJXObject::wrap<TesselAnimatedImageJXObject>(makeModel());
    // Two clones of one model, of which only lift plays; the other has to keep its place.
    const auto still = loaded->clone().as<TesselAnimatedImageJXObject>();
    const auto lift = loaded->clone().as<TesselAnimatedImageJXObject>();
    root->addChild(still);
    root->addChild(lift);
    lift->setPosition(300, 0);
    lift->playAnimation("rise", 0, Loop::yes);
    run(0.5f);
    // Half a second of the rise by 200 puts the moving box at 100.
    EXPECT_TRUE(isSeenAt({0, 0}));
    EXPECT_FALSE(isSeenAt({300, 0}));
    EXPECT_TRUE(isSeenAt({300, 100}));
    lift->setActive(false);
    EXPECT_FALSE(isSeenAt({300, 100}));
}

}  // namespace
}  // namespace wrenholt
