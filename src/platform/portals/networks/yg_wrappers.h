// The portal YG. It has no friends, requests or wall. It keeps a purchase until the game consumes it, which
// happens only when the game server has confirmed it: at once, or at the next start.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

// Shared by the social and the payments wrapper, so the general script is started once for both.
// Being a singleton, it can be captured as this in calls that answer much later.
class YGJsApi : public Singleton<YGJsApi> {
public:
    using Json = tessel::Json;
    static constexpr std::string_view confirmServerUrl = "api/yg/yg_callback";

    void initialize(std::function<void()> onReady, Page::OnError onError);
    void initializePayments(std::function<void()> onReady, Page::OnError onError);
    // Waits until the page is ready.
    void invokeApi(const std::string& method, const Json& parameters, Page::OnResult onResult,
                   Page::OnError onError);
    void getUserProfile(Page::OnResult onUser, Page::OnError onError);

    void showPaymentsBox(const std::string& serviceID, const std::string& paymentID,
                         std::function<void()> onDone, Page::OnError onError);
    void processCheckPurchases(Page::OnResult onPurchases, Page::OnError onError);
    void processConsumeVerificationPurchases(const Json& purchases);

    // Raised when the server has answered about a purchase, whatever its status, but not when the
    // request itself failed. YgPaymentsWrapper::start passes it on to the game's own event.
    tessel::Event<> onBalanceChanged;

private:
    void completePurchaseOnServer(const Json& purchase);
    void onVerifyPurchaseComplete(const Json& answer);
    // Static, as it needs nothing of the object: it logs and tells the player. It also serves for
    // an answer that has no result.
    static void onVerifyPurchaseFail(const std::string& error);

    // The login waits for this one. If it fails, the callers get the failure text and a later call
    // starts it again.
    PageStart start_{{"api_yg_init", "initializing external yg api",
                      "calling yg_init_player failed. cant load the game", LogTag::YG}};
    // Kept apart from start_, so that a failure of payments doesn't undo a login that has worked.
    // initializePayments asks for it after start_ is ready.
    PageStart paymentsStart_{{"yg_init_payments", "initializing external yg payments",
                              "calling yg_init_payments failed. cant load the game", LogTag::YG}};
};

class YgSocialWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::YG; }
    bool needSendNotificationRequestFromServer() const override { return true; }

    // Answers at once with nobody, whoever is asked for. The player's own profile therefore can't
    // come this way.
    void getProfiles(const Ids&, const Ids&, const OnProfiles& onProfiles) override { onProfiles({}); }
    void loadFriends(FriendState, OnIds onIds, const OnError&) override { onIds({}); }
    // Tells the caller that nobody was asked, just as if the player had chosen no one, so code
    // that waits for the box goes on.
    void showRequestBox(const Ids&, const std::string&, const std::string&, const std::string&,
                        const OnIds& onPost, const OnError&) override {
        answerTo(onPost, Ids());
    }

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    // Replaces the base version, which asks getProfiles and would get an empty list here. The
    // page's user data is read instead.
    void loadOwnProfile(const OnOwnProfile& onProfile) override;
    // Null if the user has no id; otherwise the shared profile for that id, with name and photo
    // updated.
    static SocialProfile* loadProfileData(const tessel::Json& user);
    Ids defaultSocialUserfields() const override { return {"id", "name", "photoUrlSmall"}; }
};

class YgPaymentsWrapper : public PortalPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_YG_; }
    std::array<std::string, 3> currencyForms() const override { return localizedForms("yan_currency"); }
    int currencyDetermination() const override { return 100; }
    bool useCurrencyIconAsShopComponent() const override { return false; }

    void checkPendingPayments() override;
    // Takes the server's reply to what checkPendingPayments has queued. The purchases named there
    // are consumed on the page.
    void consumePendingPayments(const tessel::Json& verificationPayments) override;

private:
    void start(const OnComplete& onComplete, const OnError& onError) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
};

}  // namespace wrenholt
