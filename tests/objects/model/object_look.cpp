/*
 * Checks which 3D model a tent shows while its state and rotation change, and how lifting and
 * dropping move its view. Models arrive some frames after they are asked for, so the tests run
 * until the wanted one is there.
 */
#include "core/resources/resource_paths.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d_test.h"

namespace wrenholt {
namespace {

struct LookTest : World3DTest {
    LookTest() {
        for (const char* name : {"tentr0", "tentr90"}) {
            const std::string url = urlOf(name);
            // The key is the path after the host: the search skips "//" and starts at the next
            // slash. Both names are answered with the hen's file.
            answers.emplace(url.substr(url.find('/', url.find("//") + 2)), answers.at("/hen.fbx"));
        }
    }
    static std::string urlOf(const std::string& name) { return ResourcePaths::get3dModelUrl(name + ".fbx"); }
    static std::string lookOf(const ObjectBase& object) { return object.model ? object.model->id() : ""; }

    const ItemMeta tentMeta{tessel::Json::parse(
        R"({"itemName": "tent", "modelType": "type_3d", "modelName": "tent", "rotationModels": true,
            "liftUpFix": 2, "highlightOnOver": true})")};
};

TEST_F(LookTest, showsTheModelThatItAskedForLast) {
    ObjectBase& tent = put(tentMeta, 320, 290);
    int shown = 0;
    tent.onModelLoaded.add(this, [&] { shown++; });
    tent.setState(0);
    tent.setRotation(90);
    tent.highlight();
    EXPECT_EQ(lookOf(tent), "");
    runUntil([&] { return tent.model != nullptr; });
    EXPECT_EQ(lookOf(tent), urlOf("tentr90"));
    EXPECT_EQ(tent.view->rotationY(), 0) << "the model itself is turned";
    EXPECT_EQ(tent.model->view()->getPosition(), Vec3(0, 2, 0));

    tent.setRotation(0);
    runUntil([&] { return lookOf(tent) == urlOf("tentr0"); });
    // One model for 90 and one for 0: what was asked for before the turn to 90 is neither shown
    // nor counted.
    EXPECT_EQ(shown, 2);
    play(1);
    EXPECT_EQ(tent.view->children().size(), 1) << "the old model is gone";
}

TEST_F(LookTest, isLiftedOnceAndFallsBack) {
    ObjectBase& tent = put(tentMeta, 320, 290);
    const float ground = tent.view->y();
    tent.lift();
    tent.lift();
    EXPECT_EQ(tent.view->y(), ground + 1);
    int fallen = 0;
    tent.drop([&](ObjectBase&) { fallen++; });
    tent.drop([&](ObjectBase&) { fallen++; });
    play(0.5);
    // Of two drops during one fall, only one callback runs.
    EXPECT_EQ(fallen, 1);
    EXPECT_NEAR(tent.view->y(), ground, 1e-5);
}

}  // namespace
}  // namespace wrenholt
