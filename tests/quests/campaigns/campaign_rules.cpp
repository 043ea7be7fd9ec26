/*
 * Checks which campaign commands the client accepts in which status, and what they cost. The
 * fixture configures two campaigns, "fair" and the chronicle "saga", in version 7. Tests set the
 * status with tell(), which plays a server answer, then send a command through isTaken() and look
 * at the stock. State carries over between calls within a test.
 */
#include "../../economy/rewards/rewards_test.h"
#include "core/commands/command.h"
#include "quests/campaigns/task_event_manager.h"

namespace wrenholt {
namespace {

struct Campaigns : RewardsTest {
    Campaigns() {
        Json settings =
            Json::parse(R"({"config_version": "7", "add_event_time": [{"item": "gold", "count": 6}],
            "events": [{"name": "fair"}, {"name": "saga", "level": 3, "willow_chronicles": {}}]})");
        const auto price = [](const char* amounts) { return Json::parse(drops(amounts)); };
        const Json prices = Json::object({{"activation_price", price("coins -60, level -2")},
                                          {"activation_low_price", price("coins -30")},
                                          {"skip_price", price("coins -5")}});
        // The prices are added to the saga separately, and the events array is then set again with
        // the completed entry.
        Json saga = settings["events"][1];
        saga.child("willow_chronicles").set("start_price", prices);
        settings.set("events", Json::array({settings["events"][0], saga}));
        config().gameSettingsData.set("task_events_config", settings);
    }

    // The version becomes part of the element's name, as in task_event_data7; an empty one gives a
    // name that the client must ignore.
    static void tell(const std::string& states, const char* version = "7") {
        answer(fmt::format("<task_event_data{} value='{}'/>", version, states));
    }
    // A refused command is recognised by its action asking for the request to be skipped.
    static bool isTaken(std::string_view command, const char* name, int costIndex = 0) {
        return !play(command, {{"event_name", name}, {"cost_index", costIndex}})->shouldSkipRequest();
    }
    static TaskEventBase& campaign(const char* name) {
        return *TaskEventManager::instance().getEventByName(name);
    }
};

TEST_F(Campaigns, readOnlyTheElementOfTheirVersion) {
    tell(R"({"fair": {"iecs": 10}})", "");
    EXPECT_TRUE(campaign("fair").isUndefinedState());
    // An unknown campaign in the answer must not keep the known one after it from being read.
    tell(R"({"nobody": {"iecs": 10}, "fair": {"iecs": 10}})");
    EXPECT_TRUE(campaign("fair").isActive());
}

TEST_F(Campaigns, takeEachCommandInItsOwnStatusOnly) {
    // Each command is paired with the statuses in which it may run; in the others it has to be
    // refused.
    const std::pair<std::string_view, std::vector<int>> commands[] = {
        {Command::TASK_EVENT_START, {5}},
        {Command::TASK_EVENT_TICK, {5, 15, 50}},
        {Command::TASK_EVENT_ADD_TIME, {10}},
        {Command::TASK_EVENT_FINISH, {20}},
        {Command::WILLOW_CHRONICLES_SKIP_TIMER, {50}}};
    for (const auto& [command, statuses] : commands)
        for (const int status : {0, 5, 10, 15, 20, 30, 35, 50}) {
            // The status is told afresh for each command, since an accepted one may have changed
            // it. Doubled braces are fmt's way of writing single ones.
            tell(fmt::format(R"({{"saga": {{"iecs": {}}}}})", status));
            EXPECT_EQ(isTaken(command, "saga"), std::ranges::count(statuses, status) > 0)
                << command << status;
        }
}

TEST_F(Campaigns, sellTimeOnlyByAKnownOptionAndToWhoCanPay) {
    tell(R"({"fair": {"iecs": 10}})");
    // Only option 0 is configured, so index 2 must be refused without a charge.
    EXPECT_FALSE(isTaken(Command::TASK_EVENT_ADD_TIME, "fair", 2));
    EXPECT_TRUE(isTaken(Command::TASK_EVENT_ADD_TIME, "fair"));
    // The first purchase took 6 gold and left 4, too little for a second.
    EXPECT_FALSE(isTaken(Command::TASK_EVENT_ADD_TIME, "fair"));
    EXPECT_EQ(stock("gold"), 4);
}

TEST_F(Campaigns, aChronicleCostsLessAfterTwoTasksAndOnlyOneIsRestartedAtATime) {
    tell(R"({"saga": {"iecs": 35, "icsa": 10, "tcl": [1]}})");
    // With one entry in tcl the full price holds. Its level part does not show among the
    // resources.
    EXPECT_EQ(text(campaign("saga").activationResourcesData()), "coins -60");
    // Two entries in tcl bring the lower price, but the running fair blocks the restart.
    tell(R"({"saga": {"iecs": 35, "icsa": 10, "tcl": [1, 2]}, "fair": {"iecs": 10, "icsa": 20}})");
    EXPECT_FALSE(isTaken(Command::WILLOW_CHRONICLES_EVENT_START, "saga"));
    // Only the fair is named here, so the saga keeps its status and its lower price. With the fair
    // out of the way the restart costs 30, which leaves 70 coins.
    tell(R"({"fair": {"iecs": 30}})");
    EXPECT_TRUE(isTaken(Command::WILLOW_CHRONICLES_EVENT_START, "saga"));
    EXPECT_EQ(stock("coins"), 70);
}

}  // namespace
}  // namespace wrenholt
