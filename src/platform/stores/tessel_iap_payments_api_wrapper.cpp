/*
 * Joins the purchase listener to the game server. The listener hands over each paid product
 * through onValidatePurchase, which either finishes it at once, because it was the last one
 * granted, or leaves it pending and sends its payload to the server. The server's answer then
 * closes the purchase in the store, or a failure leaves it open for one more try. Throughout,
 * lastProductToBuy in the listener marks an open purchase and keeps initialized() false. The
 * classes at the end differ in where they find the purchase id.
 */
#include "platform/stores/tessel_iap_payments_api_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::Json;

namespace {

// A member of a JSON text. `what` and `form` name it and the text in the warning.
std::string receiptField(const IapProduct& product, const std::string& text, std::string_view field,
                         std::string_view what = "info", std::string_view form = "payload") {
    // Text that can't be parsed and a missing field both give an empty string; they differ only in
    // the reason logged.
    const Json data = Json::parse(text);
    if (data.has(field)) return data[field].asText();
    const std::string reason =
        data.exists() ? fmt::format("no '{}' field in receipt", field) : fmt::format("bad {} format", form);
    Log::w(fmt::format("Unable to extract purchase {} from product '{}': {}.", what, product.id, reason),
           LogTag::PAYMENTS);
    return {};
}

// Two texts lie inside one another: the payload's "json" member is itself JSON text, which holds
// the token. A payload {"json": "{\"purchaseToken\":\"abc\"}"} gives "abc". If the outer step
// finds nothing, the inner one is skipped, so there is one warning and not two.
std::string purchaseTokenOf(const IapProduct& product) {
    const std::string info =
        receiptField(product, TesselIapPaymentsApiWrapper::getPurchasePayloadDataForProduct(product), "json");
    return info.empty() ? "" : receiptField(product, info, "purchaseToken", "id", "receipt");
}

}  // namespace

// The validation callback leads to getUniquePurchaseIdForProduct, which is pure virtual here, so
// no purchase may be handed over before the derived class is constructed. This class starts the
// listener only later, with Initialize.
TesselIapPaymentsApiWrapper::TesselIapPaymentsApiWrapper(PaymentPlatform store, std::string confirmServerUrl)
    : StorePaymentsApiWrapper("Tessel"),
      store_(store),
      confirmServerUrl_(std::move(confirmServerUrl)),
      storeListener_(store, [this](const IapProduct& product) { return onValidatePurchase(product); }) {
    storeListener_.onInitSuccess.add(this, &TesselIapPaymentsApiWrapper::storeListenerOnOnInitSuccess);
    storeListener_.onInitFailed.add(this, &TesselIapPaymentsApiWrapper::storeListenerOnOnInitFailed);
    storeListener_.onCompletePurchase.add(this, [this] { onPurchaseComplete(); });
    storeListener_.onPurchaseCanceled.add(this, [this] { onPurchaseCanceled(); });
    storeListener_.onFailPurchase.add(this, [this](const std::string& message) { onPurchaseFail(message); });
}

std::string TesselIapPaymentsApiWrapper::currency() const {
    const std::string& ofBuild = StaticConfig::instance().ANALYTICS_CURRENCY_BANK_ACCOUNT;
    return ofBuild.empty() ? "usd" : ofBuild;
}

// ---- The start ----

// The store may work without the online services.
void TesselIapPaymentsApiWrapper::onPaymentSetManagerInitialized() {
    Log::i("-> InitializeTesselGameServices start Initialize <-", LogTag::PAYMENTS);
    storeListener_.storeController.startOnlineServices(firstAnswer(this, [this](const std::string& error) {
        Log::i(error.empty() ? "-> InitializeTesselGameServices Initialized <-"
                             : "-> InitializeTesselGameServices exception " + error,
               LogTag::PAYMENTS);
        storeListener_.Initialize(getProductsDefinitions());
    }));
}

std::vector<IapProduct> TesselIapPaymentsApiWrapper::getProductsDefinitions() const {
    std::vector<IapProduct> products;
    for (const std::string& cost : PaymentsSetManager::instance().getCostNames())
        if (const std::string id = getProductServicesForCost(cost); !id.empty())
            products.push_back({cost, id});
    return products;
}

void TesselIapPaymentsApiWrapper::storeListenerOnOnInitSuccess() {
    Log::i("TesselIapStoreListener storeListenerOnOnInitSuccess", LogTag::PAYMENTS);
    ProductDetails details;
    // Keyed by the id in the store, because getExchangedCurrency looks prices up by service id.
    // The cost's name serves as the product's name, and the description stays empty.
    for (const IapProduct& product : storeListener_.getAvailableProducts())
        details.set(product.storeSpecificId, {product.id, "", product.localizedPrice, product.storeSpecificId,
                                              product.isoCurrencyCode});
    onReceiveProductDetails(details);
    if (initAfterFailed_)
        Log::w("TesselIapPaymentsApiWrapper->initAfterFailed storeListenerOnOnInitSuccess", LogTag::PAYMENTS);
}

// Retries only the listener, not the online services, and doesn't call onError. The flag is never
// cleared, so just the first failure is logged, and a later success is logged as one after a
// failure.
void TesselIapPaymentsApiWrapper::storeListenerOnOnInitFailed(const std::string& message) {
    if (!std::exchange(initAfterFailed_, true))
        Log::w("TesselIapPaymentsApiWrapper->storeListenerOnOnInitFailed: " + message, LogTag::PAYMENTS);
    TimerHelper::setTimeout(whileAlive(this, [this] { storeListener_.Initialize(getProductsDefinitions()); }),
                            retrySeconds);
}

// ---- A purchase ----

void TesselIapPaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete&,
                                                    const OnError&) {
    // Refuses when the store isn't ready or when another purchase is still open; the log names
    // that one. beginPurchase below tests the same condition, so its result needs no check.
    if (const auto& open = storeListener_.lastProductToBuy; !initialized())
        return Log::w("showNewPaymentBox fail:False_" + (open ? open->id : ""), LogTag::PAYMENTS);
    beginPurchase(order);
    storeListener_.makePurchase(order.productId, "WORKS PAYLOAD: " + order.message + "_" + order.setName);
}

std::string TesselIapPaymentsApiWrapper::getPurchasePayloadDataForProduct(const IapProduct& product) {
    if (product.receipt.empty())
        throw tessel::ArgumentError("Definition of product '" + product.id + "' has no receipt.");
    // A receipt that isn't valid JSON has no "Payload" either and ends in the second error.
    // {"Payload": "abc"} gives "abc".
    const Json payload = Json::parse(product.receipt)["Payload"];
    if (!payload.exists())
        throw tessel::ArgumentError("Definition of product '" + product.id + "' has invalid receipt data.");
    return payload.asText();
}

PurchaseService::Processing TesselIapPaymentsApiWrapper::onValidatePurchase(const IapProduct& product) {
    Log::i("onValidatePurchase:" + product.id, LogTag::PAYMENTS);
    try {
        const std::string id = getUniquePurchaseIdForProduct(product);
        // A match means that the server granted this purchase but the store still has it open, so
        // it is finished without asking again. An empty id must not count as a match, or a
        // purchase without an id would be closed ungranted whenever no last id is known.
        if (!id.empty() && id == PaymentsSetManager::instance().lastPurchaseUniqueId()) {
            Log::i("onValidatePurchase result: Complete", LogTag::PAYMENTS);
            isThirdPartyPaymentWindowActive = false;
            return PurchaseService::Processing::Complete;
        }
        Log::i("onValidatePurchase result: Pending", LogTag::PAYMENTS);
        completePurchaseOnServer(product, Attempt::first);
    } catch (const tessel::ArgumentError& error) {
        // It stays open in the store, which may hand it over whole next time.
        storeListener_.failLastPendingPurchase(product, error.what());
        // Without this initialized() would stay false and block further purchases.
        storeListener_.lastProductToBuy.reset();
    }
    return PurchaseService::Processing::Pending;
}

// The payload is read while the request is being built, so a bad receipt throws before anything is
// sent. The callbacks hold a copy of the product, since the caller's may be gone when the answer
// comes.
void TesselIapPaymentsApiWrapper::completePurchaseOnServer(const IapProduct& product, Attempt attempt) {
    HttpRequestHelper::makeRequestToGameServer(
        confirmServerUrl_,
        {{"user_id", player().farmID()},
         {"game_family_name", StaticConfig::GAME_FAMILY_NAME},
         {"product_type", productType_},
         {"purchase_payload", getPurchasePayloadDataForProduct(product)}},
        whileAlive(this,
                   [=, this](const Json& answer) { onVerifyPurchaseComplete(answer, product, attempt); }),
        whileAlive(this,
                   [=, this](const std::string& error) { onVerifyPurchaseFail(product, error, attempt); }));
}

// What the server has refused is finished too: it would only refuse it again.
void TesselIapPaymentsApiWrapper::onVerifyPurchaseComplete(const Json& response, const IapProduct& product,
                                                           Attempt attempt) {
    using Credited = TesselIapStoreListener::Credited;
    Log::i("onVerifyPurchase: Start", LogTag::PAYMENTS);
    // An answer without a result says nothing about the purchase, so it is handled like a failed
    // request and tried again. Only a result that isn't OK is a refusal.
    if (!response.has("result"))
        return onVerifyPurchaseFail(product, "incorrect server format, from buying product" + product.id,
                                    attempt);
    if (!isConfirmed(response))
        MessageBoxUtil::showMessage(GameContext::text->getIssueOnPurchaseMessage(), "OK", {},
                                    GameContext::text->getMessageString());
    storeListener_.confirmPendingPurchase(product, isConfirmed(response) ? Credited::yes : Credited::no);
}

// It gets one more try after the reload. Then it waits in the store, and is in nobody's way.
void TesselIapPaymentsApiWrapper::onVerifyPurchaseFail(const IapProduct& product, const std::string& message,
                                                       Attempt attempt) {
    Log::i("onVerifyPurchase: Fail", LogTag::PAYMENTS);
    // The second failure only frees the way for other purchases. Reporting it as a failure again
    // could reload the game over and over.
    if (attempt == Attempt::afterReload) return storeListener_.lastProductToBuy.reset();
    // Registered before the failure is reported, because onPurchaseFail, which listens for failed
    // purchases, resets the payment set and reloads the game. The other way round, the event could
    // pass unheard.
    PaymentsSetManager::instance().onReneitilized.addOnce(
        this, [this, product] { completePurchaseOnServer(product, Attempt::afterReload); });
    storeListener_.failLastPendingPurchase(product, message);
}

// ---- Where the stores have the id of a purchase ----

std::string TesselGooglePlayPaymentsApiWrapper::getUniquePurchaseIdForProduct(
    const IapProduct& product) const {
    return purchaseTokenOf(product);
}

std::string TesselGalaxyStorePaymentsApiWrapper::getUniquePurchaseIdForProduct(
    const IapProduct& product) const {
    return purchaseTokenOf(product);
}

std::string TesselAmazonPaymentsApiWrapper::getUniquePurchaseIdForProduct(const IapProduct& product) const {
    // The id is a direct member of this payload, so one step is enough.
    return receiptField(product, getPurchasePayloadDataForProduct(product), "receiptId");
}

std::string TesselIphonePaymentsApiWrapper::getUniquePurchaseIdForProduct(const IapProduct& product) const {
    Log::i("payload: read", LogTag::PAYMENTS);
    // The whole payload serves as the id, so a match with the last purchase needs the same text
    // throughout.
    return getPurchasePayloadDataForProduct(product);
}

}  // namespace wrenholt
