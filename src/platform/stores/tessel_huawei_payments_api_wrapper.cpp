/*
 * Connects to the Huawei agent, collects the products in batches and pays with requests that the
 * game server has signed. The start is a chain in which each answer triggers the next step: init,
 * connect, update check, product lists. A purchase is a second chain: build the request, get its
 * signature, add it and pay. The request must stay the same between signing and paying.
 */
#include "platform/stores/tessel_huawei_payments_api_wrapper.h"

#include <fmt/ranges.h>

#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "tessel/data/random.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json merchantRequest() {
    const StaticConfig& config = StaticConfig::instance();
    // The request id is the merchant id with a random number appended, without padding: id 70 and
    // number 42 give "7042". Two calls therefore usually give different ids.
    return Json::object(
        {{"requestId", fmt::format("{}{}", config.mobilePaymentCPid, tessel::randomInt(0, 999999))},
         {"merchantId", config.mobilePaymentCPid},
         {"applicationID", config.LOADER_PARAMS.appID}});
}

Json createProductPayReq(const std::string& productService) {
    const Json farm =
        Json::object({{"farm_id", player().farmID()}, {"game_family_name", StaticConfig::GAME_FAMILY_NAME}});
    Json request = merchantRequest();
    request.set("productNo", productService);
    request.set("serviceCatalog", "X6");
    request.set("merchantName", "NIMBREL WORKS");
    request.set("sdkChannel", 1);
    // The farm travels as JSON text inside a single string field, not as a nested object.
    request.set("extReserved", farm.write());
    return request;
}

ProductDetail detailOf(const HuaweiAgent::Product& product) {
    // The price comes as text that may contain the currency, which has to go before the number is
    // read: "USD4.99" with currency "USD" becomes 4.99.
    const float price = Json(StringHelper::replaceAll(product.price, product.currency, "")).asFloat();
    Log::i(fmt::format("Huawei IAP  product detail: {0} {1} {2} {3} {4}", product.productNo, product.name,
                       product.desc, price, product.currency),
           LogTag::HuaweiSDK);
    return {product.name, product.desc, price, product.productNo, product.currency};
}

}  // namespace

void TesselHuaweiPaymentsApiWrapper::onPaymentSetManagerInitialized() {
    Log::i("calling huawei sdk init", LogTag::HuaweiSDK);
    const std::string failure = "Huawei IAP connect failed...";
    // A missing merchant id is reported once and not retried, while a failed agent init is tried
    // again after retrySeconds.
    if (StaticConfig::instance().mobilePaymentCPid.empty()) return onConnectFailed(failure);
    if (!agent_.init()) return connectAgainLater(failure);
    // Set before connecting, so that it is in place for whatever the connection brings. It only
    // announces a changed balance and leaves the state of the payment window alone.
    agent_.onLatePayment = [this] { onBalanceChanged.raise(Json()); };
    Log::i("calling huawei sdk connect", LogTag::HuaweiSDK);
    agent_.connect(firstAnswer(this, [this](int result) { onConnect(result); }));
}

// Whatever the two results are: whether the store works shows in its list of products.
void TesselHuaweiPaymentsApiWrapper::onConnect(int result) {
    Log::i(fmt::format("calling huawei sdk connect result: {}", result), LogTag::HuaweiSDK);
    Log::i("calling huawei sdk check update", LogTag::HuaweiSDK);
    agent_.checkUpdate(firstAnswer(this, [this](int update) {
        Log::i(fmt::format("calling huawei sdk check update result{}", update), LogTag::HuaweiSDK);
        Log::i("Huawei IAP connect completed...", LogTag::PAYMENTS);
        getProductDetails(getProductsServices(), {});
    }));
}

// Calls itself with the ids still to be asked for and the products found so far. With 45 ids it
// asks for 20, 20 and 5, and the fourth call, with none left, hands over the whole list. Without
// ids at the start it hands over an empty list at once.
void TesselHuaweiPaymentsApiWrapper::getProductDetails(std::vector<std::string> productIds,
                                                       ProductDetails found) {
    if (productIds.empty()) return onReceiveProductDetails(found);
    const auto rest =
        productIds.begin() + static_cast<ptrdiff_t>(std::min(productIds.size(), MAX_REQUEST_ITEMS));
    // Joined before the erase below, which removes these ids and makes the iterator `rest`
    // invalid.
    const std::string numbers = fmt::format("{}", fmt::join(productIds.begin(), rest, "|"));
    productIds.erase(productIds.begin(), rest);
    Log::i("Huawei IAP getProductDetails" + numbers, LogTag::HuaweiSDK);
    Json request = merchantRequest();
    request.set("productNos", numbers);
    agent_.getProductDetails(request,
                             firstAnswer(this, [=, this](const std::vector<HuaweiAgent::Product>& list) {
                                 ProductDetails all = found;
                                 for (const HuaweiAgent::Product& product : list)
                                     all.set(product.productNo, detailOf(product));
                                 getProductDetails(productIds, all);
                             }));
}

void TesselHuaweiPaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete&,
                                                       const OnError&) {
    if (!beginPurchase(order)) return;
    Log::i("Huawei IAPproductPay: " + productService_, LogTag::HuaweiSDK);
    // The lambdas keep a copy of this very request. Building it again after signing would give it
    // another random requestId, and the signature would no longer belong to it.
    const Json request = createProductPayReq(productService_);
    HttpRequestHelper::makeRequestToGameServer(
        "api/huawei/perform_sign", {{"content_for_sign", HuaweiAgent::getStringForSign(request)}},
        whileAlive(this, [=, this](const Json& response) { onGetSignComplete(response, request); }),
        whileAlive(this, [=, this](const std::string&) { onGetSignComplete({}, request); }));
}

void TesselHuaweiPaymentsApiWrapper::onGetSignComplete(const Json& response, Json payRequest) {
    Log::i("onGetSignComplete: Start", LogTag::PAYMENTS);
    // A request for the signature that failed arrives here as an empty answer, so it ends in the
    // same failure as an answer without a result.
    if (!response.has("result"))
        return onPurchaseFail("TesselHuaweiSDKIapWrapper->executePay, can't take sign from server");
    payRequest.set("sign", response["result"].asText());
    agent_.productPay(payRequest, firstAnswer(this, [this](int code, bool hasInfo) {
                          onProductPayHandler(code, hasInfo);
                      }));
}

void TesselHuaweiPaymentsApiWrapper::onProductPayHandler(int retCode, bool hasPayInfo) {
    Log::i(fmt::format("Huawei IAP ProductPayHandler onResult:{}", retCode), LogTag::HuaweiSDK);
    // Success counts only together with payment info; a success code without it falls through to
    // the failure, which reloads the game. Canceling is told apart so that it doesn't reload.
    if (hasPayInfo && retCode == HuaweiAgent::HMSAGENT_SUCCESS) return onPurchaseComplete();
    if (retCode == HuaweiAgent::HMSAGENT_CANCELED) return onPurchaseCanceled();
    onPurchaseFail("TesselHuaweiSDKIapWrapper->executePay, failed pay");
}

}  // namespace wrenholt
