// Tests in which groups of players get different settings. The server tells the player's group in each; in
// all others he is in 0, the control group. Whatever may be tested is read through here:
//
//     const ABTestManager& tests = ABTestManager::instance();
//     const Json settings = tests.abtestBubblesWrap(GameContext::dynamicConfig->BubblesGameSettings());
//     if (player.level < tests.requiredLevel(hen)) ...
//
// A section of the settings is an array with the whole section for each group. A definition has only what
// differs (object_ab_test_config.h), and follows one test: the first by name in which the player isn't in the
// control group. Nothing is kept, so other groups count from the next question on.
#pragma once

#include <map>
#include <string>

#include "core/startup/singleton.h"
#include "platform/analytics/object_ab_test_config.h"
#include "tessel/base/event.h"

namespace wrenholt {

class GameAction;
struct ItemMeta;
struct TaskMeta;

class ABTestManager : public Singleton<ABTestManager> {
public:
    using Json = tessel::Json;

    static constexpr std::string_view TEST_NAME_ENERGY_LIMIT = "abtestenergylimit";
    static constexpr std::string_view TEST_NAME_LEVEL_UP = "abtestlevelup";
    static constexpr std::string_view TEST_NAME_SEASONS = "abtestseasons";
    static constexpr std::string_view TEST_NAME_COLLECTIONS = "abtestcollections";
    static constexpr std::string_view TEST_NAME_DOUBLES = "abtestdoubles";
    static constexpr std::string_view TEST_NAME_BUBBLES = "abtestbubbles";  // the combinations game too
    static constexpr std::string_view TEST_NAME_HIDDEN_DECOR = "abtesthiddendecor";
    static constexpr std::string_view TEST_NAME_FIR_CLICKER = "abtestfirclicker";

    void loadState(const GameAction& action);
    bool isDataLoaded() const { return isDataLoaded_; }
    tessel::Event<> onAbTestsManagerStateLoad;

    // The player's group.
    int stateValue(std::string_view testName) const;

    // ---- Sections. One without groups is the same for all; a group beyond its array gets none ----
    Json testWrap(std::string_view testName, const Json& section) const;
    Json abtestEnergyLimitWrap(const Json& section) const {
        return testWrap(TEST_NAME_ENERGY_LIMIT, section);
    }
    Json abtestLevelUpWrap(const Json& section) const { return testWrap(TEST_NAME_LEVEL_UP, section); }
    Json abtestSeasonsWrap(const Json& section) const { return testWrap(TEST_NAME_SEASONS, section); }
    Json abtestCollectionsWrap(const Json& section) const { return testWrap(TEST_NAME_COLLECTIONS, section); }
    Json abtestDoublesWrap(const Json& section) const { return testWrap(TEST_NAME_DOUBLES, section); }
    Json abtestBubblesWrap(const Json& section) const { return testWrap(TEST_NAME_BUBBLES, section); }
    Json abtestHiddenDecorWrap(const Json& section) const {
        return testWrap(TEST_NAME_HIDDEN_DECOR, section);
    }
    Json abtestFirClickerWrap(const Json& section) const { return testWrap(TEST_NAME_FIR_CLICKER, section); }

    // ---- Definitions: the group's value, or else their own ----
    // Out of a definition's "abtest". It says nothing where the player's group isn't listed.
    ObjectAbTestConfig findAbTestObjectConfig(const Json& abtest) const;

    int level(const ItemMeta& item) const;
    int requiredLevel(const ItemMeta& item) const;
    Json abtestObjectStatesWrap(const ItemMeta& item) const;
    std::string paymentCost(const ItemMeta& item) const;
    // These two as the season has them. The first is the picture's address.
    std::string iconName(const ItemMeta& item) const;
    std::string mainOfferReward(const ItemMeta& item) const;

    Json taskGoals(const TaskMeta& task) const;
    Json taskRequires(const TaskMeta& task) const;

    // Of a location's settings. Without a task or a location -1.
    int requiredLevel(const Json& config) const;
    int requiredTask(const Json& config) const;
    int requiredLocation(const Json& config) const;

private:
    std::map<std::string, int, std::less<>> states_;
    bool isDataLoaded_ = false;
};

}  // namespace wrenholt
