/*
 * Loads the configuration from a test server and checks what is downloaded, kept on the device or
 * refused. Loading asks for four files in turn: the loader file, the revisions, the bundles and
 * the configuration itself. A test sets the server's answers, calls load() and compares its
 * result, which is "fresh", "kept" or a text with "error: ". Calling start() in between begins the
 * game anew, while the server's answers and the copy on the device stay.
 */
#include "core/config/dynamic_config.h"

#include <ctime>

#include "core/config/config_test.h"

namespace wrenholt {
namespace {

using tessel::HttpAnswer;
using tessel::HttpServer;
using tessel::Json;
using testing::ElementsAre;
using testing::HasSubstr;

struct DynamicConfigTest : ConfigTest {};

const Json rose = Json::object({{"rose", Json::object({{"id", 7}, {"itemName", "rose"}})}});

TEST_F(DynamicConfigTest, goesThroughFourFilesInFourQuarters) {
    serveConfig({{"items_by_name", rose}});
    std::vector<std::string> steps;
    float percent = 0;
    GameContext::eventManager->onGameLoadingState.add(this, [&](const GameLoadingState& state) {
        // Progress may stand still but must not go back, also in the states that aren't tracked.
        EXPECT_GE(state.percent, percent);
        percent = state.percent;
        if (state.isTrackingState())
            steps.push_back(fmt::format("{} {}", state.percent, state.analyticsEventName));
    });

    EXPECT_EQ(load(), "fresh");
    EXPECT_THAT(steps, ElementsAre("0 start_load_loader_config", "25 start_load_revision",
                                   "50 start_load_bundles_info", "75 start_load_configs",
                                   "100 config_loading_complete"));
    const DynamicConfig& config = *GameContext::dynamicConfig;
    // The same object, not just an equal one: name and id lead to one definition.
    EXPECT_EQ(config.getItemMetaById(7), config.getItemMetaByName("rose"));
    EXPECT_EQ(config.getItemMetaByName("rose")->id, 7);
    EXPECT_EQ(config.l10nRevision(), "texts 1");
}

TEST_F(DynamicConfigTest, keepsACopyWhileItIsTheNewest) {
    struct Case {
        const char* name;
        std::function<void()> change;
        size_t downloads;
    };
    // The order matters, as a case starts from the server's answers and the copy that the one
    // before has left. The number is how often the configuration has to be downloaded in that
    // case.
    const Case cases[] = {
        {"nothing new", [] {}, 0},
        {"revisions became numbers",
         [this] {
             // The configuration has its revision as a text, the revisions file as a number. The
             // two must count as equal, or the next case would download it again.
             serveConfig({{"items_by_name", rose}}, "5"), serveRevisions(5);
         },
         1},
        {"and stay so", [] {}, 0},
        {"a newer one",
         [this] {
             serveConfig({{"items_by_name", rose}}, "config 2");
         },
         1},
        {"a damaged copy", [this] { storage->setConfigData(R"({"items_by_name":)"); }, 1},
        {"the copy of another revision",
         [this] { storage->setConfigData(R"({"config_file_revision": "old"})"); }, 1},
        {"no copy", [this] { preferences.remove("game_config_settings"); }, 1},
        {"no copies wanted",
         [this] { serve(loaderFile, R"({"https": false, "save_data_config_to_local_store": false})"); }, 1},
    };
    serveConfig({{"items_by_name", rose}});
    ASSERT_EQ(load(), "fresh");
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        one.change();
        // Without a new start, load() would find the configuration in place and keep it, and the
        // copy would not be put to use.
        start();
        const size_t before = requestsOf(configFile);
        EXPECT_EQ(load(), "fresh");
        // The server's count runs on through the cases, so only the difference belongs to this
        // one.
        EXPECT_EQ(requestsOf(configFile) - before, one.downloads);
        EXPECT_TRUE(GameContext::dynamicConfig->getItemMetaByName("rose"));
    }
}

TEST_F(DynamicConfigTest, keepsNothingOfAVisitedServer) {
    serveConfig({{"items_by_name", rose}});
    // visitServer() takes the bare host and port, so the protocol is cut off.
    StaticConfig::instance().LOADER_PARAMS.visitServer(server.address("").substr(strlen("http://")));
    ASSERT_EQ(load(), "fresh");
    EXPECT_FALSE(storage->configData());
    // The visit is remembered in StaticConfig, which goes with the singletons; the next start is
    // at home again.
    endSingletons();
    start();
    ASSERT_EQ(load(), "fresh");
    EXPECT_TRUE(storage->configData()) << "at home again";
}

TEST_F(DynamicConfigTest, isNeverReplacedWhileTheGameRuns) {
    serveConfig({{"items_by_name", rose}});
    ASSERT_EQ(load(), "fresh");
    // The pointer is compared after the second load: definitions have to stay where they are, as
    // the running game may hold on to them.
    const ItemMeta* before = GameContext::dynamicConfig->getItemMetaByName("rose");
    EXPECT_EQ(load(), "kept");
    EXPECT_EQ(GameContext::dynamicConfig->getItemMetaByName("rose"), before);

    // Even if only the texts are new: the application has to start anew.
    serveRevisions("config 1", "texts 2");
    // Neither success nor failure may be reported, so both callbacks set the same flag.
    bool called = false;
    GameContext::dynamicConfig->loadAndInit([&](bool) { called = true; }, [&](auto&) { called = true; });
    const size_t asked = requestsOf(bundlesFile);
    // Once the bundles are asked for, the revisions have been read and the new texts are known.
    runUntil([&] { return requestsOf(bundlesFile) > asked; });
    // A callback that came by mistake would need some frames to arrive; these give it the time.
    for (int i = 0; i < 50; i++)
        frame();
    EXPECT_FALSE(called);
    EXPECT_EQ(requestsOf(configFile), 1);
}

TEST_F(DynamicConfigTest, takesTheNewSeasonThoughItsFileFailsAtFirst) {
    serveConfig({{"items_by_name", rose}});
    ASSERT_EQ(load(), "fresh");
    const Json winter = Json::object({{"seasons_settings", Json::object({{"is_winter", true}})}});
    serveConfig({{"game_settings", winter}}, "config 1 is_winter");
    // Set aside before the failure takes its place, to be served again afterwards.
    const HttpAnswer file = answers.at(configFile);
    serve(configFile, {503, "out for lunch"});
    EXPECT_THAT(load(), HasSubstr("error: "));
    serve(configFile, file);
    // The definitions are kept and yet the season is the new one. The failed attempt must not
    // count as having taken it, or this load would leave the old season in place.
    EXPECT_EQ(load(), "kept");
    EXPECT_TRUE(GameContext::dynamicConfig->seasonsSettings()["is_winter"].asBool());
}

TEST_F(DynamicConfigTest, startsWhileTheSeasonTurns) {
    const Json winter = Json::object({{"seasons_settings", Json::object({{"is_winter", true}})}});
    serveConfig({{"game_settings", winter}}, "config 1 is_winter");
    // The revisions file still has the name without the season, while the configuration already
    // carries "is_winter". This difference alone must not make loading fail.
    serveRevisions("config 1");
    EXPECT_EQ(load(), "fresh");
    EXPECT_TRUE(GameContext::dynamicConfig->seasonsSettings()["is_winter"].asBool());
    // Back to a configuration without the season: the winter copy on the device must give way to
    // it.
    serveConfig({});
    start();
    EXPECT_EQ(load(), "fresh");
    EXPECT_FALSE(GameContext::dynamicConfig->seasonsSettings()["is_winter"].asBool()) << "it is June again";
}

// Each of these files is bad on one server and good on the other one.
TEST_F(DynamicConfigTest, endsWithAnErrorOrFindsABetterServer) {
    struct Case {
        const char* name;
        const char* file;
        HttpAnswer answer;
    };
    // Complete in its sections, so its old revision is the only reason to refuse it.
    const std::string oldConfig =
        R"({"config_file_revision": "config 0", "items_by_name": {}, "tasks_by_id": {},
                                      "optimized_task_tags": {}})";
    const Case cases[] = {
        {"down", loaderFile, {503, "out for lunch"}},
        {"silent", revisionsFile, HttpAnswer::silence()},
        {"half a file", bundlesFile, HttpAnswer(tessel::gzip("[]")).cutShort()},
        {"half a configuration", configFile, HttpAnswer(tessel::gzip(oldConfig)).cutShort()},
        {"a page for people", loaderFile, "<html>Log in to the hotel's network</html>"},
        {"no object", revisionsFile, "[1, 2]"},
        {"not packed", configFile, "plain"},
        {"something else packed", configFile, tessel::gzip("{}")},
        {"an old configuration", configFile, tessel::gzip(oldConfig)},
    };
    serveConfig({{"items_by_name", rose}});
    // A copy, because the answers change with the cases while the other server has to stay good.
    // It is declared before that server, which refers to it, and so outlives it.
    const auto good = answers;
    HttpServer other([&](const tessel::HttpRequest& request) { return good.at(request.path); });

    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        serve(one.file, one.answer);
        // What an earlier case stored here must not help or hinder this one.
        preferences.remove("asset_settings");
        start();
        EXPECT_THAT(load(), HasSubstr("error: ")) << "there is no other server";

        start();
        setConfigServers({host(server), host(other)});
        std::string end = load();
        // The order of the servers depends on the device, so the bad one may come first. One
        // failed load is allowed, but the second has to succeed.
        if (end != "fresh") end = load();
        EXPECT_EQ(end, "fresh") << "at the latest when the game loads again";
        answers = good;
    }
}

TEST_F(DynamicConfigTest, readsThousandsOfDefinitionsWithoutHoldingUpAFrame) {
    Json items = Json::object();
    for (int id = 1; id <= 10'000; id++) {
        const std::string name = "item" + std::to_string(id);
        items.set(name,
                  Json::object({{"id", id}, {"itemName", name}, {"iconName", "things/" + name + ".png"}}));
    }
    serveConfig({{"items_by_name", items}});
    auto processorTime = [] {
        // Counts only the work of the calling thread. Waiting and the work of other threads don't
        // hold up a frame and are left out.
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec + time.tv_nsec * 1e-9;
    };
    // What it would take to read the definitions' text in one go.
    const std::string text = items.write();
    // The yardstick is measured on the same machine, so the test needs no fixed limit that a slow
    // one would break.
    const double before = processorTime();
    Json::parse(text);
    const double whole = processorTime() - before;
    // The first round downloads the configuration, the second reads the copy which that has left.
    for (const char* source : {"server", "device"}) {
        SCOPED_TRACE(source);
        start();
        double longest = 0;
        bool loaded = false;
        GameContext::dynamicConfig->loadAndInit([&](bool) { loaded = true; },
                                                [](auto& error) { FAIL() << error; });
        // Measures the work between two calls of the condition. It is mutable because it carries
        // the last reading from call to call.
        runUntil([&, last = processorTime()]() mutable {
            longest = std::max(longest, processorTime() - last);
            last = processorTime();
            return loaded;
        });
        // If the definitions were parsed in one piece on this thread, a single stretch would take
        // about as long as the whole.
        EXPECT_LT(longest, whole);
        EXPECT_EQ(GameContext::dynamicConfig->allItemsByName.size(), 10'000);
    }
}

}  // namespace
}  // namespace wrenholt
