// The portal OD: friends, and its own dialogs for invitations and payments. It has no wall.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

class OdJsApi : public Singleton<OdJsApi> {
public:
    using Json = tessel::Json;

    void initialize(std::function<void()> onInit, Page::OnError onError);
    // For data, and for dialogs. They wait until the page is ready.
    void invoke(const std::string& method, const Json& parameters, Page::OnResult onSuccess,
                Page::OnError onError);
    void uiInvoke(const std::string& method, const Json& parameters, Page::OnResult onSuccess,
                  Page::OnError onError);

    // There is always a list.
    void getProfiles(const Page::Ids& ids, const Page::Ids& fields, SocialApiWrapper::OnProfiles onProfiles);
    static SocialProfile* loadProfile(const Json& user);
    void loadFriends(FriendState state, PortalSocialWrapper::OnIds onIds, Page::OnError onError);
    void showInviteWindow(const std::string& text, const std::string& arguments, std::function<void()> onDone,
                          Page::OnError onError);
    void showPaymentBox(const std::string& name, const std::string& description, const std::string& code,
                        double price, std::function<void()> onSuccess, Page::OnError onError);
    static std::string trimText(std::string_view text) { return Page::cut(text, 250); }

    tessel::Event<> onBalanceChanged;

private:
    void send(const std::string& function, const Json& arguments, Page::OnResult onSuccess,
              Page::OnError onError);

    PageStart start_{{"FApiInit", "initializing external od api",
                      "calling FApiInit failed. cant load the game", LogTag::OD}};
};

class OdSocialApiWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::OD; }
    std::string viewerID() const override { return parameter("logged_user_id").value_or(""); }
    Text inviterID() const override { return invitingReferer(); }
    std::string groupLink() const override { return publicPageLink(); }
    bool supportsFriendInvitations() const override { return true; }
    bool supportsFriendInvitationResult() const override { return true; }

    void getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, OnIds onIds, const OnError& onError) override;
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // The player chooses the friends there.
    void showInviteBox(const Ids& selectedIds, const OnComplete& onComplete, const OnError& onError) override;

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    Ids defaultSocialUserfields() const override {
        return {"uid",      "first_name", "last_name",   "pic128x128", "gender",
                "birthday", "location",   "url_profile", "email"};
    }
};

class OdPaymentsApiWrapper : public PortalPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_OD_; }
    std::string currencyIcon() const override { return "network_icons/premium_ok_icon.png"; }

private:
    void start(const OnComplete& onComplete, const OnError& onError) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
};

}  // namespace wrenholt
