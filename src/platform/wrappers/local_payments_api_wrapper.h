// The desktop's stand-in for a store. It asks, says that it takes no money, and whatever the player agrees to
// is paid, with nothing. As a real one does, it keeps its receipt until the server has heard of it.
#pragma once

#include "platform/wrappers/payments_api_wrapper.h"

namespace wrenholt {

class LocalPaymentsApiWrapper : public PaymentsApiWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_AN_; }
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                           const OnError& onError) override;
    void checkPendingPayments() override;

    std::string currencyIcon() const override { return "network_icons/premium_vk_icon.png"; }
    std::array<std::string, 3> currencyForms() const override;
    int currencyDetermination() const override { return 300; }
    // Prices are in hundredths.
    float getExchangedCurrency(const std::string& costName, int count) const override {
        return PaymentsApiWrapper::getExchangedCurrency(costName, count) / 100;
    }

private:
    void tellOf(const std::string& receipt);
};

}  // namespace wrenholt
