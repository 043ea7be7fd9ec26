/*
 * Draws boxes and a skinned square through a world and checks single pixels. The view is a fixed
 * matrix without perspective, so a pixel follows directly from a position: 50 + 10 * x. Nothing
 * tells the world about changes; what is switched off, moved or destroyed must show in the next
 * draw.
 */
#include "tessel/scene/renderer.h"

#include <gtest/gtest.h>

#include "support/stage.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

struct RendererTest : testing::Test {
    // Looks at x and y from -5 to 5, a world unit being ten pixels.
    void draw() {
        startPicture(stage.screen.size(), colorFrom(0));
        View view;
        // Depth goes from 0 to 20: z = 5 becomes 5 * 0.1 - 1 = -0.5. The last row keeps w at 1.
        view.toScreen =
            Mat4(Vec4(0.2f, 0, 0, 0), Vec4(0, 0.2f, 0, 0), Vec4(0, 0, 0.1f, 0), Vec4(0, 0, -1, 1));
        world.draw(view);
    }

    Stage stage;
    Scene scene;
    World world;
    std::shared_ptr<Material> white = std::make_shared<Material>(stage.shaders.fallback());
};

TEST_F(RendererTest, drawsOnlyWhatIsActive) {
    Object& parent = Object::make("parent");
    Object& box = Object::make("box");
    // An empty place in the list of materials must not keep the box from being drawn.
    box.add<MeshRenderer>(boxMesh(Vec3(1)), MaterialList{white, nullptr});
    box.transform().setPosition({2, 0, 5});
    draw();
    EXPECT_EQ(stage.pixel(70, 50), 0xFFFFFF);
    parent.addChild(box);
    parent.setActive(false);
    draw();
    EXPECT_EQ(stage.pixel(70, 50), 0x000000);
    parent.setActive(true);
    draw();
    EXPECT_EQ(stage.pixel(70, 50), 0xFFFFFF);
    box.destroy();
    draw();
    // Gone from the next draw on, without waiting for the scene to free the object.
    EXPECT_EQ(world.count().pieces, 0);
}

// Being hidden for a while must not bring an old object before a newer one.
TEST_F(RendererTest, equallyFarOnesAreDrawnByAge) {
    const auto add = [&](uint32_t color) -> Object& {
        // Each box needs a material of its own, or the second colour would replace the first.
        const auto material = white->copy();
        material->set("_MainTex", std::make_shared<Texture>("color", Bitmap::filled(1, 1, colorFrom(color))));
        Object& box = Object::make("box");
        box.transform().setPosition({0, 0, 5});
        box.add<MeshRenderer>(boxMesh(Vec3(1)), MaterialList{material});
        return box;
    };
    Object& old = add(0xFF0000);
    add(0x00FF00);
    draw();
    old.setActive(false);
    // This draw without the old box makes its return a real change for the world.
    draw();
    old.setActive(true);
    draw();
    EXPECT_EQ(stage.pixel(50, 50), 0x00FF00);
}

TEST_F(RendererTest, skinnedMeshesFollowTheirBonesAlsoInCopies) {
    // A square that hangs on one bone, which stands at x = 1 at rest.
    Object& body = Object::make("body");
    Object& bone = Object::make("bone");
    body.addChild(bone);
    const VertexBones onBone = {{0}, {1, 0, 0, 0}};
    const auto mesh = std::make_shared<Mesh>(
        MeshData{.vertices = {{{0.5f, -0.5f, 5}}, {{1.5f, -0.5f, 5}}, {{1.5f, 0.5f, 5}}, {{0.5f, 0.5f, 5}}},
                 .triangles = {0, 1, 2, 0, 2, 3},
                 .bones = {onBone, onBone, onBone, onBone}});
    // Undoes the bone's place at rest, so that vertices are first taken relative to the bone.
    const Mat4 rest = placeMatrix({-1, 0, 0}, Vec3(0), Vec3(1));
    body.add<SkinnedRenderer>(mesh, MaterialList{white}, std::vector<Handle<Object>>{&bone},
                              std::vector{rest});
    bone.transform().setPosition({3, 0, 0});

    Object& clone = body.copy();
    // The copy has to follow its own bone, not the one of the original.
    clone.findChild("bone")->transform().setPosition({-3, 0, 0});
    EXPECT_FLOAT_EQ(clone.get<SkinnedRenderer>()->worldBox().center().x, -3);
    draw();
    // The middle of the square goes from 1 to 1 - 1 + 3 = 3, which is pixel 80. The place at rest,
    // pixel 60, stays empty.
    EXPECT_EQ(stage.pixel(80, 50), 0xFFFFFF);
    EXPECT_EQ(stage.pixel(60, 50), 0x000000);
    EXPECT_EQ(stage.pixel(20, 50), 0xFFFFFF);
}

}  // namespace
}  // namespace tessel
