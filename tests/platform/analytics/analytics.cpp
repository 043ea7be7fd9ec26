/*
 * Checks which events leave the game for the statistics and what they may contain. Test platforms
 * are added to Analytics beside a running game; events tracked through Analytics or
 * AnalyticsManager reach the recorder as text, which the tests search. The last test needs no
 * game: it loads test groups from a server's answer and looks at the values chosen for them.
 */
#include "platform/analytics/analytics.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Writes one line for each event, so a test can compare names, values, order and number in a
// single string.
struct Recorder : IAnalyticPlatform {
    void newDesignEvent(Text name, float value) override { all += fmt::format("{}={}\n", name, value); }
    void newErrorEvent(ErrorSeverity, Text message) override { all += fmt::format("{}\n", message); }

    std::string all;
};

// Fails on every design event, to stand in front of a platform that works.
struct Thrower : IAnalyticPlatform {
    void newDesignEvent(Text, float) override { throw std::runtime_error("broken"); }
};

struct Reports : testing::Test {
    Reports() { game.start(); }

    RunningGame game;
    // Shared, as Analytics gets the pointer too while the test goes on reading the text.
    std::shared_ptr<Recorder> recorder = std::make_shared<Recorder>();
};

TEST_F(Reports, haveTheNamesThatTheStatisticsKnow) {
    Analytics::addCore(recorder);
    Analytics::setCurrentLocation("home");
    Analytics::trackEvent("n", "t", 2, "");
    Analytics::trackQuestEvent("fair", "start");
    Analytics::trackCoins("hen", "create", -30);
    Analytics::trackItemsDrop("wood", "", "pick", 3);
    Analytics::trackAdv("spring");
    Analytics::trackAdv("spring");
    EXPECT_EQ(
        recorder->all,
        "t::n=2\nevent:fair:start=1\ngame_coins_out:home:create:hen=30\nitems_drop_in:home:wood:pick=3\n"
        "adv:spring=1\n");
}

TEST_F(Reports, holdNoSecret) {
    Analytics::addCore(recorder);
    const ApiManager& api = *GameContext::apiManager;
    for (const std::string& secret :
         {api.platform->deviceID(), api.loginInfo->authKey, GameActionProcessor::instance().sessionKey()}) {
        // An empty text is found in any string, so the search below would mean nothing.
        ASSERT_FALSE(secret.empty());
        Analytics::trackServerError("refused: key=" + secret);
        EXPECT_EQ(recorder->all.find(secret), std::string::npos);
    }
    // The rest of the message must arrive, or the searches above would pass simply because nothing
    // was recorded.
    EXPECT_NE(recorder->all.find("refused: key=***"), std::string::npos);
}

TEST_F(Reports, toAServiceThatThrowsHarmNeitherTheCommandNorOtherServices) {
    // Added before the recorder, so its exception comes first and would keep the event from the
    // recorder if it weren't caught.
    Analytics::addCore(std::make_shared<Thrower>());
    Analytics::addCore(recorder);
    for (int look = 0; look < 2; look++)
        AnalyticsManager::instance().trackUniqueTaskOpenWindow("first_bed");
    game.run(1);
    EXPECT_NE(recorder->all.find("task_window:unique_open:first_bed=1"), std::string::npos);
    // The first and last places are the same, so two looks made one event.
    EXPECT_EQ(recorder->all.find("first_bed"), recorder->all.rfind("first_bed"));
    game.end();
    game.start();
    // The window is still known after a restart, so it isn't counted as unique again at the next
    // start.
    EXPECT_TRUE(AnalyticsManager::instance().trackedWindows().contains("first_bed"));
}

TEST_F(Reports, goNowhereWithTheSettingsAsTheyShip) {
    const StaticConfig& config = StaticConfig::instance();
    EXPECT_FALSE(config.NATIVE_ANALYTICS_ENABLED || config.JS_ANALYTICS_ENABLED ||
                 config.ADJUST_ANALYTICS_ENABLED || config.APPSFLYER_ANALYTICS_ENABLED ||
                 config.TENJIN_ANALYTICS_ENABLED || config.backtrace_ENABLED);
}

TEST(TestGroups, chooseTheVariantOfTheFirstTestOutsideTheControlGroup) {
    const Json location = Json::parse(R"({"required_level": 9, "abtest": {
        "b": [{"required_level": 20}, {}, {"required_level": 22}],
        "a": [{"required_level": 10}, {"required_level": 11}]}})");
    // With no groups the first entry of "a" counts: 10. Group 0 is the control group, so "b"
    // decides in the second case: 22. With both outside it "a" wins, though written later: 11. An
    // entry without a level, or an index past the end such as 7, leaves the location's own 9.
    const std::pair<const char*, int> cases[] = {{"{}", 10},
                                                 {R"({"a": 0, "b": 2})", 22},
                                                 {R"({"a": 1, "b": 2})", 11},
                                                 {R"({"b": 1})", 9},
                                                 {R"({"b": 7})", 9}};
    for (const auto& [groups, level] : cases) {
        GameAction answer;
        answer.xml =
            XmlDocument::fromText(fmt::format("<answer><abtest_manager_data value='{}'/></answer>", groups));
        ABTestManager::instance().loadState(answer);
        EXPECT_EQ(ABTestManager::instance().requiredLevel(location), level) << groups;
    }
    const Json sections = Json::parse(R"([{"n": 1}, {"n": 2}])");
    // The groups of the last case still apply: "a" has none and gets the first section, while "b"
    // has 7 and finds nothing among two.
    EXPECT_EQ(ABTestManager::instance().testWrap("a", sections)["n"].asInt(), 1);
    EXPECT_FALSE(ABTestManager::instance().testWrap("b", sections).exists());
    // There is no fixture here to do it, so the state loaded above would reach later tests.
    endSingletons();
}

}  // namespace
}  // namespace wrenholt
