// The portal GD. It logs the player in and shows adverts; it has no friends, dialogs or payments.
#pragma once

#include "core/startup/singleton.h"
#include "platform/portals/networks/vk_kind.h"

namespace wrenholt {

// Joins the page calls of the VK kind with a single shared instance. "gd" and the log tag are all
// that GD sets for itself.
struct GDJsApi : VkKindJsApi, Singleton<GDJsApi> {
    GDJsApi() : VkKindJsApi("gd", LogTag::GD) {}
};

// Keeps the login of the VK kind and overrides what needs friends or dialogs.
class GdSocialWrapper : public VkKindSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::GD; }

    void getProfiles(const Ids&, const Ids&, const OnProfiles& onProfiles) override { onProfiles({}); }
    // An empty list counts as success, so onError is unused and loading goes on without friends.
    void loadFriends(FriendState, OnIds onIds, const OnError&) override { onIds({}); }
    static SocialProfile* loadProfileData(const tessel::Json& user);

    void showInviteBox(const Ids&, const OnComplete&, const OnError& onError) override;
    void showRequestBox(const Ids&, const std::string&, const std::string&, const std::string&, const OnIds&,
                        const OnError& onError) override;
    void wallPost(const WallPost&, const OnComplete&, const OnError& onError) override;
    Text wallPostUrl(const tessel::Json&) const override;

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
};

// There is no shop to prepare, so the start succeeds at once and the game can go on loading; it is
// the purchase itself that is refused.
class GdPaymentsApiWrapper : public VotesPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_GD_; }

private:
    void start(const OnComplete& onComplete, const OnError&) override { onComplete(); }
    // Answers directly, without opening anything, so an order does not stay pending.
    void showBox(const PaymentOrder&, const OnComplete&, const OnError& onError) override {
        onError("not supported");
    }
};

}  // namespace wrenholt
