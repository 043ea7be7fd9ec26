/*
 * Checks that the engine outlives a time in which buffers cannot be mapped. The fixture is itself
 * the Program that the engine calls in each frame. It draws a red picture, lets the mapping fail
 * for sixty frames, then restores it and expects the same red again.
 */
#include "tessel/engine.h"

#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "support/temporary_folder.h"
#include "tessel/ui/image.h"

namespace tessel {
namespace {

struct EngineTest : testing::Test, Program {
    void frame(float) override { frames++; }

    // Stands before the engine, which gets its path, and is therefore destroyed after it.
    TemporaryFolder folder;
    Engine engine{{.screen = {"test", 64, 64, true},
                   .folders = {.program = "wrenholt", .data = folder.path()},
                   .fonts = "tilvane/font",
                   .shaders = "tilvane/shaders"}};
    int frames = 0;
};

TEST_F(EngineTest, drawsAnewWhenTheGraphicsCardHasLostEverything) {
    Object& picture = Object::make("picture");
    Canvas::main()->object().addChild(picture);
    Element::of(picture).setSize({4000, 4000});
    const auto red = std::make_shared<Texture>("red", Bitmap::filled(1, 1, colorFrom(0xFF0000)));
    picture.add<Image>().setSprite(Sprite::whole(red));
    uint32_t drawn = 0;
    engine.frameDrawn.add([&] { drawn = Screen::instance().picture().pixels[0]; });
    engine.frame(*this);
    EXPECT_EQ(drawn, 0xFF0000FF);

    drawn = 0;
    // Epoxy calls OpenGL through variables holding function pointers, so one can be swapped and
    // the real one kept for later.
    const auto map = std::exchange(epoxy_glMapBufferRange, [](auto...) -> void* { return nullptr; });
    for (int i = 0; i < 60; i++)
        engine.frame(*this);
    epoxy_glMapBufferRange = map;
    EXPECT_EQ(drawn, 0);
    // One frame before the failure and sixty during it.
    EXPECT_EQ(frames, 61) << "the game goes on";
    for (int i = 0; i < 60; i++)
        engine.frame(*this);
    EXPECT_EQ(drawn, 0xFF0000FF);
}

}  // namespace
}  // namespace tessel
