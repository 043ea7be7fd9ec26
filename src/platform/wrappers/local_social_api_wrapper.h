// A network for developers, with a player and a few friends who are always the same. The server of the
// developer decides which login it takes; the build's settings have its secret as "localLoginToken".
#pragma once

#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class LocalSocialApiWrapper : public SocialApiWrapper {
public:
    static constexpr const char* DEFAULT_USER_ID = "33333";

    SocialPlatform socialPlatform() const override { return SocialPlatform::LOCAL; }
    std::string viewerID() const override { return DEFAULT_USER_ID; }
    bool supportsFriendInvitations() const override { return true; }
    // Calls nobody.
    void showInviteBox(const Ids& selectedIds, const OnComplete& onComplete, const OnError& onError) override;

    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;
    // One who plays, and one who doesn't.
    void loadFriends(FriendState state, std::function<void(const Ids&)> onIds,
                     const OnError& onError) override;

protected:
    void initInternal(PlatformApiWrapper& platform, std::function<void(Credentials)> onComplete,
                      OnError onError) override;

private:
    static SocialProfile* getProfile(const std::string& uid);
};

}  // namespace wrenholt
