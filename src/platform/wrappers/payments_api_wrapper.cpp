/*
 * Holds what the stores have in common and links a payment to the game server. Init connects
 * onBalanceChanged to refreshBalance, so a store that raises the event gets a REFRESH_GAME_BALANCE
 * action queued with its signature. The platform is kept before that connection is made, because
 * refreshBalance reads it. The other methods turn settings and orders into prices, texts and icon
 * addresses.
 */
#include "platform/wrappers/payments_api_wrapper.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/language_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

void PaymentsApiWrapper::init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
                              const OnError&) {
    Log::i(fmt::format("Initializing payments ({0})", tessel::enumText(paymentPlatform())), LogTag::PAYMENTS);
    platform_ = &platformWrapper;
    // Cleared first, so that a repeated init leaves refreshBalance registered once. Other
    // listeners go too and have to be added after init.
    onBalanceChanged.clear();
    onBalanceChanged.add(this, &PaymentsApiWrapper::refreshBalance);
    initialized_ = true;
    if (onComplete) onComplete();
}

// The store's signature proves the payment to the game server. It is nothing for the log.
void PaymentsApiWrapper::refreshBalance(const Json& result) {
    URLVariables variables;
    // Empty until a store has set it, as when a pending payment is told of before any box was
    // shown.
    if (!productType_.empty()) variables.set("product_id", productType_);
    variables.set("signed_request", result["signed_request"]);
    if (platform_->isLocal()) variables.set("test_payment", "true");
    Log::i("onBalanceChanged:: Current service_id: " + productType_, LogTag::PAYMENTS);
    GameActionProcessor::actionsQueue().enqueueAction(Command::REFRESH_GAME_BALANCE, variables);
}

std::string PaymentsApiWrapper::currencyIconUrl() const {
    return useCurrencyIconAsShopComponent() ? ResourcePaths::getItemBundleSpecificUrl(currencyIcon()) : "";
}

void PaymentsApiWrapper::showGamePaymentWindow(PaymentType type) const {
    WindowProvider::showGameShopWindow(type);
}

// A float before any override divides it, so the local store's 1490 / 100 gives 14.9 and not 14.
float PaymentsApiWrapper::getExchangedCurrency(const std::string& costName, int count) const {
    return static_cast<float>(PaymentsSetManager::instance().getCostValueByName(costName, count));
}

std::string PaymentsApiWrapper::getPaymentWindowMessage(const Json& orderInfo) const {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(orderInfo["type"].asText());
    // An item that the settings don't know gives an empty text.
    if (!item) return {};
    // With an amount of 3 the text says 3; with 0 and a "check_amount" of 5 it says 5.
    const int amount = orderInfo["amount"].asInt();
    return LanguageHelper::getObjectsPluralFormWithQuantity(
        *item, amount < 1 ? orderInfo["check_amount"].asInt() : amount);
}

std::string PaymentsApiWrapper::getIconPaymentUrl(const Json& orderInfo) const {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(orderInfo["type"].asText());
    return item ? ResourcePaths::getItemUrl(item->iconName, "getIconPaymentUrl") : "";
}

}  // namespace wrenholt
