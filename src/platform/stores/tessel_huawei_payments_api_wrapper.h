// The Huawei store. The game server signs each request to pay, which names the farm; so the store can tell
// the server of the payment, and the client only asks for the goods.
#pragma once

#include "platform/stores/huawei_agent.h"
#include "platform/stores/store_payments_api_wrapper.h"

namespace wrenholt {

class TesselHuaweiPaymentsApiWrapper : public StorePaymentsApiWrapper {
public:
    static constexpr size_t MAX_REQUEST_ITEMS = 20;

    TesselHuaweiPaymentsApiWrapper() : StorePaymentsApiWrapper("Huawei") {}

    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_HW_; }
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete&, const OnError&) override;

private:
    void onPaymentSetManagerInitialized() override;
    void onConnect(int result);
    // Those that are left, so many at a time.
    void getProductDetails(std::vector<std::string> productIds, ProductDetails found);

    void onGetSignComplete(const tessel::Json& response, tessel::Json payRequest);
    void onProductPayHandler(int retCode, bool hasPayInfo);

    HuaweiAgent agent_;
};

}  // namespace wrenholt
