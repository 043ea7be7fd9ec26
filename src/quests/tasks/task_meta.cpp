/*
 * Writes a task definition back to JSON and tells where, on which platform and for which players
 * the task is there. The fields are read from data_ when the object is built. toJSON goes back to
 * data_ for nearly every key, but takes the goal and the four texts from their fields, which may
 * have been translated since. The availability checks read the fields alone and know nothing of
 * each other, so a caller that needs several of them has to ask each.
 */
#include "quests/tasks/task_meta.h"

#include "core/data/date.h"
#include "core/data/string_helper.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Some of them mean nothing to the client, and are only handed on.
// clang-format off
constexpr std::string_view taskKeys[] = {
    "id", "superClass", "hidden", "isjustTaskCompletedAnimationTracked", "workersRequired",
    "activeOnEvent", "autoStart", "autoComplete", "autoOpenCompleteWindow", "useHelpWindow",
    "showCounter", "withProductIcon", "availableForUsersCreatedAfter", "canSkipGoalForAds", "isCluster",
    "clusterData", "videoSettings", "goal", "availableOnLocations", "character", "startDialog",
    "completeDialog", "startDialogByClick", "importantBadgeFrame", "needCompletedDialog",
    "activeOnSpeedrun", "startSpeedrunOnComplete", "startSpeedrunOnStart", "availableOnNetworks",
    "disabledOnNetworks", "showIfCompleted", "onlyFirstRequestStart", "mayNotBeAvailable",
    "speedrunNameLink", "startTutorial", "needShowStartPromoWindow", "needShowFinalPromoWindow",
    "illustrationPath", "taskGroup", "mainEventRewards", "taskGroupIllustration", "sortOrder",
    "newSortOrder", "customTaskEventMap", "titleEventKey", "descEventKey", "descHeaderEventKey",
    "finalSuccessfulEventKey", "itemOnMap", "helpTooltipOnMap", "goalsWithHelp", "requirePlatforms",
    "abtest", "important", "dailyRefresh", "isFinalDailyDeedsTask", "isFinalWeeklyDeedsTask",
    "withTickTask", "window", "iconName", "achievement", "isHiddenTask", "goalSkip", "require", "reward",
    "customWindow", "decorationFrame", "startTaskWindow", "receivePostTitle", "receivePost",
    "imagePostName", "finishTaskWindow", "autoOpenStartDialog", "goToShopSpecialItem", "weeklyRefresh",
    "name", "hint", "descriptionText", "stateOut", "tooltipText", "completeText", "qname", "isLocalized",
};
// clang-format on

bool namesEntry(std::string_view list, std::string_view entry) {
    // Compares whole entries and trims no blanks: "2" is not found in "1,12", nor is "12" in "1,
    // 12".
    return std::ranges::any_of(std::views::split(list, ','), [&](const auto& listed) {
        return std::string_view(listed.begin(), listed.end()) == entry;
    });
}

}  // namespace

std::string TaskMeta::text(std::string_view key) const {
    return data_[key].isNull() ? "" : data_[key].asText();
}

Json TaskMeta::toJSON() const {
    const Json translated = Json::object({{"goal", goal},
                                          {"name", name},
                                          {"hint", hint},
                                          {"descriptionText", descriptionText},
                                          {"completeText", completeText}});
    Json result = Json::object();
    // A key that is in neither place is left out of the result. A change to a field other than the
    // five above doesn't show here, since the value is taken from data_.
    for (const std::string_view key : taskKeys)
        if (const Json value = translated[key].orElse(data_[key]); value.exists()) result.set(key, value);
    return result;
}

std::vector<std::string> TaskMeta::availableOnLocationsArray() const {
    return StringHelper::splitList(availableOnLocations);
}

bool TaskMeta::isAvailableForCurrentLocation(std::string_view locationId) const {
    return availableOnLocations == "all" || namesEntry(availableOnLocations, locationId);
}

bool TaskMeta::isAvailableForCurrentNetwork(std::string_view platform) const {
    // The ban goes first, so a platform that is in both lists is turned away.
    if (disabledOnNetworks && namesEntry(*disabledOnNetworks, platform)) return false;
    const std::string networks = availableOnNetworks.value_or("all");
    return networks == "all" || networks.find(platform) != networks.npos;
}

bool TaskMeta::isAvailableForUsersCreatedAt(int64_t createdAt) const {
    if (availableForUsersCreatedAfter.empty()) return true;
    // A date that can't be parsed shuts nobody out. Both times lose their last three digits before
    // they are compared, so 5001 and 5999 count as equal, and equal is not after.
    const std::optional<int64_t> after = Date::parse(availableForUsersCreatedAfter);
    return !after || *after / 1000 < createdAt / 1000;
}

}  // namespace wrenholt
