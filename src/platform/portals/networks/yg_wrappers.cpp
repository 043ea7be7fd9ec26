/*
 * Signs the player in on the portal YG, reads the profile and carries a purchase from the portal's
 * dialog to the game server and back. Calls to the page go through the one YGJsApi, which starts
 * the general script first and the payments script after it, and holds back calls made earlier. A
 * purchase is reported to the server as soon as the portal hands it over, and the page is told to
 * consume it when the server says OK. Purchases left over from before take a second way: they are
 * fetched from the portal, queued for the server, and consumed when its reply lists them.
 */
#include "platform/portals/networks/yg_wrappers.h"

#include "core/data/url_variables.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

using tessel::Json;

// ---- The page ----

void YGJsApi::initialize(std::function<void()> onReady, Page::OnError onError) {
    start_.whenReady(std::move(onReady), std::move(onError));
}

// The payments script is asked for when the general one is ready, so the two start in that order.
// A failure of either reaches the same onError, and when both are ready onReady runs at once.
void YGJsApi::initializePayments(std::function<void()> onReady, Page::OnError onError) {
    initialize([=, this] { paymentsStart_.whenReady(onReady, onError); }, onError);
}

// The page's function gets its arguments as an array, here with a single element. Missing
// parameters go out as [null], as happens for get_purchases.
void YGJsApi::invokeApi(const std::string& method, const Json& parameters, Page::OnResult onResult,
                        Page::OnError onError) {
    // Captures copies, because the call may run long after invokeApi has returned.
    const auto send = [=] {
        Log::i(fmt::format("invoking {0}({1})", method, Page::masked(parameters)), LogTag::YG);
        Page::call(method, Json::array({parameters.orElse(nullptr)}), onResult, onError);
    };
    initialize(send, onError);
}

void YGJsApi::getUserProfile(Page::OnResult onUser, Page::OnError onError) {
    const auto send = [=] {
        Log::i("invoking yg_get_user_data", LogTag::YG);
        Page::call("yg_get_user_data", {}, onUser, onError);
    };
    initialize(send, onError);
}

void YGJsApi::showPaymentsBox(const std::string& serviceID, const std::string& paymentID,
                              std::function<void()> onDone, Page::OnError onError) {
    // The payment id goes along as developerPayload and comes back with the purchase, where the
    // server gets it as payment_id. Without it a purchase couldn't be matched to its order, so the
    // page isn't even asked. payloadOf gives an empty id when the order has no payInvokeInstance.
    if (paymentID.empty()) {
        Analytics::trackShowNewPaimentBox("yg_payment_id_is_empty");
        return answerTo(onError, "payment id is empty");
    }
    // onDone is answered once the request to the server is on its way, not when the server has
    // confirmed. The outcome shows later, through onBalanceChanged or a message to the player.
    const auto take = [this, onDone](const Json& purchase) {
        completePurchaseOnServer(purchase);
        answerTo(onDone);
    };
    const Json order = Json::object({{"id", serviceID}, {"developerPayload", paymentID}});
    initializePayments([=, this] { invokeApi("yg_purchase", order, take, onError); }, onError);
}

void YGJsApi::completePurchaseOnServer(const Json& purchase) {
    Log::i("invoking completePurchaseOnServer developerPayload: " + purchase["developerPayload"].asText(),
           LogTag::YG);
    // The signature and the payload go on as the page gave them, so that the server can do the
    // checking. The field purchase_sing is spelled the same way in checkPendingPayments.
    PortalPaymentsWrapper::askServer(confirmServerUrl,
                                     {{"user_id", player().farmID()},
                                      {"purchase_sing", purchase["sign"]},
                                      {"payment_id", purchase["developerPayload"]}},
                                     std::bind_front(&YGJsApi::onVerifyPurchaseComplete, this),
                                     onVerifyPurchaseFail);
}

void YGJsApi::onVerifyPurchaseComplete(const Json& answer) {
    Log::i("onVerifyPurchase: Start", LogTag::YG);
    // An answer without "result" counts as a failed request: the player gets the message and
    // onBalanceChanged isn't raised. With a result the event is raised even if the status isn't
    // OK.
    if (!answer.has("result")) return onVerifyPurchaseFail({});
    if (answer["result"]["status"].asText() == "OK")
        Page::call("consume_purchase");
    else
        PortalPaymentsWrapper::tellOfPurchaseIssue();
    onBalanceChanged.raise();
}

void YGJsApi::onVerifyPurchaseFail(const std::string&) {
    Log::i("onVerifyPurchase: Fail", LogTag::YG);
    PortalPaymentsWrapper::tellOfPurchaseIssue();
}

// Waits for both scripts, since the portal's list of purchases belongs to the payments part.
void YGJsApi::processCheckPurchases(Page::OnResult onPurchases, Page::OnError onError) {
    initializePayments([=, this] { invokeApi("get_purchases", {}, onPurchases, onError); }, onError);
}

// Has no handlers, so nobody hears whether the page has consumed them.
void YGJsApi::processConsumeVerificationPurchases(const Json& purchases) {
    invokeApi("consume_purchases", purchases, {}, {});
}

// ---- The network ----

void YgSocialWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    Log::i("Initializing YG Social API", LogTag::SOCIAL);
    // The key is read now, but it is handed over when the page has started. If the start fails,
    // onError is called instead.
    YGJsApi::instance().initialize(
        handOverLater("YgSocialWrapper", AuthMethod::yg_key, authKey(), onComplete, onError), onError);
}

void YgSocialWrapper::loadOwnProfile(const OnOwnProfile& onProfile) {
    // Both outcomes answer onProfile. After an error it gets null, and getPlayerData then makes do
    // with the profile under the viewer's id.
    YGJsApi::instance().getUserProfile([onProfile](const Json& user) { onProfile(loadProfileData(user)); },
                                       [onProfile](const std::string&) { onProfile(nullptr); });
}

SocialProfile* YgSocialWrapper::loadProfileData(const Json& user) {
    Log::i("loadProfile #" + Page::masked(user), LogTag::YG);
    // A user without a usable id gives null here, before anything is written to a profile.
    SocialProfile* profile = profileOf(user["id"], SocialPlatform::YG);
    if (!profile) return nullptr;
    const std::string name = Page::textOf(user["name"]).value_or("");
    profile->setFullName(name.empty() ? GameContext::text->getUnknownCharacterName() : name);
    // avatarUrlSmall goes before photoUrlSmall. If neither holds a text, the photo that the
    // profile already has is left alone.
    const std::string photo = Page::textOf(user["avatarUrlSmall"].orElse(user["photoUrlSmall"])).value_or("");
    if (!photo.empty()) profile->setPhotoUrl(photo);
    Log::i(
        fmt::format("User profile loaded (uid={}, name={})", profile->socialUID, profile->originalFullName()),
        LogTag::YG);
    return profile;
}

// ---- Payments ----

void YgPaymentsWrapper::start(const OnComplete& onComplete, const OnError& onError) {
    Log::i("Initializing YG Payments API", LogTag::PAYMENTS);
    // Linked before the scripts start, so that no change of the balance is missed.
    forwardBalanceOf(YGJsApi::instance().onBalanceChanged);
    const auto goOn = [onComplete] {
        // Started ahead of the first purchase, without handlers and without waiting: the game goes
        // on even if this fails, and the next one who needs payments tries again.
        YGJsApi::instance().initializePayments({}, {});
        onComplete();
    };
    YGJsApi::instance().initialize(goOn, onError);
}

void YgPaymentsWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                const OnError& onError) {
    YGJsApi::instance().showPaymentsBox(order.serviceID, payloadOf(order), onComplete, onError);
}

void YgPaymentsWrapper::checkPendingPayments() {
    // The signature is sent together with the list it came with. An empty list ends here, so the
    // server isn't bothered.
    const auto take = [](const Json& answer) {
        Log::i("Data purchases from yandex " + Page::masked(answer), LogTag::PAYMENTS);
        if (answer["purchases_data"].empty())
            return Log::i("Data purchases from yandex is empty!!!", LogTag::PAYMENTS);
        reportPending({{"purchase_sing", answer["sign"]}, {"check_yg_payments", "true"}},
                      answer["purchases_data"]);
    };
    YGJsApi::instance().processCheckPurchases(take, {});
}

void YgPaymentsWrapper::consumePendingPayments(const Json& verificationPayments) {
    Log::i("consumePendingPayments " + Page::masked(verificationPayments), LogTag::PAYMENTS);
    // The server's reply decides what is consumed. If the member is missing or isn't an array, the
    // purchases stay with the portal.
    if (const Json purchases = verificationPayments["yg_consume_purchases"]; purchases.isArray())
        YGJsApi::instance().processConsumeVerificationPurchases(purchases);
}

}  // namespace wrenholt
