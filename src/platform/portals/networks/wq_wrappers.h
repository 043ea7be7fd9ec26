// The portals MB and MX, which differ only in their names and their currency. They have no request box, and
// check the texts that others will read.
#pragma once

#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

// Until parse has filled it in, the texts are empty, the numbers are 0 and hasApp is false. A
// default-constructed value therefore stands for a player who isn't known yet.
struct MBWGPlatformParams {
    static MBWGPlatformParams parse(const tessel::Json& launchParams);

    std::string authKey;
    bool hasApp = false;
    std::string displayName, userID, profileImageURL, profileURL;
    int age = 0;
    std::string dateOfBirth;
    int gender = 0;
};
using MXWGPlatformParams = MBWGPlatformParams;

class MBWGSocialApiWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::MB; }
    // The base refuses the login while this is empty, so platformParams_ has to be filled before
    // the credentials are handed over.
    std::string viewerID() const override { return platformParams_.userID; }
    Text inviterID() const override { return parameter("inviter_id"); }
    Text advID() const override { return parameter("platform"); }
    // The page's own choice of language goes first; without a "lang" parameter the general answer
    // of SocialApiWrapper stands.
    std::string userLocale() const override {
        return parameter("lang").value_or(SocialApiWrapper::userLocale());
    }
    bool checkTutorialUser() const override { return false; }

    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, OnIds onIds, const OnError&) override;
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // Calls nobody.
    void showInviteBox(const Ids&, const OnComplete&, const OnError&) override;
    void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) override;
    void checkProfanity(const std::string& text, const std::function<void(const std::string&)>& onComplete,
                        const OnError& onError) override;

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    Ids defaultSocialUserfields() const override;

    // Starts with an empty userID, and viewerID() reads it afresh at each call.
    MBWGPlatformParams platformParams_;
};

// Inherits the login, the friends and the texts unchanged. The platform it names goes into the
// credentials and into the lookup of profiles, so the same id under MB and under MX is looked up
// for different networks.
struct MXWGSocialApiWrapper : MBWGSocialApiWrapper {
    SocialPlatform socialPlatform() const override { return SocialPlatform::MX; }
};

class MBWGPaymentsWrapper : public PortalPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_MBWG_; }
    std::string currency() const override { return "usd"; }
    // The word is the same in all three forms, so it doesn't matter which one the amount calls
    // for.
    std::array<std::string, 3> currencyForms() const override { return {"MC", "MC", "MC"}; }
    bool useCurrencyIconAsShopComponent() const override { return false; }

private:
    // There is no payments script to wait for, so success is reported inside this very call. It
    // needs no check for a missing callback, because init in the base passes a wrapper that is
    // there.
    void start(const OnComplete& onComplete, const OnError&) override { onComplete(); }
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError&) override;
};

// currency() and the payment box come unchanged from MBWGPaymentsWrapper; what differs is the
// platform, the word for the currency and the use of an icon.
struct MXWGPaymentsWrapper : MBWGPaymentsWrapper {
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_MXWG_; }
    std::array<std::string, 3> currencyForms() const override { return {"pt", "pt", "pt"}; }
    bool useCurrencyIconAsShopComponent() const override { return true; }
    bool useCurrencyFormsWithIcon() const override { return true; }
    std::string currencyIcon() const override { return "network_icons/premium_mixi_icon.png"; }
};

}  // namespace wrenholt
