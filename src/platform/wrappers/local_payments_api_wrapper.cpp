/*
 * Plays a store with a question box. Agreeing to it stores the receipt, calls the caller back and
 * raises onBalanceChanged, which the base class turns into a request to the game server. When
 * pending payments are checked, that event is raised again if the stored receipt belongs to the
 * set that is still unconfirmed.
 */
#include "platform/wrappers/local_payments_api_wrapper.h"

#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/login/api_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::array<std::string, 3> LocalPaymentsApiWrapper::currencyForms() const {
    return {localized("playToken1"), localized("playToken2"), localized("playToken3")};
}

void LocalPaymentsApiWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                                                const OnError&) {
    GameContext::apiManager->platform->setFullScreen(false);
    // Read by the base class when the event is raised, so it has to be set before the player can
    // answer.
    productType_ = order.productType;
    const std::string receipt = order.payInvokeInstance ? order.payInvokeInstance->developerPayloadId : "";
    // The box takes taps until it has gone, but only the first answer counts.
    const auto isAnswered = std::make_shared<bool>(false);
    // Copies the receipt and the callback, since the box is answered after this call and its
    // references may be gone.
    const auto pay = [=, this] {
        if (std::exchange(*isAnswered, true)) return;
        // Saved before anyone is told, so that checkPendingPayments has a receipt to compare if
        // the telling gets lost.
        GameContext::localStorageProvider->setLastReceipt(receipt);
        GameContext::localStorageProvider->save();
        if (onComplete) onComplete();
        tellOf(receipt);
    };
    // The inner call takes the spaces out first, or those already there would double: "Hay,Corn,
    // Oats" becomes "Hay,Corn,Oats" and then "Hay, Corn, Oats".
    const std::string goods =
        StringHelper::replaceAll(StringHelper::replaceAll(order.message, ", ", ","), ",", ", ");
    // The price is in hundredths and a double, so 1490 is written as 14.9. Cancelling sets the
    // shared flag, after which a tap on the other button does nothing.
    const MessageWindowDescriptor question = {
        .type = MessageWindowType::ASK,
        .titleText = localized("uiLocalStoreTitle"),
        .descriptionText = tessel::formatText(localized("msgLocalStoreQuestion"), goods,
                                              LanguageHelper::formatCurrency(order.votes / 100)),
        .button1Text = localized("btnBuy"),
        .button1Action = whileAlive(this, pay),
        .button2Text = localized("btnCancel"),
        .button2Action = [isAnswered] { *isAnswered = true; }};
    WindowProvider::showWindow(Windows::MessageWindow, {{"wndDescriptor", question}});
}

void LocalPaymentsApiWrapper::checkPendingPayments() {
    const PaymentSet* unconfirmed = PaymentsSetManager::instance().payInvokeInstance();
    if (unconfirmed && GameContext::localStorageProvider->lastReceipt() == unconfirmed->developerPayloadId)
        tellOf(std::string(unconfirmed->developerPayloadId));
}

void LocalPaymentsApiWrapper::tellOf(const std::string& receipt) {
    // An order without a set has an empty receipt, and the event then carries no "signed_request".
    onBalanceChanged.raise(receipt.empty() ? tessel::Json()
                                           : tessel::Json::object({{"signed_request", receipt}}));
}

}  // namespace wrenholt
