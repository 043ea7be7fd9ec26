// The purchase service through which four of the stores sell. This is its stand-in.
#pragma once

#include "platform/stores/stand_in_store.h"
#include "platform/wrappers/payment_platform.h"

namespace wrenholt {

struct IapProduct {
    enum class Type { consumable, nonConsumable, subscription };

    std::string id;  // the name of its cost
    std::string storeSpecificId;
    Type type = Type::consumable;
    bool availableToPurchase = false;
    float localizedPrice = 0;
    std::string isoCurrencyCode = {};
    std::string receipt = {};  // once it is bought: JSON, with the store's own under "Payload". A secret
};

class PurchaseService : public StandInStore {
public:
    enum class Processing { Complete, Pending };
    static constexpr std::string_view USER_CANCELLED = "UserCancelled";

    struct Listener {
        virtual ~Listener() = default;
        virtual void onInitialized() = 0;
        virtual void onInitializeFailed(std::string_view reason) = 0;
        // Also for what earlier runs left unfinished. What is pending wants confirmPendingPurchase().
        virtual Processing processPurchase(const IapProduct& product) = 0;
        virtual void onPurchaseFailed(const IapProduct& product, std::string_view reason) = 0;
    };

    PurchaseService(PaymentPlatform store, Listener& listener) : store_(store), listener_(listener) {}

    // The error is empty if all went well.
    void startOnlineServices(std::function<void(const std::string& error)> onEnd) const;
    void initialize(std::vector<IapProduct> definitions);
    const std::vector<IapProduct>& products() const { return products_; }
    void initiatePurchase(const IapProduct& product, const std::string& developerPayload);
    void confirmPendingPurchase(const IapProduct& product);

private:
    std::string receiptOf(const Sale& sale) const;
    void deliver(IapProduct product, std::string receipt);

    PaymentPlatform store_;
    Listener& listener_;
    std::vector<IapProduct> products_;
};

}  // namespace wrenholt
