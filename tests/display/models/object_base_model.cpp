/*
 * Checks the life of a model from pool to owner and back. CreateNewOrGetFromPool hands out a model
 * for a url that was loaded before, release() takes it from its owner and keeps it for the next
 * one, and whatever an owner did to it must be gone by then. Around this path lie the bed below a
 * crop, the filters of a description, the fade from one model to another and the merging of many
 * into one mesh. The tests share the fixture's estate, scene and answers, and load a url before
 * they show it.
 */
#include "display/models/object_base_model.h"

#include "core/resources/resource_paths.h"
#include "display/models/model_test.h"
#include "display/tweens/jx_tween.h"
#include "support/near.h"

namespace wrenholt {
namespace {

using namespace tessel;

// The part must exist and carry a MeshRenderer with at least one material, as nothing is checked
// on the way.
const Material& lookOf(const ObjectBaseModel& model, const char* part = "body") {
    return *model.view()->getChild(part)->object().get<MeshRenderer>()->materials()[0];
}

// The object itself counts too: one with four leaves gives 5.
size_t countBelow(const Object& object) {
    size_t count = 1;
    for (size_t i = 0; i < object.childCount(); i++)
        count += countBelow(object.child(i));
    return count;
}
// Walks every root of the scene, not just the estate, so a model left behind elsewhere in the
// scene is counted as well.
size_t countObjects() {
    size_t count = 0;
    for (const auto& root : Scene::instance().roots())
        count += countBelow(*root);
    return count;
}

TEST_F(ModelTest, looksAsNewHoweverOftenItWasUsed) {
    load(url);
    // This one is never released, so it stays untouched as the measure for the reused ones.
    const auto fresh = show(fox, url);
    size_t objects = 0;
    for (int round = 0; round < 1000; round++) {
        const auto model = show(hen, url);
        // Taken after the first show, when the hen's model exists already. If later rounds made
        // new objects instead of reusing that one, the count would grow.
        if (round == 0) objects = countObjects();
        ASSERT_EQ(countObjects(), objects);
        for (const char* part : {"body", "tail"}) {
            ASSERT_EQ(lookOf(*model, part).queue(), lookOf(*fresh, part).queue());
            ASSERT_EQ(lookOf(*model, part).shader().name(), "Nimbrel Works/Unlit/Texture");
            ASSERT_EQ(lookOf(*model, part).number("_Active"), 0);
            ASSERT_EQ(lookOf(*model, part).number("_Alpha"), 1);
        }
        ASSERT_EQ(model->view()->getPosition(), Vec3(0));
        ASSERT_EQ(model->view()->getScale(), Vec3(1));
        ASSERT_EQ(model->view()->getLayer(), 0);

        // From here on the model is spoiled in each way that was checked above, so the next round
        // sees whatever release() fails to undo.
        model->view()->highlight(0xFF0000);
        model->view()->setAlpha(0.3f);
        model->view()->setLayer(100);
        model->view()->setPosition(1, 2, 3);
        model->view()->setScale(2, 2, 2);
        // The tween lasts 1 second and is cut off after 0.1. If it outlived the release, it would
        // go on changing the alpha of a model that the next owner has.
        JXTween::to(model->view(), 1).alpha(1, 0);
        frames.run(0.1);
        model->release();
        // A second release must change nothing; a model that got into the pool twice could be
        // handed to two owners.
        model->release();
        // Frees what was destroyed in this round, so that it is not counted in the next.
        scene.freeDestroyed();
    }
    EXPECT_EQ(ObjectBaseModel::toStringStats(), "Count in cache urls: 1");
}

TEST_F(ModelTest, belongsToItsOwnerOnly) {
    load(url);
    const auto one = show(hen, url), two = show(fox, url);
    EXPECT_NE(one, two);
    const Object& body = one->view()->getChild("body")->object();
    // The owner is found from a part of the model, which is what a ray hits, and not just from its
    // topmost object.
    EXPECT_EQ(ObjectBaseModel::rawDataToObjectBase(body), &hen);
    EXPECT_EQ(ObjectBaseModel::rawDataToObjectBase(estate->object()), nullptr);
    // In the file the corners have x from 0 to 1, yet the ray runs at x = -0.2, so the loaded
    // model has to reach to the negative side.
    const auto hits = colliders.cast({{-0.2f, 0.2f, -5}, {0, 0, 1}});
    EXPECT_FALSE(hits.empty());

    one->release();
    // The body is still there, since the model waits in the pool, but it leads to no owner any
    // more.
    EXPECT_EQ(ObjectBaseModel::rawDataToObjectBase(body), nullptr);
    EXPECT_EQ(ObjectBaseModel::CreateNewOrGetFromPool(url, fox), one);
    EXPECT_EQ(one->owner(), &fox);
    one->release(AddToPool::no);
    EXPECT_FALSE(one->view());
    // The old model is still held by one, so a new one cannot have the same address and the
    // comparison is sound.
    EXPECT_NE(ObjectBaseModel::CreateNewOrGetFromPool(url, fox), one);
    EXPECT_EQ(ObjectBaseModel::CreateNewOrGetFromPool("unknown", fox), nullptr);

    // Put together by hand; nobody will ask for another.
    const auto avatar = provider.create3DEmptyModel("avatar", Json());
    avatar->init(hen);
    // The same call that pools a model with a url empties the view of this one.
    avatar->release();
    EXPECT_FALSE(avatar->view());
}

TEST_F(ModelTest, getsItsBedAsSoonAsThatIsLoaded) {
    const std::string bed = ResourcePaths::get3dModelUrl("crops/soil.fbx");
    load(url);
    const auto crop = show(hen, url);
    crop->processBedModel("soil.fbx");
    EXPECT_FALSE(crop->bed());
    // The answers are keyed by path. Two characters after the double slash the host begins, and
    // the next slash starts the path. The hen's bytes serve as soil.
    answers.emplace(bed.substr(bed.find('/', bed.find("//") + 2)), answers.at("/hen.fbx"));
    load(bed);
    crop->processBedModel("soil.fbx");
    EXPECT_TRUE(crop->bed());
}

TEST_F(ModelTest, takesItsLookFromItsDescription) {
    // The key may carry a suffix such as _1 and still lead to WindGust. A spriteSelector picks no
    // mesh, so the body keeps its Texture shader.
    describe(Json::parse(R"({"filters": {"WindGustShader_1": {"meshSelector": "tail", "layer": 5},
                                         "AlphaShader": {"spriteSelector": "body"}}})"));
    load(url);
    // The second round gets the released model back, which must still have the look of its
    // description.
    for (int round = 0; round < 2; round++) {
        const auto model = show(hen, url);
        EXPECT_EQ(lookOf(*model, "tail").shader().name(), "Nimbrel Works/Unlit/WindGust");
        EXPECT_EQ(lookOf(*model, "body").shader().name(), "Nimbrel Works/Unlit/Texture");
        model->release();
    }
}

TEST_F(ModelTest, fadesIntoAnother) {
    // Describes the hen but not the black hen, which matters for the last replacement below.
    describe(Json::parse(R"({"smoothModelTransition": true})"));
    const std::string other = ResourcesTest::url("black_hen.fbx");
    load(url);
    load(other);
    const auto model = show(hen, url), next = show(hen, other);
    model->view()->setLayer(100);
    next->view()->setLayer(200);
    int ends = 0;
    model->replaceModelWithTransition(*next, [&] { ends++; });
    play(0.2);
    EXPECT_NEAR(next->view()->alpha(), 0.5f, 0.15f);
    // One above the old model's 100, so the new one fades in over it while the old one stays
    // opaque. Its own 200 comes back once it is opaque.
    EXPECT_EQ(next->view()->getLayer(), 101);
    EXPECT_EQ(model->view()->alpha(), 1);
    play(0.35);
    EXPECT_EQ(next->view()->alpha(), 1);
    EXPECT_EQ(next->view()->getLayer(), 200);
    // After 0.55 seconds in all, the second half is under way: the old model fades out, and the
    // callback waits for its end.
    EXPECT_NEAR(model->view()->alpha(), 0.5f, 0.2f);
    EXPECT_EQ(ends, 0);
    play(0.3);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(model->destroyed());
    // The faded model has its full alpha again, or its next owner would get an invisible one.
    EXPECT_EQ(model->view()->alpha(), 1);

    // Cut short, it ends all the same.
    const auto last = show(hen, url);
    last->replaceModelWithTransition(*next, [&] { ends++; });
    play(0.1);
    last->release();
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(next->view()->alpha(), 1);
    // Gives a tween that survived the release time to show itself by lowering the alpha.
    play(1);
    EXPECT_EQ(last->view()->alpha(), 1);
    // The replaced model is a black hen without a description, so the change is over within the
    // call, although the hen that comes in has smoothModelTransition.
    next->replaceModelWithTransition(*show(hen, url), [&] { ends++; });
    EXPECT_EQ(ends, 3);
}

TEST_F(ModelTest, isMergedWithAllOthersIntoOneMeshForEachMaterial) {
    load(url);
    std::vector<Ref<IJXObject>> bodies, shadows;
    std::vector<std::shared_ptr<ObjectBaseModel>> models;
    for (int i = 0; i < 2000; i++) {
        models.push_back(ObjectBaseModel::CreateNewOrGetFromPool(url, hen));
        models.back()->view()->setPosition(static_cast<float>(i), 0, 0);
        bodies.emplace_back(models.back()->view());
        shadows.emplace_back(models.back()->shadow());
    }
    EXPECT_EQ(bodies[0]->children().size(), 2) << "the shadow and the ground are apart";
    const Ref<IJXObject> merged = provider.merge3DObjects(bodies, "hens");
    ASSERT_EQ(merged->children().size(), 1);
    const auto part = merged->children()[0].as<WorldJXObject>();
    // Counts indices, not triangles: 2000 hens with 2 parts of one triangle each make 12000.
    EXPECT_EQ(part->mesh()->triangles().size(), 2000 * 2 * 3);
    EXPECT_EQ(provider.merge3DObjects(shadows, "shadows")->children().size(), 1);
}

}  // namespace
}  // namespace wrenholt
