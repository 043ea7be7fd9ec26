/*
 * Sells products and hands each purchase to the listener with a JSON receipt. New sales and those
 * left from earlier both pass through deliver(), and a sale is closed only by
 * confirmPendingPurchase(), either at once or when the listener asks for it later. The receipt is
 * the link between the two: it is built from the sale and compared again to find it. initialize()
 * has to come first, as it fills the product list and delivers the old sales.
 */
#include "platform/stores/purchase_service.h"

namespace wrenholt {

using tessel::Json;

void PurchaseService::startOnlineServices(std::function<void(const std::string&)> onEnd) const {
    answer("online", {}, [=](Outcome outcome) { onEnd(outcome == Outcome::works ? "" : "No connection"); });
}

void PurchaseService::initialize(std::vector<IapProduct> definitions) {
    products_ = std::move(definitions);
    for (IapProduct& product : products_) {
        // Prices are in place before onInitialized(). A product the store doesn't know stays in
        // the list, with its fields as they were given.
        const std::optional<ProductDetail> detail = describe(product.storeSpecificId);
        if (!detail) continue;
        product.availableToPurchase = true;
        product.localizedPrice = detail->price;
        product.isoCurrencyCode = detail->currencyForm;
    }
    answer("connect", {}, [this](Outcome outcome) {
        if (outcome != Outcome::works) return listener_.onInitializeFailed("PurchasingUnavailable");
        listener_.onInitialized();
        // unfinished() returns a copy, so deliver() may finish sales during the loop. A sale with
        // no matching product is left alone.
        for (const Sale& sale : unfinished())
            for (const IapProduct& product : products_)
                if (product.storeSpecificId == sale.serviceID) deliver(product, receiptOf(sale));
    });
}

void PurchaseService::initiatePurchase(const IapProduct& product, const std::string& developerPayload) {
    sell(product.storeSpecificId, developerPayload, [this, product](Outcome outcome, const Sale& sale) {
        if (outcome == Outcome::cancel) return listener_.onPurchaseFailed(product, USER_CANCELLED);
        if (outcome == Outcome::fail) return listener_.onPurchaseFailed(product, "PaymentDeclined");
        // No sale has the receipt "{}", so confirming it finishes nothing, and the real sale comes
        // again at the next initialize().
        deliver(product, outcome == Outcome::garbage ? "{}" : receiptOf(sale));
    });
}

void PurchaseService::deliver(IapProduct product, std::string receipt) {
    product.receipt = std::move(receipt);
    if (listener_.processPurchase(product) == Processing::Complete) confirmPendingPurchase(product);
}

// Needs the product as processPurchase() got it, receipt included. If the store doesn't answer
// with works, the sale stays unfinished.
void PurchaseService::confirmPendingPurchase(const IapProduct& product) {
    if (call("finish", product.id) != Outcome::works) return;
    for (const Sale& sale : unfinished())
        if (receiptOf(sale) == product.receipt) finish(sale.token);
}

// The payload is text inside JSON, so a reader parses more than once. For _AZ_ it holds a
// receiptId, for _IP_ the bare token, and for the others a signature beside a purchase that is
// itself written as text. The same sale must always give the same text, as
// confirmPendingPurchase() compares it.
std::string PurchaseService::receiptOf(const Sale& sale) const {
    std::string payload = sale.token;
    if (store_ == PaymentPlatform::_AZ_) {
        payload = Json::object({{"receiptId", sale.token}}).write();
    } else if (store_ != PaymentPlatform::_IP_) {
        const Json purchase = Json::object({{"productId", sale.serviceID}, {"purchaseToken", sale.token}});
        payload = Json::object({{"json", purchase.write()}, {"signature", "stand-in:unsigned"}}).write();
    }
    return Json::object({{"Payload", payload}}).write();
}

}  // namespace wrenholt
