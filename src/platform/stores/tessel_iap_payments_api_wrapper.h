// The four stores that sell through the purchase service. A purchase stays open in the store until the game
// server has seen its receipt, so the store hands it over again if the game ends before.
#pragma once

#include "platform/stores/store_payments_api_wrapper.h"
#include "platform/stores/tessel_iap_store_listener.h"

namespace wrenholt {

// Runs a purchase that passes through three hands: the listener reports it paid, the game server
// judges its receipt, and the listener then closes it in the store. A derived class supplies the
// platform, the server path for confirming and the way to read a purchase's id from its receipt.
// That id is compared with the last granted purchase, so one that was credited already is closed
// without asking the server again.
class TesselIapPaymentsApiWrapper : public StorePaymentsApiWrapper {
public:
    // Also false while a purchase is open, so only one can run at a time. Each way a purchase ends
    // must therefore clear lastProductToBuy.
    bool initialized() const override {
        return StorePaymentsApiWrapper::initialized() && !storeListener_.lastProductToBuy;
    }
    PaymentPlatform paymentPlatform() const override { return store_; }
    std::string currency() const override;
    void showNewPaymentBox(const PaymentOrder& order, const OnComplete&, const OnError&) override;

    // Both throw ArgumentError without a receipt, or with one that has no payload.
    static std::string getPurchasePayloadDataForProduct(const IapProduct& product);
    // Empty if the payload has none.
    virtual std::string getUniquePurchaseIdForProduct(const IapProduct& product) const = 0;

protected:
    TesselIapPaymentsApiWrapper(PaymentPlatform store, std::string confirmServerUrl);

private:
    // Tells onVerifyPurchaseFail whether a retry is still due: `first` earns one, `afterReload`
    // doesn't.
    enum class Attempt { first, afterReload };

    void onPaymentSetManagerInitialized() override;
    std::vector<IapProduct> getProductsDefinitions() const;
    void storeListenerOnOnInitSuccess();
    void storeListenerOnOnInitFailed(const std::string& message);

    // Complete lets the store close the purchase at once; Pending keeps it open until the server's
    // answer is in.
    PurchaseService::Processing onValidatePurchase(const IapProduct& product);
    void completePurchaseOnServer(const IapProduct& product, Attempt attempt);
    void onVerifyPurchaseComplete(const tessel::Json& response, const IapProduct& product, Attempt attempt);
    void onVerifyPurchaseFail(const IapProduct& product, const std::string& message, Attempt attempt);

    PaymentPlatform store_;
    std::string confirmServerUrl_;
    // Its callbacks point back to this object, and it holds the open purchase that initialized()
    // asks about.
    TesselIapStoreListener storeListener_;
    // Set by the first failed start and never cleared; it affects only what is logged.
    bool initAfterFailed_ = false;
};

class TesselGooglePlayPaymentsApiWrapper : public TesselIapPaymentsApiWrapper {
public:
    TesselGooglePlayPaymentsApiWrapper()
        : TesselIapPaymentsApiWrapper(PaymentPlatform::_AN_, "api/android/confirm_purchase") {}
    // The purchase token, taken from JSON text within the payload.
    std::string getUniquePurchaseIdForProduct(const IapProduct& product) const override;
};

class TesselGalaxyStorePaymentsApiWrapper : public TesselIapPaymentsApiWrapper {
public:
    TesselGalaxyStorePaymentsApiWrapper()
        : TesselIapPaymentsApiWrapper(PaymentPlatform::_GS_, "api/galaxystore/confirm_purchase") {}
    // Read in the same way as for Google Play.
    std::string getUniquePurchaseIdForProduct(const IapProduct& product) const override;
};

class TesselAmazonPaymentsApiWrapper : public TesselIapPaymentsApiWrapper {
public:
    TesselAmazonPaymentsApiWrapper()
        : TesselIapPaymentsApiWrapper(PaymentPlatform::_AZ_, "api/amazon/confirm_purchase") {}
    // The payload's own receiptId.
    std::string getUniquePurchaseIdForProduct(const IapProduct& product) const override;
};

class TesselIphonePaymentsApiWrapper : public TesselIapPaymentsApiWrapper {
public:
    TesselIphonePaymentsApiWrapper()
        : TesselIapPaymentsApiWrapper(PaymentPlatform::_IP_, "api/iphone/confirm_purchase") {}
    // The payload as a whole, which is not parsed, so a missing id can't be told from an empty
    // payload.
    std::string getUniquePurchaseIdForProduct(const IapProduct& product) const override;
};

}  // namespace wrenholt
