// The billing services of Cafe Bazaar and Mobage, which hand the game a receipt to show its server. These are
// their stand-ins.
#pragma once

#include "platform/stores/stand_in_store.h"

namespace wrenholt {

class ReceiptStore : public StandInStore {
public:
    // The last two are secrets.
    struct Receipt {
        std::string serviceID, orderId, developerPayload, token, signature;
    };
    struct Handlers {
        std::function<void(const Receipt&)> onPaid;
        std::function<void()> onCanceled;
        std::function<void(const std::string& message)> onFail;
    };
    using OnResult = std::function<void(bool success)>;

    // Nothing if the store can't be reached.
    void getProductDetails(const std::vector<std::string>& productIds,
                           std::function<void(const std::optional<std::vector<ProductDetail>>&)> onList);
    // Calls one of the three, once.
    void productPay(const std::string& productService, Handlers handlers);
    // Paid, and not consumed yet.
    std::vector<Receipt> pendingPurchases() const;
    void productConsume(const Receipt& receipt, OnResult onResult);

private:
    static Receipt receiptOf(const Sale& sale);
};

struct CafebazaarSDK : ReceiptStore {
    void setPublicKey(const std::string& key) { call("key", key); }
};

struct TesselMobageSDKIapWrapper : ReceiptStore {
    static std::string getCurrencyForm() { return "MC"; }
    void authorizeToken(const std::string& tempCridential, OnResult onInitResult);
};

}  // namespace wrenholt
