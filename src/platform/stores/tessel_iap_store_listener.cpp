/*
 * Passes purchases to the store's service and turns its callbacks into events. Nothing can be
 * bought until the service has reported that it is initialized, and lastProductToBuy allows one
 * purchase at a time. makePurchase fills it, processPurchase hands what the store reports to the
 * validator, and a complete result, a confirmation or a failure from the store empties it again.
 * What stays Pending waits for confirmPendingPurchase.
 */
#include "platform/stores/tessel_iap_store_listener.h"

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"

namespace wrenholt {

void TesselIapStoreListener::Initialize(std::vector<IapProduct> products) {
    Log::i("TesselIapStoreListener Initialize", LogTag::PAYMENTS);
    storeController.initialize(std::move(products));
}

void TesselIapStoreListener::onInitialized() {
    // The exchange lets only the first report through, so listeners hear onInitSuccess once even
    // if the service reports again.
    if (!std::exchange(isInitialized, true)) onInitSuccess.raise();
}

void TesselIapStoreListener::onInitializeFailed(std::string_view reason) {
    onInitFailed.raise(fmt::format("Unable to initialize IAP service: {0}", reason));
}

const IapProduct* TesselIapStoreListener::getProductByNameOrDefault(std::string_view productName) const {
    for (const IapProduct& product : storeController.products())
        if (isInitialized && product.id == productName) return &product;
    return nullptr;
}

std::vector<IapProduct> TesselIapStoreListener::getAvailableProducts() const {
    return isInitialized ? storeController.products() : std::vector<IapProduct>();
}

void TesselIapStoreListener::makePurchase(const std::string& productId, const std::string& payLoad) {
    if (!isInitialized)
        return onFailPurchase.raise("Unable to purchase product '" + productId +
                                    "': IAP is not initialized.");
    // Any open purchase blocks a new one, not just one of the same product.
    if (lastProductToBuy)
        return onFailPurchase.raise(
            "Unable to purchase '" + productId +
            "': purchase transaction for such product is already started but not finished yet.");
    const IapProduct* product = getProductByNameOrDefault(productId);
    if (!product || !product->availableToPurchase)
        return onFailPurchase.raise("Product '" + productId + "' is not available for purchase.");
    // Noted before the store is asked, so a callback that comes during the call already finds the
    // purchase in progress.
    lastProductToBuy = *product;
    receipts_.clear();
    storeController.initiatePurchase(*product, payLoad);
}

PurchaseService::Processing TesselIapStoreListener::processPurchase(const IapProduct& product) {
    using enum PurchaseService::Processing;
    if (product.type != IapProduct::Type::consumable) return Pending;
    // insert tells whether the receipt is new. The first report of a receipt goes on to the
    // validator, and a second one stops here as Pending, so it isn't validated twice. An empty
    // receipt can't be recognized and passes each time.
    if (!product.receipt.empty() && !receipts_.insert(product.receipt).second) return Pending;
    Log::i(
        "ProcessPurchase of '" + product.id + "' has been performed in the store, trying get validate status",
        LogTag::PAYMENTS);
    // A purchase of an earlier run never went through makePurchase, so it is noted here; otherwise
    // isInProgress wouldn't know it when the answer comes.
    lastProductToBuy = product;
    const PurchaseService::Processing result = onValidatePurchase_(product);
    // A Pending one stays noted and keeps makePurchase closed until it is confirmed or the store
    // reports a failure.
    if (result == Complete) lastProductToBuy.reset();
    return result;
}

// Of several that an earlier run left only one is in progress, but each wants its goods.
void TesselIapStoreListener::confirmPendingPurchase(const IapProduct& product, Credited credited) {
    if (!isInitialized)
        return Log::e("Unable to finish purchase of product '" + product.id + "': IAP is not initialized.",
                      LogTag::PAYMENTS);
    storeController.confirmPendingPurchase(product);
    // The store is told in either case, but revenue is counted only for credited goods and a user
    // whose payments may be tracked.
    if (credited == Credited::yes && player().canTrackPremiumValues())
        Analytics::newBusinessEvent(product, product);
    if (isInProgress(product)) lastProductToBuy.reset();
    onCompletePurchase.raise();
}

void TesselIapStoreListener::failLastPendingPurchase(const IapProduct& product,
                                                     std::string_view errorMessage) {
    // lastProductToBuy stays set, so makePurchase goes on refusing after this message.
    if (isInProgress(product))
        onFailPurchase.raise(fmt::format("Unable to purchase '{}': {}.", product.id, errorMessage));
}

void TesselIapStoreListener::onPurchaseFailed(const IapProduct& product, std::string_view reason) {
    // Must be read before the reset below, after which it would be false for every product.
    const bool wasInProgress = isInProgress(product);
    lastProductToBuy.reset();
    // A cancellation is raised for whatever product it names; other failures reach the player only
    // if that product was in progress.
    if (reason == PurchaseService::USER_CANCELLED)
        onPurchaseCanceled.raise();
    else if (wasInProgress)
        onFailPurchase.raise(fmt::format("Unable to purchase '{}': {}.", product.id, reason));
}

}  // namespace wrenholt
