/*
 * Builds a small glTF file in memory, loads it as a template object and checks what becomes of its
 * nodes, meshes, materials, clips and bones. tree() makes the bytes, and load() takes them through
 * readModel() and makeTemplate(), giving null if the file can't be read. The expected numbers rest
 * on two conversions: x changes its sign, and v is counted from the other edge of the picture.
 * Other tests look at how textures and decoded pictures are shared, and at damaged files.
 */
#include "tessel/assets/model.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "support/sample_files.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/base/jobs.h"
#include "tessel/base/log.h"
#include "tessel/scene/clips.h"
#include "tessel/scene/collider.h"
#include "tessel/scene/renderer.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

struct Models : testing::Test {
    Jobs jobs;
    Shaders shaders;
    SharedTextures textures;
    Colliders colliders;
    World world;
    Scene scene;

    // The material in tree() names this shader, so it has to be known before a model is loaded.
    void SetUp() override {
        shaders.add(R"({"name": "Leaf"} vec4 paint(vec2 uv, vec4 color) { return color; })");
    }

    // A trunk with a leaf on it, which one clip turns from +z to glTF's +x, and a bone that moves the trunk.
    static std::string tree() {
        const std::string picture = samplePng(4, 2);
        std::string bytes;
        auto add = [&](std::initializer_list<float> numbers) {
            for (float number : numbers)
                bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
        };
        add({0, 0, 0, 2, 0, 0, 0, 3, 1});                   // positions, at 0
        add({0, 0, 1, 0, 0.5f, 0.25f});                     // texture coordinates, at 36
        add({0, 2});                                        // times, at 60
        // Two quaternions as x, y, z, w, one for each time: no turn at 0, then a quarter turn
        // about y at 2, since 0.7071 is the sine and cosine of 45 degrees.
        add({0, 0, 0, 1, 0, 0.70710678f, 0, 0.70710678f});  // turns, at 68
        // Each vertex follows its first joint with the full weight of 1. The zeros below choose
        // joint 0 of the skin, which is node 1, the bone.
        add({1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0});          // weights, at 100
        bytes += std::string(12, '\0');                     // joints, at 148
        // The corners 0, 1 and 2 as 16-bit numbers, low byte first, and two bytes of padding, so
        // that the picture starts at 168, a multiple of 4. The length is given because the literal
        // contains zeros, which would end it early.
        bytes += std::string("\0\0\1\0\2\0\0\0", 8);        // triangles, at 160
        // The accessors find their numbers by the offsets noted above, all within the first buffer
        // view of 168 bytes. Whoever adds numbers must shift the later offsets and both views. The
        // second view is the picture, whose length is only known here.
        return sampleGlb(R"({
            "scene": 0, "scenes": [{"nodes": [2]}],
            "nodes": [
                {"name": "leaf", "mesh": 0, "translation": [1, 2, 3],
                 "extras": {"active": false, "collider": {"min": [1, 0, 0], "max": [2, 1, 1]}}},
                {"name": "bone"},
                {"name": "root", "children": [3, 0, 1]},
                {"name": "trunk", "mesh": 1, "skin": 0}
            ],
            "skins": [{"joints": [1]}],
            "meshes": [
                {"name": "leaf", "primitives": [{"attributes": {"POSITION": 0, "TEXCOORD_0": 1}, "indices": 4, "material": 0}]},
                {"name": "trunk", "primitives": [{"attributes": {"POSITION": 0, "JOINTS_0": 6, "WEIGHTS_0": 5}, "indices": 4}]}
            ],
            "materials": [{"name": "green", "pbrMetallicRoughness": {"baseColorTexture": {"index": 0}},
                           "extras": {"shader": "Leaf", "properties": {"_Alpha": 0.5}}}],
            "textures": [{"source": 0}], "images": [{"name": "leaves", "mimeType": "image/png", "bufferView": 1}],
            "animations": [{"name": "turn", "samplers": [{"input": 2, "output": 3}],
                            "channels": [{"sampler": 0, "target": {"node": 0, "path": "rotation"}}]}],
            "accessors": [
                {"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"},
                {"bufferView": 0, "byteOffset": 36, "componentType": 5126, "count": 3, "type": "VEC2"},
                {"bufferView": 0, "byteOffset": 60, "componentType": 5126, "count": 2, "type": "SCALAR"},
                {"bufferView": 0, "byteOffset": 68, "componentType": 5126, "count": 2, "type": "VEC4"},
                {"bufferView": 0, "byteOffset": 160, "componentType": 5123, "count": 3, "type": "SCALAR"},
                {"bufferView": 0, "byteOffset": 100, "componentType": 5126, "count": 3, "type": "VEC4"},
                {"bufferView": 0, "byteOffset": 148, "componentType": 5121, "count": 3, "type": "VEC4"}
            ],
            "bufferViews": [{"buffer": 0, "byteLength": 168}, {"buffer": 0, "byteOffset": 168, "byteLength": )" +
                             std::to_string(picture.size()) + "}]}",
                         bytes + picture);
    }

    static std::shared_ptr<Object> load(const std::string& file) {
        const std::shared_ptr<ModelFile> model = readModel("tree", file);
        return model ? makeTemplate(*model) : nullptr;
    }
};

TEST_F(Models, keepNamesAndOrderAndTurnXRound) {
    const std::shared_ptr<Object> model = load(tree());
    ASSERT_TRUE(model);
    EXPECT_EQ(model->name(), "tree");
    // The scene's only root became the model itself, under the name given to readModel(). Its
    // children keep the order 3, 0, 1 of the file: trunk, leaf, bone.
    ASSERT_EQ(model->childCount(), 3u);
    EXPECT_EQ(model->child(0).name(), "trunk");
    Object& leaf = model->child(1);
    EXPECT_FALSE(leaf.active());
    EXPECT_TRUE(near(leaf.transform().position(), {-1, 2, 3}));

    const MeshRenderer& renderer = *leaf.get<MeshRenderer>();
    const std::vector<Vertex>& vertices = renderer.mesh()->vertices();
    EXPECT_TRUE(near(vertices[1].position, {-2, 0, 0}));
    // The file has 0.25 for v, and 1 - 0.25 = 0.75.
    EXPECT_EQ(vertices[2].uv, Vec2(0.5f, 0.75f));
    const Material& material = *renderer.materials().at(0);
    EXPECT_EQ(material.shader().name(), "Leaf");
    EXPECT_EQ(material.number("_Alpha"), 0.5f);
    EXPECT_EQ(material.texture("_MainTex")->name(), "leaves");
    // The collider's x from 1 to 2 becomes -2 to -1, and the leaf's position of -1 moves it to -3
    // to -2. So the minimum also tells whether the two ends were swapped after the change of sign.
    EXPECT_TRUE(near(leaf.get<BoxCollider>()->worldBox().min, {-3, 2, 3}));
}

TEST_F(Models, moveTheirCopiesByClipsAndBones) {
    const std::shared_ptr<Object> model = load(tree());
    Object& copy = model->copy();
    ClipPlayer& player = *copy.get<ClipPlayer>();
    player.setTime(*player.find("turn"), 2);
    // glTF's +x is -x here.
    EXPECT_TRUE(near(transformDirection(copy.child(1).transform().matrix(), {0, 0, 1}), {-1, 0, 0}));

    copy.findChild("bone")->transform().setPosition({10, 0, 0});
    // The trunk's x reaches from -2 to 0 after the change of sign, so a bone at 10 brings its
    // maximum to 10. The 3 and 1 are the third vertex's y and z, which the bone leaves alone.
    EXPECT_TRUE(near(copy.findChild("trunk")->get<SkinnedRenderer>()->worldBox().max, {10, 3, 1}));
}

TEST_F(Models, shareTexturesOfOneNameAndContent) {
    auto textureOf = [](const std::shared_ptr<Object>& tree) {
        return tree->child(1).get<MeshRenderer>()->materials()[0]->texture("_MainTex");
    };
    const std::shared_ptr<Object> one = load(tree()), two = load(tree());
    EXPECT_EQ(textureOf(one), textureOf(two));
    const auto another = std::make_shared<Bitmap>(Bitmap::filled(1, 1, {}));
    // The name alone is not enough to get the shared texture.
    EXPECT_NE(textures.share("leaves", 1, Wrap::repeat, another), textureOf(one));
}

TEST_F(Models, decodeAPictureOnceWhileSomebodyHasIt) {
    std::shared_ptr<Bitmap> held = textures.read("leaves", 1, samplePng(4, 2));
    // While the picture is held, its name and number suffice, and the bytes are not decoded.
    EXPECT_EQ(textures.read("leaves", 1, "not looked at"), held);
    Texture texture("leaves", held);
    texture.setPixel(0, 0, Color(0));
    // Drawing on the texture must not change the picture that others hold. The number 2 makes this
    // a fresh decoding to compare with.
    EXPECT_EQ(held->pixels, textures.read("leaves", 2, samplePng(4, 2))->pixels);
    held.reset();
    // Nobody holds the picture any more, so the same name and number now decode the new bytes.
    EXPECT_EQ(textures.read("leaves", 1, samplePng(8, 2))->width, 8);
}

TEST_F(Models, comeOutOfDamagedFilesOrNotAtAll) {
    setLogHandler([](const LogLine&) {});
    // Whether a model comes out doesn't matter here, only that loading returns from each damaged
    // file.
    forEachDamage(tree(), [](const std::string& file) { load(file); });
    // A node that is its own child would never end if it were followed, so the file has to be
    // refused.
    EXPECT_FALSE(load(sampleGlb(R"({"scenes": [{"nodes": [0]}], "nodes": [{"children": [0]}]})", "")));
    setLogHandler(writeToTerminal);
}

}  // namespace
}  // namespace tessel
