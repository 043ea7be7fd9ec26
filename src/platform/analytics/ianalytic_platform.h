// A service that takes the game's reports. It overrides what it has a use for, and is given to
// Analytics::addCore(). Nobody but Analytics calls it.
#pragma once

#include <any>
#include <string_view>

#include "tessel/data/json.h"

namespace wrenholt {

class SocialApiWrapper;

enum class ErrorSeverity { Undefined, Debug, Info, Warning, Error, Critical };

// The steps on a new player's way, by the numbers that the services know.
enum class ProgressKey {
    tutorialBegin,
    tutorialComplete,
    level4,
    level6,
    relicsTutorialComplete,
    secondLocationTutorial,
    level8
};

class IAnalyticPlatform {
public:
    using Text = std::string_view;

    virtual ~IAnalyticPlatform() = default;

    // Whether it can run in this build. It is asked once.
    virtual bool isSupported() const { return true; }
    // Reports may come before this.
    virtual void init(Text userID, Text buildNumber) {}
    virtual void reinit(Text userID) {}
    // By which advert the player came.
    virtual void setDimension1(Text dimension1) {}
    // An object, if the service keeps test groups of its own.
    virtual tessel::Json getCurrentRemoteConfigParams() { return {}; }

    // The name has colons between its parts: "level:accept:5".
    virtual void newDesignEvent(Text eventName, float eventValue) {}
    virtual void newErrorEvent(ErrorSeverity errorSeverity, Text message) {}

    // Real money: in values, or as the store's own product and its record of the purchase.
    virtual void newBusinessEvent(Text currency, int amount, Text itemType, Text itemId, Text cartType) {}
    virtual void newBusinessEvent(const std::any& realTypePayment, const std::any& eventPurchType) {}
    virtual void onFailedPayment() {}
    virtual void firstUniquePayment(double amount) {}
    virtual void earnVirtualCurrency(int count, Text virtualCurrencyName) {}
    virtual void spendVirtualCurrency(int count, Text virtualCurrencyName, Text itemName) {}

    virtual void levelUp(int level) {}
    virtual void tutorialBegin() {}
    virtual void tutorialComplete() {}
    virtual void sendEventProgress(ProgressKey progressKeyId) {}

    // After how many seconds a video was there; -1 if none was.
    virtual void rewardedStart(int delay) {}
    virtual void rewardedFinish() {}

    virtual void sendSocialLogin(const SocialApiWrapper& platform) {}
    virtual void sendAuthLogin() {}
    virtual void sendRegistrationLogin() {}  // that login has made a new farm
    virtual void appOpen() {}                // the game begins to load,
    virtual void appLoad() {}                // and has logged in
    virtual void firstAppOpen() {}           // on this device
    virtual void firstAppLoad() {}           // of this farm
    virtual void newInstall() {}
};

}  // namespace wrenholt
