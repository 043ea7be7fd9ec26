/*
 * Runs login, friends, the shop and purchases over the `FdScript` functions of the page. Calls go
 * through FdJsApi::invokeApi, and the JSON that comes back is read into profiles, products or
 * purchases. A purchase takes two steps: the page sells it, then the game server verifies it, and
 * only an "OK" from there raises onBalanceChanged. The payments wrapper forwards that event and
 * holds the catalogue, which is loaded in the background and used for prices as soon as it is
 * there. Purchases left over are reported to the server, which names those to consume.
 */
#include "platform/portals/networks/fd_wrappers.h"

#include "core/data/url_variables.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Reads typed fields of one JSON record and names that record in its warnings. It holds a
// reference to the data, so it must not outlive it; the constructors below use it only as a local.
struct FdFields {
    std::string_view record;
    const Json& data;

    // The type test is passed as a pointer to a member of Json, so one function serves text,
    // numbers and flags. There is no conversion: a `priceAmount` sent as the text "1.99" fails
    // isNumber, is logged and comes back as an empty Json.
    Json get(std::string_view key, bool (Json::*isOfType)() const, std::string_view type) const {
        if ((data[key].*isOfType)()) return data[key];
        Log::w(fmt::format("{} -> getDataAs{}: {} is not found", record, type, key));
        return {};
    }
    std::string text(std::string_view key) const { return get(key, &Json::isText, "String").asText(); }
};

}  // namespace

// The page spells the key "productID" with a capital D; the same spelling is used when a purchase
// is asked for.
FdProduct::FdProduct(const Json& data) {
    const FdFields fields{"FdProduct", data};
    id = fields.text("productID");
    price = fields.text("price");
    priceAmount = fields.get("priceAmount", &Json::isNumber, "Float").asFloat();
    priceCurrencyCode = fields.text("priceCurrencyCode");
}

FdPurchase::FdPurchase(const Json& data) {
    const FdFields fields{"FdPurchase", data};
    developerPayload = fields.text("developerPayload");
    isConsumed = fields.get("isConsumed", &Json::isBool, "Bool").asBool();
    paymentActionType = fields.text("paymentActionType");
    paymentId = fields.text("paymentID");
    productId = fields.text("productID");
    purchasePlatform = fields.text("purchasePlatform");
    purchasePrice = fields.text("purchasePrice");
    purchaseTime = fields.text("purchaseTime");
    purchaseToken = fields.text("purchaseToken");
    signedRequest = fields.text("signedRequest");
}

// ---- The page ----

FdJsApi::FdJsApi() {
    // Registered in the constructor, so the page's pauses reach the game only once the singleton
    // has been made.
    Page::bridge().addCallback(
        "fdGamePaused", [](const Json&) { GameContext::eventManager->onGameExternallyPaused.raise(); });
}

// The parameter is wrapped in an array of one, as the page takes a list of arguments. A parameter
// that is itself an array thus arrives as one argument: [a, b] is sent as [[a, b]]. With no
// parameter, no list is sent.
void FdJsApi::invokeApi(const std::string& function, const Json& parameter, Page::OnResult onResult,
                        Page::OnError onError) {
    Page::call("FdScript." + function, parameter.exists() ? Json::array({parameter}) : Json(),
               std::move(onResult), std::move(onError));
}

// Gives null when there is no profile for the user's id. A missing name or photo leaves what the
// profile already has.
SocialProfile* FdJsApi::loadProfile(const Json& user) {
    SocialProfile* profile = PortalSocialWrapper::profileOf(user[USER_FIELD_UID], SocialPlatform::FD);
    if (!profile) return nullptr;
    if (const auto name = Page::textOf(user[USER_FIELD_FIRST_NAME])) profile->setFirstName(*name);
    if (const auto url = Page::textOf(user[USER_FIELD_PHOTO_URL])) profile->setPhotoUrl(*url);
    Log::i(fmt::format("Profile data loaded -> uid:{}, firstName:{}, photoUrl:{}", profile->socialUID,
                       profile->firstName(), user[USER_FIELD_PHOTO_URL].asText()));
    return profile;
}

void FdJsApi::showPaymentsBox(const std::string& serviceID, const std::string& paymentID,
                              std::function<void()> onDone, Page::OnError onError) {
    // The payment id is what ties the purchase to the order on the game server, so without one the
    // page is not asked to sell.
    if (paymentID.empty()) {
        const std::string failure = "FdJsApi -> showPaymentsBox failed: payment id is invalid";
        Log::e(failure);
        return answerTo(onError, failure);
    }
    // onDone is answered as soon as the page has sold, before the server has checked anything. It
    // must not be taken as proof that the goods were granted: onBalanceChanged tells of that.
    const auto take = [this, onDone](const Json& purchase) {
        answerTo(onDone);
        completePurchaseOnServer(FdPurchase(purchase));
    };
    // The payment id travels as `developerPayload`, is read back from the purchase and goes to the
    // server as `payment_id`.
    invokeApi("purchaseProduct", Json::object({{"productID", serviceID}, {"developerPayload", paymentID}}),
              take, std::move(onError));
}

void FdJsApi::completePurchaseOnServer(const FdPurchase& purchase) {
    const auto fail = [](const std::string& error) {
        Log::e("FdJsApi -> completePurchaseOnServer purchase verification failed: " + error);
        PortalPaymentsWrapper::tellOfPurchaseIssue();
    };
    // The token and the signed request are passed on as the page gave them; the check itself is
    // done by the server.
    PortalPaymentsWrapper::askServer(SIGN_SERVER_URL,
                                     {{"user_id", player().farmID()},
                                      {"purchase_token", purchase.purchaseToken},
                                      {"signed_request", purchase.signedRequest},
                                      {"payment_id", purchase.developerPayload}},
                                     std::bind_front(&FdJsApi::onPurchaseVerificationComplete, this), fail);
}

void FdJsApi::onPurchaseVerificationComplete(const Json& answer) {
    const Json status = answer["result"]["status"];
    if (status.exists())
        Log::i("FdJsApi -> onPurchaseVerificationComplete: " + status.asText());
    else
        Log::w("FdJsApi -> onPurchaseVerificationComplete fail: data is not provided");
    // Anything but exactly "OK", a missing status included, tells the player of a purchase issue
    // and leaves the balance event unraised.
    status.asText() == "OK" ? onBalanceChanged.raise() : PortalPaymentsWrapper::tellOfPurchaseIssue();
}

// ---- The network ----

void FdSocialApiWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    Log::i("FdSocialApiWrapper -> initInternal is calling", LogTag::SOCIAL);
    FdJsApi::instance();  // hears of pauses from now on
    // handOverLater gives back a function. It is called on the spot, as there is no start of the
    // page to wait for here.
    handOverLater("FdSocialApiWrapper", AuthMethod::fd_key, authKey(), onComplete, onError)();
}

// The names asked for are also the keys of the answer, which is why loadProfile can read it. On
// failure onProfile gets null, so the caller is answered either way.
void FdSocialApiWrapper::loadOwnProfile(const OnOwnProfile& onProfile) {
    FdJsApi::invokeApi(
        "enqueueGetPlayerData",
        Json::object({{"getUserDataFunctionNames", Page::joined(defaultSocialUserfields())}}),
        [onProfile](const Json& user) { onProfile(FdJsApi::loadProfile(user)); },
        [onProfile](const std::string&) { onProfile(nullptr); });
}

// The state is ignored: the same connected players are given for each one.
void FdSocialApiWrapper::loadFriends(FriendState, OnIds onIds, const OnError& onError) {
    FdJsApi::invokeApi(
        "getConnectedPlayers", Json::object(), [onIds](const Json& list) { onIds(Page::idsIn(list, "id")); },
        onError);
}

void FdSocialApiWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    showInviteBox({}, {}, {});
}

// ---- Payments ----

void FdPaymentsApiWrapper::start(const OnComplete& onComplete, const OnError&) {
    Log::i("Initializing FD Payments API", LogTag::PAYMENTS);
    // Joined before anything can be bought, so that the first confirmed purchase is already heard.
    forwardBalanceOf(FdJsApi::instance().onBalanceChanged);
    FdJsApi::invokeApi("getProducts", {},
                       whileAlive(this, [this](const Json& data) { parseProductsData(data); }),
                       [](const std::string& error) {
                           Log::e("FdPaymentsApiWrapper -> cacheProducts: " + error, LogTag::PAYMENTS);
                       });
    // The catalogue is not waited for, and its failure is only logged. Until it arrives, prices
    // come from the fallback in getExchangedCurrency and the currency is "USD".
    onComplete();
}

// Data of the wrong shape leaves the earlier catalogue as it was; an array replaces it as a whole.
void FdPaymentsApiWrapper::parseProductsData(const Json& data) {
    if (!data.exists() || data.isNull()) return Log::i("FdJsApi -> parseProductsData: data is null");
    if (!data.isArray()) return Log::i("FdJsApi -> parseProductsData: data as array is null");
    products_ = std::vector<FdProduct>(data.begin(), data.end());
    // A product without an id cannot be bought, and it would match an empty service value in the
    // price search.
    std::erase_if(products_, [](const FdProduct& product) { return product.id.empty(); });
}

// One currency is taken for the whole catalogue, that of its first product.
std::array<std::string, 3> FdPaymentsApiWrapper::currencyForms() const {
    const std::string code = products_.empty() ? "USD" : products_.front().priceCurrencyCode;
    return {code, code, code};
}

float FdPaymentsApiWrapper::getExchangedCurrency(const std::string& costName, int count) const {
    const std::string prefix = "FdPaymentsApiWrapper -> getExchangedCurrency: ";
    if (products_.empty()) Log::w(prefix + "products list is empty", LogTag::PAYMENTS);
    const auto product = std::ranges::find(
        products_, PaymentsSetManager::instance().getServiceValueByName(costName, paymentPlatform()),
        &FdProduct::id);
    // The portal's own price is used as it stands: 1.99 for a count of 3 gives 5.97.
    if (product != products_.end()) return product->priceAmount * static_cast<float>(count);
    Log::w(prefix + "no product with name " + costName, LogTag::PAYMENTS);
    // The base price is in cents and the catalogue's in whole units, hence the division: 599
    // becomes 5.99.
    return PaymentsApiWrapper::getExchangedCurrency(costName, count) / 100;
}

void FdPaymentsApiWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                   const OnError& onError) {
    if (!order.payInvokeInstance) {
        Log::e("FdPaymentsApiWrapper -> showNewPaymentBox fail: payment set is invalid", LogTag::PAYMENTS);
        return onError("Payment set is invalid");
    }
    FdJsApi::instance().showPaymentsBox(order.serviceID, payloadOf(order), onComplete, onError);
}

// Hands purchases that the page still holds to the game server, under the flag
// `check_fd_payments`. When there are none, the server is not asked.
void FdPaymentsApiWrapper::checkPendingPayments() {
    FdJsApi::invokeApi("getPurchases", {}, [](const Json& purchases) {
        const std::string prefix = "FdPaymentsApiWrapper -> processCheckPurchasesOnServer";
        Log::i(prefix + " got pending purchases: " + Page::masked(purchases), LogTag::PAYMENTS);
        if (!purchases.isArray() || purchases.empty())
            return Log::i(prefix + ": data is null or empty", LogTag::PAYMENTS);
        reportPending({{"check_fd_payments", "true"}}, purchases);
    });
}

void FdPaymentsApiWrapper::consumePendingPayments(const Json& verificationPayments) {
    Log::i("FdPaymentsApiWrapper -> consumePendingPayments: " + Page::masked(verificationPayments),
           LogTag::PAYMENTS);
    // Only what the server lists is consumed. Without an array under this key nothing is sent to
    // the page, and the purchases stay there.
    if (const Json purchases = verificationPayments["fd_consume_purchases"]; purchases.isArray())
        FdJsApi::invokeApi("consumePurchases", purchases);
}

}  // namespace wrenholt
