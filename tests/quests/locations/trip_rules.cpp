// What a trip costs, who may make it, and what the buildings at its end need.

#include "../../economy/rewards/rewards_test.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/windows/location_map_window.h"

namespace wrenholt {
namespace {

// Adds the isles 1 to 6 to the home, 0. The isles' rules and the links between them come from the
// settings; the tests move the player with standAt and change the stock through work and drops.
struct TripRules : RewardsTest {
    TripRules() {
        define(R"({
            "nut": {"id": 12, "itemType": "inventory", "pseudoItem": true, "isFood": true, "calories": 100},
            "pie": {"id": 15, "itemType": "inventory", "pseudoItem": true, "isFood": true, "calories": 250},
            "coins": {"itemType": "reward"}, "level": {"itemType": "reward"}, "shell": {"id": 102},
            "hut": {"id": 501, "objectStates": [{"drop": {"produce_build": [
                {"items": [{"nut": {"min_quantity": -5}}, {"pie": {"min_quantity": 2}}, {"level": {"min_quantity": -2}}]},
                {"roll": 0, "items": [{"nut": {"min_quantity": -3}}]},
                {"roll": 1, "items": [{"nut": {"min_quantity": -10}}]}]}}]}})");
        config().gameSettingsData.set("tilvane_locations_config", Json::parse(R"({"location": {
            "0": {"next_location": 2},
            "1": {"need_calories": 500, "next_location": 3}, "2": {"disabled_on_networks": "all", "next_location": 1},
            "3": {"required_level": 4, "next_location": 1}, "4": {"required_event": "fair"}, "5": {},
            "6": {"required_tasks": [7]}}})"));
        for (int id = 1; id <= 6; id++)
            GameLocations::instance().LOCATIONS.emplace_back(id, "isle", 0, 0, std::vector<WorldMapRegion>(),
                                                             std::vector<WorldMapRegion>(), Point());
    }
    static Location& isle(int id) { return *GameLocations::instance().getLocationById(id); }
    static bool isPlayed(std::string_view command, URLVariables variables = {}) {
        return !play(command, std::move(variables))->shouldSkipRequest();
    }
    static void standAt(int id) { answer(fmt::format(R"(<location_data value='{{"cla": {}}}'/>)", id)); }
};

TEST_F(TripRules, takeAllTheFoodOrNone) {
    // Isle 1 needs 500 calories: 12:3,15:1 gives 300 + 250 and is used up, 12:4 gives 400 and
    // nothing is taken. Without food the trip is made as well, and isle 5, which needs no
    // calories, leaves the food untouched. 12:6 is more than there is, 102 is no food, and -2 nuts
    // are refused although 750 - 200 would do. The last rows fail by network, level, event, an
    // unknown id and an open task.
    const struct {
        int location;
        const char* food;
        bool sails;
        int nutsLeft;
    } trips[] = {
        {1, "12:3,15:1", true, 2}, {1, "", true, 5},
        {5, "12:3", true, 5},      {1, "12:4", false, 5},
        {1, "12:6", false, 5},     {1, "12:5,102:1", false, 5},
        {1, "12", false, 5},       {1, "15:3,12:-2", false, 5},
        {2, "", false, 5},         {3, "", false, 5},
        {4, "", false, 5},         {99, "", false, 5},
        {6, "", false, 5},
    };
    for (const auto& [location, food, sails, nutsLeft] : trips) {
        SCOPED_TRACE(fmt::format("to {} with {}", location, food));
        // Sets the whole stock anew, so that what one trip ate isn't missing on the next.
        answer(
            R"(<storage_data all="true"><a id="12" quantity="5"/><a id="15" quantity="5"/></storage_data>)");
        EXPECT_EQ(isPlayed(Command::CHANGE_USER_FIELD, {{"view_location_id", location}, {"food_data", food}}),
                  sails);
        EXPECT_EQ(stock("nut"), nutsLeft);
    }
}

TEST_F(TripRules, packTheLightestFoodFirstAndNoMoreThanIsNeeded) {
    LocationManager& locations = LocationManager::instance();
    work(drops("pie 3, nut 2"));
    locations.autoChooseFood(isle(1));
    // Both nuts make 200; one pie brings 450, which is short of 500, so a second goes in and the
    // third stays behind.
    EXPECT_EQ(locations.currentLoad(), 700);
    // The load is already enough, so adding a pie changes nothing.
    locations.changeFoodQuantity(15, 1, isle(1));
    EXPECT_EQ(locations.itemQuantityInFoodSet(15), 2);
    // One pie is left in stock, and the chosen food shrinks to its 250.
    work(drops("nut -2, pie -2"));
    EXPECT_EQ(locations.currentLoad(), 250);
    EXPECT_EQ(locations.itemQuantityInFoodSet(12), 0);
}

TEST_F(TripRules, letBuildingsCountWhatLiesAtTheirLocation) {
    BuildingProgressManager& progress = BuildingProgressManager::instance();
    using Quantities = LocationBuildingRequirements::Quantities;
    standAt(1);
    work(drops("nut 2"));
    // Works once, and only for the location where the player stands.
    EXPECT_TRUE(isPlayed(Command::OPEN_LOCATION_BUILDING, {{"location", 1}, {"buildingID", 501}}));
    EXPECT_FALSE(isPlayed(Command::OPEN_LOCATION_BUILDING, {{"location", 1}, {"buildingID", 501}}));
    EXPECT_FALSE(isPlayed(Command::OPEN_LOCATION_BUILDING, {{"location", 0}, {"buildingID", 501}}));
    // The 5 nuts plus the 3 of roll 0. Roll 1, the positive pie and the level aren't asked for.
    EXPECT_EQ(progress.getRequirements(1, 501)->getRequiredToBuild(), (Quantities{{12, 8}}));
    work(drops("nut 1, pie 1"));
    standAt(0);
    work(drops("nut 9"));
    answer(R"(<building_progress_data value='{"1": {"501": {"13": 1}}}'/>)");
    // The 2 nuts from before the opening and the 1 after it count, the 9 gathered at home don't.
    // The hut needs no pie, so that isn't counted either, and the 13 of the answer is added to
    // what is there.
    EXPECT_EQ(progress.getRequirements(1, 501)->itemRequirements, (Quantities{{12, 3}, {13, 1}}));
}

TEST_F(TripRules, giveAWelcomeOnceAndOnlyWhereItIsOn) {
    config().gameSettingsData.set("location_bonus_settings", Json::parse(R"({"enabled": true, "locations": {
        "1": {"enabled": true, "rewards": {"first_visit_to_location": [{"items": [{"coins": {"min_quantity": 5}}]}]}},
        "2": {"enabled": true}, "3": {"rewards": {}}, "4": {"enabled": true, "required_task": 7, "rewards": {}}}})"));
    answer(R"(<location_bonus_manager_data value='{"cbs": 1}'/>)");
    // Isle 2 has no rewards, 3 isn't enabled, 4 waits for task 7 and 5 has no entry. Isle 1 comes
    // last, so the player still stands there when the second try is refused.
    for (const int id : {2, 3, 4, 5, 1}) {
        standAt(id);
        EXPECT_EQ(isPlayed(Command::LOCATION_BONUS_GIVE_REWARD), id == 1) << id;
    }
    EXPECT_FALSE(isPlayed(Command::LOCATION_BONUS_GIVE_REWARD));
    EXPECT_EQ(player().game_coins, 105);
}

TEST_F(TripRules, putOnTheMapAChainWithAGapAndALoop) {
    std::vector<std::pair<int, bool>> tiles;
    for (const LocationIconData& tile : LocationMapWindow::getLocationsData())
        tiles.emplace_back(tile.location->id, tile.isTop);
    // Home leads to 2, which is disabled: it gets no tile, but its link to 1 is followed. 1 leads
    // to 3, and 3 back to 1, which ends the chain. Top and bottom alternate over the tiles shown,
    // and one more tile, whose location has the id -1, closes the row.
    EXPECT_EQ(tiles, (decltype(tiles){{0, true}, {1, false}, {3, true}, {-1, false}}));
}

}  // namespace
}  // namespace wrenholt
