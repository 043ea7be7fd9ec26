// The definition of a task: its goals, its rewards, and when it is there. The fields have the names of their
// keys in "tasks_by_id"; what is left out is 0, false or empty. Nothing changes it once it is translated.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

struct TaskMeta {
private:
    tessel::Json data_;  // before the fields that are read from it

    int number(std::string_view key) const { return data_[key].asInt(); }
    bool flag(std::string_view key) const { return data_[key].asBool(); }
    std::string text(std::string_view key) const;
    std::optional<std::string> optionalText(std::string_view key) const {
        return data_[key].isText() ? std::optional(text(key)) : std::nullopt;
    }

public:
    using Json = tessel::Json;

    // What a server leaves out of a task that it makes up is as in this one.
    static constexpr int DYNAMIC_TASK_PATTERN = 200;

    TaskMeta() = default;
    explicit TaskMeta(const Json& data) : data_(data) {}

    // Reads back as the same definition. Keys that no task has are dropped.
    Json toJSON() const;

    int id = number("id");
    std::string qname = text("qname");            // its own name, and the stem of its texts' keys
    std::string superClass = text("superClass");  // "task_base" or "dynamic_task_base"

    // ---- What it asks and gives ----
    Json require = data_["require"];  // goals that must be reached before it starts
    Json goal = data_["goal"];        // see TaskGoal
    Json reward = data_["reward"];    // drops for "complete", and for "complete_goal_1" and so on
    Json requirePlatforms = data_["requirePlatforms"];
    Json abtest = data_["abtest"];
    Json goalSkip = data_["goalSkip"];  // [{"gold_per_video": 5}]
    Json videoSettings = data_["videoSettings"];
    bool canSkipGoalForAds = flag("canSkipGoalForAds");
    bool isCluster = flag("isCluster");
    Json clusterData = data_["clusterData"];  // the land that it opens, see ClusterManager

    // ---- When it starts and ends ----
    bool autoStart = flag("autoStart");
    bool onlyFirstRequestStart = flag("onlyFirstRequestStart");  // only when the game starts
    bool autoComplete = flag("autoComplete");
    bool mayNotBeAvailable = flag("mayNotBeAvailable");  // other tasks don't wait for it then
    bool withTickTask = flag("withTickTask");            // the server is asked at its refresh time
    int needCompletedDialog = number("needCompletedDialog");
    std::string activeOnEvent = text("activeOnEvent");
    std::string activeOnSpeedrun = text("activeOnSpeedrun");

    // ---- Where, and for whom ----
    // "all", or ids with commas. Without any, at home.
    std::string availableOnLocations = optionalText("availableOnLocations").value_or("0");
    std::optional<std::string> availableOnNetworks = optionalText("availableOnNetworks");
    std::optional<std::string> disabledOnNetworks = optionalText("disabledOnNetworks");
    std::string availableForUsersCreatedAfter = text("availableForUsersCreatedAfter");
    std::vector<std::string> availableOnLocationsArray() const;
    bool isAvailableForCurrentLocation(std::string_view locationId) const;
    bool isAvailableForCurrentNetwork(std::string_view platform) const;
    bool isAvailableForUsersCreatedAt(int64_t createdAt) const;

    // ---- What starts with it, or after it ----
    int startDialog = number("startDialog");
    bool startDialogByClick = flag("startDialogByClick");
    int completeDialog = number("completeDialog");
    std::string startTutorial = text("startTutorial");
    std::string startSpeedrunOnStart = text("startSpeedrunOnStart");
    std::string startSpeedrunOnComplete = text("startSpeedrunOnComplete");

    // ---- What it is a part of ----
    std::string achievement = text("achievement");
    std::string taskGroup = text("taskGroup");                // a chain, in the order of the ids
    std::string mainEventRewards = text("mainEventRewards");  // of the chain: "bench:1,gold:5"
    std::string window = text("window");                      // of those that hold the deeds
    bool dailyRefresh = flag("dailyRefresh");
    bool isFinalDailyDeedsTask = flag("isFinalDailyDeedsTask");
    bool isFinalWeeklyDeedsTask = flag("isFinalWeeklyDeedsTask");

    // ---- How it is shown ----
    bool hidden = flag("hidden");  // it takes both to hide it
    bool isHiddenTask = flag("isHiddenTask");
    int showIfCompleted = number("showIfCompleted");
    int newSortOrder = number("newSortOrder");
    bool important = flag("important");
    int importantBadgeFrame = number("importantBadgeFrame");
    bool showCounter = flag("showCounter");
    bool autoOpenCompleteWindow = flag("autoOpenCompleteWindow");
    bool useHelpWindow = flag("useHelpWindow");
    Json goalsWithHelp = data_["goalsWithHelp"];
    std::string character = text("character");
    std::string iconName = text("iconName");
    std::string illustrationPath = text("illustrationPath");
    std::string taskGroupIllustration = text("taskGroupIllustration");
    std::string speedrunNameLink = text("speedrunNameLink");
    std::string goToShopSpecialItem = text("goToShopSpecialItem");
    // On the map of a campaign
    std::string customTaskEventMap = text("customTaskEventMap");
    std::string itemOnMap = text("itemOnMap");
    std::string helpTooltipOnMap = text("helpTooltipOnMap");
    // In the window that announces it
    bool needShowStartPromoWindow = flag("needShowStartPromoWindow");
    bool needShowFinalPromoWindow = flag("needShowFinalPromoWindow");
    std::string titleEventKey = text("titleEventKey");
    std::string descEventKey = text("descEventKey");
    std::string descHeaderEventKey = text("descHeaderEventKey");
    std::string finalSuccessfulEventKey = text("finalSuccessfulEventKey");

    // In the player's language, from the start of the game on
    std::string name = text("name");
    std::string hint = text("hint");
    std::string descriptionText = text("descriptionText");
    std::string completeText = text("completeText");
};

}  // namespace wrenholt
