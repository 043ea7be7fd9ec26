// An administrator plays the farm of somebody else. Whose, and with which key, stands in the launch
// parameters.
#pragma once

#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

class AdminSocialWrapper : public SocialApiWrapper {
public:
    SocialPlatform socialPlatform() const override { return SocialPlatform::ADMIN; }
    bool isAdmin() const override { return true; }
    std::string viewerID() const override { return parameters_["viewer_id"].asText(); }
    bool supportsFriendInvitations() const override { return true; }

    // The launch parameters, with those of the page's "hash" as "url_variables".
    const tessel::Json& parameters() const { return parameters_; }
    // The variables of such a query, or else those that its variable "dp" holds in Base64.
    static tessel::Json decodedVariables(std::string_view query);

    void getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) override;
    void loadFriends(FriendState state, std::function<void(const Ids&)> onIds,
                     const OnError& onError) override;

protected:
    void initInternal(PlatformApiWrapper& platform, std::function<void(Credentials)> onComplete,
                      OnError onError) override;

private:
    void setParameters(tessel::Json launchParams);

    tessel::Json parameters_;
};

}  // namespace wrenholt
