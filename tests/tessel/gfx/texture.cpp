/*
 * Paints textures over the whole picture and reads pixels back, to see when changes arrive and how
 * sizes and screens are dealt with. A texture keeps its pixels in memory, where setBlock and
 * setPixel change them, and one already drawn shows the changes only after upload. The sprite is
 * checked by its numbers alone, without a screen.
 */
#include "tessel/gfx/texture.h"

#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "support/stage.h"
#include "tessel/gfx/painter.h"

namespace tessel {
namespace {

// Paints the texture over the whole picture.
void paint(Stage& stage, const Texture& texture) {
    const std::array<Vertex, 4> vertices = {Vertex{{0, 0, 0}, {0, 0}}, Vertex{{100, 0, 0}, {1, 0}},
                                            Vertex{{100, 100, 0}, {1, 1}}, Vertex{{0, 100, 0}, {0, 1}}};
    const std::array<uint32_t, 6> triangles = {0, 1, 2, 0, 2, 3};
    Painter painter;
    painter.begin(stage.screen.size());
    painter.add({vertices, triangles, &texture}, Mat4(1));
    painter.end();
}

TEST(Texture, blocksWrapRoundAndShowOnceUploaded) {
    Stage stage;
    Texture texture("board", Bitmap::filled(100, 100, colorFrom(0x0000FF)));
    // Brings the texture to the card before it is changed, so that the next painting can show the
    // old picture.
    paint(stage, texture);
    // Covers -10 to 9 across and 90 to 109 up, so it wraps round into all four corners, 10 pixels
    // deep in each. The pixel at 150 lands at 50 in the same way.
    texture.setBlock(-10, 90, Bitmap::filled(20, 20, colorFrom(0xFF0000)));
    texture.setPixel(150, 150, colorFrom(0x00FF00));
    paint(stage, texture);
    EXPECT_EQ(stage.pixel(5, 5), 0x0000FF);

    texture.upload();
    paint(stage, texture);
    for (const int x : {5, 95})
        for (const int y : {5, 95})
            EXPECT_EQ(stage.pixel(x, y), 0xFF0000) << x << ", " << y;
    EXPECT_EQ(stage.pixel(15, 5), 0x0000FF);
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

TEST(Texture, isDrawnCoarserWhereTheCardTakesNoneSoLarge) {
    // Static, so that the function below can use it without capturing anything; one with captures
    // wouldn't fit into the plain function pointer.
    static const auto ask = epoxy_glGetIntegerv;
    epoxy_glGetIntegerv = [](GLenum what, GLint* value) {
        what == GL_MAX_TEXTURE_SIZE ? void(*value = 64) : ask(what, value);
    };
    Stage stage;
    Texture texture("long", Bitmap::filled(100, 2, colorFrom(0x0000FF)));
    texture.setBlock(50, 0, Bitmap::filled(50, 2, colorFrom(0xFF0000)));
    paint(stage, texture);
    EXPECT_EQ(stage.pixel(25, 50), 0x0000FF);
    EXPECT_EQ(stage.pixel(75, 50), 0xFF0000);
    // Places still count in the full 100 pixels, although the card has at most 64.
    texture.setBlock(0, 0, Bitmap::filled(50, 2, colorFrom(0x00FF00)));
    texture.upload();
    paint(stage, texture);
    EXPECT_EQ(stage.pixel(25, 50), 0x00FF00);
    // The pointer belongs to the whole program, so later tests would get the small limit too.
    epoxy_glGetIntegerv = ask;
}

TEST(Texture, outlivesTheScreenItWasDrawnOn) {
    const Texture texture("red", Bitmap::filled(1, 1, colorFrom(0xFF0000)));
    for (int i = 0; i < 2; i++) {
        // Each round ends its stage and what the texture had there, so the second has to bring it
        // to the card again from memory.
        Stage stage;
        paint(stage, texture);
        EXPECT_EQ(stage.pixel(50, 50), 0xFF0000);
    }
}

TEST(Sprite, knowsItsCornersFromThePivotAndInTheTexture) {
    const auto sheet = std::make_shared<Texture>("sheet", Bitmap::filled(100, 50, Color()));
    const Sprite sprite = {"leaf", sheet, {{20, 10}, {40, 20}}, {0.25f, 0}};
    // The pivot lies 0.25 * 40 = 10 from the left at the lower edge, so x runs from -10 to 30 and
    // y from 0 to 20. Corner 0 is the upper left, corner 3 the lower right.
    EXPECT_EQ(sprite.vertices()[0], Vec2(-10, 20));
    EXPECT_EQ(sprite.vertices()[3], Vec2(30, 0));
    // 20 / 100 across and (10 + 20) / 50 up.
    EXPECT_EQ(sprite.uv()[0], Vec2(0.2f, 0.6f));
    EXPECT_EQ(sprite.uv()[3], Vec2(0.6f, 0.2f));
}

}  // namespace
}  // namespace tessel
