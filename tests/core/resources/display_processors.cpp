// What loaded files become that are seen.
#include "core/data/string_helper.h"
#include "core/resources/embed_asset.h"
#include "core/resources/resource_paths.h"
#include "display/models/model_test.h"
#include "display/views/tessel_image_jx_object.h"
#include "tessel/assets/resources.h"
#include "tessel/platform/folders.h"
#include "ui/controls/image_item.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;

// Callbacks of a load come from a later frame, not from inside the call. So each helper starts a
// load, pumps frames with runUntil and returns what a callback left behind. The locals may be
// captured by reference because runUntil comes back once the callback has been there.
struct DisplayProcessors : ModelTest {
    // "loaded", or why it isn't.
    template <class Load>
    std::string endOf(Load load) {
        // Empty means that the load is still on its way, so a failure with an empty message would
        // not end the wait.
        std::string end;
        LoadItem& item = load([&](auto&) { end = "loaded"; });
        item.onError.add(this, [&](const std::string& message) { end = message; });
        runUntil([&] { return !end.empty(); });
        return end;
    }
    std::string loadModel(const std::string& url) {
        // The return type has to be spelled out: a plain lambda would return LoadItem by value,
        // and the reference in endOf can't bind to that. The inner lambda copies handler, since it
        // is called after this one has returned.
        return endOf([&](auto handler) -> LoadItem& {
            return resources.load3DModel(url, this,
                                         [handler](TesselObjectBaseModel3D& model) { handler(model); });
        });
    }
    TesselImageJXObject& picture(const std::string& url) {
        bool there = false;
        resources.loadImage(url, this, [&](TesselImageJXObject&) { there = true; });
        runUntil([&] { return there; });
        return resources.getAsset(url).data<TesselImageJXObject>();
    }
};

TEST_F(DisplayProcessors, fruitTreesBringThePlaceThatTheyStandOn) {
    const std::string tree = ResourcePaths::get3dModelUrl("fruit_trees/apple/apple.fbx"),
                      place = ResourcePaths::get3dModelUrl("fruit_trees/tree_place/tree_place.fbx");
    // The keys of answers begin with the slash that url("") ends with. Cutting one character less
    // than its length keeps it: a base of 22 characters loses 21.
    const auto pathOf = [this](const std::string& url) {
        return url.substr(ResourcesTest::url("").size() - 1);
    };
    answers.insert_or_assign(pathOf(tree), answers.at("/hen.fbx"));
    EXPECT_THAT(loadModel(tree), testing::HasSubstr("is missing"));

    answers.insert_or_assign(pathOf(place), answers.at("/hen.fbx"));
    // Failures are remembered, so without this the second load would end with the first one's
    // message although both files are there now.
    resources.cleanAllErrorsLoaders();
    EXPECT_EQ(loadModel(tree), "loaded");
    const auto& view = resources.getAsset(tree).data<TesselObjectBaseModel3D>().view();
    // Both paths serve the same hen with its one body. The tree's view finds two, its own and the
    // place's, while the place's own asset still has one.
    EXPECT_EQ(view->findAllChildsByName("body").size(), 2);
    EXPECT_EQ(
        resources.getAsset(place).data<TesselObjectBaseModel3D>().view()->findAllChildsByName("body").size(),
        1);
}

TEST_F(DisplayProcessors, aPictureComesOnceItsServerIsBack) {
    answers.insert_or_assign("/face.png", HttpAnswer::bytes(""));
    const Ref<IJXObject> parent = IJXObject::make<TesselImageJXObject>("parent");
    ImageItem image;
    bool isMissing = false;
    image.onError.add(this, [&] { isMissing = true; });
    image.show(ResourcesTest::url("face.png"), parent, {10, 10});
    runUntil([&] { return isMissing; });
    answers.insert_or_assign("/face.png", tessel::samplePng(6, 3));
    // An answer without any bytes is a failure that is forgotten within eleven seconds. show isn't
    // called again, so the item has to ask anew by itself.
    frame(11);
    runUntil([&] { return image.isLoaded(); });
}

// They come from wherever players have them, and these may send each other any number.
TEST_F(DisplayProcessors, photosHoldUpNothingAndMakeRoomForEachOther) {
    web.starts.add(this, [](tessel::WebCall& call) { call.onlyPublic = false; });
    answers.insert_or_assign("/silent", HttpAnswer::silence());
    answers.insert_or_assign("/photo", tessel::samplePng(900, 600));
    answers.insert_or_assign("/own.png", tessel::samplePng(6, 3));
    const auto photo = [&](const std::string& path) {
        // The same server under another name, so that its photos don't count as the game's own.
        return StringHelper::replaceAll(server.address("/" + path), "127.0.0.1", "localhost");
    };
    for (int number = 0; number < 5; number++)
        resources.loadImage(photo(fmt::format("silent?{}", number)), this, [](TesselImageJXObject&) {});
    bool hasOwn = false;
    // LOW is the hardest case, as the queue starts such files while nothing else runs. If the
    // silent photos counted as running, this one would have to wait for them.
    resources.load<TesselImageJXObject>(
        {ResourcesTest::url("own.png"), ResourceType::IMAGE, LoadPriority::LOW}, this,
        [&](TesselImageJXObject&) { hasOwn = true; });
    runUntil([&] { return hasOwn; }, 0);

    // The photo is kept at a quarter each way: 900 / 4 = 225 and 600 / 4 = 150. The reference
    // leads into an asset that is dropped further down, so don't read it after the 300 photos.
    const TesselImageJXObject& first = picture(photo("photo?0"));
    EXPECT_EQ(Vec2(first.width(), first.height()), Vec2(225, 150)) << "nobody sees more of it";
    const Ref<IJXObject> parent = IJXObject::make<TesselImageJXObject>("parent");
    ImageItem banner;
    banner.show(photo("photo?banner"), parent, {1341, 425});
    runUntil([&] { return banner.isLoaded(); });
    EXPECT_EQ(picture(photo("photo?banner")).width(), 900) << "it is as sharp as it came";
    for (int number = 1; number <= 300; number++)
        resources.loadImage(photo(fmt::format("photo?{}", number)), this, [](TesselImageJXObject&) {});
    runUntil([&] { return resources.hasAsset(photo("photo?300")); });
    // Foreign photos make room among themselves: the first is gone, while own.png, which came even
    // earlier, stays.
    EXPECT_FALSE(resources.hasAsset(photo("photo?0")));
    EXPECT_TRUE(resources.hasAsset(ResourcesTest::url("own.png")));
}

TEST_F(DisplayProcessors, picturesOfOneSheetKnowThatTheyBelongTogether) {
    tessel::TemporaryFolder folder;
    const std::filesystem::path content = folder / "content";
    tessel::Folders folders{{.program = "test", .data = folder / "data", .content = content}};
    tessel::writeFile(
        content / "index.json",
        R"({"tilvane/gui/pack": {"kind": "sheet", "file": "pack.png", "sprites": "pack.txt"}})");
    tessel::writeFile(content / "pack.png", tessel::samplePng(8, 4));
    tessel::writeFile(content / "pack.txt", "# x\na;0;0;2;2;0;0;0;0;0;0\nb;2;0;2;2;0;0;0;0;0;0\n");
    tessel::Resources packaged(content);
    EmbedAssetAutoGenerated::instance().fillEmbeds();
    answers.emplace("/face.png", tessel::samplePng(6, 3));

    // Nothing is served for a.png and b.png, so they come from the packed sheet and share its name
    // as their key. face.png is in no sheet and has its own address for a key.
    EXPECT_EQ(picture(ResourcesTest::url("a.png")).textureHashableKey(), "tilvane/gui/pack");
    EXPECT_EQ(picture(ResourcesTest::url("b.png")).textureHashableKey(), "tilvane/gui/pack");
    TesselImageJXObject& face = picture(ResourcesTest::url("face.png"));
    EXPECT_EQ(face.textureHashableKey(), ResourcesTest::url("face.png"));
    EXPECT_EQ(Vec2(face.width(), face.height()), Vec2(6, 3));
}

TEST_F(DisplayProcessors, whatCannotBeShownIsAnError) {
    // The server answers these with success, so the errors come from reading the content and not
    // from the download.
    for (const char* path : {"/broken.fbx", "/broken.png", "/broken.json"})
        answers.emplace(path, "no such thing");
    EXPECT_NE(loadModel(ResourcesTest::url("broken.fbx")), "loaded");
    EXPECT_NE(endOf([&](auto handler) -> LoadItem& {
                  return resources.loadImage(ResourcesTest::url("broken.png"), this,
                                             [handler](TesselImageJXObject& image) { handler(image); });
              }),
              "loaded");
    EXPECT_NE(endOf([&](auto handler) -> LoadItem& {
                  return resources.loadWindowView(ResourcesTest::url("broken.json"), this,
                                                  [handler](IJXObject& view) { handler(view); });
              }),
              "loaded");
}

}  // namespace
}  // namespace wrenholt
