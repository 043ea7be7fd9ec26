#include "platform/portals/networks/vk_kind.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/url_variables.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/admin_social_wrapper.h"
#include "tessel/data/unicode.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- The page ----

VkKindJsApi::VkKindJsApi(const std::string& portal, LogTag tag)
    : portal_(portal),
      tag_(tag),
      start_({"api_" + portal + "_init", "initializing external " + portal + " api",
              "calling api_" + portal + "_init failed. cant load the game", tag}) {}

void VkKindJsApi::initialize(std::function<void()> onReady, Page::OnError onError) {
    start_.whenReady(std::move(onReady), std::move(onError));
}

void VkKindJsApi::invokeApi(const std::string& method, const Json& parameters, Page::OnResult onResult,
                            Page::OnError onError, Wait wait, Queue queue) {
    if (!onError) onError = std::bind_front(&VkKindJsApi::logFailure, this);
    const std::string function = (queue == Queue::yes ? "enqueue_" : "") + portal_ + "_api_call";
    const auto send = [=, this] {
        Log::i(fmt::format("invoking helperName {0}({1})", function, Page::masked(parameters)), tag_);
        Page::call(function, Json::array({method, parameters}), onResult, onError);
    };
    wait == Wait::yes ? initialize(send, onError) : send();
}

void VkKindJsApi::getProfiles(const Page::Ids& ids, const Page::Ids& fields, const Page::OnResult& onUsers) {
    invokeApi("users.get", Json::object({{"user_ids", Page::joined(ids)}, {"fields", Page::joined(fields)}}),
              onUsers, [this, onUsers](const std::string& message) {
                  logFailure(message);
                  onUsers(Json::array());
              });
}

void VkKindJsApi::logFailure(const std::string& message) const {
    Log::e(tessel::upperCase(portal_) + " Api request failed: " + message, tag_);
}

// ---- The login ----

void VkKindSocialWrapper::logInAt(VkKindJsApi& api, const std::string& className, AuthMethod method,
                                  const OnCredentials& onComplete, const OnError& onError) {
    Log::i(fmt::format("Initializing {} Social API", tessel::enumText(socialPlatform())), LogTag::SOCIAL);
    readPostTag();
    readHash();
    api.userSettings = parameters_["api_settings"].asInt();
    api.onSettingsChanged.add(this, [this](int mask) { onSettingsChanged.raise(mask); });
    api.initialize(handOverLater(className, method, authKey(), onComplete, onError), onError);
}

void VkKindSocialWrapper::readPostTag() {
    const std::string post = parameter("post_id").value_or("");
    const size_t marker = post.find(UNIQUE_POST_TAG_MARKER);
    if (marker == post.npos) return;
    parameters_.set("unique_post_tag", post.substr(marker + UNIQUE_POST_TAG_MARKER.size()));
    parameters_.set("post_id", post.substr(0, marker));
}

void VkKindSocialWrapper::readHash() {
    const Text query = parameter("hash");
    if (!query) return;
    const URLVariables plain = URLVariables::fromQuery(*query);
    if (plain.hasItem("u")) parameters_.set("unique_post_tag", plain["u"]);
    hash_ = AdminSocialWrapper::decodedVariables(*query);
    parameters_.set("url_variables", hash_);
}

SocialApiWrapper::Text VkKindSocialWrapper::inviterID() const {
    const bool isInvited = advID() == "request" || (advID() == "join_request" && !requestKey());
    return isInvited ? parameter("user_id") : Text();
}

SocialApiWrapper::Text VkKindSocialWrapper::wallType() const {
    return variable("wall_type") ? variable("wall_type") : getRequestKeyAttr("wall_type", ',');
}

// ---- Invitations ----

// The game has no window of its own in which to choose among the friends, so the portal's box does that.
void VkKindSocialWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    if (inviteType == ApiManager::INVITE_FROM_GIFT && !selectedIds.empty())
        return inviteUsersToGame(profilesOf(selectedIds, socialPlatform()), {});
    showInviteBox(selectedIds, {}, {});
}

void VkKindSocialWrapper::inviteUsersToGame(Profiles friends, Ids invitedIds) {
    if (friends.empty()) {
        WindowsManager::instance().refreshOpened();
        if (invitedIds.empty()) return;
        GameActionProcessor::actionsQueue().enqueueAction(Command::REFRESH_GAME_BALANCE,
                                                          {{"friends_ids", Page::joined(invitedIds)}});
        return;
    }
    SocialProfile* person = friends.back();
    friends.pop_back();
    Log::i("show invite box " + person->socialUID, LogTag::SOCIAL);
    const bool plays = person->appInstalled;
    const auto goOnInvited = [=, this](const Ids&) mutable {
        Log::i("on post ok", LogTag::SOCIAL);
        Analytics::trackInvite("invite_source_" + currentInviteType(), 1);
        Analytics::trackInvite(plays ? "send_visit_my_farm_from_request_box" : "send_from_request_box", 1);
        person->inInvitedWithCurrentSession = true;
        invitedIds.push_back(person->socialUID);
        inviteUsersToGame(friends, invitedIds);
    };
    const auto goOn = [=, this](const std::string&) {
        Analytics::trackInvite(plays ? "cancel_visit_my_farm_from_request_box" : "cancel_from_request_box",
                               1);
        inviteUsersToGame(friends, invitedIds);
    };
    const bool isGift = currentInviteType() == ApiManager::INVITE_FROM_GIFT;
    const char* text = plays ? "invitation_farm_post" : isGift ? "invitation_gift_post" : "invitation_post";
    showRequestBox({person->socialUID}, localized(text),
                   std::string(plays ? ApiManager::LOOK_FARM_KEY : ApiManager::INVITE_KEY), "",
                   whileAlive(this, goOnInvited), whileAlive(this, goOn));
}

// ---- Pictures ----

Json VkKindSocialWrapper::cachedImages() const {
    return GameContext::dynamicConfig->imageCacheIds()[tessel::lowerCase(tessel::enumText(socialPlatform()))];
}

SocialApiWrapper::Text VkKindSocialWrapper::cachedImageID(const std::string& image) const {
    const Text id = Page::textOf(cachedImages()[image]);
    if (!cachedImages().exists())
        Log::i("Image caching not supported", LogTag::SOCIAL);
    else
        Log::i(id ? "Using cahed image id " + *id : "Cached image not found", LogTag::SOCIAL);
    return id;
}

}  // namespace wrenholt
