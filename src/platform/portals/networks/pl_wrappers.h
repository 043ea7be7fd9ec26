// The portal PLINGA. It pauses the game for its dialog of payments, and doesn't tell how that ended: whenever
// it resumes the game, the game server is asked.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/portal_payments_wrapper.h"
#include "platform/portals/portal_social_wrapper.h"

namespace wrenholt {

class PlJsApi : public Singleton<PlJsApi> {
public:
    using Json = tessel::Json;

    PlJsApi();

    // After a failure the answer is a missing value.
    static void invokeApi(const std::string& method, const Json& value, Page::OnResult onAnswer = {});
    static SocialProfile* loadProfile(const Json& user);
    // Null if the portal doesn't tell.
    static void getOwnerProfile(std::function<void(SocialProfile*)> onProfile);
    // Those that are empty are filled when the portal answers.
    static PortalSocialWrapper::Profiles getProfiles(const Page::Ids& ids);
    static void loadAppFriends(PortalSocialWrapper::OnIds onIds);
    static void wallPost(const SocialApiWrapper::WallPost& post, std::function<void()> onDone,
                         Page::OnError onError);
    static void showInviteBox(const std::string& message, const Json& parameters);
    // Tells the player by itself if the dialog can't be opened.
    static void purchasePackage(const std::string& packageID);

    tessel::Event<> onPause, onResume;
};

class PlSocialApiWrapper : public PortalSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::PLINGA; }
    Text inviterID() const override { return parameter("inviter_id"); }
    Text advID() const override { return parameter("platform"); }
    Text userReturn() const override { return {}; }
    std::string userLocale() const override {
        return parameter("lang").value_or(SocialApiWrapper::userLocale());
    }

    // The player's own comes last.
    void getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, OnIds onIds, const OnError&) override;
    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // Calls nobody.
    void showInviteBox(const Ids&, const OnComplete&, const OnError&) override;
    void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) override {
        PlJsApi::wallPost(post, onComplete, onError);
    }

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
};

class PlPaymentsWrapper : public EuroPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_PL_; }

private:
    void start(const OnComplete& onComplete, const OnError&) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError&) override;
};

}  // namespace wrenholt
