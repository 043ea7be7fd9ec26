/*
 * Leads a Mobage purchase through its steps: a temporary credential from the game server, its
 * authorization by the SDK, the store's payment, the server's check of the receipt, and last the
 * consumption. Each step starts from the callback of the one before. The progress display covers
 * the waiting and gives way to the store's own screen. Receipts left by an earlier run enter at
 * the server's check, once the product details have been answered.
 */
#include "platform/stores/tessel_mobage_payments_api_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Sent with both requests, so the credential and the later check name the same environment.
constexpr std::string_view mobageEnvironment = "production";

}  // namespace

std::array<std::string, 3> TesselMobagePaymentsApiWrapper::currencyForms() const {
    // The SDK gives a single form, which fills all three places.
    const std::string form = TesselMobageSDKIapWrapper::getCurrencyForm();
    return {form, form, form};
}

void TesselMobagePaymentsApiWrapper::onPaymentSetManagerInitialized() {
    // Without an answer the details are empty but are still handed on, and the pending receipts
    // are checked all the same.
    const auto take = [this](const std::optional<std::vector<ProductDetail>>& products) {
        ProductDetails details;
        for (const ProductDetail& product : products.value_or(std::vector<ProductDetail>()))
            details.set(product.serviceID, product);
        onReceiveProductDetails(details);
        // The player didn't start these purchases now, so a failure is only logged and doesn't go
        // to onPurchaseFail.
        for (const ReceiptStore::Receipt& receipt : mobageSDK_.pendingPurchases())
            onPurchaseVerify(receipt, [](const std::string& message) {
                Log::w("A transaction of an earlier run stays open: " + message, LogTag::PAYMENTS);
            });
    };
    mobageSDK_.getProductDetails(getProductsServices(), firstAnswer(this, take));
}

void TesselMobagePaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete&,
                                                       const OnError&) {
    // If the purchase can't begin, no window is closed and no request is sent.
    if (!beginPurchase(order)) return;
    // Stays up through the credential and the authorization. Every way out of these two steps has
    // to hide it: onAuthorizeResult on success, onGetTempCridentialFromServerFailed otherwise.
    SceneGameProgressManager::instance().showProgress(*this);
    WindowsManager::instance().closeAll();
    HttpRequestHelper::makeRequestToGameServer(
        "api/mobage/get_temp_cridentials",
        {{"farm_id", player().farmID()},
         {"mobage_env_path", mobageEnvironment},
         {"game_family_name", StaticConfig::GAME_FAMILY_NAME}},
        whileAlive(this, [this](const Json& response) { onGetTempCridentialFromServerSuccess(response); }),
        whileAlive(this, [this](const std::string& error) { onGetTempCridentialFromServerFailed(error); }));
}

void TesselMobagePaymentsApiWrapper::onGetTempCridentialFromServerSuccess(const Json& response) {
    Log::i("onGetTempCridentialFromServerSuccess: Start", LogTag::PAYMENTS);
    // Comes first, because the token further down is read from inside "result".
    if (!response.has("result")) return onGetTempCridentialFromServerFailed("error responce info");
    if (!isConfirmed(response)) return onGetTempCridentialFromServerFailed("status is not OK");
    mobageSDK_.authorizeToken(response["result"]["oauth_token"].asText(),
                              firstAnswer(this, [this](bool result) { onAuthorizeResult(result); }));
}

// All his windows were closed for the purchase, so he hears why nothing comes of it.
void TesselMobagePaymentsApiWrapper::onGetTempCridentialFromServerFailed(const std::string& message) {
    Log::w("TesselMobagePaymentsApiWrapper->onGetTempCridentialFromServerFailed: " + message,
           LogTag::PAYMENTS);
    SceneGameProgressManager::instance().hideProgress(*this);
    // Without this the flag could outlive the failed attempt, and the next onPurchaseVerify would
    // show progress because of it.
    isThirdPartyPaymentWindowActive = false;
    MessageBoxUtil::showMessage(GameContext::text->getIssueOnPurchaseMessage());
}

void TesselMobagePaymentsApiWrapper::onAuthorizeResult(bool result) {
    if (!result) {
        // Reports the failed connection first, then takes the common way out, which hides the
        // progress and tells the player.
        onConnectFailed("Mobage IAP connect failed...");
        return onGetTempCridentialFromServerFailed("TesselMobagePaymentsApiWrapper->onSDKInitResult failed");
    }
    Log::i("Mobage IAP connect completed...", LogTag::PAYMENTS);
    SceneGameProgressManager::instance().hideProgress(*this);  // the store's screen takes its place
    // Serves for a failed payment and for a failed check after it, so both end in onPurchaseFail.
    // The callbacks hold copies, since they may run after this method has returned.
    const auto fail = [this](const std::string& message) { onPurchaseFail(message); };
    mobageSDK_.productPay(
        productService_,
        {.onPaid = [=, this](const ReceiptStore::Receipt& receipt) { onPurchaseVerify(receipt, fail); },
         .onCanceled = [this] { onPurchaseCanceled(); },
         .onFail = fail});
}

void TesselMobagePaymentsApiWrapper::onPurchaseVerify(const ReceiptStore::Receipt& receipt,
                                                      const OnError& onFail) {
    // The flag is taken and cleared in one step. If it was set, progress comes back for the time
    // of the check; if not, as for a receipt checked with no purchase open, the check runs unseen.
    if (std::exchange(isThirdPartyPaymentWindowActive, false))
        SceneGameProgressManager::instance().showProgress(*this);
    // Holds its own copies of the receipt and of onFail, as the answer comes after the caller's
    // references may be gone.
    const auto take = [=, this](const Json& response) {
        SceneGameProgressManager::instance().hideProgress(*this);
        if (!response.has("result"))
            return onFail("onGetResultOnVerifyFromServer-> error responce server info");
        if (!isConfirmed(response)) return onFail("onGetResultOnVerifyFromServer-> status is not OK");
        // Consumed only once the server has confirmed. After a failed check the receipt isn't
        // consumed, so it can be checked again in a later run.
        mobageSDK_.productConsume(receipt, [](bool) {});  // if not, the server knows it next time
        onPurchaseComplete();
    };
    // A failed request goes through the same handler with an empty answer. That has no "result",
    // so progress is hidden and onFail is called once, just as for an answer that lacks it.
    HttpRequestHelper::makeRequestToGameServer("api/mobage/confirm_purchase",
                                               {{"transaction_id", receipt.token},
                                                {"farm_id", player().farmID()},
                                                {"verifier", receipt.signature},
                                                {"mobage_env_path", mobageEnvironment},
                                                {"game_family_name", StaticConfig::GAME_FAMILY_NAME}},
                                               whileAlive(this, take),
                                               whileAlive(this, [=](const std::string&) { take({}); }));
}

}  // namespace wrenholt
