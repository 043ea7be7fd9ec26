// The Mobage store. For each purchase the game server gives a temporary credential, which the store
// authorizes; afterwards the server verifies the transaction.
#pragma once

#include "platform/stores/receipt_store.h"
#include "platform/stores/store_payments_api_wrapper.h"

namespace wrenholt {

class TesselMobagePaymentsApiWrapper : public StorePaymentsApiWrapper {
public:
    TesselMobagePaymentsApiWrapper() : StorePaymentsApiWrapper("Mobage") {}

    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_MB_; }
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete&, const OnError&) override;

    std::string currency() const override { return "mc"; }
    std::string analyticCurrency() const override { return "usd"; }
    std::array<std::string, 3> currencyForms() const override;

private:
    void onPaymentSetManagerInitialized() override;
    void onGetTempCridentialFromServerSuccess(const tessel::Json& response);
    void onGetTempCridentialFromServerFailed(const std::string& message);
    void onAuthorizeResult(bool result);
    void onPurchaseVerify(const ReceiptStore::Receipt& receipt, const OnError& onFail);

    TesselMobageSDKIapWrapper mobageSDK_;
};

}  // namespace wrenholt
