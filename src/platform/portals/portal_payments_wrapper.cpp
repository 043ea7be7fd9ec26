/*
 * Gives the portals' stores a common frame: init and the payment box are fixed here, and a network
 * fills in start and showBox. The frame makes sure that showBox gets callbacks it can call
 * unchecked. Purchases reach the game server in two ways, by a direct request whose answer is
 * awaited, or as an action in the game's queue. Both add the product set and the name of the game.
 */
#include "platform/portals/portal_payments_wrapper.h"

#include "core/commands/game_action_processor.h"
#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payment_set.h"
#include "platform/login/api_manager.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void PortalPaymentsWrapper::init(PlatformApiWrapper& platformWrapper, const OnComplete& onComplete,
                                 const OnError& onError) {
    // The base gets no callbacks, because the store isn't ready until start says so. With them,
    // the caller could be told too early.
    PaymentsApiWrapper::init(platformWrapper, {}, {});
    // Wrapped so that start can call it even if init was given none. onError is passed on as it
    // came and may be missing.
    start([onComplete] { answerTo(onComplete); }, onError);
}

void PortalPaymentsWrapper::showNewPaymentBox(const PaymentOrder& order, const OnComplete& onComplete,
                                              const OnError& onError) {
    // Done before the box opens, as the portal's dialog would otherwise lie behind the game.
    Page::leaveFullScreen();
    productType_ = order.productType;
    const auto fail = [onError](const std::string& message) {
        // An error has one listener: the caller if there is one, otherwise the player. They don't
        // both get it.
        onError ? onError(message) : MessageBoxUtil::showMessage(localized("msgPaymentFailed"));
    };
    showBox(
        order, [onComplete] { answerTo(onComplete); }, fail);
}

void PortalPaymentsWrapper::askServer(std::string_view page, URLVariables form, Page::OnResult onAnswer,
                                      Page::OnError onError) {
    // form is a copy, so these additions don't show up at the caller.
    form.set("product_id", ApiManager::PAY_SET_TYPE);
    form.set("game_family_name", StaticConfig::GAME_FAMILY_NAME);
    HttpRequestHelper::makeRequestToGameServer(page, form, std::move(onAnswer), std::move(onError));
}

void PortalPaymentsWrapper::tellOfPurchaseIssue() {
    const LocalizationManager& text = *GameContext::text;
    MessageBoxUtil::showMessage(text.getIssueOnPurchaseMessage(), "OK", {}, text.getMessageString());
}

void PortalPaymentsWrapper::reportPending(URLVariables variables, const tessel::Json& purchases) {
    variables.set("game_family_name", StaticConfig::GAME_FAMILY_NAME);
    variables.set("product_id", ApiManager::PAY_SET_TYPE);
    variables.set("purchases_data", purchases.write());
    // Joins the queue of game actions and gives no answer here. A network that must react to the
    // reply does so in consumePendingPayments.
    GameActionProcessor::actionsQueue().enqueueAction(Command::REFRESH_GAME_BALANCE, variables);
}

std::string PortalPaymentsWrapper::payloadOf(const PaymentOrder& order) {
    // Empty for an order without an instance. A network that can't do without the id has to check
    // for that, as YG does.
    return order.payInvokeInstance ? order.payInvokeInstance->developerPayloadId : "";
}

std::array<std::string, 3> PortalPaymentsWrapper::localizedForms(std::string_view key) {
    const std::vector<std::string> forms = GameContext::text->getSequence(key, 3);
    // Three forms are taken by position, so the text under this key must have all three.
    return {forms[0], forms[1], forms[2]};
}

}  // namespace wrenholt
