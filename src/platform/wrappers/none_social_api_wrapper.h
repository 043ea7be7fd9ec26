// The player has no network: the device is who plays. This never fails, so it is what other networks fall
// back on.
#pragma once

#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class NoneSocialApiWrapper : public SocialApiWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::NONE; }
    // The id that the device had first, whatever it has now. It is a secret, as the device's own.
    std::string viewerID() const override;

    void getPlayerData(std::function<void(SocialProfile&)> onProfile) override;
    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, std::function<void(const Ids&)> onIds,
                     const OnError& onError) override;

protected:
    void initInternal(PlatformApiWrapper& platform, std::function<void(Credentials)> onComplete,
                      OnError onError) override;

private:
    PlatformApiWrapper* platform_ = nullptr;
};

}  // namespace wrenholt
