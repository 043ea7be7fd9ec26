/*
 * Logs the player in to Facebook and reads his profile and friends from its graph. Initialization
 * activates the account, logs in if needed and hands the credentials to the caller. Graph requests
 * share one helper that passes on an answer even after an error, so the callers judge it by its
 * content. Both of them turn what they get into SocialProfile objects through loadProfile.
 */
#include "platform/phones/fb_sdk_social_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/time/timer_helper.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

using tessel::Json;

void FBSDKSocialWrapper::initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) {
    constexpr int loginTries = 3;
    Log::i("Initializing FB SDK api...", LogTag::FB);
    if (!account_.activate()) return onError("Fb api is not initialized");
    // A session that is still open skips the login and goes straight to the token check.
    if (!account_.isLoggedIn()) return tryLogin(loginTries, onComplete, onError);
    Log::i("User is logged in already", LogTag::FB);
    onUserLoggedIn(onComplete, onError);
}

// The start of the game waits for this, so it ends in one of the two whatever happens.
void FBSDKSocialWrapper::tryLogin(int triesLeft, const OnCredentials& onComplete, const OnError& onError) {
    Log::i("invoking FB.LogInWithReadPermissions", LogTag::FB);
    // The callbacks came in as references, so the lambda copies them: the answer may arrive after
    // this call has returned.
    const auto take = [=, this](const NetworkAccount::LoginResult& result) {
        // The account's own state decides about success, not the result, which serves only to tell
        // the kinds of failure apart.
        if (account_.isLoggedIn()) return onUserLoggedIn(onComplete, onError);
        // Only a failure with an error text is tried again. A cancelled login, or one without a
        // text, ends at once. Starting from 3, the calls run with 3, 2 and 1 tries left, so the
        // third failure is final.
        if (result.cancelled || result.error.empty() || triesLeft == 1)
            return onError("User did not log in: " + result.error);
        Log::i("Failed to log in: '" + result.error + "', retrying", LogTag::FB);
        TimerHelper::setTimeout(whileAlive(this, [=, this] { tryLogin(triesLeft - 1, onComplete, onError); }),
                                1);
    };
    account_.logIn(StaticConfig::instance().FB_SDK_PERMISSIONS, firstAnswer(this, take));
}

void FBSDKSocialWrapper::onUserLoggedIn(const OnCredentials& onComplete, const OnError& onError) const {
    // Being logged in isn't enough: the credentials need a token. The check stands before the
    // analytics report, so a login without one isn't counted.
    if (account_.token().empty()) return onError("User access token is null");
    Analytics::sendSocialLogin(*this);
    onComplete({viewerID(), account_.token(), AuthMethod::fb_token, SocialPlatform::FB});
}

void FBSDKSocialWrapper::askGraph(std::string_view path, std::string what,
                                  std::function<void(const Json&)> onAnswer) {
    constexpr std::string_view PROFILE_FIELDS = "picture,last_name,first_name,id,email";
    // An error becomes an empty Json, and onAnswer runs in every branch. Without that, a failed
    // request would leave the caller waiting.
    const auto take = [=](const std::string& error, const std::string& rawResult) {
        const Json answer = error.empty() ? Json::parse(rawResult) : Json();
        if (!error.empty())
            Log::i(fmt::format("error loading user {} {}:", what, error), LogTag::FB);
        else if (!answer.isObject())
            Log::e("Cant parse fb response: it is no JSON object", LogTag::FB);
        onAnswer(answer);
    };
    account_.graphGet(fmt::format("{}?fields={}", path, PROFILE_FIELDS), firstAnswer(this, take));
}

// Fills the profile that belongs to the id, so the callers check first that the id isn't empty. A
// last name, mail or photo missing from the answer leaves the profile's present value alone.
SocialProfile& FBSDKSocialWrapper::loadProfile(const Json& data) {
    SocialProfile& profile = SocialProfile::get(data["id"].asText(), SocialPlatform::FB);
    // The id stands in for a missing first name.
    profile.setFirstName(data["first_name"].orElse(data["id"]).asText());
    if (data.has("last_name")) profile.setLastName(data["last_name"].asText());
    if (data.has("email")) profile.userMail = data["email"].asText();
    if (data.has("link")) profile.profileUrl = data["link"].asText();
    if (const Json photo = data["picture"]["data"]["url"]; photo.isText())
        profile.setPhotoUrl(photo.asText());
    Log::i("User profile loaded (uid=" + profile.socialUID + ", name=" + profile.fullName() + ")",
           LogTag::FB);
    return profile;
}

void FBSDKSocialWrapper::getPlayerData(std::function<void(SocialProfile&)> onProfile) {
    askGraph("/me", "profile", [=, this](const Json& data) {
        // Without an id there is no Facebook profile to fill, so the base class supplies the
        // player's data instead.
        if (data["id"].asText().empty()) return AccountSocialWrapper::getPlayerData(onProfile);
        onProfile(loadProfile(data));
    });
}

// Failure isn't reported through the error callback, which is unnamed here. The caller gets the
// ids that could be read, and entries without an id are left out.
void FBSDKSocialWrapper::loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError&) {
    askGraph("/me/friends", "friends", [=](const Json& answer) {
        Ids uids;
        for (const Json& data : answer["data"])
            if (!data["id"].asText().empty()) uids.push_back(loadProfile(data).socialUID);
        onIds(uids);
    });
}

}  // namespace wrenholt
