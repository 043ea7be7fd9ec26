// A network that a phone is signed in to. None of them is asked about other people than the player's friends,
// and none takes invitations or posts.
#pragma once

#include "platform/services/network_account.h"
#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class AccountSocialWrapper : public SocialApiWrapper {
public:
    SocialPlatform socialPlatform() const override { return network_; }
    std::string viewerID() const override { return account_.userId(); }

    void getPlayerData(std::function<void(SocialProfile&)> onProfile) override;
    // What is known of them already.
    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;

protected:
    using OnCredentials = std::function<void(Credentials)>;

    explicit AccountSocialWrapper(SocialPlatform network)
        : account_(std::string(tessel::enumText(network))), network_(network) {}

    // Shows the network's screen unless he is signed in.
    void authenticate(const OnComplete& onSuccess, const OnError& onError);
    SocialProfile& loadProfileInfo(const NetworkAccount::User& user) const;

    NetworkAccount account_;

private:
    SocialPlatform network_;
};

// Mobage.
class MBSDKSocialWrapper : public AccountSocialWrapper {
public:
    MBSDKSocialWrapper() : AccountSocialWrapper(SocialPlatform::MB) {}

    bool checkTutorialUser() const override { return false; }
    void loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError&) override {
        onIds({});
    }
    void logout(const OnComplete& onComplete, const OnError& onError) override;

protected:
    void initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) override;
};

}  // namespace wrenholt
