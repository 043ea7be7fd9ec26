// The portal VK: friends, request boxes, a wall, and payments in votes.
#pragma once

#include "platform/portals/networks/vk_kind.h"

namespace wrenholt {

class VkSocialWrapper : public VkKindSocialWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::VK; }
    bool supportsFriendInvitations() const override { return true; }

    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, OnIds onIds, const OnError& onError) override;

    void showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) override;
    // Calls nobody.
    void showInviteBox(const Ids& selectedIds, const OnComplete&, const OnError&) override;
    // For the first of them.
    void showRequestBox(const Ids& uids, const std::string& message, const std::string&, const std::string&,
                        const OnIds& onPost, const OnError& onError) override;
    // On the player's own wall.
    void wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) override;
    Text wallPostUrl(const tessel::Json& params) const override;

    int apiUserSettings() const;
    void showSettingsBox(int mask);

private:
    void logIn(const OnCredentials& onComplete, const OnError& onError) override;
    static SocialProfile* loadProfileData(const tessel::Json& user);
};

class VkPaymentsWrapper : public VotesPaymentsWrapper {
public:
    PaymentPlatform paymentPlatform() const override { return PaymentPlatform::_VK_; }
    void showSubscriptionBox(SubscriptionAction action, const std::string& productID) override;

private:
    void start(const OnComplete& onComplete, const OnError& onError) override;
    void showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError& onError) override;
};

}  // namespace wrenholt
