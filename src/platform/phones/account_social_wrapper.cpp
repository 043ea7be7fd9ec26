/*
 * Makes an account on the phone serve as a social network. initInternal() calls authenticate(),
 * which goes on at once if the account is signed in and otherwise has it log in. Either way the
 * user's name is put into his profile before the success callback runs, and that one hands out the
 * credentials. Profiles are looked up by id and network, without a request from here.
 */
#include "platform/phones/account_social_wrapper.h"

#include "core/data/log.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

void AccountSocialWrapper::getPlayerData(std::function<void(SocialProfile&)> onProfile) {
    onProfile(SocialProfile::get(viewerID(), network_));
}

void AccountSocialWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    std::vector<SocialProfile*> profiles;
    // Empty ids are left out, so the result can be shorter than uids and must not be matched by
    // position: "a", "" and "b" give two profiles.
    for (const std::string& uid : uids)
        if (!uid.empty()) profiles.push_back(&SocialProfile::get(uid, network_));
    onProfiles(profiles);
}

void AccountSocialWrapper::authenticate(const OnComplete& onSuccess, const OnError& onError) {
    // Callbacks are captured by value, since the login may answer after authenticate() has
    // returned.
    const auto succeed = [=, this](std::string_view how) {
        Log::i(how, LogTag::SOCIAL);
        loadProfileInfo(account_.localUser());
        onSuccess();
    };
    if (account_.isLoggedIn()) return succeed("user is authenticated already");
    account_.logIn({}, firstAnswer(this, [=, this](const NetworkAccount::LoginResult& result) {
                       // The account's own state decides whether it worked. The result only
                       // supplies the words for a failure.
                       if (account_.isLoggedIn()) return succeed("user auth success");
                       Log::i("Authentication failed: " + result.error, LogTag::SOCIAL);
                       onError("Authentication failed: " + result.error);
                   }));
}

SocialProfile& AccountSocialWrapper::loadProfileInfo(const NetworkAccount::User& user) const {
    SocialProfile& profile = SocialProfile::get(user.id, network_);
    profile.setFullName(user.userName);
    return profile;
}

void MBSDKSocialWrapper::initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) {
    authenticate(
        [=, this] {
            // Id and token are read here and not earlier, because before the login there may be no
            // user to read them from.
            onComplete({viewerID(), account_.token(), AuthMethod::mobage_id, SocialPlatform::MB});
        },
        onError);
}

void MBSDKSocialWrapper::logout(const OnComplete& onComplete, const OnError& onError) {
    // Without this the next authenticate() would find the account signed in, and take the same
    // user again without asking.
    account_.logOut();
    SocialApiWrapper::logout(onComplete, onError);
}

}  // namespace wrenholt
