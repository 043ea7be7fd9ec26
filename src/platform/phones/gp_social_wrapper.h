// Google Play Games. The player's friends can see his id there, so his secret is the account's token.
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
