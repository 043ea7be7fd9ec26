/*
 * Loads the same few sample files from a folder, from a zipped bundle and from a bundle fetched
 * over HTTP, and checks what requests deliver and when. Requests finish only while frames run,
 * which wait() does by hand, so a test can look at a request before and after it is done. The
 * fixture silences the log during each test, because many of the files are wrong on purpose, and
 * gives each test a folder of its own.
 */
#include <gtest/gtest.h>

#include "support/http_server.h"
#include "support/patience.h"
#include "support/sample_files.h"
#include "tessel/assets/bundle_cache.h"
#include "tessel/assets/resources.h"
#include "tessel/base/jobs.h"
#include "tessel/base/log.h"
#include "tessel/data/digests.h"

namespace tessel {
namespace {

using namespace std::chrono_literals;

// Runs frames until the request or the fetch is done.
template <class Waiting>
void wait(const Waiting& waiting, const std::source_location& where = std::source_location::current()) {
    const auto frame = [] {
        Jobs::instance().runPosted();
        // Only the test that fetches has a Web, while the others wait for jobs alone.
        if (Web::running()) Web::instance().update();
        std::this_thread::sleep_for(2ms);
    };
    waitUntil([&] { return waiting->done(); }, frame, where);
}

const std::map<std::string, std::string>& sampleFiles() {
    // Two entries are bound to fail: "broken" calls a JSON file a texture, and "lost" names a file
    // that isn't there. The sheet has a wrong line between two good ones.
    static const std::map<std::string, std::string> files = {
        {"index.json",
         R"({"gui/loader": {"kind": "sheet", "file": "gui/loader.png", "sprites": "gui/loader.tpsheet"},
                           "window": {"kind": "text", "file": "window.json"},
                           "broken": {"kind": "texture", "file": "window.json"},
                           "lost": {"kind": "texture", "file": "nowhere.png"}})"},
        {"gui/loader.png", samplePng(16, 8)},
        {"gui/loader.tpsheet",
         ":size=16x8\n# a comment\nbar;2;1;10;4;0;0.5;1;2;3;4\nwrong;line\nend;0;0;1;1;0;0;0;0;0;0\n"},
        {"window.json", "{}"}};
    return files;
}

struct Assets : testing::Test {
    Jobs jobs;
    TemporaryFolder folder;

    void SetUp() override {
        setLogHandler([](const LogLine&) {});
    }
    void TearDown() override { setLogHandler(writeToTerminal); }
};

TEST_F(Assets, comeWithTheProgramAtOnceOrLater) {
    for (const auto& [name, content] : sampleFiles())
        writeFile(folder / name, content);
    Resources resources(folder.path());

    const std::shared_ptr<AssetRequest> request = resources.load("gui/loader");
    // Adds up the assets of each call, so a second call would show as 8. The 4 are the texture and
    // one place for each of the three lines of the sheet, the wrong one included.
    int completed = 0;
    request->completed.add([&](AssetRequest& done) { completed += done.all().size(); });
    EXPECT_FALSE(request->done());
    // Finds the asset without running a frame, so it has to finish the pending request itself, and
    // tells those who wait on it before it returns.
    EXPECT_EQ(resources.find<Texture>("gui/loader")->width(), 16) << "who can't wait gets it now";
    EXPECT_EQ(completed, 4);
    while (jobs.busy())
        jobs.runPosted();
    EXPECT_EQ(completed, 4) << "once only";
    EXPECT_EQ(resources.load("gui/loader"), request) << "and it is kept";

    const Sprite& bar = *std::get<std::shared_ptr<Sprite>>(request->all()[1]);
    EXPECT_EQ(bar.name, "bar");
    // The sheet counts y from the top and the sprite from below: 8 high, less 1 above and 4 of its
    // own, leaves 3.
    EXPECT_EQ(bar.rect, (Rect{{2, 3}, {10, 4}}));
    // The sheet's 1;2;3;4 are stored in another order, as 1, 4, 2, 3.
    EXPECT_EQ(bar.border, Vec4(1, 4, 2, 3));
    EXPECT_EQ(std::get<std::shared_ptr<Sprite>>(request->all()[3])->name, "end")
        << "a bad line keeps its number";

    for (const char* path : {"unknown", "lost", "broken"}) {
        const std::shared_ptr<AssetRequest> missing = resources.load(path);
        wait(missing);
        // A request that fails still gets done, with nothing as its asset, so nobody waits for it
        // forever.
        EXPECT_TRUE(isNothing(missing->asset())) << path;
    }
    EXPECT_FALSE(resources.find<Texture>("window")) << "which is a text";
}

std::string sampleBundle() {
    return sampleZip(sampleFiles());
}

TEST_F(Assets, outliveTheirBundle) {
    std::shared_ptr<Bundle> bundle = Bundle::open("gui", sampleBundle());
    const std::shared_ptr<AssetRequest> sheet = bundle->load("gui/loader"), text = bundle->load("window");
    wait(sheet);
    // The text may still be on its way here, and its request has to finish without the bundle.
    bundle = nullptr;
    wait(text);
    EXPECT_EQ(std::get<std::shared_ptr<Texture>>(sheet->asset())->name(), "loader");
    EXPECT_EQ(std::get<std::shared_ptr<const TextAsset>>(text->asset())->text, "{}");
}

TEST_F(Assets, comeOutOfDamagedBundlesOrNotAtAll) {
    forEachDamage(sampleBundle(), [](const std::string& file) {
        const std::shared_ptr<Bundle> bundle = Bundle::open("damaged", file);
        // A damaged bundle may fail to open, but if it opens, its requests must still come to an
        // end.
        if (bundle) wait(bundle->load("gui/loader"));
    });
}

TEST_F(Assets, areFetchedOncePerVersionOfTheirBundle) {
    const std::string file = sampleBundle();
    HttpServer server([&](const HttpRequest& request) -> HttpAnswer {
        if (request.path == "/missing") return {404, ""};
        return request.path == "/damaged" ? file.substr(0, 100) : file;
    });
    Web web;
    BundleCache cache(folder / "bundles");
    // The last part is the checksum of the whole file, against which a download can be checked.
    const BundleVersion version = {0, 0, 0, crc32(file)};
    auto fetch = [&](const std::string& path) {
        int answers = 0;
        auto fetch =
            cache.fetch({.address = server.address(path), .version = version}, [&](auto&) { answers++; });
        EXPECT_FALSE(fetch->done());
        wait(fetch);
        // The callback comes exactly once, whether the bundle was downloaded, was in the cache or
        // failed.
        EXPECT_EQ(answers, 1);
        return fetch->answer();
    };
    EXPECT_TRUE(fetch("/a/gui?revision=1").bundle);
    EXPECT_TRUE(cache.holds("gui", version));
    // The cache goes by the last part of the path, without the query, and by the version. So this
    // is the same "gui" as before, and the server has still seen one request.
    EXPECT_TRUE(fetch("/other/gui").bundle);
    EXPECT_EQ(server.requests().size(), 1u);

    EXPECT_EQ(fetch("/missing").error, "404 error");
    EXPECT_FALSE(fetch("/damaged").error.empty());
    const std::shared_ptr<BundleFetch> withoutSum = cache.fetch({.address = server.address("/damaged")});
    wait(withoutSum);
    // Without a version there is no checksum to compare, yet the cut file must not stay in the
    // cache.
    EXPECT_TRUE(cache.versions("damaged").empty());

    // What the disk spoils is fetched again.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "bundles"))
        if (entry.is_regular_file()) writeFile(entry.path(), "spoilt");
    EXPECT_TRUE(fetch("/a/gui").bundle);
    EXPECT_EQ(cache.versions("gui"), std::vector{version});
    cache.remove("gui");
    EXPECT_TRUE(cache.versions("gui").empty());
}

}  // namespace
}  // namespace tessel
