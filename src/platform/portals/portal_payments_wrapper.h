// What the stores of all portals have in common. Their "done" only says that the portal's dialog has ended,
// or even that it has opened: nothing may be granted for it. The game server knows what was paid.
#pragma once

#include "platform/portals/page.h"
#include "platform/wrappers/payments_api_wrapper.h"

namespace wrenholt {

class URLVariables;

class PortalPaymentsWrapper : public PaymentsApiWrapper {
public:
    void init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
              const OnError& onError) final;
    // Where the caller doesn't listen for a failure, the player is told.
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                           const OnError& onError) final;

    // For a purchase that the game server has to verify. The kind of product and the game are added.
    static void askServer(std::string_view page, URLVariables form, Page::OnResult onAnswer,
                          Page::OnError onError);
    static void tellOfPurchaseIssue();

protected:
    virtual void start(const OnComplete& onComplete, const OnError& onError) = 0;
    // Both callbacks are there.
    virtual void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) = 0;

    template <class... Args>
    void forwardBalanceOf(tessel::Event<Args...>& changed) {
        changed.add(this, [this](Args... answer) { onBalanceChanged.raise(tessel::Json(answer...)); });
    }
    // Has the game server look at purchases that the portal still keeps.
    static void reportPending(URLVariables variables, const tessel::Json& purchases);
    static std::string payloadOf(const PaymentOrder& order);
    static std::array<std::string, 3> localizedForms(std::string_view key);
};

// Its prices stand in the settings in cents.
class EuroPaymentsWrapper : public PortalPaymentsWrapper {
public:
    std::string currency() const override { return "eur"; }
    std::array<std::string, 3> currencyForms() const override { return {"EUR", "EUR", "EUR"}; }
    std::string currencyIcon() const override { return "network_icons/premium_euro_icon.png"; }
    float getExchangedCurrency(const std::string& costName, int count) const override {
        return PaymentsApiWrapper::getExchangedCurrency(costName, count) / 100;
    }
};

}  // namespace wrenholt
