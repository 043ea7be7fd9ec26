/*
 * Chooses between the values of a player's test group and those that definitions and settings have
 * of their own. loadState fills the table of groups, and stateValue reads it for each choice.
 * Whole sections go through testWrap, which picks an array's element by group. For items, tasks
 * and locations findAbTestObjectConfig finds the one test that decides, and the methods after it
 * take its value or fall back on the definition's own.
 */
#include "platform/analytics/ab_test_manager.h"

#include "core/commands/game_action.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "objects/model/item_meta.h"
#include "platform/login/api_manager.h"
#include "quests/tasks/task_meta.h"

namespace wrenholt {

using tessel::Json;

namespace {

std::string_view platformName() {
    return tessel::enumText(GameContext::apiManager->gamePlatform());
}

// 0 and below count as not given, so a test can change a number but can't make it 0: with 5 of its
// own, a tested 3 gives 3 and a tested 0 gives 5.
int aboveZeroOr(int tested, int own) {
    return tested > 0 ? tested : own;
}

// A task itself prefers the platform's list, unlike its groups.
Json getCorrectTaskRequire(const TaskMeta& task) {
    const Json lists = task.requirePlatforms;
    if (!lists.isObject()) return task.require;
    return lists[platformName()].orElse(lists["all"]).orElse(task.require);
}

}  // namespace

Json ObjectAbTestConfig::givenForPlatform(std::string_view key) const {
    if (data.empty()) return {};
    // The platform's key is the two names run together, and it goes before the plain key.
    return given(fmt::format("{}{}", key, platformName())).orElse(given(key));
}

Json ObjectAbTestConfig::require() const {
    const ObjectAbTestConfig lists{data["require_platforms"]};
    // The plain list goes first, then the one for all platforms. With an empty key
    // givenForPlatform looks for the bare platform name, as these lists are keyed by it.
    return given("require").orElse(lists.given("all")).orElse(lists.givenForPlatform(""));
}

void ABTestManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("abtest_manager_data");
    if (!element) return;
    // Cleared only once the element is there: an action without it leaves the groups as they were,
    // while a test that the new data no longer names falls back to 0.
    states_.clear();
    for (const auto& [testName, state] : element.get<Json>("value").members())
        states_[testName] = state.asInt();
    // Set before the event, so that a listener which asks isDataLoaded hears yes.
    isDataLoaded_ = true;
    onAbTestsManagerStateLoad.raise();
}

int ABTestManager::stateValue(std::string_view testName) const {
    const auto state = states_.find(testName);
    return state == states_.end() ? 0 : state->second;
}

Json ABTestManager::testWrap(std::string_view testName, const Json& section) const {
    const Json variant = section.isArray() ? section[stateValue(testName)] : section;
    return variant.isObject() ? variant : Json();
}

ObjectAbTestConfig ABTestManager::findAbTestObjectConfig(const Json& abtest) const {
    const Json::Members tests = abtest.members();
    // False sorts before true, so tests with a group above 0 come first, and among them the name
    // decides. With a in 0, b in 2 and c in 1, b wins and gives its element 2. With all three in
    // 0, a wins and gives its element 0.
    const auto decisive = std::ranges::min_element(tests, {}, [this](const Json::Member& test) {
        return std::pair(stateValue(test.first) <= 0, std::string_view(test.first));
    });
    // Without tests min_element returns the end, which mustn't be dereferenced, so that is asked
    // first.
    if (decisive == tests.end() || !decisive->second.isArray()) return {};
    return {decisive->second[stateValue(decisive->first)]};
}

// ---- Items ----

int ABTestManager::level(const ItemMeta& item) const {
    return aboveZeroOr(findAbTestObjectConfig(item.abtest()).level(), item.level());
}

int ABTestManager::requiredLevel(const ItemMeta& item) const {
    return aboveZeroOr(findAbTestObjectConfig(item.abtest()).requiredLevel(), item.requiredLevel());
}

Json ABTestManager::abtestObjectStatesWrap(const ItemMeta& item) const {
    return findAbTestObjectConfig(item.abtest()).objectStates().orElse(item.objectStates);
}

std::string ABTestManager::paymentCost(const ItemMeta& item) const {
    const std::string cost = findAbTestObjectConfig(item.abtest()).paymentCost();
    return cost.empty() ? item.paymentCost() : cost;
}

std::string ABTestManager::iconName(const ItemMeta& item) const {
    const SeasonsManager& seasons = SeasonsManager::instance();
    const std::string icon = seasons.giveCorrectIconPathFromConfig(findAbTestObjectConfig(item.abtest()));
    return icon.empty() ? seasons.giveCorrectIconPathFromMeta(item) : icon;
}

std::string ABTestManager::mainOfferReward(const ItemMeta& item) const {
    const SeasonsManager& seasons = SeasonsManager::instance();
    const std::string reward =
        seasons.giveCorrectOfferMainRewardFromConfig(findAbTestObjectConfig(item.abtest()));
    return reward.empty() ? seasons.giveCorrectOfferMainRewardFromMeta(item) : reward;
}

// ---- Tasks ----

Json ABTestManager::taskGoals(const TaskMeta& task) const {
    return findAbTestObjectConfig(task.abtest).goal().orElse(task.goal);
}

Json ABTestManager::taskRequires(const TaskMeta& task) const {
    return findAbTestObjectConfig(task.abtest).require().orElse(getCorrectTaskRequire(task));
}

// ---- Locations, which have the same keys as their groups ----

int ABTestManager::requiredLevel(const Json& config) const {
    return aboveZeroOr(findAbTestObjectConfig(config["abtest"]).requiredLevel(),
                       config["required_level"].asInt());
}

int ABTestManager::requiredTask(const Json& config) const {
    // The location's settings are wrapped as if they were a group's, so one reader serves both
    // sides.
    return aboveZeroOr(findAbTestObjectConfig(config["abtest"]).requiredTask(),
                       ObjectAbTestConfig{config}.requiredTask());
}

int ABTestManager::requiredLocation(const Json& config) const {
    return aboveZeroOr(findAbTestObjectConfig(config["abtest"]).requiredLocation(),
                       ObjectAbTestConfig{config}.requiredLocation());
}

}  // namespace wrenholt
