// What the reports are called. Statistics of years are kept under these names, so they stay as they are.
#include <fmt/ranges.h>

#include "platform/analytics/analytics.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

// Joins what is there with colons: "tutor" with "a", nothing and "b" gives "tutor:a:b", but with
// an empty text in the middle "tutor:a::b".
std::string reportName(std::string first, std::initializer_list<Analytics::Part> parts) {
    for (const Analytics::Part& part : parts)
        if (part) first.append(":").append(*part);
    return first;
}

}  // namespace

void Analytics::trackReal(Text paymentType, Text paymentGroup, Text paymentName, Text itemName, int cost,
                          Text currency) {
    // The three names become one item ID: "shop", "card" and "hen" give "shop_card_hen". The
    // currency goes out in capitals whatever the caller wrote, and the cart type stays empty.
    newBusinessEvent(tessel::upperCase(currency), cost, paymentType,
                     fmt::format("{}_{}_{}", paymentGroup, paymentName, itemName), "");
}

// ---- Errors ----

void Analytics::trackInfoError(Text message) {
    newErrorEvent(ErrorSeverity::Info, message, WithUserID::yes);
}

void Analytics::trackWarningError(Text message) {
    // Without the user's ID, so the same warning reads the same for each player.
    newErrorEvent(ErrorSeverity::Warning, message, WithUserID::no);
}

void Analytics::trackClientException(Text message) {
    newErrorEvent(ErrorSeverity::Error, message, WithUserID::yes);
}

void Analytics::trackServerError(Text message) {
    newErrorEvent(ErrorSeverity::Critical, message, WithUserID::yes);
}

void Analytics::trackUntranslatedKey(Text message) {
    // A warning too, but unlike trackWarningError with the user's ID in front.
    newErrorEvent(ErrorSeverity::Warning, message, WithUserID::yes);
}

// ---- Resources ----

void Analytics::trackResourceEvent(Part sourceItem, Part type, float value, Text resName) {
    // The direction goes into the name and the amount loses its sign. -50 coins at "home" for
    // "create" and "hen" give "game_coins_out:home:create:hen" with 50. An amount of 0 counts as
    // out.
    const std::string flow = fmt::format("{}_{}", resName, value > 0 ? "in" : "out");
    // A missing location becomes an empty part and not a left-out one, so type and source keep
    // their places: "game_coins_out::create:hen".
    newDesignEvent(reportName(flow, {currentLocation().value_or(""), type, sourceItem}), std::abs(value));
}

void Analytics::trackCoins(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "game_coins");
}

void Analytics::trackEnergy(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "energy");
}

void Analytics::trackWorldEnergy(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "world_energy");
}

void Analytics::trackAllianceEnergy(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "alliance_energy");
}

void Analytics::trackArenaEnergy(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "arena_energy");
}

void Analytics::trackEXP(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "exp");
}

void Analytics::trackShipmentTopPoints(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "shipment_top_points");
}

void Analytics::trackSeasonPassPoints(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "season_pass_points");
}

void Analytics::trackCurrency(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "currency");
}

void Analytics::trackPremiumInCurrency(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "premium_currency");
}

void Analytics::trackPremiumInBonusses(Part label, Part actionOrType, float amount) {
    trackResourceEvent(label, actionOrType, amount, "premium_bonuses");
}

void Analytics::trackPremium(Part label, Part actionOrType, float amount) {
    // Premium is reported twice: as a resource like the others, and through the services' own
    // calls for virtual currency.
    trackResourceEvent(label, actionOrType, amount, "premium");
    // A float beyond the range of int mustn't be cast to it, so the count stops at 2000000000,
    // just under the largest int. The cast drops fractions: -2.7 is counted as 2.
    const auto count = static_cast<int>(std::min(std::abs(amount), 2e9f));
    // The same border as in trackResourceEvent, so 0 is spent in both reports.
    if (amount > 0) return earnVirtualCurrency(count, "premium");
    // Type and label make the item: "create" and "hen" give "create_hen". Without a type it begins
    // with the underscore.
    std::string item(actionOrType.value_or(""));
    if (label) item.append("_").append(*label);
    spendVirtualCurrency(count, "premium", item);
}

void Analytics::trackItemsDrop(Text materialName, Part label, Text actionOrType, float amount) {
    // An empty label would leave a colon at the end of the name, so it is treated as missing.
    if (label == "") label.reset();
    // The material takes the place of the type, and action and label together that of the source.
    // 3 of "wood" from "harvest" and "hen" at "home" give "items_drop_in:home:wood:harvest:hen"
    // with 3.
    trackResourceEvent(reportName(std::string(actionOrType), {label}), materialName, amount, "items_drop");
}

// ---- Everything else ----

void Analytics::trackEvent(Part name, Text type, float value, Part subType, Part subType2) {
    // The name comes first among the arguments but last in the report, after both subtypes.
    newDesignEvent(reportName(std::string(type), {subType, subType2, name}), value);
}

void Analytics::trackEventByPath(std::initializer_list<Text> path) {
    // Takes the parts in the order given, with no name moved to the end. An empty one keeps its
    // colon, and the value is 1.
    newDesignEvent(fmt::format("{}", fmt::join(path, ":")), 1);
}

void Analytics::trackLoadingGame(Text eventName) {
    trackEvent(eventName, "loading_game");
}

void Analytics::trackLoadingState(Text stateName) {
    trackEvent(stateName, "loader");
}

void Analytics::trackAdv(Text advID) {
    // The name is shared with the other reports that go out once, whatever their type: an advert
    // called "accept" would use up the "accept" of trackInviteAccept.
    trackEventOnce(advID, "adv");
}

void Analytics::trackInviteAccept(Text, bool alreadyInstalled) {
    trackEventOnce(alreadyInstalled ? "accept" : "install", "invite");
}

void Analytics::trackBirthYear(Text eventName) {
    trackEvent(eventName, "birth_year");
}

void Analytics::trackActivePayerStats(Text group, Part subType1, Part subType2) {
    trackEvent(group, "payers", 1, subType1, subType2);
}

void Analytics::trackActiveDauStats(Text group, Part subType1) {
    trackEvent(group, "active_dau", 1, subType1);
}

void Analytics::trackTutor(Text eventName, Part subType, Part subType2) {
    trackEvent(eventName, "tutor", 1, subType, subType2);
}

void Analytics::trackAcceptLevel(int level) {
    // Level 4 gives "level:accept:4", and levelUp then tells the services in their own words, with
    // the milestone if there is one.
    trackEvent(std::to_string(level), "level", 1, "accept");
    levelUp(level);
}

void Analytics::trackVipLevel(int level) {
    trackEvent(std::to_string(level), "vips", 1, "accept");
}

void Analytics::trackSeasonPassLevel(int newLevel) {
    trackEvent(std::to_string(newLevel), "season_pass", 1, "level");
}

void Analytics::trackShipmentLoyaltyLevel(Text factionName, int newLoyaltyLevel) {
    // Here the fixed word is the name and so stands last: "level:north:3:shipment" for level 3
    // with "north".
    trackEvent("shipment", "level", 1, factionName, std::to_string(newLoyaltyLevel));
}

void Analytics::trackQuest(Text taskId, Text eventName) {
    trackEvent(eventName, "tasks", 1, taskId);
}

void Analytics::trackQuestEvent(Text questEventID, Text eventName, Part taskID) {
    // Without a task its part falls out, and the event's name follows the quest event directly.
    trackEvent(eventName, "event", 1, questEventID, taskID);
}

void Analytics::trackExpeditionComplete(Text expeditionType) {
    trackEvent(expeditionType, "expeditions", 1, "complete");
}

void Analytics::trackItemCreateToField(Text name, Text action, int count) {
    // The count becomes part of the name and not the value: "create" with 3 is reported as
    // "create_3" with the value 1.
    trackItemChangeOnField(name, fmt::format("{}_{}", action, count));
}

void Analytics::trackItemChangeOnField(Text name, Text action) {
    // The location is passed on as it is, so without one its part falls out, where
    // trackResourceEvent keeps an empty place.
    trackEvent(action, "field", 1, currentLocation(), name);
}

void Analytics::trackWindowOpen(Text windowName, Text category) {
    trackEvent(windowName, "window", 1, category);
}

void Analytics::trackUniqueTaskWindowOpen(Text taskName, Text category) {
    trackEvent(taskName, "task_window", 1, category);
}

void Analytics::trackOffer(Text offerName, Text category) {
    trackEvent(offerName, "offers", 1, category);
}

void Analytics::trackShowNewPaimentBox(Text name) {
    trackEvent(name, "ShowNewPaymentBox");
}

void Analytics::trackWallAds(Text wallType, Text wallAction, int count) {
    // The count is the report's value here, so the name stays the same for any number.
    trackEvent(wallType, "wall_ads", static_cast<float>(count), wallAction);
}

void Analytics::trackInvite(Text source, int count) {
    trackEvent(source, "invite", static_cast<float>(count));
}

void Analytics::trackRequest(Text action, Text requestName) {
    trackEvent(requestName, "request", 1, action);
}

void Analytics::trackFreeGift(Text itemName, Part groupType, Part action, int value) {
    trackEvent(itemName, "gift", static_cast<float>(value), groupType, action);
}

void Analytics::trackUnionScore(Text cmd, int value) {
    trackEvent(cmd, "union", static_cast<float>(value));
}

void Analytics::trackTimeRewardGetReward(Text checkpointName) {
    trackEvent(checkpointName, "time_reward", 1, "checkpoint");
}

void Analytics::trackTimeRewardVideoAd(Text checkpointName) {
    trackEvent(checkpointName, "time_reward", 1, "video");
}

void Analytics::trackEveryDailyGiftGetReward(int numDay, bool mainReward) {
    // The main reward goes out without its day; day 3 otherwise gives
    // "every_daily_reward:get_reward:num_day_3". The text made here lives until trackEvent
    // returns, which is long enough as the services are called within it.
    trackEvent(mainReward ? "main_reward" : fmt::format("num_day_{}", numDay), "every_daily_reward", 1,
               "get_reward");
}

void Analytics::trackDoublesLevel(int64_t level, Text completeType) {
    trackEvent(std::to_string(level), "doubles_game", 1, completeType);
}

void Analytics::trackHiddenGame(Text eventName, Part decorTir) {
    trackEvent(eventName, "hidden_decor_game", 1, decorTir);
}

void Analytics::shootingRangeShoot(int shootsCount) {
    // The number of shots is the name and the value stays 1, so each number is a report of its
    // own: "shooting_range:shoots_count:5".
    trackEvent(std::to_string(shootsCount), "shooting_range", 1, "shoots_count");
}

void Analytics::shootingRangeReward(int rewardIndex) {
    trackEvent(std::to_string(rewardIndex), "shooting_range", 1, "reward_index");
}

}  // namespace wrenholt
