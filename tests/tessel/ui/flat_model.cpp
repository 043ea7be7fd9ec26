/*
 * Checks that meshes below an element are drawn as part of the canvas once a FlatModel is added
 * above them, with the nearest surface in front, and that they follow their objects and bones, in
 * copies too. The renderers are added first and the FlatModel after them. Each look at a pixel
 * draws a new picture, so it shows the latest moves.
 */
#include "tessel/ui/flat_model.h"

#include "support/stage.h"
#include "ui_test.h"

namespace tessel {
namespace {

struct FlatModelTest : UiTest {
    Stage stage{1000, 500};
    World world;
    Painter painter;
    Object& model = add("model", canvas.object(), {}, Vec2(0)).object();

    // One unit of the model becomes 100 pixels, so a part at x 0.4 is centred 40 pixels right of
    // the middle.
    FlatModelTest() { model.transform().setScale(Vec3(100)); }

    static Object& addPart(Object& parent, const Vec3& position) {
        Object& part = Object::make("part");
        part.transform().setPosition(position);
        parent.addChild(part);
        return part;
    }
    static MaterialList colored(uint32_t color) {
        const auto material = std::make_shared<Material>(Shaders::instance().fallback());
        material->set("_MainTex", std::make_shared<Texture>("color", Bitmap::filled(1, 1, colorFrom(color))));
        material->set("_MyZWrite", 1.0f);
        return {material};
    }
    // At a place from the canvas's centre.
    uint32_t seenAt(int x, int y = 0) {
        startPicture(stage.screen.size(), colorFrom(0));
        canvas.draw(painter);
        return stage.pixel(500 + x, 250 + y);
    }
};

TEST_F(FlatModelTest, showsWhatIsNearestOfItsPartsWhereverTheyGo) {
    // Red covers x -50 to 50 and green -10 to 90. At 20 both are present, and red wins by its
    // smaller z although green comes later in the tree.
    Object& arm = addPart(model, {0, 0, -2});
    Object& hand = addPart(arm, {0, 0, 0});
    hand.add<MeshRenderer>(boxMesh(Vec3(1)), colored(0xFF0000));
    addPart(model, {0.4f, 0, 2}).add<MeshRenderer>(boxMesh(Vec3(1)), colored(0x00FF00));
    model.add<FlatModel>();
    EXPECT_EQ(seenAt(20), 0xFF0000);
    EXPECT_EQ(seenAt(80), 0x00FF00);

    // Twice, as the first move must not hide the second.
    for (const float x : {-1.0f, -2.0f}) {
        hand.transform().setPosition({x, 0, 0});
        EXPECT_EQ(seenAt(static_cast<int>(x * 100)), 0xFF0000);
        EXPECT_EQ(seenAt(20), 0x00FF00);
    }
    Object& copy = model.copy();
    canvas.object().addChild(copy);
    copy.transform().setPosition({0, 150, 0});
    // Moves the copy's arm, whose hand still stands at -2 from it: 4 - 2 = 2, so red shows at 200.
    // The original stays at -200.
    copy.child(0).transform().setPosition({4, 0, 0});
    EXPECT_EQ(seenAt(200, 150), 0xFF0000);
    EXPECT_EQ(seenAt(-200), 0xFF0000);
    hand.setActive(false);
    EXPECT_EQ(seenAt(-200), 0x000000);

    world.draw({});
    // The world must leave these renderers to the canvas, or they would be drawn twice.
    EXPECT_EQ(world.count().pieces, 0);
}

TEST_F(FlatModelTest, followsItsBonesAlsoInCopies) {
    Object& bone = addPart(model, {1, 0, 0});
    // Every corner hangs fully on bone 0. The matrix below takes away the bone's first place, x 1,
    // so the square first appears where its corners say, from 50 to 150 pixels.
    const VertexBones onBone = {{0}, {1, 0, 0, 0}};
    const auto mesh = std::make_shared<Mesh>(
        MeshData{.vertices = {{{0.5f, -0.5f, 0}}, {{1.5f, -0.5f, 0}}, {{1.5f, 0.5f, 0}}, {{0.5f, 0.5f, 0}}},
                 .triangles = {0, 1, 2, 0, 2, 3},
                 .bones = {onBone, onBone, onBone, onBone}});
    model.add<SkinnedRenderer>(mesh, colored(0xFF0000), std::vector<Handle<Object>>{&bone},
                               std::vector{placeMatrix({-1, 0, 0}, Vec3(0), Vec3(1))});
    model.add<FlatModel>();
    EXPECT_EQ(seenAt(100), 0xFF0000);
    Object& copy = model.copy();
    canvas.object().addChild(copy);
    // The copy's square is centred on its own bone, so it goes to -300, while the original's bone
    // and square stay at 100.
    copy.child(0).transform().setPosition({-3, 0, 0});
    EXPECT_EQ(seenAt(-300), 0xFF0000);
    EXPECT_EQ(seenAt(100), 0xFF0000);
}

}  // namespace
}  // namespace tessel
