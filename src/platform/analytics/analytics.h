// Where the whole game reports what happens, in one line and without asking first:
//
//     Analytics::trackQuest(task.qname, "complete");
//     Analytics::trackEvent("finish", "bubbles_game", 1, "level_7");     // "bubbles_game:level_7:finish"
//
// Each report goes at once to every service that was added, in their order. Without one it goes nowhere: so
// it is on the estate server, and in a build whose settings have no service's key. A service that throws
// costs a line in the log and nothing else. The secrets of the login are cut out of error messages.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>

#include "platform/analytics/ianalytic_platform.h"

namespace wrenholt {

class Analytics {
public:
    using Text = std::string_view;
    // Of a report's name. One that isn't there is left out; an empty one keeps its colon.
    using Part = std::optional<std::string_view>;
    enum class WithUserID { no, yes };

    Analytics() = delete;

    // ---- The services ----
    // One that isn't supported is dropped.
    static void addCore(std::shared_ptr<IAnalyticPlatform> core);
    // Only the first call counts.
    static void init(Text userID, Part marker, Text buildNumber);
    static void reInit(Text userID);
    // The first that a service has.
    static tessel::Json getCurrentRemoteConfigParams();

    // By which advert the player came. The services hear of it when it changes.
    static std::optional<std::string> advMarker();
    static void setAdvMarker(Part marker);
    static void setDimension1(Text dimension1);
    // Where the player is, for the reports of resources and objects.
    static void setCurrentLocation(Text name);

    // ---- What the services have a word of their own for ----
    static void newDesignEvent(Text eventName, float eventValue);
    static void newBusinessEvent(Text currency, int amount, Text itemType, Text itemID, Text cartType);
    static void newBusinessEvent(const std::any& realTypePayment, const std::any& eventPurchType);
    static void trackReal(Text paymentType, Text paymentGroup, Text paymentName, Text itemName, int cost,
                          Text currency);
    static void onFailedPayment();
    static void firstUniquePayment(double amount);
    static void earnVirtualCurrency(int count, Text virtualCurrencyName);
    static void spendVirtualCurrency(int count, Text virtualCurrencyName, Text itemName);
    static void levelUp(int level);
    static void sendEventProgress(ProgressKey progressKeyId);
    static void baseTutorialBegin();
    static void baseTutorialComplete();
    static void rewardedStart(int delay);
    static void rewardedFinish();
    static void sendSocialLogin(const SocialApiWrapper& platform);
    static void sendAuthLogin();
    static void sendRegistrationLogin();
    static void appOpen();
    static void appLoad();
    static void firstAppOpen();
    static void firstAppLoad();
    static void trackNewInstall();

    // ---- Errors ----
    static void newErrorEvent(ErrorSeverity errorSeverity, Text message, WithUserID withUserID);
    static void trackInfoError(Text message);
    static void trackWarningError(Text message);
    static void trackClientException(Text message);
    static void trackServerError(Text message);
    static void trackUntranslatedKey(Text message);

    // ---- What the player gains, or spends if the amount isn't above 0 ----
    // Such as "game_coins_out:home:create:hen".
    static void trackResourceEvent(Part sourceItem, Part type, float value, Text resName);
    static void trackCoins(Part label, Part actionOrType, float amount);
    static void trackEnergy(Part label, Part actionOrType, float amount);
    static void trackWorldEnergy(Part label, Part actionOrType, float amount);
    static void trackAllianceEnergy(Part label, Part actionOrType, float amount);
    static void trackArenaEnergy(Part label, Part actionOrType, float amount);
    static void trackEXP(Part label, Part actionOrType, float amount);
    static void trackShipmentTopPoints(Part label, Part actionOrType, float amount);
    static void trackSeasonPassPoints(Part label, Part actionOrType, float amount);
    static void trackCurrency(Part label, Part actionOrType, float amount);
    static void trackPremium(Part label, Part actionOrType, float amount);
    static void trackPremiumInCurrency(Part label, Part actionOrType, float amount);
    static void trackPremiumInBonusses(Part label, Part actionOrType, float amount);
    static void trackItemsDrop(Text materialName, Part label, Text actionOrType, float amount);

    // ---- Everything else: "type:subType:subType2:name" ----
    static void trackEvent(Part name, Text type, float value = 1, Part subType = {}, Part subType2 = {});
    // Not again in this run for the same name, of whatever type.
    static void trackEventOnce(Text name, Text type, float value = 1, Part subType = {}, Part subType2 = {});
    static void trackEventByPath(std::initializer_list<Text> path);

    // The start
    static void trackLoadingGame(Text eventName);
    static void trackLoadingState(Text stateName);
    static void trackAdv(Text advID);
    static void trackInviteAccept(Text invitedById, bool alreadyInstalled);
    static void trackBirthYear(Text eventName);
    static void trackActivePayerStats(Text group, Part subType1, Part subType2);
    static void trackActiveDauStats(Text group, Part subType1);
    // The player's way
    static void trackTutor(Text eventName, Part subType = {}, Part subType2 = {});
    static void trackAcceptLevel(int level);
    static void trackVipLevel(int level);
    static void trackSeasonPassLevel(int newLevel);
    static void trackShipmentLoyaltyLevel(Text factionName, int newLoyaltyLevel);
    static void trackQuest(Text taskId, Text eventName);
    static void trackQuestEvent(Text questEventID, Text eventName, Part taskID = {});
    static void trackExpeditionComplete(Text expeditionType);
    // The estate
    static void trackItemCreateToField(Text name, Text action, int count);
    static void trackItemChangeOnField(Text name, Text action);
    // Windows
    static void trackWindowOpen(Text windowName, Text category);
    static void trackUniqueTaskWindowOpen(Text taskName, Text category);
    static void trackOffer(Text offerName, Text category);
    static void trackShowNewPaimentBox(Text name);
    // Other players
    static void trackWallAds(Text wallType, Text wallAction, int count);
    static void trackInvite(Text source, int count);
    static void trackRequest(Text action, Text requestName);
    static void trackFreeGift(Text itemName, Part groupType, Part action, int value);
    static void trackUnionScore(Text cmd, int value);
    // Rewards for coming back
    static void trackTimeRewardGetReward(Text checkpointName);
    static void trackTimeRewardVideoAd(Text checkpointName);
    static void trackEveryDailyGiftGetReward(int numDay, bool mainReward);
    // Mini-games
    static void trackDoublesLevel(int64_t level, Text completeType);
    static void trackHiddenGame(Text eventName, Part decorTir = {});
    static void shootingRangeShoot(int shootsCount);
    static void shootingRangeReward(int rewardIndex);

private:
    static std::optional<std::string> currentLocation();
};

}  // namespace wrenholt
