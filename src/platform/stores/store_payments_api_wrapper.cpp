/*
 * Takes a store from its start to the end of a purchase. init waits for the payment set, the
 * store's own onPaymentSetManagerInitialized then asks for products, and onReceiveProductDetails
 * opens the store with the first list that isn't empty. From then on prices come from that list
 * and beginPurchase can let orders through. A purchase ends as complete, canceled or failed, and
 * of these only the failure reloads the game.
 */
#include "platform/stores/store_payments_api_wrapper.h"

#include "core/data/log.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/login/api_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void StorePaymentsApiWrapper::init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
                                   const OnError& onError) {
    // The base gets an empty completion callback, because completion is reported from
    // onReceiveProductDetails, once there are prices.
    PaymentsApiWrapper::init(platformWrapper, {}, onError);
    Log::i(title_ + " IAP initialization started...", LogTag::PAYMENTS);
    onCompleteInitialized_ = onComplete;
    onErrorInitialized_ = onError;
    productType_ = std::to_string(ApiManager::PAY_SET_TYPE);  // also of what an earlier run left unfinished
    PaymentsSetManager& payments = PaymentsSetManager::instance();
    if (payments.initialized()) return onPaymentSetManagerInitialized();
    payments.onReneitilized.addOnce(this, [this] { onPaymentSetManagerInitialized(); });
}

void StorePaymentsApiWrapper::onReceiveProductDetails(const ProductDetails& details) {
    if (details.empty()) {
        const std::string message = title_ + " IAP payment is not initialized";
        // Without a service id for this platform there is nothing to wait for, so the store just
        // stays closed. Otherwise an empty answer counts as a failed connection and is tried
        // again.
        return getProductsServices().empty() ? Log::i(message, LogTag::PAYMENTS) : connectAgainLater(message);
    }
    productDetailList_ = details;
    // A later list only replaces the prices; what follows runs once.
    if (std::exchange(isReady_, true)) return;
    Log::i(title_ + " IAP payment init completed...", LogTag::PAYMENTS);
    if (onCompleteInitialized_) onCompleteInitialized_();
    WindowsManager::instance().refreshOpened();  // they may show prices
    GameContext::eventManager->onPaymentsApiWrapperInitialized.raise();
}

void StorePaymentsApiWrapper::onConnectFailed(const std::string& message) const {
    if (onErrorInitialized_) onErrorInitialized_(message);
}

void StorePaymentsApiWrapper::connectAgainLater(const std::string& message) {
    // The flag is never cleared, so onError hears of one failure however many tries follow. Each
    // try starts again from the store's own first step.
    if (!std::exchange(hasFailedToConnect_, true)) onConnectFailed(message);
    TimerHelper::setTimeout(whileAlive(this, [this] { onPaymentSetManagerInitialized(); }), retrySeconds);
}

std::string StorePaymentsApiWrapper::getProductServicesForCost(const std::string& costName) const {
    return PaymentsSetManager::instance().getServiceValueByName(costName, paymentPlatform());
}

std::vector<std::string> StorePaymentsApiWrapper::getProductsServices() const {
    std::vector<std::string> services;
    for (const std::string& cost : PaymentsSetManager::instance().getCostNames())
        if (const std::string id = getProductServicesForCost(cost); !id.empty()) services.push_back(id);
    return services;
}

std::array<std::string, 3> StorePaymentsApiWrapper::currencyForms() const {
    // Returns in its first pass: the first product's currency stands for all three forms.
    for (const auto& [id, product] : productDetailList_)
        return {product.currencyForm, product.currencyForm, product.currencyForm};
    return {"USD", "USD", "USD"};
}

// The store's own price counts first: 1.5 for a count of 3 gives 4.5. Without a product the base's
// value is divided by 100, so 450 also gives 4.5. The warning waits for isReady_, as before that
// no product can be found.
float StorePaymentsApiWrapper::getExchangedCurrency(const std::string& costName, int count) const {
    if (const ProductDetail* product = productDetailList_.find(getProductServicesForCost(costName)))
        return product->price * static_cast<float>(count);
    const float value = PaymentsApiWrapper::getExchangedCurrency(costName, count);
    if (isReady_)
        Log::w(fmt::format("Unable to get exchanged currency for cost {0}: no product with name '{1}'.",
                           value, costName),
               LogTag::PAYMENTS);
    return value / 100;
}

bool StorePaymentsApiWrapper::beginPurchase(const PaymentOrder& order) {
    // initialized() is virtual, so a store can add conditions of its own. A refused order leaves
    // the fields below as they were.
    if (!initialized()) {
        Log::w("showNewPaymentBox fail:False_" + order.serviceID, LogTag::PAYMENTS);
        return false;
    }
    productType_ = order.productType;
    productService_ = order.serviceID;
    isThirdPartyPaymentWindowActive = true;
    return true;
}

void StorePaymentsApiWrapper::onPurchaseComplete() {
    isThirdPartyPaymentWindowActive = false;
    onBalanceChanged.raise(tessel::Json());
}

void StorePaymentsApiWrapper::onPurchaseCanceled() {
    Log::w("IAP onPurchaseCanceled:", LogTag::PAYMENTS);
    isThirdPartyPaymentWindowActive = false;
}

void StorePaymentsApiWrapper::onPurchaseFail(const std::string& errorMessage) {
    Log::w("IAP onPurchaseFail:" + errorMessage, LogTag::PAYMENTS);
    isThirdPartyPaymentWindowActive = false;
    PaymentsSetManager::instance().resetInitizalization();
    Game::instance().reloadGame(localized("UiServerErrorMessage"));
}

}  // namespace wrenholt
