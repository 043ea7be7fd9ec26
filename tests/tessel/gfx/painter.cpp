/*
 * Paints coloured squares on a stage of 100 x 100 and reads single pixels back, to check order,
 * clips, masks and solids. The constructor begins the picture, and each test ends it before it
 * looks at the stage. Clips and masks work as stacks: a push narrows what the ones before it
 * leave, and a pop returns to them. Rectangles are given as position and size, with y pointing up.
 */
#include "tessel/gfx/painter.h"

#include <gtest/gtest.h>

#include "support/stage.h"
#include "tessel/math/angles.h"

namespace tessel {
namespace {

class PainterTest : public testing::Test {
protected:
    PainterTest() { painter.begin(stage.screen.size()); }

    struct Square {
        // The square holds the arrays its shape is made from, so it has to live until add or
        // pushMask has returned. A temporary one does, up to the end of the statement.
        std::array<Vertex, 4> vertices;
        std::array<uint32_t, 6> triangles = {0, 1, 2, 0, 2, 3};
        Shape shape(const Texture* texture = nullptr) const { return {vertices, triangles, texture}; }
    };
    static Square square(const Rect& rect, uint32_t color = 0xFFFFFF) {
        const Vec2 low = rect.position, high = rect.end();
        const uint32_t bytes = packed(colorFrom(color));
        return {{Vertex{{low.x, low.y, 0}, {0, 0}, bytes}, Vertex{{high.x, low.y, 0}, {1, 0}, bytes},
                 Vertex{{high.x, high.y, 0}, {1, 1}, bytes}, Vertex{{low.x, high.y, 0}, {0, 1}, bytes}}};
    }
    void paint(const Rect& rect, uint32_t color, float alpha = 1) {
        painter.add(square(rect, color).shape(), Mat4(1), alpha);
    }
    const Rect all = {Vec2(0), Vec2(100)};

    Stage stage;
    Painter painter;
};

TEST_F(PainterTest, paintsInTheOrderOfAddingWithOneCallForNeighbours) {
    paint(all, 0xFF0000);
    paint({{0, 0}, {50, 100}}, 0x00FF00, 0.6f);
    painter.end();
    EXPECT_EQ(stage.pixel(25, 50), 0x669900);
    EXPECT_EQ(stage.pixel(75, 50), 0xFF0000);
    // Colour and alpha differ, but texture and clip don't, so both squares go into one call.
    EXPECT_EQ(painter.calls(), 1);
}

TEST_F(PainterTest, clipsNestByIntersection) {
    painter.pushClip({{20, 20}, {60, 60}});
    // Cuts 20 to 80 with 0 to 50, which leaves 20 to 50. The upper border is outside: 49 is
    // painted and 50 is not.
    painter.pushClip({{0, 0}, {50, 50}});
    paint(all, 0xFF0000);
    painter.popClip();
    // Only the outer clip is left, so this square from 60 to 100 ends at 80.
    paint({{60, 60}, {40, 40}}, 0x00FF00);
    painter.popClip();
    paint({{90, 90}, {10, 10}}, 0x0000FF);
    painter.end();
    EXPECT_EQ(stage.pixel(19, 30), 0x000000);
    EXPECT_EQ(stage.pixel(20, 20), 0xFF0000);
    EXPECT_EQ(stage.pixel(49, 49), 0xFF0000);
    EXPECT_EQ(stage.pixel(50, 50), 0x000000);
    EXPECT_EQ(stage.pixel(79, 79), 0x00FF00);
    EXPECT_EQ(stage.pixel(80, 80), 0x000000);
    EXPECT_EQ(stage.pixel(95, 95), 0x0000FF);
}

// The left half of the outer mask's picture is transparent.
TEST_F(PainterTest, masksNestAndEndWithTheirPop) {
    Bitmap halves = Bitmap::filled(64, 64, Color());
    // A pixel of 0 has no alpha, so the left half lets nothing through.
    for (int i = 0; i < 64 * 64; i++)
        if (i % 64 < 32) halves.pixels[i] = 0;
    const Texture right("right", halves, Wrap::clamp);

    painter.pushMask(square(all).shape(&right), Mat4(1));
    // The right half from before and the upper half from here leave the upper right quarter for
    // the red. After the first pop, the green shows in the lower right one.
    painter.pushMask(square({{0, 50}, {100, 50}}).shape(), Mat4(1));
    paint(all, 0xFF0000);
    painter.popMask();
    paint({{0, 0}, {100, 50}}, 0x00FF00);
    painter.popMask();
    paint({{0, 0}, {10, 10}}, 0x0000FF);
    painter.end();
    EXPECT_EQ(stage.pixel(25, 75), 0x000000);
    EXPECT_EQ(stage.pixel(75, 75), 0xFF0000);
    EXPECT_EQ(stage.pixel(75, 25), 0x00FF00);
    EXPECT_EQ(stage.pixel(25, 25), 0x000000);
    EXPECT_EQ(stage.pixel(5, 5), 0x0000FF);
}

// Each is as deep as all of the screen, and all the same the later one lies on top.
TEST_F(PainterTest, aSolidShowsWhatIsNearestAndNothingThroughIt) {
    const auto paintSolid = [&](const Rect& rect, uint32_t front, uint32_t inside) {
        painter.beginSolid();
        painter.add(square(rect, front).shape(), placeMatrix({0, 0, -5000}, Vec3(0), Vec3(1)), 0.6f);
        // Comes later but lies behind the front, so it must not show even though the front has an
        // alpha of only 0.6.
        painter.add(square(rect, inside).shape(), placeMatrix({0, 0, 5000}, Vec3(0), Vec3(1)), 0.6f);
        painter.endSolid();
    };
    painter.pushMask(square({{0, 0}, {100, 80}}).shape(), Mat4(1));
    paintSolid({{0, 0}, {60, 100}}, 0xFF0000, 0x0000FF);
    paintSolid({{40, 0}, {60, 100}}, 0x00FF00, 0x0000FF);
    paint({{0, 0}, {100, 20}}, 0xFFFFFF);
    painter.popMask();
    painter.end();
    EXPECT_EQ(stage.pixel(20, 50), 0x990000);
    // Where the solids overlap, the second blends with the first as a whole: 0.4 * 0x99 = 0x3D of
    // red stays under 0x99 of green. There is no blue from either inside.
    EXPECT_EQ(stage.pixel(50, 50), 0x3D9900);
    EXPECT_EQ(stage.pixel(80, 50), 0x009900);
    // Flat painting goes over both solids, whatever their depth, and the mask that ends at 80
    // holds for them too.
    EXPECT_EQ(stage.pixel(50, 10), 0xFFFFFF);
    EXPECT_EQ(stage.pixel(50, 90), 0x000000);
}

// As when there was no room for its triangles.
TEST_F(PainterTest, aSolidThatBrokeOffLeavesTheNextPictureFlat) {
    painter.beginSolid();
    // Begins anew without endSolid. If the unfinished solid were carried over, this picture would
    // still be sorted by depth.
    painter.begin(stage.screen.size());
    painter.add(square(all, 0x00FF00).shape(), placeMatrix({0, 0, 5000}, Vec3(0), Vec3(1)));
    painter.end();
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

}  // namespace
}  // namespace tessel
