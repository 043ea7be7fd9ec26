#include "platform/portals/networks/pl_wrappers.h"

#include <fmt/ranges.h>

#include "core/startup/shortcuts.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::Json;

// ---- The page ----

PlJsApi::PlJsApi() {
    Page::bridge().addCallback("plingaPause", [this](const Json&) { onPause.raise(); });
    Page::bridge().addCallback("plingaResume", [this](const Json&) { onResume.raise(); });
}

void PlJsApi::invokeApi(const std::string& method, const Json& value, Page::OnResult onAnswer) {
    Page::callMethod("Game.PlApi", method, value, std::move(onAnswer), LogTag::PLINGA);
}

SocialProfile* PlJsApi::loadProfile(const Json& user) {
    SocialProfile* profile = PortalSocialWrapper::profileOf(user["uid"], SocialPlatform::PLINGA);
    if (!profile) return nullptr;
    profile->setFirstName(Page::textOf(user["firstname"]).value_or(""));
    profile->setLastName(Page::textOf(user["lastname"]).value_or(""));
    profile->setPhotoUrl(Page::textOf(user["thumbnailurl"]).value_or(""));
    if (user["gender"].asText() == "1") profile->sex = SocialProfile::SEX_MALE;
    if (user["gender"].asText() == "2") profile->sex = SocialProfile::SEX_FEMALE;
    return profile;
}

void PlJsApi::getOwnerProfile(std::function<void(SocialProfile*)> onProfile) {
    invokeApi("getOwner", {}, [onProfile](const Json& user) { onProfile(loadProfile(user)); });
}

PortalSocialWrapper::Profiles PlJsApi::getProfiles(const Page::Ids& ids) {
    const auto profiles = PortalSocialWrapper::profilesOf(ids, SocialPlatform::PLINGA);
    if (const Page::Ids empty = PortalSocialWrapper::idsOfEmpty(profiles); !empty.empty())
        invokeApi("getUsers", Json::object({{"userIds", Page::joined(empty)}}), [](const Json& users) {
            if (!users.isArray()) return Log::e("Loading social profiles failed", LogTag::PLINGA);
            PortalSocialWrapper::profilesIn(users, loadProfile);
        });
    return profiles;
}

void PlJsApi::loadAppFriends(PortalSocialWrapper::OnIds onIds) {
    invokeApi("getAppFriends", Json::object(), [onIds](const Json& users) {
        onIds(PortalSocialWrapper::idsOf(PortalSocialWrapper::profilesIn(users, loadProfile)));
    });
}

void PlJsApi::wallPost(const SocialApiWrapper::WallPost& post, std::function<void()> onDone,
                       Page::OnError onError) {
    const Json story = Json::object({{"target", post.userID},
                                     {"title", localized("uiWallPlayText")},
                                     {"body", post.text},
                                     {"pic", post.imagePath},
                                     {"services", "twitter, facebook"},
                                     {"linktext", localized("uiWallPlayText")}});
    invokeApi("post", story, [=](const Json& answer) {
        const bool isSent = answer["globalError_"] == Json(false);
        Log::i(isSent ? "Wall post success" : "Wll post error", LogTag::PLINGA);
        Analytics::trackWallAds(post.wallType, isSent ? "post_send" : "post_reject", 1);
        isSent ? answerTo(onDone) : answerTo(onError, "Post rejected");
    });
}

void PlJsApi::showInviteBox(const std::string& message, const Json& parameters) {
    invokeApi("invite", Json::object({{"params", parameters}, {"message", message}}));
}

void PlJsApi::purchasePackage(const std::string& packageID) {
    Page::callMethod("Game.PlApi", "purchasePackage", Json::object({{"packageId", packageID}}), {},
                     LogTag::PLINGA,
                     [](const std::string&) { MessageBoxUtil::showMessage(localized("msgPaymentFailed")); });
}

// ---- The network ----

void PlSocialApiWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    Log::i("Initializing Plnga Social API", LogTag::SOCIAL);
    readPlainHash();
    Ids keys;
    for (const auto& [key, value] : parameters_.members())
        keys.push_back(key);
    Log::i(fmt::format("params keys: {}", fmt::join(keys, ", ")), LogTag::SOCIAL);
    const Text sessionId = parameter("sessionid"), sessionKey = parameter("sessionkey");
    if (!sessionId || !sessionKey || viewerID().empty())
        return onError(fmt::format(
            "PlSocialApiWrapper initialization failed: sessionId='{}', sessionKey='{}', viewerID='{}'",
            markOf(sessionId), markOf(sessionKey), viewerID()));
    handOver(AuthMethod::pl_key, *sessionKey + "|" + *sessionId, onComplete, onError);
}

void PlSocialApiWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    Ids others;
    for (const std::string& id : uids)
        if (id != viewerID() && std::ranges::count(others, id) == 0) others.push_back(id);
    if (std::ranges::count(uids, viewerID()) == 0) return onProfiles(PlJsApi::getProfiles(others));
    PlJsApi::getOwnerProfile([others, onProfiles](SocialProfile* owner) {
        Profiles profiles = PlJsApi::getProfiles(others);
        if (owner) profiles.push_back(owner);
        onProfiles(profiles);
    });
}

void PlSocialApiWrapper::loadFriends(FriendState state, OnIds onIds, const OnError&) {
    state == FriendState::PLAYING ? PlJsApi::loadAppFriends(std::move(onIds)) : onIds({});
}

void PlSocialApiWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    showInviteBox({}, {}, {});
}

void PlSocialApiWrapper::showInviteBox(const Ids&, const OnComplete&, const OnError&) {
    Page::leaveFullScreen();
    PlJsApi::showInviteBox(localized("invitation_post"), Json::object({{"inviter_id", viewerID()}}));
}

// ---- Payments ----

void PlPaymentsWrapper::start(const OnComplete& onComplete, const OnError&) {
    forwardBalanceOf(PlJsApi::instance().onResume);
    onComplete();
}

void PlPaymentsWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete, const OnError&) {
    PlJsApi::purchasePackage(order.productType);
    onComplete();
}

}  // namespace wrenholt
