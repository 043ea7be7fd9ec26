// Facebook on a phone. The auth server gets its access token; the profile and the friends come from its
// graph, and if that fails the game goes on without them.
#pragma once

#include "platform/phones/account_social_wrapper.h"

namespace wrenholt {

class FBSDKSocialWrapper : public AccountSocialWrapper {
public:
    FBSDKSocialWrapper() : AccountSocialWrapper(SocialPlatform::FB) {}

    void getPlayerData(std::function<void(SocialProfile&)> onProfile) override;
    void loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError&) override;

protected:
    void initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) override;

private:
    void tryLogin(int triesLeft, const OnCredentials& onComplete, const OnError& onError);
    void onUserLoggedIn(const OnCredentials& onComplete, const OnError& onError) const;
    // The answer is missing if there is none that can be read. `what` names it in the log.
    void askGraph(std::string_view path, std::string what, std::function<void(const tessel::Json&)> onAnswer);
    static SocialProfile& loadProfile(const tessel::Json& data);
};

}  // namespace wrenholt
