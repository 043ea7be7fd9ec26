// Payments without a store, for developers: whatever is bought is paid at once, with nothing.
#pragma once

#include "platform/wrappers/payments_api_wrapper.h"

namespace wrenholt {

class LocalPaymentsApiWrapper : public PaymentsApiWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_AN_; }
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                           const OnError& onError) override;

    std::string currencyIcon() const override { return "network_icons/premium_vk_icon.png"; }
    int currencyDetermination() const override { return 300; }
    // Prices are in hundredths.
    float getExchangedCurrency(const std::string& costName, int count) const override {
        return PaymentsApiWrapper::getExchangedCurrency(costName, count) / 100;
    }
};

}  // namespace wrenholt
