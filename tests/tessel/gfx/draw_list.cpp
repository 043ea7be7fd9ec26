/*
 * Puts upright squares into a draw list, draws them on a stage and compares pixels and the numbers
 * of calls and pieces. What is looked at is the order of drawing, by queue and then by distance,
 * and how far pieces may be joined without changing the picture. The constructor begins the list,
 * so a test adds its pieces, calls draw and only then reads pixels; a second picture in the same
 * test needs another begin. The fixture owns the materials and matrices, as the list is given
 * references to them.
 */
#include "tessel/gfx/draw_list.h"

#include <deque>
#include <gtest/gtest.h>

#include "support/stage.h"
#include "tessel/math/angles.h"

namespace tessel {
namespace {

// Looks along +z at a wall of 10 x 10, a world unit being ten pixels.
class DrawListTest : public testing::Test {
protected:
    DrawListTest() {
        // Without perspective: x and y from -5 to 5 fill the picture, and z from 0 to 20 becomes a
        // depth from -1 to 1.
        view.toScreen =
            Mat4(Vec4(0.2f, 0, 0, 0), Vec4(0, 0.2f, 0, 0), Vec4(0, 0, 0.1f, 0), Vec4(0, 0, -1, 1));
        list.begin(view);
    }

    std::shared_ptr<Material> material(uint32_t color, float alpha = 1, int queue = 3000) {
        auto texture = std::make_shared<Texture>("color", Bitmap::filled(1, 1, colorFrom(color)));
        auto material = std::make_shared<Material>(stage.shaders.fallback());
        material->set("_MainTex", texture);
        material->set("_Alpha", alpha);
        material->setQueue(queue);
        // In calls such as *material(0xFF0000) the returned pointer is gone after the statement.
        // This entry keeps the material until the list is drawn.
        materials.push_back(material);
        return material;
    }
    // An upright square.
    void add(const Vec3& place, float size, const Material& material) {
        // The plane lies flat, so it is turned by 90 degrees about x to face the view.
        Mat4& matrix = matrices.emplace_back(placeMatrix(place, Vec3(90, 0, 0), Vec3(size)));
        list.add(*square, 0, material, matrix, transformBox(matrix, square->box()));
    }
    int draw() {
        list.draw();
        return list.count().calls;
    }

    Stage stage;
    View view;
    DrawList list;
    std::shared_ptr<Mesh> square = planeMesh(1, 1);
    std::vector<std::shared_ptr<Material>> materials;
    // A deque, because adding at its end leaves the earlier matrices where they are, and with them
    // the references given to the list.
    std::deque<Mat4> matrices;
};

TEST_F(DrawListTest, drawsBlendedPiecesFarToNear) {
    // The nearer square is added first, so only sorting can bring it on top. 0.6 of green over red
    // leaves 0.4 * 255 = 0x66 of red and gives 0.6 * 255 = 0x99 of green.
    add({0, 0, 3}, 4, *material(0x00FF00, 0.6f));
    add({0, 0, 5}, 4, *material(0xFF0000));
    draw();
    EXPECT_EQ(stage.pixel(50, 50), 0x669900);
}

TEST_F(DrawListTest, queuesDecideBeforeDistance) {
    material(0x00FF00, 1, 3001)->set("_MyZTest", 8);
    // This green one lies behind the red one, yet its queue 3001 comes after 3000, so it is drawn
    // last and covers it.
    add({0, 0, 5}, 4, *materials[0]);
    add({0, 0, 3}, 4, *material(0xFF0000, 1, 3000));
    draw();
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

TEST_F(DrawListTest, equallyFarPiecesKeepTheirOrder) {
    // At equal distance the order of adding must survive the sorting, so the last one, blue, is on
    // top.
    for (const uint32_t color : {0xFF0000, 0x00FF00, 0x0000FF})
        add({0, 0, 3}, 4, *material(color));
    draw();
    EXPECT_EQ(stage.pixel(50, 50), 0x0000FF);
}

TEST_F(DrawListTest, piecesThatDifferInTintAndAlphaShareACall) {
    const auto original = material(0x808080);
    for (int i = 0; i < 5; i++) {
        // The copies share the original's shader and texture and differ only in values that may
        // vary within one call. Half grey comes out as the full tint, and the last copy, with an
        // alpha of 0, leaves the background black.
        const auto copy = materials.emplace_back(original->copy());
        copy->set("_TintColor", colorFrom(i % 2 ? 0xFF0000 : 0xFFFFFF));
        copy->set("_Active", 1);
        copy->set("_Alpha", i == 4 ? 0.0f : 1.0f);
        add({i - 2, 0, 3}, 1, *copy);
    }
    EXPECT_EQ(draw(), 1);
    EXPECT_EQ(stage.pixel(30, 50), 0xFFFFFF);
    EXPECT_EQ(stage.pixel(40, 50), 0xFF0000);
    EXPECT_EQ(stage.pixel(70, 50), 0x000000);
}

TEST_F(DrawListTest, looksTakeTurnsWithoutFurtherCallsUnlessTheyOverlap) {
    const auto red = material(0xFF0000), green = material(0x00FF00);
    for (int i = 0; i < 8; i++)
        add({i - 3.5f, 0, 9 - i}, 0.5f, i % 2 ? *red : *green);
    // The pieces are 0.5 wide and stand 1 apart, so none covers another and they can be drawn
    // colour by colour in spite of their distances.
    EXPECT_EQ(draw(), 2);

    list.begin(view);
    // Now they lie over each other and the order has to hold, which costs a call for each change
    // of colour. The last one, i = 7, is the nearest and green.
    for (int i = 0; i < 8; i++)
        add({0, 0, 9 - i}, 4, i % 2 ? *green : *red);
    EXPECT_EQ(draw(), 8);
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

TEST_F(DrawListTest, opaquePiecesAreGroupedByLook) {
    // In queue 2000 the depth decides what is seen, so even overlapping pieces may be drawn in any
    // order. The same places took eight calls with blending.
    const auto red = material(0xFF0000, 1, 2000), green = material(0x00FF00, 1, 2000);
    for (int i = 0; i < 8; i++)
        add({0, 0, 9 - i}, 4, i % 2 ? *red : *green);
    EXPECT_EQ(draw(), 2);
}

TEST_F(DrawListTest, leavesOutWhatIsNotInSight) {
    const auto red = material(0xFF0000);
    // Reaches from 4.9 to 5.9 where the picture ends at 5. The next one begins at 5.1, and the
    // third lies behind the view.
    add({5.4f, 0, 3}, 1, *red);  // half in sight
    add({5.6f, 0, 3}, 1, *red);
    add({0, 0, -1}, 1, *red);
    draw();
    EXPECT_EQ(list.count().pieces, 1);
}

TEST_F(DrawListTest, transparentPixelsLeaveNoDepthBehind) {
    const auto glass = material(0xFF0000, 0.01f, 3000);
    glass->set("_MyZWrite", 1);
    // Nearer than the green square and drawn before it. Had its nearly invisible pixels written
    // their depth, the green behind them would be rejected.
    add({0, 0, 3}, 4, *glass);
    add({0, 0, 5}, 4, *material(0x00FF00, 1, 3001));
    draw();
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

// Too large to be moved here in every frame, such a mesh is drawn from buffers of its own.
TEST_F(DrawListTest, largeMeshesLookLikeSmallOnes) {
    std::vector<MeshPiece> tiles;
    // 40 tiles in a row and 25 rows; i / 40 is a whole number, the row.
    for (int i = 0; i < 1000; i++)
        tiles.push_back({square, 0, placeMatrix({i % 40 * 0.1f - 2, 0, i / 40 * 0.1f}, Vec3(0), Vec3(0.1f))});
    const auto large = merge("large", tiles);
    const auto grey = material(0x808080, 0.5f);
    grey->set("_TintColor", colorFrom(0xFF0000));
    grey->set("_Active", 1);
    const Mat4 matrix = placeMatrix({0, 0, 3}, Vec3(90, 0, 0), Vec3(1));
    list.add(*large, 0, *grey, matrix, transformBox(matrix, large->box()));
    add({0, 3, 3}, 1, *grey);
    draw();
    // The first pixel lies in the large mesh, the second in the small square 3 units higher. Half
    // of the red tint over black gives 0x80.
    EXPECT_EQ(stage.pixel(50, 45), stage.pixel(50, 80));
    EXPECT_EQ(stage.pixel(50, 80), 0x800000);
}

}  // namespace
}  // namespace tessel
