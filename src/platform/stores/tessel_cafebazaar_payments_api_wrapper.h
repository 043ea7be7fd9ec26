// The Cafe Bazaar store. A product is consumed there only when the game server has verified its receipt.
#pragma once

#include "platform/stores/receipt_store.h"
#include "platform/stores/store_payments_api_wrapper.h"

namespace wrenholt {

class TesselCafebazaarPaymentsApiWrapper : public StorePaymentsApiWrapper {
public:
    TesselCafebazaarPaymentsApiWrapper() : StorePaymentsApiWrapper("Cafebazaar") {}

    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_CB_; }
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete&, const OnError&) override;

private:
    void onPaymentSetManagerInitialized() override;
    void onInit(const std::optional<std::vector<ProductDetail>>& items);
    void onVerifyPurchase(const ReceiptStore::Receipt& receipt, const OnError& onFail);

    CafebazaarSDK cafebazaarSdk_;
};

}  // namespace wrenholt
