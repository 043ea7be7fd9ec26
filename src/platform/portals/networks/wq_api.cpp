#include "platform/portals/networks/wq_api.h"

#include "core/config/static_config.h"
#include "core/data/url_variables.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::Json;

namespace {

bool isWqSuccess(const Json& answer) {
    return answer["returnCode"].asInt() == ReturnCode::SUCCESS;
}

std::string wqRefusalIn(const Json& answer) {
    return fmt::format("{} code=({})", answer["returnMessage"].asText(), answer["returnCode"].asInt());
}

}  // namespace

std::string_view ReturnCode::getMessage(int code) {
    constexpr std::pair<int, std::string_view> messages[] = {
        {PAYMENT_REQUEST_SENT, "Payment Request Sent"},
        {SUCCESS, "OK"},
        {BAD_REQUEST, "Bad Request"},
        {UNAUTHORIZED, "Unauthorized"},
        {FORBIDDEN, "Forbidden"},
        {NOT_FOUND, "Not Found"},
        {INTERNAL_ERROR, "Internal Server Error"},
        {NOT_IMPLEMENTED, "Not Implemented"},
        {SERVICE_UNAVAILABLE, "Service Unavailable"},
        {PAYMENT_CANCELED, "User Canceled"},
    };
    for (const auto& [known, message] : messages)
        if (known == code) return message;
    return "Unknown Error";
}

WqApi::WqApi()
    : goHomeUrl(Page::textOf(Page::launchParams()["go_home_url"]).value_or("")),
      tag_(GameContext::apiManager->isJapanMXNetwork() ? LogTag::MXWG : LogTag::MBWG) {
    Log::i("goHomeUrl = " + goHomeUrl, tag_);
}

void WqApi::invokeApi(const std::string& method, const Json& arguments, Page::OnResult onAnswer) const {
    Page::callMethod("Game.wizqCall", method, arguments, std::move(onAnswer), tag_);
}

// ---- People ----

// The portal answers with other names than it is asked with, but may keep to those.
SocialProfile* WqApi::loadProfile(const Json& user, SocialPlatform network) {
    SocialProfile* profile =
        PortalSocialWrapper::profileOf(user["userID"].orElse(user[UserFields::ID]), network);
    if (!profile) return nullptr;
    profile->setFirstName(
        Page::textOf(user["displayName"].orElse(user[UserFields::DISPLAY_NAME])).value_or(""));
    profile->setPhotoUrl(
        Page::textOf(user["profileImageURL"].orElse(user[UserFields::PROFILE_IMAGE_URL])).value_or(""));
    profile->appInstalled = user[UserFields::HAS_APP].asBool();
    if (user[UserFields::GENDER] == Json("2")) profile->sex = SocialProfile::SEX_MALE;
    if (user[UserFields::GENDER] == Json("1")) profile->sex = SocialProfile::SEX_FEMALE;
    return profile;
}

void WqApi::getOwnerProfile(std::function<void(SocialProfile*)> onProfile, SocialPlatform network) const {
    invokeApi("getOwner", {}, [=](const Json& user) { onProfile(loadProfile(user, network)); });
}

PortalSocialWrapper::Profiles WqApi::getProfiles(const Page::Ids& ids, const Page::Ids& fields,
                                                 SocialPlatform network) const {
    const auto take = [this, network](const Json& users) {
        if (!users.isArray()) return Log::e("Loading social profiles failed", tag_);
        for (const Json& user : users)
            loadProfile(user, network);
    };
    const auto profiles = PortalSocialWrapper::profilesOf(ids, network);
    if (const Page::Ids empty = PortalSocialWrapper::idsOfEmpty(profiles); !empty.empty())
        invokeApi("getUsersProfile",
                  Json::object({{"userIDList", Page::joined(empty)}, {"params", Page::joined(fields)}}),
                  take);
    return profiles;
}

Page::Ids WqApi::friendsIn(const Json& answer) const {
    if (isWqSuccess(answer)) return Page::idsIn(answer["userIDList"]);
    Log::i("Cant friends: " + wqRefusalIn(answer), tag_);
    return {};
}

void WqApi::loadFriends(FriendState state, OnIds onIds) const {
    invokeApi("getFriendsID", Json::object({{"hasApp", state == FriendState::PLAYING}}),
              [this, onIds](const Json& answer) { answerTo(onIds, friendsIn(answer)); });
}

void WqApi::showInviteBox(OnIds onInvited) const {
    invokeApi("inviteFriends", Json::object(), [this, onInvited](const Json& answer) {
        if (isWqSuccess(answer)) Log::i("friendsData[userIDList]: " + answer["userIDList"].asText());
        onInvited(friendsIn(answer));
    });
}

// ---- Texts ----

void WqApi::wallPost(const SocialApiWrapper::WallPost& post, std::function<void()> onDone,
                     Page::OnError onError, std::string_view priority) const {
    const Json story =
        Json::object({{"title", localized("uiWallPlayText")},
                      {"body", post.text},
                      {"media", Json::object({{"mediaType", "PNG"}, {"mediaUrl", post.imagePath}})},
                      {"priority", priority},
                      {"link", wallPostUrl(Json::object({{"wall_type", post.wallType}}))}});
    invokeApi("postFeed", story, [=](const Json& answer) {
        Analytics::trackWallAds(post.wallType, isWqSuccess(answer) ? "post_send" : "post_reject", 1);
        isWqSuccess(answer) ? answerTo(onDone) : answerTo(onError, answer["message"].asText());
    });
}

std::string WqApi::wallPostUrl(const Json& variables) const {
    return variables.empty() ? goHomeUrl : goHomeUrl + "?" + URLVariables(variables).toString();
}

void WqApi::validateUserInput(const std::string& text, std::function<void(const std::string&)> onComplete,
                              Page::OnError onError) const {
    invokeApi("validateUserInput", Json::object({{"input", text}}), [=, this](const Json& answer) {
        Log::i("WqApi->validateUserInput: " + Page::masked(answer));
        if (isWqSuccess(answer)) return answerTo(onComplete, answer["result"].asBool() ? text : "");
        Log::i("Cant set that text: " + wqRefusalIn(answer), tag_);
        answerTo(onError, answer["returnMessage"].asText());
    });
}

// ---- Payments ----

void WqApi::showPaymentBox(int productID, int unitPrice, const std::string& paymentName,
                           const std::string& iconName, std::function<void()> onPaid) const {
    const std::string image = fmt::format("{}{}{}", StaticConfig::instance().LOADER_PARAMS.staticServerUrl(),
                                          StaticConfig::GAME_FAMILY_NAME, iconName);
    Log::i("WqApi->showPaymentBox", tag_);
    Log::i(fmt::format("skuID -> {}; skuName -> {}; skuImageURL -> {}; skuUnitPrice -> {}", productID,
                       paymentName, image, unitPrice),
           tag_);
    const Json order = Json::object({{"skuID", productID},
                                     {"skuQuantity", 1},
                                     {"skuName", Page::cut(paymentName, 50)},
                                     {"skuImageURL", image},
                                     {"skuUnitPrice", unitPrice}});
    invokeApi("requestPayment", order,
              [=, this](const Json& answer) { handlePaymentResponse(answer, productID, onPaid); });
}

void WqApi::handlePaymentResponse(const Json& answer, int productID,
                                  const std::function<void()>& onPaid) const {
    const int code = answer["returnCode"].asInt();
    Log::i("WqApi->handlePaymentResponse " + wqRefusalIn(answer), tag_);
    if (code == ReturnCode::SUCCESS) return answerTo(onPaid);
    if (code == ReturnCode::PAYMENT_CANCELED) {
        Log::i(fmt::format("onPaymentCanceled: user has canceled payment of product {}", productID), tag_);
        return MessageBoxUtil::showMessage(localized("msgPaymentCanceled"));
    }
    Log::i(fmt::format("onPaymentFailed: user has unable to buy product {}: {} ({}): {}", productID, code,
                       ReturnCode::getMessage(code), answer["returnMessage"].asText()),
           tag_);
    MessageBoxUtil::showMessage(localized("msgPaymentFailed"));
}

}  // namespace wrenholt
