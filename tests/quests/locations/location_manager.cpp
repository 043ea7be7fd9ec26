/*
 * Checks how the location manager follows the server's answers, closes locations and saves its
 * state. answer feeds it a location_data value as a server would, play runs a command and tells
 * whether it took effect, and the tests read the result from LocationManager and the locations it
 * knows. There is no world here, so the fixture sets up the shared context itself.
 */
#include "quests/locations/location_manager.h"

#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Json;

struct LocationManagerTest : testing::Test {
    LocationManagerTest() {
        GameContext::eventManager = &GameEventManager::instance();
        GameContext::dynamicConfig = &DynamicConfig::instance();
        GameContext::apiManager = &api;
        api.platform = &platform;
        UserManager::instance().setupSocialUserPlayer(GameUser::get("1"));
        UserManager::instance().player()->level = 1;
        const Json config = Json::parse(R"({
            "locations_for_notifications": "4, 5",
            "location": {
                "0": {"play_list": ["waves"]},
                "4": {"name": "reef", "time_for_close": "30m", "default_avatar_position": "1", "back_model_shift": "1"},
                "5": {"name": "cave", "default_avatar_position": "1", "back_model_shift": "1"}
            }})");
        DynamicConfig::instance().setClientConfig(ClientConfig(
            Json::object({{"items_by_name", Json::object()},
                          {"tasks_by_id", Json::object()},
                          {"optimized_task_tags", Json::object()},
                          {"game_settings", Json::object({{"tilvane_locations_config", config}})}})));
    }
    // The context is static and points to api, which dies with the test, so the pointers are
    // cleared here.
    ~LocationManagerTest() override {
        GameContext::apiManager = nullptr;
        GameContext::dynamicConfig = nullptr;
        GameContext::eventManager = nullptr;
    }

    static void answer(const std::string& data) {
        const auto action = GameActions::instance().getAction(Command::SAVE_GAME);
        action->xml = XmlDocument::fromText("<answer><location_data value='" + data + "'/></answer>");
        LocationManager::instance().loadState(*action);
    }
    // Whether it is applied.
    static bool play(std::string_view command, URLVariables variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        return action->play() && !action->shouldSkipRequest();
    }

    Frames frames;
    TesselLocalPlatformWrapper platform;
    ApiManager api;
};

TEST_F(LocationManagerTest, goesWhereTheServerSays) {
    LocationManager& locations = LocationManager::instance();
    EXPECT_TRUE(locations.inUndefinedLocation());
    answer(R"({"cla": 0, "cca": 5})");
    EXPECT_TRUE(locations.inHomeLocation());
    EXPECT_EQ(locations.currentLocation().playList(), std::vector<std::string>{"waves"});
    // The combo 5 of the answer doesn't count at home, where it is 1; at location 4 it does.
    EXPECT_EQ(locations.currentCombo(), "1");
    answer(R"({"cla": 4, "cca": 5})");
    EXPECT_EQ(locations.currentLocation().name, "reef");
    EXPECT_EQ(locations.currentCombo(), "5");
    answer(R"({"cla": 99})");  // nobody knows it
    EXPECT_EQ(locations.currentLocation().name, "reef");
}

TEST_F(LocationManagerTest, closesLocationsAfterTheirTime) {
    // opl names 4 twice and is kept as a set. An entry in lc, even of 0, bars a second closing of
    // 5, although 5 doesn't count as closed.
    answer(R"({"cla": 0, "lc": {"5": 0}, "opl": [4, 4]})");
    LocationManager& locations = LocationManager::instance();
    Location& reef = *GameLocations::instance().getLocationById(4);
    EXPECT_EQ(locations.locationsOpened, std::set<int>{4});
    EXPECT_FALSE(GameLocations::instance().getLocationById(5)->isLocationClosed());
    // 4 has been opened already, which leaves 5.
    EXPECT_EQ(locations.getFirstAvailableNewLocationsId(), 5);

    // Home, with id 0, can't be closed.
    EXPECT_FALSE(play(Command::CLOSE_LOCATION, {{"location_id", 0}}));
    EXPECT_FALSE(play(Command::CLOSE_LOCATION, {{"location_id", 5}}));  // has been
    EXPECT_TRUE(play(Command::CLOSE_LOCATION, {{"location_id", 4}}));
    EXPECT_FALSE(reef.isLocationClosed());
    // Closing starts the 30 minutes of time_for_close, during which the location stays open; the
    // jump goes one second past them.
    tessel::Clock::instance().jump(30 * 60 + 1);
    EXPECT_TRUE(reef.isLocationClosed());
}

// What the server remembers is what it reads again.
TEST_F(LocationManagerTest, savesWhatItReads) {
    const std::string state = R"({"cla":4,"cca":"3","lc":{"5":1700000000},"opl":[4,5]})";
    answer(state);
    XmlDocument saved = XmlDocument::fromText("<location_data/>");
    XmlElement element = saved.findElement("location_data");
    LocationManager::instance().saveState(element);
    // Compared as text, so the order of the keys, the quotes around 3 and the missing blanks are
    // part of the format.
    EXPECT_EQ(element.get("value"), state);
}

}  // namespace wrenholt
