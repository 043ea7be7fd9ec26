// The statistics of the game, through the script of the web page around it. Without a page they go nowhere.
#pragma once

#include <optional>

#include "platform/analytics/ianalytic_platform.h"
#include "tessel/base/handle.h"

namespace wrenholt {

// Reports the frame rate every half minute, to all services.
class GA_SpecialJSEvents : public tessel::Trackable {
public:
    GA_SpecialJSEvents();

private:
    struct Period {
        double start = 0;
        int frames = 0;

        // The frames in a second, if it has lasted so long; then the next begins.
        std::optional<double> endAfter(double seconds);
    };

    void onFrame();

    Period average_, critical_;
    int criticalFpsCount_ = 0;
};

class GameAnalyticsJsCore : public IAnalyticPlatform {
public:
    void init(Text userID, Text buildNumber) override;
    void setDimension1(Text dimension1) override;

    void newDesignEvent(Text eventName, float eventValue) override {
        send("trackEvent", {eventName, eventValue});
    }
    void newErrorEvent(ErrorSeverity errorSeverity, Text message) override {
        send("trackError", {static_cast<int>(errorSeverity), message});
    }
    using IAnalyticPlatform::newBusinessEvent;
    void newBusinessEvent(Text currency, int amount, Text itemType, Text itemId, Text cartType) override {
        send("trackBusiness", {currency, amount, itemType, itemId, cartType});
    }
    void levelUp(int level) override {
        if ((level - 1) % 5 == 0) send("trackLevelUp", {level - 1});
    }
    void tutorialComplete() override { send("trackTutorialComplete"); }
    void newInstall() override { send("trackNewInstall"); }

private:
    static void send(const std::string& function, std::initializer_list<tessel::Json> arguments = {});

    std::optional<GA_SpecialJSEvents> reporter_;
};

}  // namespace wrenholt
