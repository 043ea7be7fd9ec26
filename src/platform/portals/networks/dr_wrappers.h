// The portal DR. Its mobile version has no dialogs but that for payments.
#pragma once

#include "platform/portals/networks/dr_api.h"
#include "platform/portals/portal_payments_wrapper.h"

namespace wrenholt {

// Presents the portal DR through the game's common social and payment interfaces. The social
// wrapper answers questions about the viewer from the parsed launch parameters, sends requests for
// people to DrRestApi and opens dialogs through the static calls of DrJsApi. The payment wrapper
// holds its own parameters and both APIs, and works in the order start, showBox, pay. In both
// classes restApi_ is empty until logIn or start has run, and the calls that use it do not check.
class DrSocialApiWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::DR; }
    // Empty before logIn, and also if the portal gave no id in the form of text.
    std::string viewerID() const override { return params_.userId.value_or(""); }
    std::string userApiKey() const override { return params_.userApiKey.value_or(""); }
    Text inviterID() const override { return params_.inviterId; }
    Text requestKey() const override { return params_.requestKey; }
    Text wallType() const override { return params_.wallType; }
    Text groupSpecialString() const override { return params_.groupBonus; }
    Text userReturn() const override { return params_.userReturn; }
    std::string groupLink() const override { return publicPageLink(); }
    bool supportsFriendInvitations() const override { return true; }

    // The second list is ignored, as queryProfiles has no parameter for it.
    void getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) override {
        restApi_->queryProfiles(uids, onProfiles);
    }
    void loadFriends(FriendState state, OnIds onIds, const OnError& onError) override {
        restApi_->queryFriends(state, std::move(onIds), onError);
    }
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    void showInviteBox(const Ids& selectedIds, const OnComplete& onComplete, const OnError& onError) override;
    // For the first of them.
    void showRequestBox(const Ids& uids, const std::string& message, const std::string& wallType,
                        const std::string&, const OnIds& onPost, const OnError& onError) override;
    void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) override;
    Text wallPostUrl(const tessel::Json& params) const override;

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    // The home address with the wall type as its only variable.
    std::string linkFor(const std::string& wallType) const;

    DrPlatformParams params_;
    std::optional<DrRestApi> restApi_;
};

class DrPaymentApiWrapper : public EuroPaymentsWrapper {
public:
    static constexpr int PAYMENT_WINDOW_WIDTH = 350, PAYMENT_WINDOW_HEIGHT = 400;

    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_DR_; }

private:
    void start(const OnComplete& onComplete, const OnError&) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
    void pay(const DrPaymentTransactionData& transaction, const OnComplete& onComplete,
             const OnError& onError);

    // Parsed separately from the social wrapper's copy, so payments do not depend on its login.
    DrPlatformParams params_;
    // An object is needed here, although most calls of DrJsApi are static, because the balance
    // event belongs to it.
    DrJsApi jsApi_;
    std::optional<DrRestApi> restApi_;
};

}  // namespace wrenholt
