/*
 * Logs the player in at GD and turns down the social actions that the portal lacks. Login goes
 * through the shared GDJsApi with the GD key type. Each refusal passes through one helper that
 * logs the attempt and answers onError, so a caller is told and does not wait for a dialog.
 */
#include "platform/portals/networks/gd_wrappers.h"

#include "platform/users/social_profile.h"

namespace wrenholt {
namespace {

// answerTo takes the callback even when it is empty, as wallPostUrl passes none.
void refuseAtGd(const std::string& what, const SocialApiWrapper::OnError& onError) {
    Log::i("Trying to " + what, LogTag::SOCIAL);
    answerTo(onError, "not supported");
}

}  // namespace

void GdSocialWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    logInAt(GDJsApi::instance(), "GdSocialWrapper", AuthMethod::gd_key, onComplete, onError);
}

// Only the id is read from the answer. Name, sex and photo are set to the same fixed values for
// each player, over whatever the profile had. Null when there is no profile for the id.
SocialProfile* GdSocialWrapper::loadProfileData(const tessel::Json& user) {
    SocialProfile* profile = profileOf(user["id"], SocialPlatform::GD);
    if (!profile) return nullptr;
    profile->setFullName("User User");
    profile->sex = SocialProfile::SEX_FEMALE;
    profile->setPhotoUrl("");
    return profile;
}

void GdSocialWrapper::showInviteBox(const Ids&, const OnComplete&, const OnError& onError) {
    refuseAtGd("showInviteBox", onError);
}

void GdSocialWrapper::showRequestBox(const Ids&, const std::string&, const std::string&, const std::string&,
                                     const OnIds&, const OnError& onError) {
    refuseAtGd("showRequestBox", onError);
}

void GdSocialWrapper::wallPost(const WallPost&, const OnComplete&, const OnError& onError) {
    refuseAtGd("create wallPost", onError);
}

SocialApiWrapper::Text GdSocialWrapper::wallPostUrl(const tessel::Json&) const {
    refuseAtGd("create wallPostUrl", {});
    return "some_URL";
}

}  // namespace wrenholt
