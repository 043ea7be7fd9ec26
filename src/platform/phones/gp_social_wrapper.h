// Google Play Games. The auth server takes the player's id for his secret too, though his friends can see it:
// so no build should name this network in "availableSocialNetwork" until that has changed.
#pragma once

#include "platform/phones/account_social_wrapper.h"

namespace wrenholt {

class GPSocialWrapper : public AccountSocialWrapper {
public:
    GPSocialWrapper() : AccountSocialWrapper(SocialPlatform::GP) {}

    // Those who ask meanwhile share one request.
    void loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError& onError) override;

protected:
    void initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) override;

private:
    void onFriendsAnswer(const std::optional<std::vector<NetworkAccount::User>>& users);

    std::optional<Ids> friends_;
    std::vector<std::pair<std::function<void(const Ids&)>, OnError>> waiting_;
};

}  // namespace wrenholt
