// The player's friends on the network: those who play the game, those who don't, and all of them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "platform/users/social_users_loader.h"

namespace wrenholt {

class GameUser;
class SocialProfile;

class SocialUsersManager : public Singleton<SocialUsersManager> {
public:
    using Profiles = std::vector<SocialProfile*>;

    // Whenever the game starts; friends that are known already aren't fetched again.
    void beginSocialFriendsLoad();

    // In the order in which they came
    const Profiles& appInstalledUsers() const { return appInstalledUsers_; }
    const Profiles& appNotInstalledUsers() const { return appNotInstalledUsers_; }
    const Profiles& appAllUsers() const { return appAllUsers_; }
    SocialProfile* appUserByID(std::string_view socialUID) const;  // of them all; null for a stranger
    // Adding somebody twice changes nothing.
    void addAppInstalledUser(SocialProfile& profile);
    void addAppNotInstalledProfile(SocialProfile& profile);

    // Who doesn't play, and wasn't invited since the game started.
    Profiles getUnInvitedFriends() const;

    // The character of the tutorial, who is in lists of friends like a player.
    GameUser& getTutorUser();
    bool tutorUserLoaded() const;

private:
    Profiles appInstalledUsers_, appNotInstalledUsers_, appAllUsers_;
    std::unique_ptr<SocialUsersLoader> loader_;
};

}  // namespace wrenholt
