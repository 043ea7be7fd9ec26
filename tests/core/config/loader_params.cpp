/*
 * Checks how the client chooses its servers and builds their addresses, and how StaticConfig reads
 * its settings from the content folder. A ServerSelector orders its names by the device's ID,
 * which it gets through the API manager, so the fixture provides a platform whose ID can be set.
 * LoaderParams takes one loader file after another through update(), and what a file doesn't
 * properly give stays as it was.
 */
#include "core/config/loader_params.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "support/temporary_folder.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ElementsAre;

struct ServersTest : testing::Test {
    // A test sets the device's ID here before it makes a selector.
    struct Platform : TesselLocalPlatformWrapper {
        std::string deviceID() const override { return device; }
        std::string device;
    };
    ServersTest() {
        api.platform = &platform;
        GameContext::apiManager = &api;
    }
    ~ServersTest() override {
        // The manager is a member of the fixture and ends with it, so the global pointer must not
        // outlive it.
        GameContext::apiManager = nullptr;
        endSingletons();
    }

    Platform platform;
    ApiManager api;
};

TEST_F(ServersTest, haveAnOrderForEachDevice) {
    const std::vector<std::string> names = {"a", "b", "c"};
    std::map<std::string, int> firsts;
    for (int device = 0; device < 300; device++) {
        platform.device = std::to_string(device);
        // Two selectors with the same names on the same device have to agree, so a player returns
        // to the same server.
        ServerSelector servers(names), again(names);
        const std::string first = servers.selected();
        EXPECT_EQ(again.selected(), first);
        firsts[first]++;

        std::set<std::string> seen;
        // Three steps through three names show each name once and lead back to the first.
        for (int i = 0; i < 3; i++, servers.selectNext())
            seen.insert(servers.selected());
        EXPECT_EQ(seen.size(), 3);
        EXPECT_EQ(servers.selected(), first) << "after the last comes the first";
    }
    // An even spread would give 300 / 3 = 100 devices to a server; 60 leaves room for chance.
    for (const auto& [name, devices] : firsts)
        EXPECT_GT(devices, 60) << "the players spread over all servers";
}

TEST_F(ServersTest, areFoundWhereNoDeviceIs) {
    // This platform's device ID isn't overridden, and still a server has to be chosen.
    TesselLocalPlatformWrapper estateServer;
    api.platform = &estateServer;
    EXPECT_NE(ServerSelector({"a", "b"}).selected(), "");
}

TEST_F(ServersTest, keepTheirListWhenTheLoaderFileHasNone) {
    LoaderParams params;
    params.update(Json::parse(R"({"config_servers": ["//a/", "//b/", "//c/"], "game_servers": ["//g/"],
                                  "top_url": "//t/"})"));
    // Moves on within the old list, which the next file then replaces as a whole.
    params.configServers.selectNext();
    // An empty list and null leave the old servers in place, as does a text instead of a list
    // further down. Only the configuration's servers change.
    params.update(Json::parse(R"({"config_servers": ["//d/"], "game_servers": [], "top_url": null})"));
    EXPECT_EQ(params.configServerUrl(), "https://d/");
    EXPECT_EQ(params.gameServerUrl(), "https://g/");
    EXPECT_EQ(params.topUrl(), "https://t/");
    EXPECT_EQ(params.activeABTestKey, "current_test");
    params.update(Json::parse(R"({"game_servers": "//x/"})"));
    EXPECT_EQ(params.gameServerUrl(), "https://g/");
}

TEST_F(ServersTest, areSpokenToInTheClearOnlyWhenToldSo) {
    // Only false, as a value or as a text in any case, gives up encryption. A missing member, null
    // and 0 do not.
    const std::pair<const char*, const char*> cases[] = {
        {"{}", "https:"},
        {R"({"https": true})", "https:"},
        {R"({"https": null})", "https:"},
        {R"({"https": 0})", "https:"},
        {R"({"https": false})", "http:"},
        {R"({"https": "False"})", "http:"},
    };
    for (const auto& [file, protocol] : cases) {
        LoaderParams params;
        Json told = Json::parse(file);
        // The chat server is given in the clear on purpose: its protocol must follow the setting
        // and not the address in the file.
        told.set("chat_servers", Json::array({"ws://c/"}));
        params.update(told);
        EXPECT_EQ(params.httpProtocol, protocol) << file;
        EXPECT_EQ(params.chatServers.selected(), params.httpProtocol == "http:" ? "ws://c/" : "wss://c/")
            << file;
    }
}

TEST_F(ServersTest, canAllBeTheClientsOwn) {
    LoaderParams params;
    EXPECT_FALSE(params.hasServers());
    params.useOwnServer("127.0.0.1:4711");
    EXPECT_TRUE(params.hasServers());
    // Comes after the servers are set and still changes their addresses, so the protocol isn't
    // fixed when they are stored.
    params.update(Json::parse(R"({"https": false})"));
    EXPECT_EQ(params.configServerUrl(), "http://127.0.0.1:4711/");
    EXPECT_EQ(params.authServerUrl(), "http://127.0.0.1:4711/auth/");
    EXPECT_EQ(params.staticServerUrl(), "http://127.0.0.1:4711/assets/");
    EXPECT_EQ(params.chatServers.selected(), "ws://127.0.0.1:4711/socket.io/?EIO=4&transport=websocket");
}

TEST(StaticConfig, takesItsSettingsFromTheContent) {
    const tessel::TemporaryFolder folder;
    tessel::writeFile(folder / "content/tilvane/settings.json",
                      R"({"config_servers": ["//c/"], "GAGameKey": "key",
        "TENJIN_ANALYTICS_SETTINGS": {}, "availableLocalesKeys": ["ja_JP"], "monetizationType": 4})");
    {
        // The folders must exist before the first call of instance(), which reads the settings
        // from them.
        const tessel::Folders folders(
            {.program = "test", .data = folder / "data", .content = folder / "content"});
        StaticConfig& config = StaticConfig::instance();
        EXPECT_EQ(config.LOADER_PARAMS.configServerUrl(), "https://c/");
        EXPECT_TRUE(config.NATIVE_ANALYTICS_ENABLED);
        EXPECT_FALSE(config.TENJIN_ANALYTICS_ENABLED) << "there is no key for it";
        EXPECT_THAT(config.availableLocalesKeys, ElementsAre("ja_JP"));
        EXPECT_EQ(config.monetizationType, 4);
        // Ends the instance within the block, so that the next one is made without the content
        // folder and shows the defaults.
        endSingletons();
    }
    EXPECT_FALSE(StaticConfig::instance().NATIVE_ANALYTICS_ENABLED);
    EXPECT_EQ(StaticConfig::instance().monetizationType, 3);
    endSingletons();
}

}  // namespace
}  // namespace wrenholt
