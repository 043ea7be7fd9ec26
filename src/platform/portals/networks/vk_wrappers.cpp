#include "platform/portals/networks/vk_wrappers.h"

#include "core/config/static_config.h"
#include "core/data/url_variables.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/portals/networks/vk_js_api.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

using tessel::Json;

void VkSocialWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    logInAt(VKJsApi::instance(), "VkSocialWrapper", AuthMethod::vk_key, onComplete, onError);
}

void VkSocialWrapper::getProfiles(const Ids& uids, const Ids& fields, const OnProfiles& onProfiles) {
    VKJsApi::instance().getProfiles(
        uids, fields, [onProfiles](const Json& users) { onProfiles(profilesIn(users, loadProfileData)); });
}

SocialProfile* VkSocialWrapper::loadProfileData(const Json& user) {
    SocialProfile* profile = profileOf(user["id"], SocialPlatform::VK);
    if (!profile) return nullptr;
    profile->setFirstName(Page::textOf(user["first_name"]).value_or(""));
    profile->setLastName(Page::textOf(user["last_name"]).value_or(""));
    profile->sex = user["sex"].asInt();
    profile->setPhotoUrl(Page::textOf(user["photo_100"]).value_or(""));
    return profile;
}

void VkSocialWrapper::loadFriends(FriendState state, OnIds onIds, const OnError& onError) {
    VKJsApi::instance().getFriendIds(state, std::move(onIds), onError);
}

void VkSocialWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    if (inviteType != ApiManager::INVITE_FROM_IFRAME)
        return VkKindSocialWrapper::showInviteGameInterface(selectedIds, inviteType);
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    VKJsApi::instance().showInviteBox();
}

void VkSocialWrapper::showInviteBox(const Ids& selectedIds, const OnComplete&, const OnError&) {
    Page::leaveFullScreen();
    VKJsApi::instance().showInviteBox();
    Analytics::trackInvite("show_invite_box", std::max(static_cast<int>(selectedIds.size()), 1));
}

void VkSocialWrapper::showRequestBox(const Ids& uids, const std::string& message, const std::string&,
                                     const std::string&, const OnIds& onPost, const OnError& onError) {
    if (uids.empty()) return answerTo(onError, "request failed");
    Page::leaveFullScreen();
    VKJsApi::instance().showRequestBox(Json(uids[0]).asLong(), message, keyForRequest(), onPost, onError);
}

void VkSocialWrapper::wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) {
    Page::leaveFullScreen();
    const std::string type = wallType().value_or("");
    Analytics::trackWallAds(type, "wall_events_cached", 1);
    // The caller may have looked the picture up already.
    const bool isID =
        std::ranges::any_of(cachedImages(), [&](const Json& id) { return id.asText() == post.imagePath; });
    const std::string photo = isID ? post.imagePath : cachedImageID(post.imagePath).value_or("");
    VKJsApi::instance().wallPost(type, Json(viewerID()).asLong(), post.title + "\n" + post.text, photo,
                                 onComplete, onError);
}

SocialApiWrapper::Text VkSocialWrapper::wallPostUrl(const Json& params) const {
    const StaticConfig& config = StaticConfig::instance();
    return fmt::format("{}//{}/app{}#{}", config.LOADER_PARAMS.httpProtocol, config.vkSiteHost,
                       parameter("api_id").value_or(""), URLVariables(params).toString());
}

int VkSocialWrapper::apiUserSettings() const {
    return VKJsApi::instance().userSettings;
}

void VkSocialWrapper::showSettingsBox(int mask) {
    Page::leaveFullScreen();
    VKJsApi::instance().showSettingsBox(mask);
}

// ---- Payments ----

void VkPaymentsWrapper::start(const OnComplete& onComplete, const OnError& onError) {
    Log::i("Initializing VK Payments API", LogTag::PAYMENTS);
    forwardBalanceOf(VKJsApi::instance().onBalanceChanged);
    VKJsApi::instance().initialize(onComplete, onError);
}

void VkPaymentsWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                const OnError& onError) {
    VKJsApi::instance().showOrderBox(
        order.productType.empty() ? fmt::format("calc_{}", order.votes) : order.productType, onComplete,
        onError);
}

void VkPaymentsWrapper::showSubscriptionBox(SubscriptionAction action, const std::string& productID) {
    constexpr std::array actions = {"create", "resume", "cancel"};
    Page::leaveFullScreen();
    productType_ = productID;
    VKJsApi::instance().showSubscriptionBox(actions.at(static_cast<size_t>(action)), productID);
}

}  // namespace wrenholt
