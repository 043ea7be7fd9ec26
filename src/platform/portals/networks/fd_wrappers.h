// The portal FD. It sells from a catalogue of its own, and keeps a purchase until the game server says that
// it may be consumed. Friends are the connected players, of whom it tells no more than their ids.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

// What is missing in these two, or of another type, is logged and stays empty.
struct FdProduct {
    // Explicit, yet a whole JSON array can still be turned into products, as a vector builds each
    // element directly.
    explicit FdProduct(const tessel::Json& data);

    // `id` is matched against the service value of a cost. `price` is the portal's text, while
    // calculations use `priceAmount`.
    std::string id, price;
    float priceAmount = 0;
    std::string priceCurrencyCode;
};

// What the page tells of one purchase. The token, the signed request and the payload are what the
// game server needs to verify it.
struct FdPurchase {
    explicit FdPurchase(const tessel::Json& data);

    // The game's own payment id, given to the page with the order and returned here.
    std::string developerPayload;
    bool isConsumed = false;
    std::string paymentActionType, paymentId, productId, purchasePlatform, purchasePrice, purchaseTime;
    std::string purchaseToken, signedRequest;
};

// The one way to the page for both wrappers below. Being a singleton, it can be captured as `this`
// in answers that come late, and its event outlives a single purchase.
class FdJsApi : public Singleton<FdJsApi> {
public:
    using Json = tessel::Json;
    // These three are names of functions to call on the page and also the keys under which the
    // results come back, so both uses change together.
    static constexpr const char* USER_FIELD_UID = "getID";
    static constexpr const char* USER_FIELD_FIRST_NAME = "getName";
    static constexpr const char* USER_FIELD_PHOTO_URL = "getPhoto";
    static constexpr std::string_view SIGN_SERVER_URL = "api/fd/confirm_purchase";

    FdJsApi();

    // Callbacks may be left out when nobody waits for the answer, as with invitations.
    static void invokeApi(const std::string& function, const Json& parameter = {},
                          Page::OnResult onResult = {}, Page::OnError onError = {});
    static SocialProfile* loadProfile(const Json& user);
    // `onDone` tells that the page has sold, onBalanceChanged that the server has agreed.
    void showPaymentsBox(const std::string& serviceID, const std::string& paymentID,
                         std::function<void()> onDone, Page::OnError onError);

    // The game server has confirmed a purchase.
    tessel::Event<> onBalanceChanged;

private:
    void completePurchaseOnServer(const FdPurchase& purchase);
    void onPurchaseVerificationComplete(const Json& answer);
};

// Friends are known by id alone, so profiles other than the player's own are not loaded.
class FdSocialApiWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::FD; }
    Text inviterID() const override { return invitingReferer(); }
    bool needSendNotificationRequestFromServer() const override { return true; }
    bool supportsFriendInvitations() const override { return true; }

    // Answers at once with an empty list, so that a caller waiting for profiles can go on.
    void getProfiles(const Ids&, const Ids&, const OnProfiles& onProfiles) override { onProfiles({}); }
    void loadFriends(FriendState, OnIds onIds, const OnError& onError) override;
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // Calls nobody.
    void showInviteBox(const Ids&, const OnComplete&, const OnError&) override {
        FdJsApi::invokeApi("inviteFriends");
    }
    void showShareInterface() override { FdJsApi::invokeApi("newsfeedShare"); }

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    // The player's profile has a page function of its own, so it does not go through getProfiles.
    void loadOwnProfile(const OnOwnProfile& onProfile) override;
    Ids defaultSocialUserfields() const override {
        return {FdJsApi::USER_FIELD_UID, FdJsApi::USER_FIELD_FIRST_NAME, FdJsApi::USER_FIELD_PHOTO_URL};
    }
};

// Prices come from the portal's catalogue where it has the product, otherwise from the game's own
// US prices.
class FdPaymentsApiWrapper : public PortalPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_FD_; }
    std::string currency() const override { return "usd"; }
    bool useCurrencyIconAsShopComponent() const override { return false; }
    std::array<std::string, 3> currencyForms() const override;
    float getExchangedCurrency(const std::string& costName, int count) const override;

    // The first half of settling old purchases: it reports them. consumePendingPayments is the
    // second, driven by the server's answer.
    void checkPendingPayments() override;
    void consumePendingPayments(const tessel::Json& verificationPayments) override;

private:
    void start(const OnComplete& onComplete, const OnError&) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
    void parseProductsData(const tessel::Json& data);

    // Empty until the page has answered, and after a failed load; each reader has to allow for
    // that.
    std::vector<FdProduct> products_;
};

}  // namespace wrenholt
