/*
 * Checks that visual effects appear where they are asked for, follow their object, and vanish when
 * they end or are removed. The fixture answers requests for two effect models with small samples,
 * and places() reads the positions of the effects now in the layer. The first use of an effect has
 * to be loaded, so tests wait for a number of effects before they look at them.
 */
#include "display/effects/visual_effect_manager.h"

#include "core/resources/resource_paths.h"
#include "display/effects/visual_effect_meta.h"
#include "display/effects/visual_effects.h"
#include "display/world/world_3d_test.h"

namespace wrenholt {
namespace {

struct EffectTest : World3DTest {
    using Sticky = VisualEffectManager::Sticky;

    EffectTest() {
        for (const char* name : {"dust", "smoke"}) {
            const std::string url = ResourcePaths::get3dModelUrl(fmt::format("effects/{0}/{0}.fbx", name));
            // The answers are keyed by the path after the host, so the search starts behind the
            // two slashes that come before it.
            const size_t path = url.find('/', url.find("//") + 2);
            answers.emplace(url.substr(path), tessel::sampleGlb(R"({
                "scene": 0, "scenes": [{"nodes": [0]}], "materials": [{"name": "puff"}],
                "nodes": [{"name": "puff", "extras": {"particles": {"duration": 0.2, "life": 0.2}}}]})",
                                                                ""));
        }
    }

    std::vector<Vec3> places() {
        std::vector<Vec3> places;
        for (const Ref<IJXObject>& effect : estate3D->layers.visualEffects->children())
            places.push_back(effect->getPosition());
        return places;
    }
    void waitFor(size_t count) {
        runUntil([&] { return places().size() == count; });
    }

    const ItemMeta house{tessel::Json::parse(R"({"itemName": "house", "width": 2, "height": 2})")};
    VisualEffectManager& effects = VisualEffectManager::instance();
};

TEST_F(EffectTest, playsWhereItIsToldAndEnds) {
    // The unknown effect asked for next must add nothing. The known one is placed 0.01 above the
    // ground, and with a duration and a life of 0.2 it is over well within play(1).
    effects.playEffectAtPosition(VisualEffects::DUST, {3, 0, 4});
    effects.playEffectAtPosition("unknown", {0, 0, 0});
    waitFor(1);
    EXPECT_EQ(places()[0], Vec3(3, 0.01f, 4));
    play(1);
    EXPECT_TRUE(places().empty());
    effects.playEffectAtPosition("effects/dust/dust.fbx", {5, 0, 5});  // the same one again
    // No waiting this time: the model is already loaded, and the full path leads to the same
    // effect as DUST.
    EXPECT_EQ(places().size(), 1);
}

TEST_F(EffectTest, staysWithItsObject) {
    load(url);
    ObjectBase& object = put(house, 300, 270);
    effects.playEffectAtObject(VisualEffects::SMOKE, object, {}, Sticky::yes);
    effects.playEffectAtObject(VisualEffects::SMOKE, object, {}, Sticky::yes);
    frame();
    // The effects were asked for before the object had a model. It is set and announced by hand
    // here, and the two equal requests must give one effect.
    object.model = ObjectBaseModel::CreateNewOrGetFromPool(url, object);
    object.onModelLoaded.raise(object);
    waitFor(1);
    // Who walks moves his view alone.
    object.view->setPosition(310.5f, 0, 271);
    // The effect takes over the position of the view in the late update, so this has to run before
    // the check.
    scene.lateUpdate(0);
    EXPECT_EQ(places()[0], Vec3(310.5f, 0, 271));
    // Two offsets give two effects, which replace the one already there: 2 in the end, not 3.
    effects.playEffectsAtObject(VisualEffects::SMOKE, object, {{0, 1, 0}, {0, 2, 0}}, Sticky::yes);
    waitFor(2);
    effects.playEffectAtObject("", object);
    EXPECT_EQ(places().size(), 2) << "an effect that is only a sound takes none away";
    effects.removeAllEffectsFromObject(object);
    EXPECT_TRUE(places().empty());
    // One that was stopped while it was loaded never comes.
    effects.playEffectAtObject(VisualEffects::DUST, object, {}, Sticky::yes);
    effects.removeEffectFromObject(VisualEffects::DUST, object);
    // Leaves the load time to finish, so an effect that came late would be seen.
    for (int i = 0; i < 20; i++)
        frame();
    EXPECT_TRUE(places().empty());
}

TEST(VisualEffectMeta, readsOneOrMany) {
    const tessel::Json meta = tessel::Json::parse(R"({"effects": {
        "work": {"path": "smoke", "anchor": {"y": 2}, "chance": 0},
        "idle": [{"path": "dust"}, {"path": "fire1", "anchors": [{"x": 1}, {"x": 2}]}]}})");
    // Coordinates left out are zero, so {"y": 2} gives (0, 2, 0). A chance of 0 never comes true,
    // while an entry without one always does.
    const auto work = VisualEffectMeta::of(meta, VisualEffectNames::WORK);
    ASSERT_EQ(work.size(), 1);
    EXPECT_EQ(work[0].offsets, std::vector{Vec3(0, 2, 0)});
    EXPECT_FALSE(work[0].isChance());
    const auto idle = VisualEffectMeta::of(meta, VisualEffectNames::IDLE);
    ASSERT_EQ(idle.size(), 2);
    EXPECT_TRUE(idle[0].isChance());
    EXPECT_EQ(idle[1].offsets.size(), 2);
    // A name that is not described gives an empty list.
    EXPECT_TRUE(VisualEffectMeta::of(meta, VisualEffectNames::OPEN).empty());
}

}  // namespace
}  // namespace wrenholt
