#include "platform/portals/networks/wq_wrappers.h"

#include "core/startup/shortcuts.h"
#include "economy/payments/payment_set.h"
#include "guidance/notifications/wall_post.h"
#include "platform/portals/networks/wq_api.h"
#include "platform/users/game_user.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

MBWGPlatformParams MBWGPlatformParams::parse(const Json& launchParams) {
    const Json variables = PortalSocialWrapper::variablesIn(launchParams["hash"]);
    return {.authKey = Page::textOf(launchParams["auth_key"]).value_or(""),
            .hasApp = tessel::lowerCase(variables["hasApp"].asText()) == "true",
            .displayName = variables["displayName"].asText(),
            .userID = variables["userID"].asText(),
            .profileImageURL = variables["profileImageURL"].asText(),
            .profileURL = launchParams["profileURL"].asText(),
            .age = launchParams["age"].asInt(),
            .dateOfBirth = launchParams["dateOfBirth"].asText(),
            .gender = launchParams["gender"].asInt()};
}

void MBWGSocialApiWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    const bool isMX = socialPlatform() == SocialPlatform::MX;
    Log::i(isMX ? "Initializing Mixi WebGL Social API" : "Initializing Mobage WebGL Social API",
           LogTag::SOCIAL);
    platformParams_ = MBWGPlatformParams::parse(parameters_);
    handOver(isMX ? AuthMethod::mxwg_key : AuthMethod::mbwg_key, platformParams_.authKey, onComplete,
             onError);
}

SocialApiWrapper::Ids MBWGSocialApiWrapper::defaultSocialUserfields() const {
    return {UserFields::ID, UserFields::DISPLAY_NAME, UserFields::PROFILE_IMAGE_URL, UserFields::GENDER,
            UserFields::HAS_APP};
}

void MBWGSocialApiWrapper::getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) {
    const Profiles profiles = WqApi::instance().getProfiles(uids, fields, socialPlatform());
    answerTo(onProfiles, profiles);
}

void MBWGSocialApiWrapper::loadFriends(FriendState state, OnIds onIds, const OnError&) {
    WqApi::instance().loadFriends(state, std::move(onIds));
}

void MBWGSocialApiWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    showInviteBox({}, {}, {});
}

void MBWGSocialApiWrapper::showInviteBox(const Ids&, const OnComplete&, const OnError&) {
    Page::leaveFullScreen();
    WqApi::instance().showInviteBox(whileAlive(this, [this](const Ids& ids) {
        Log::i("call showInviteGameInterface WizQ with params usersIds:" + Page::joined(ids), LogTag::SOCIAL);
        trackInvited(ids);
    }));
}

void MBWGSocialApiWrapper::wallPost(const WallPost& post, const OnComplete& onComplete,
                                    const OnError& onError) {
    Page::leaveFullScreen();
    WallPost own = post;
    own.wallType = wallType().value_or("");
    WqApi::instance().wallPost(own, onComplete, onError, FeedPriority::HIGH);
}

// A text that couldn't be checked isn't allowed, where nobody listens for that.
void MBWGSocialApiWrapper::checkProfanity(const std::string& text,
                                          const std::function<void(const std::string&)>& onComplete,
                                          const OnError& onError) {
    Log::i("WizQ SocialApiWrapper->checkProfanity");
    const OnError refuse = [onComplete](const std::string&) { answerTo(onComplete, ""); };
    WqApi::instance().validateUserInput(text, onComplete, onError ? onError : refuse);
}

// The portal's server knows the order by who has placed it.
void MBWGPaymentsWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError&) {
    productType_.clear();
    WqApi::instance().showPaymentBox(Json(player().shortID).asInt(), static_cast<int>(order.votes),
                                     order.payInvokeInstance ? order.payInvokeInstance->description() : "",
                                     "/items/offers/base_offers/base_offer.png",
                                     whileAlive(this, [this] { onBalanceChanged.raise({}); }));
    onComplete();
}

}  // namespace wrenholt
