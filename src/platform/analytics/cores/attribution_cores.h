// The services that find out which advert has brought a player, and what he was worth. None runs without its
// key, and none reports before its start.
#pragma once

#include "platform/analytics/cores/reports_client.h"
#include "platform/analytics/ianalytic_platform.h"

namespace wrenholt {

// It knows each event by a token of the settings. One without a token isn't sent.
class GameAnalyticsAdjustCore : public IAnalyticPlatform {
public:
    bool isSupported() const override;
    void init(Text userID, Text buildNumber) override;

    using IAnalyticPlatform::newBusinessEvent;
    void newBusinessEvent(Text currency, int amount, Text itemType, Text itemId, Text cartType) override;
    void onFailedPayment() override { track(settings_["revenue_fail"]); }
    void firstUniquePayment(double) override { track(settings_["unique_pu"]); }
    void levelUp(int) override { track(settings_["new_level"]); }
    void tutorialBegin() override { track(settings_["tutor_start"]); }
    void tutorialComplete() override { track(settings_["tutor_end"]); }
    void sendEventProgress(ProgressKey key) override {
        track(settings_["progress_events"][static_cast<int>(key)]);
    }
    void rewardedStart(int delay) override;
    void rewardedFinish() override { track(settings_["rew_finish"]); }
    void sendSocialLogin(const SocialApiWrapper& platform) override;
    void appLoad() override { track(settings_["app_load"]); }
    void appOpen() override { track(settings_["app_open"]); }
    void firstAppOpen() override { track(settings_["first_app_open"]); }
    void firstAppLoad() override { track(settings_["first_app_load"]); }

private:
    void track(const tessel::Json& token, const tessel::Json& values = tessel::Json::object()) const;

    ReportsClient client_{"adjust"};
    tessel::Json settings_;
};

class GameAnalyticsAppsFlyerCore : public IAnalyticPlatform {
public:
    bool isSupported() const override;
    void init(Text userID, Text buildNumber) override;
    using IAnalyticPlatform::newBusinessEvent;
    void newBusinessEvent(Text currency, int amount, Text itemType, Text itemId, Text cartType) override;

private:
    ReportsClient client_{"appsflyer"};
    bool isStarted_ = false;
};

// It checks a purchase itself, so it is the one service that gets receipts.
class GameAnalyticsTenjinCore : public IAnalyticPlatform {
public:
    bool isSupported() const override;
    void init(Text, Text) override { TenjinConnect(); }
    // Again whenever the game comes back from a pause.
    void TenjinConnect();
    using IAnalyticPlatform::newBusinessEvent;
    void newBusinessEvent(const std::any& realTypePayment, const std::any& eventPurchType) override;

private:
    ReportsClient client_{"tenjin"};
    bool isConnected_ = false;
};

}  // namespace wrenholt
