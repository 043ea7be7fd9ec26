/*
 * Publishes small bundles on a test server and checks which of them BundlePreloader downloads,
 * keeps and removes. publish() builds the files together with the list that describes them, and
 * startAgain() starts the game's side anew and hands it that list. The cache belongs to the
 * fixture and outlives such a start, so a bundle that was loaded before can be found again. The
 * number of requests to the server shows what was really fetched.
 */
#include "core/storage/bundle_preloader.h"

#include "core/config/config_test.h"
#include "support/sample_files.h"
#include "tessel/assets/bundle_cache.h"
#include "tessel/data/digests.h"
#include "tessel/platform/device.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;
using testing::ElementsAre;

// Two bundles that are needed at the start, one that isn't and one that comes later on purpose.
struct BundlePreloaderTest : ConfigTest {
    BundlePreloaderTest() { publish("1"); }

    void publish(const std::string& content) {
        bundles = Json::array();
        for (const char* path : {"gui/windows/windows_1", "items/crops/crops_2", "items/other/other_1"})
            add(path, content);
        add("items/news/atlas1_8", content);
        // Comes after the bundles are added, because it passes on the list as it is now.
        startAgain();
    }
    void add(const std::string& path, const std::string& content) {
        // Path and content both go into the file, so each bundle has bytes of its own, and
        // publishing "2" after "1" changes its checksum.
        const std::string bytes = tessel::sampleZip({{"index.json", "{}"}, {"content", path + content}});
        const std::string bundlePath = "bundles/tilvane/standalon/" + path;
        answers.insert_or_assign("/mobilestessel/" + bundlePath, HttpAnswer(bytes));
        bundles.add(Json::object({{"name", path + ".png"},
                                  {"bundleName", path.substr(path.rfind('/') + 1)},
                                  {"bandlePath", bundlePath},
                                  {"bundleSize", bytes.size()},
                                  {"bundleCRC", tessel::crc32(bytes)},
                                  {"notForStart", path == "items/news/atlas1_8"}}));
    }
    void startAgain() {
        start();
        setServers({host(server)});
        BundleList::instance().collectFromJsonData(bundles);
    }

    // "ready" or the error.
    std::string preload() {
        std::string end;
        // Adds to the text instead of setting it, so a second call before the return would show,
        // as in "readyready".
        BundlePreloader::instance().loadAndInitAssets([&] { end += "ready"; },
                                                      [&](const std::string& error) { end += error; });
        runUntil([&] { return !end.empty(); });
        return end;
    }
    size_t downloads() {
        // Counts requests and not successes: a bundle answered with 404 is counted too.
        return std::ranges::count_if(server.requests(), [](const tessel::HttpRequest& request) {
            return request.path.starts_with("/mobilestessel/bundles/");
        });
    }

    tessel::Folders folders{{.program = "test", .data = folder / "data"}};
    tessel::Secrets secrets{folder / "key"};
    tessel::Device device{"test"};
    tessel::BundleCache cache{folder / "bundles"};
    Json bundles;
};

TEST_F(BundlePreloaderTest, bringsWhatIsMissingAndRemovesWhatIsOld) {
    std::vector<float> percents;
    GameContext::eventManager->onGameLoadingState.add(
        [&](const GameLoadingState& state) { percents.push_back(state.percent); });
    EXPECT_TRUE(BundlePreloader::instance().needLoadBundles());
    EXPECT_EQ(preload(), "ready");
    EXPECT_EQ(downloads(), 2u);
    EXPECT_EQ(percents.front(), 0);
    EXPECT_EQ(percents.back(), 100);
    EXPECT_TRUE(std::ranges::is_sorted(percents));

    publish("2");
    EXPECT_EQ(preload(), "ready");
    // Two needed bundles in each of two editions make 4. The start after this one finds both in
    // the cache, so the number stays.
    EXPECT_EQ(downloads(), 4u);
    EXPECT_EQ(cache.versions("windows_1").size(), 1u);

    startAgain();
    EXPECT_EQ(preload(), "ready");
    EXPECT_EQ(downloads(), 4u);
}

TEST_F(BundlePreloaderTest, goesOnWithAnInterruptedRenewalOfAll) {
    ASSERT_EQ(preload(), "ready");
    // Another revision than the current one asks for all bundles again, though they are in the
    // cache.
    storage->setLastAssetBundleForceRev("an older one");
    startAgain();
    EXPECT_TRUE(BundlePreloader::instance().needLoadBundles());

    const std::string broken = "/mobilestessel/bundles/tilvane/standalon/gui/windows/windows_1";
    const HttpAnswer answer = answers.at(broken);
    answers.insert_or_assign(broken, HttpAnswer(404, "missing"));
    EXPECT_THAT(preload(), testing::HasSubstr("404"));
    // windows_1 has failed and is missing in any case. crops_2 may or may not have arrived before
    // the failure, so 1 or 2 are left to fetch.
    const size_t missing = cache.versions("crops_2").empty() ? 2 : 1;

    answers.insert_or_assign(broken, answer);
    startAgain();
    resources.cleanAllErrorsLoaders();
    // Taken after the failed try, whose requests are in the count already. The difference shows
    // that a bundle renewed before the break isn't fetched twice.
    const size_t before = downloads();
    EXPECT_EQ(preload(), "ready");
    EXPECT_EQ(downloads() - before, missing);
}

}  // namespace
}  // namespace wrenholt
