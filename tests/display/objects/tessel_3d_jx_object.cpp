/*
 * Checks how objects in the world look, where they are hit and how they merge. A view changes its
 * look through materials of its own, while the material it was loaded with is shared and must stay
 * as it was; so alpha, tint and layer of one house never reach another. Colliders follow the tree
 * and disappear with a removed object. Merging goes back to the shared materials and builds one
 * mesh for each.
 */
#include "display/objects/tessel_3d_jx_object.h"

#include "display/objects/tessel_game_object_provider.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "support/frames.h"
#include "support/near.h"
#include "tessel/scene/scene.h"

namespace wrenholt {
namespace {

using namespace tessel;

// The shaders must be added before stone is made, since it looks one of them up. All models
// without a material of their own share stone, which makes it the witness that changes stay with
// one view.
struct EstateTest : testing::Test {
    Frames frames;
    Shaders shaders;
    Colliders colliders;
    tessel::World world;
    Scene scene;
    TesselGameObjectProvider provider;
    Ref<IJXObject> estate = provider.create3DEmpty("estate");
    std::shared_ptr<Material> stone;

    EstateTest() {
        shaders.add(R"({"name": "Nimbrel Works/Unlit/AlphaShader"}
            vec4 paint(vec2 uv, vec4 color) { return color; })");
        shaders.add(R"({"name": "Nimbrel Works/Unlit/Texture", "queue": 2000, "properties": {"_MyZWrite": 1}}
            vec4 paint(vec2 uv, vec4 color) { return color; })");
        stone = std::make_shared<Material>(shaders.find("Nimbrel Works/Unlit/Texture"), "stone");
        Object::make("world").addChild(estate->object());
    }

    // A model as it is loaded: a block on a plain object.
    Ref<IJXObject> addModel(std::string name, const Vec3& position,
                            std::shared_ptr<Material> material = nullptr) {
        // The renderer sits on a child, so the view has to reach below its own object to change
        // the look.
        Object& model = Object::make(std::move(name));
        Object& block = Object::make("block");
        model.addChild(block);
        block.add<MeshRenderer>(boxMesh(Vec3(1)), MaterialList{material ? material : stone});
        auto view = IJXObject::wrap<Tessel3DJXObject>(model);
        view->setPosition(position);
        estate->addChild(view);
        return view;
    }
    static const Material& lookOf(const Ref<IJXObject>& model) {
        return *model->getChild("block")->object().get<MeshRenderer>()->materials()[0];
    }
};

TEST_F(EstateTest, turnsTransparentAndBack) {
    Ref<IJXObject> house = addModel("house", {0, 0, 0});
    house->setLayer(100);
    // Set twice to show that the layer is not added again: 2000 from the shader plus 100 is 2100,
    // not 2200.
    house->setLayer(100);
    EXPECT_EQ(lookOf(house).queue(), 2100);

    house->setAlpha(0.25f);
    // A partly transparent view moves to another shader and a later queue, and the layer of 100
    // stays on top of it.
    EXPECT_EQ(lookOf(house).shader().name(), "Nimbrel Works/Unlit/AlphaShader");
    EXPECT_EQ(lookOf(house).queue(), 4100);
    EXPECT_EQ(lookOf(house).number("_Alpha"), 0.25f);
    // AlphaShader declares no properties here, so this 1 is not a default of its own.
    EXPECT_EQ(lookOf(house).number("_MyZWrite"), 1);
    house->highlight(0xFF0000);
    EXPECT_EQ(lookOf(house).vector("_TintColor"), Vec4(1, 0, 0, 1));

    // Cloned while transparent and highlighted. The changes to the house below must not reach the
    // clone.
    Ref<IJXObject> clone = house->clone();
    house->clearHighlight();
    house->setAlpha(1);
    EXPECT_EQ(lookOf(house).shader().name(), "Nimbrel Works/Unlit/Texture");
    EXPECT_EQ(lookOf(house).queue(), 2100);
    EXPECT_EQ(lookOf(house).number("_Active"), 0);
    EXPECT_EQ(stone->queue(), 2000);

    EXPECT_EQ(lookOf(clone).number("_Alpha"), 0.25f);
    EXPECT_EQ(lookOf(clone).number("_Active"), 1);
    clone->setAlpha(1);
    // The clone also knows the look from before the fade, though it was made in the middle of it.
    EXPECT_EQ(lookOf(clone).queue(), 2100);
}

TEST_F(EstateTest, isHitWhereItIsDrawn) {
    Ref<IJXObject> house = addModel("house", {5, 0, 5});
    Ref<IJXObject> ground = provider.create3DPlane("ground");
    estate->addChild(ground);
    ground->setWidth(100);
    ground->setHeight(100);
    // On a plane the height goes to z, as it lies flat; y keeps its 1.
    EXPECT_EQ(ground->getScale(), Vec3(100, 1, 100));
    house->initColliders();
    // A second call must not add a second collider, or the ray below would have three hits.
    house->initColliders();
    house->recalculateBounds();
    // A block of size 1 around 5 begins at 4.5.
    EXPECT_TRUE(near(house->boundsMinSize(), {4.5f, -0.5f, 4.5f}));
    EXPECT_TRUE(near(house->boundsCenter(), {5, 0, 5}));

    const std::vector<RayHit> hits = colliders.cast({{5, 10, 5}, {0, -1, 0}});
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_FALSE(WorldJXObject::hitTest(hits[0]));
    EXPECT_TRUE(WorldJXObject::hitTest(hits[1]));

    estate->removeChild(house);
    // The ground is still hit, so the removed house has taken its collider along.
    EXPECT_EQ(colliders.cast({{5, 10, 5}, {0, -1, 0}}).size(), 1u);
}

TEST_F(EstateTest, keepsItsPlaceInTheWorldWhenItIsTakenOut) {
    Ref<IJXObject> house = addModel("house", {5, 0, 5});
    Ref<IJXObject> block = house->getChild("block");
    block->setPosition(1, 2, 3);
    house->removeChild(block);
    EXPECT_FALSE(block->parent());
    // The place becomes that in the world: (5, 0, 5) of the house plus (1, 2, 3) within it gives
    // (6, 2, 8). Otherwise the block would jump when it is taken out.
    EXPECT_TRUE(near(block->getPosition(), {6, 2, 8}));
}

TEST_F(EstateTest, mergesWhatSharesAMaterial) {
    Ref<IJXObject> one = addModel("one", {10, 0, 0});
    Ref<IJXObject> clone = one->clone();
    estate->addChild(clone);
    clone->setPosition(20, 0, 0);
    // Neither being hidden nor being tinted keeps an object out of the merge, though the tint
    // gives it a look of its own for the time being.
    one->setActive(false);
    one->highlight(0x00FF00);
    const auto glass = std::make_shared<Material>(shaders.find("Nimbrel Works/Unlit/AlphaShader"), "glass");
    Ref<IJXObject> greenhouse = addModel("greenhouse", {0, 0, 30}, glass);

    Ref<IJXObject> merged = provider.merge3DObjects(
        {one, greenhouse, clone, IJXObject::make<TesselUIJXObject>("button"), nullptr}, "estate");
    // One part for stone and one for glass; the button, which is not of the world, and the null
    // are passed over.
    ASSERT_EQ(merged->children().size(), 2u);
    const Ref<IJXObject> stones = merged->children()[0];
    EXPECT_EQ(stones->name(), "estate_SubMesh");
    const Box& box = stones->object().get<MeshRenderer>()->mesh()->box();
    // From 10 - 0.5 to 20 + 0.5, so both the hidden original and its clone are in the mesh.
    EXPECT_TRUE(near(box.min, {9.5f, -0.5f, -0.5f}));
    EXPECT_TRUE(near(box.max, {20.5f, 0.5f, 0.5f}));
    EXPECT_EQ(stones->object().get<MeshRenderer>()->materials()[0]->number("_Active"), 0);
}

}  // namespace
}  // namespace wrenholt
