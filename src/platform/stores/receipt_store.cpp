/*
 * Sells through StandInStore and gives the game a receipt made from the sale. A paid product stays
 * in pendingPurchases() until productConsume() succeeds, so a receipt that was lost on the way can
 * be fetched again.
 */
#include "platform/stores/receipt_store.h"

#include "tessel/data/digests.h"

namespace wrenholt {

void ReceiptStore::getProductDetails(
    const std::vector<std::string>& productIds,
    std::function<void(const std::optional<std::vector<ProductDetail>>&)> onList) {
    // An empty list means that the store answered but knows none of the ids, which differs from
    // nullopt. Unknown ids are left out, so the list can be shorter than the request.
    answer("connect", tessel::Json::array(productIds), [=](Outcome outcome) {
        if (outcome != Outcome::works) return onList(std::nullopt);
        std::vector<ProductDetail> products;
        for (const std::string& id : productIds)
            if (const auto known = describe(id)) products.push_back(*known);
        onList(products);
    });
}

void ReceiptStore::productPay(const std::string& productService, Handlers handlers) {
    sell(productService, "", firstAnswer(this, [=](Outcome outcome, const Sale& sale) {
             if (outcome == Outcome::cancel) return handlers.onCanceled();
             if (outcome == Outcome::fail) return handlers.onFail("The payment was declined");
             // Garbage hands over an empty receipt. The sale itself was kept, so
             // pendingPurchases() still has the full one.
             handlers.onPaid(outcome == Outcome::garbage ? Receipt() : receiptOf(sale));
         }));
}

std::vector<ReceiptStore::Receipt> ReceiptStore::pendingPurchases() const {
    std::vector<Receipt> receipts;
    std::ranges::transform(unfinished(), std::back_inserter(receipts), receiptOf);
    return receipts;
}

void ReceiptStore::productConsume(const Receipt& receipt, OnResult onResult) {
    answer("finish", receipt.serviceID, [=, this](Outcome outcome) {
        // Finished before onResult, so a caller who looks at pendingPurchases() there no longer
        // finds it. After any other outcome it stays pending.
        if (outcome == Outcome::works) finish(receipt.token);
        onResult(outcome == Outcome::works);
    });
}

// The order id is a digest of the token, so one sale has the same id each time its receipt is
// built.
ReceiptStore::Receipt ReceiptStore::receiptOf(const Sale& sale) {
    return {sale.serviceID, tessel::md5(sale.token), sale.developerPayload, sale.token, "stand-in:unsigned"};
}

// An empty credential is refused even if the outcome is works.
void TesselMobageSDKIapWrapper::authorizeToken(const std::string& tempCridential, OnResult onInitResult) {
    answer("authorize", tempCridential,
           [=](Outcome outcome) { onInitResult(outcome == Outcome::works && !tempCridential.empty()); });
}

}  // namespace wrenholt
