/*
 * Sells through the Cafe Bazaar SDK in a fixed order: pay, have the game server confirm the
 * receipt, then consume the product. Purchases left pending by an earlier run enter the same path
 * at the confirmation, straight after the products have arrived. The two differ only in the
 * failure callback they bring along.
 */
#include "platform/stores/tessel_cafebazaar_payments_api_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"

namespace wrenholt {

using tessel::Json;

constexpr const char* bazaarConnectFailure = "Cafebazaae IAP connect failed...";

void TesselCafebazaarPaymentsApiWrapper::onPaymentSetManagerInitialized() {
    const std::string& settings = StaticConfig::instance().BAZAAR_SETTINGS;
    const std::string key = settings.empty() ? "" : Json::parse(settings)["PaymentsPublicKey"].asText();
    // Waiting brings no key, so this reports the failure without a retry, unlike a missing answer
    // in onInit.
    if (key.empty()) return onConnectFailed(bazaarConnectFailure);
    cafebazaarSdk_.setPublicKey(key);
    cafebazaarSdk_.getProductDetails(getProductsServices(),
                                     firstAnswer(this, [this](const auto& items) { onInit(items); }));
}

void TesselCafebazaarPaymentsApiWrapper::onInit(const std::optional<std::vector<ProductDetail>>& items) {
    if (!items) return connectAgainLater(bazaarConnectFailure);
    Log::i("Cafebazaae IAP connect completed...", LogTag::PAYMENTS);
    ProductDetails details;
    // If a service id comes twice, the first item is kept.
    for (const ProductDetail& item : *items)
        if (!details.contains(item.serviceID)) details.set(item.serviceID, item);
    onReceiveProductDetails(details);

    // Nobody waits for these, so one that fails again reloads nothing.
    for (const ReceiptStore::Receipt& receipt : cafebazaarSdk_.pendingPurchases())
        onVerifyPurchase(receipt, [](const std::string& message) {
            Log::w("A purchase of an earlier run stays open: " + message, LogTag::PAYMENTS);
        });
}

// The two callbacks of the caller stay unused; the outcome travels through the onPurchase methods
// of the base. A failed payment and a failed confirmation share one handler, which reports to
// analytics and reloads the game. Canceling does neither.
void TesselCafebazaarPaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete&,
                                                           const OnError&) {
    if (!beginPurchase(order)) return;
    const auto fail = [this](const std::string& message) {
        Analytics::onFailedPayment();
        onPurchaseFail(message);
    };
    cafebazaarSdk_.productPay(
        productService_,
        {.onPaid = [=, this](const ReceiptStore::Receipt& receipt) { onVerifyPurchase(receipt, fail); },
         .onCanceled = [this] { onPurchaseCanceled(); },
         .onFail = fail});
}

// The receipt is consumed only after the server's OK, so a purchase the server hasn't confirmed is
// not used up in the store. onFail is called for a refusal, for a request that failed and for a
// product that could not be consumed, even though the server has confirmed it by then.
void TesselCafebazaarPaymentsApiWrapper::onVerifyPurchase(const ReceiptStore::Receipt& receipt,
                                                          const OnError& onFail) {
    const auto onVerifyComplete = [=, this](const Json& response) {
        Log::i("onVerifyComplete: Start", LogTag::PAYMENTS);
        if (!isConfirmed(response)) return onFail("server error issue");
        cafebazaarSdk_.productConsume(receipt, firstAnswer(this, [=, this](bool isConsumed) {
                                          isConsumed ? onPurchaseComplete()
                                                     : onFail("the product was not consumed");
                                      }));
    };
    HttpRequestHelper::makeRequestToGameServer(
        "api/cafebazaar/confirm_purchase",
        {{"farm_id", player().farmID()},
         {"game_family_name", StaticConfig::GAME_FAMILY_NAME},
         {"product_type", productType_},
         {"order_id", receipt.orderId},
         {"purchase_payload", receipt.developerPayload},
         {"purchase_token", receipt.token},
         {"purchase_signature", receipt.signature}},
        whileAlive(this, onVerifyComplete),
        whileAlive(this, [=](const std::string&) { onVerifyComplete({}); }));
}

}  // namespace wrenholt
