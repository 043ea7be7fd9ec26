// Talks to the purchase service, and keeps the one purchase that is in progress.
#pragma once

#include <set>

#include "platform/stores/purchase_service.h"
#include "tessel/base/event.h"

namespace wrenholt {

class TesselIapStoreListener : private PurchaseService::Listener {
public:
    using OnValidate = std::function<PurchaseService::Processing(const IapProduct&)>;
    enum class Credited { no, yes };

    TesselIapStoreListener(PaymentPlatform store, OnValidate onValidatePurchase)
        : storeController(store, *this), onValidatePurchase_(std::move(onValidatePurchase)) {}

    void Initialize(std::vector<IapProduct> products);
    // Null, and none, before it is initialized.
    const IapProduct* getProductByNameOrDefault(std::string_view productName) const;
    std::vector<IapProduct> getAvailableProducts() const;

    void makePurchase(const std::string& productId, const std::string& payLoad);
    // The server has answered. Only what it has credited counts as revenue.
    void confirmPendingPurchase(const IapProduct& product, Credited credited);
    // It stays open in the store, and in progress here.
    void failLastPendingPurchase(const IapProduct& product, std::string_view errorMessage);

    PurchaseService storeController;
    bool isInitialized = false;
    std::optional<IapProduct> lastProductToBuy;

    tessel::Event<> onInitSuccess, onCompletePurchase, onPurchaseCanceled;
    tessel::Event<const std::string&> onInitFailed, onFailPurchase;

private:
    void onInitialized() override;
    void onInitializeFailed(std::string_view reason) override;
    PurchaseService::Processing processPurchase(const IapProduct& product) override;
    void onPurchaseFailed(const IapProduct& product, std::string_view reason) override;

    bool isInProgress(const IapProduct& product) const {
        return lastProductToBuy && lastProductToBuy->id == product.id;
    }

    OnValidate onValidatePurchase_;
    std::set<std::string> receipts_;  // by which a second word of the same purchase is known
};

}  // namespace wrenholt
