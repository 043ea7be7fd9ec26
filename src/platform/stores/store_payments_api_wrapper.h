// What the stores of the phones have in common. Each starts when the player's state is there, as that names
// the last purchase that was granted; it has prices of its own; and a purchase that fails reloads the game.
#pragma once

#include <vector>

#include "platform/stores/stand_in_store.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

using ProductDetails = tessel::OrderedMap<std::string, ProductDetail>;  // by their service ids

class StorePaymentsApiWrapper : public PaymentsApiWrapper {
public:
    void init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
              const OnError& onError) override;
    bool initialized() const override { return isReady_; }

    std::string currency() const override { return "usd"; }
    bool useCurrencyIconAsShopComponent() const override { return false; }
    std::array<std::string, 3> currencyForms() const override;
    float getExchangedCurrency(const std::string& costName, int count) const override;

protected:
    static constexpr float retrySeconds = 15;

    // The store's name in the log.
    explicit StorePaymentsApiWrapper(std::string title) : title_(std::move(title)) {}

    virtual void onPaymentSetManagerInitialized() = 0;
    // Without any product the store stays closed, and is asked again if it should have some.
    void onReceiveProductDetails(const ProductDetails& details);
    void onConnectFailed(const std::string& message) const;
    // The store may be out of reach for a moment only. Just the first failure is reported.
    void connectAgainLater(const std::string& message);

    std::string getProductServicesForCost(const std::string& costName) const;
    std::vector<std::string> getProductsServices() const;
    // Whether the game server has answered {"result": {"status": "OK"}}.
    static bool isConfirmed(const tessel::Json& response) {
        return response["result"]["status"].asText() == "OK";
    }

    // False, with a line in the log, if the store isn't ready.
    bool beginPurchase(const PaymentOrder& order);
    void onPurchaseComplete();
    void onPurchaseCanceled();
    void onPurchaseFail(const std::string& errorMessage);

private:
    std::string title_;
    OnComplete onCompleteInitialized_;
    OnError onErrorInitialized_;
    ProductDetails productDetailList_;
    bool isReady_ = false, hasFailedToConnect_ = false;
};

}  // namespace wrenholt
