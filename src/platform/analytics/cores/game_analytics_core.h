// The statistics of the game, through the service's own client.
#pragma once

#include "platform/analytics/cores/reports_client.h"
#include "platform/analytics/ianalytic_platform.h"

namespace wrenholt {

// Passes each report straight on to the client as one named operation with its arguments in a
// fixed order, keeping no state of its own besides the client.
class GameAnalyticsCore : public IAnalyticPlatform {
public:
    bool isSupported() const override;
    void init(Text userID, Text revision) override;
    void reinit(Text userID) override { client_.send("user", {userID}); }
    void setDimension1(Text dimension1) override { client_.send("dimension01", {dimension1}); }
    tessel::Json getCurrentRemoteConfigParams() override;

    void newDesignEvent(Text eventName, float eventValue) override {
        client_.send("design", {eventName, eventValue});
    }
    // The severity goes out as its place in the enum, Undefined as 0 and Critical as 5, so
    // reordering ErrorSeverity would change what is reported.
    void newErrorEvent(ErrorSeverity errorSeverity, Text message) override {
        client_.send("error", {static_cast<int>(errorSeverity), message});
    }
    using IAnalyticPlatform::newBusinessEvent;
    void newBusinessEvent(Text currency, int amount, Text itemType, Text itemId, Text cartType) override {
        client_.send("business", {currency, amount, itemType, itemId, cartType});
    }

private:
    ReportsClient client_{"gameanalytics"};
};

}  // namespace wrenholt
