// The estate with a hen that can be loaded from the game's server: a body, a tail, a shadow, worn ground and
// a clip of one second, in which the body rises by 1.
#pragma once

#include "core/config/dynamic_config.h"
#include "core/resources/resources_test.h"
#include "display/models/tessel_object_base_model_3d.h"
#include "display/objects/tessel_game_object_provider.h"
#include "objects/model/object_base.h"
#include "support/offscreen_screen.h"
#include "support/sample_files.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/scene/scene.h"

namespace wrenholt {

// Tests build on this in a fixed order: describe() where a model needs filters or options, then
// load() to bring the bytes in, then show() to get a model under the estate, then play() to let
// time pass. The members depend on each other too: estate is made by provider, so provider has to
// stay declared above it.
struct ModelTest : ResourcesTest {
    tessel::OffscreenScreen screen;
    tessel::Shaders shaders;
    tessel::SharedTextures textures;
    tessel::Colliders colliders;
    tessel::World world;
    tessel::Scene scene;
    TesselGameObjectProvider provider;
    Ref<IJXObject> estate = provider.create3DEmpty("estate");
    ObjectBase hen, fox;
    // The qualified call is needed because this member hides the function url() of the base.
    const std::string url = this->ResourcesTest::url("hen.fbx");

    ModelTest() {
        for (const char* name : {"Texture", "AlphaShader", "Dirt", "WindGust"}) {
            // Comparing through string_view compares the letters; two const char* would compare
            // addresses.
            const int queue = name == std::string_view("Texture") ? 2000 : 3000;
            shaders.add(fmt::format(R"({{"name": "Nimbrel Works/Unlit/{}", "queue": {}}}
                vec4 paint(vec2 uv, vec4 color) {{ return color; }})",
                                    name, queue));
        }
        tessel::Object::make("world").addChild(estate->object());
        // Both paths answer with the same bytes, so a black hen differs from a hen by its url
        // alone.
        for (const char* path : {"/hen.fbx", "/black_hen.fbx"})
            answers.emplace(path, model());
        GameContext::dynamicConfig = &DynamicConfig::instance();
        describe({});
    }
    ~ModelTest() override { GameContext::dynamicConfig = nullptr; }

    // The config passed on has one entry under models_meta, for the given model. After describe(x)
    // a hen has x as its description and black_hen has none.
    void describe(const tessel::Json& meta, const std::string& model = "hen") {
        using tessel::Json;
        DynamicConfig::instance().setClientConfig(
            ClientConfig(Json::object({{"items_by_name", Json::object()},
                                       {"tasks_by_id", Json::object()},
                                       {"optimized_task_tags", Json::object()},
                                       {"models_meta", Json::object({{model, meta}})}})));
    }
    // The callback writes to a local variable, so this has to wait here until it has been called.
    void load(const std::string& from) {
        bool there = false;
        resources.load3DModel(from, this, [&](TesselObjectBaseModel3D&) { there = true; });
        runUntil([&] { return there; });
    }
    // The url must be loaded already: for an unknown one the pool gives nullptr, which the next
    // line would dereference.
    std::shared_ptr<ObjectBaseModel> show(ObjectBase& owner, const std::string& from) {
        auto model = ObjectBaseModel::CreateNewOrGetFromPool(from, owner);
        estate->addChild(model->view());
        model->show();
        return model;
    }
    // Frames of a twentieth of a second, in which clips move too.
    void play(double seconds) {
        // Rounding keeps the count right when the product falls just below a whole number: 0.35
        // seconds are 7 frames, not 6.
        for (int frame = 0; frame < std::lround(seconds * 20); frame++) {
            frames.run(0.05);
            scene.update(0.05f);
            scene.moveClips(0.05f);
            scene.moveParticles(0.05f);
            scene.freeDestroyed();
        }
    }

    // The hen, or what has something else for a tail.
    static std::string model(const std::string& tail = "tail") {
        std::string bytes;
        // The list holds ints; the loop variable turns each into a float, whose bytes are
        // appended. Nine numbers for the corners, two times and six for the places make 17 floats,
        // or 68 bytes.
        for (const float number :
             {0, 0, 0, 1, 0, 0, 0, 1, 1, /* times */ 0, 1, /* places */ 0, 0, 0, 0, 1, 0})
            bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
        // The length is given because the text starts with a zero byte and would otherwise be
        // empty. Three indices of two bytes (0, 1, 2) and two bytes of padding bring the buffer to
        // 76.
        bytes += std::string("\0\0\1\0\2\0\0\0", 8);  // the triangle
        // The offsets below must follow the bytes above: corners at 0, times at 36, places at 44,
        // indices at 68, 76 in all. Nodes are named by index, so the clip moves node 0, the body,
        // and node 4 is the parent of the other four.
        return tessel::sampleGlb(R"({
            "scene": 0, "scenes": [{"nodes": [4]}],
            "nodes": [{"name": "body", "mesh": 0}, {"name": ")" +
                                     tail + R"(", "mesh": 0}, {"name": "hen_shadow", "mesh": 0},
                      {"name": "dirt_1", "mesh": 0}, {"name": "hen", "children": [0, 1, 2, 3]}],
            "meshes": [{"primitives": [{"attributes": {"POSITION": 0}, "indices": 3, "material": 0}]}],
            "materials": [{"name": "feathers", "extras": {"shader": "Nimbrel Works/Unlit/Texture"}}],
            "animations": [{"name": "peck", "samplers": [{"input": 1, "output": 2}],
                            "channels": [{"sampler": 0, "target": {"node": 0, "path": "translation"}}]}],
            "accessors": [{"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"},
                          {"bufferView": 0, "byteOffset": 36, "componentType": 5126, "count": 2, "type": "SCALAR"},
                          {"bufferView": 0, "byteOffset": 44, "componentType": 5126, "count": 2, "type": "VEC3"},
                          {"bufferView": 0, "byteOffset": 68, "componentType": 5123, "count": 3, "type": "SCALAR"}],
            "bufferViews": [{"buffer": 0, "byteLength": 76}]})",
                                 bytes);
    }
};

}  // namespace wrenholt
