/*
 * Links the game's social and payment interfaces to the FB page functions in FBJsApi. Social calls
 * add what the game knows, such as the wall type, the player's marker and localized text, leave
 * full screen before a dialog opens, and pass the answers back through callbacks. Payment calls
 * read the currency, exchange rate and offset that FBJsApi holds as shared state. Since these
 * start at defaults and change once the player's profile is there, prices are worked out anew on
 * each call and not kept here.
 */
#include "platform/portals/networks/fb_wrappers.h"

#include "core/startup/shortcuts.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/portals/networks/fb_js_api.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

void FBSocialWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    Log::i("Initializing social FB API", LogTag::SOCIAL);
    readPlainHash();
    handOver(AuthMethod::fb_key, authKey(), onComplete, onError);
}

// The launch variable wins, then the locale from the player's profile, then "en_US". An empty
// launch variable counts as a missing one.
std::string FBSocialWrapper::userLocale() const {
    const std::string locale = variable("fb_locale").value_or("");
    return locale.empty() ? FBJsApi::instance().userLocale.value_or("en_US") : locale;
}

std::string FBSocialWrapper::shareText() const {
    return localized("btnShare");
}

std::string FBSocialWrapper::shareTextLowerCase() const {
    return localized("btnShareLowCase");
}

void FBSocialWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    FBJsApi::instance().getProfiles(uids, defaultSocialUserfields(), onProfiles);
}

void FBSocialWrapper::loadFriends(FriendState state, OnIds onIds, const OnError& onError) {
    FBJsApi::loadFriends(state, defaultSocialUserfields(), std::move(onIds), onError);
}

// The box gets no ids and no callbacks, whatever was selected, since the player picks the friends
// in it.
void FBSocialWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    showInviteBox({}, {}, {});
}

void FBSocialWrapper::showInviteBox(const Ids& selectedIds, const OnComplete&, const OnError&) {
    Log::i(fmt::format("call showInviteGameInterface with params selectedIds:{0}, type:{1}",
                       Page::joined(selectedIds), currentInviteType()),
           LogTag::SOCIAL);
    Page::leaveFullScreen();
    // The answer comes when the player is done with the dialog, so whileAlive guards the use of
    // `this` in it.
    FBJsApi::showInviteWindow(
        localized("invitation_post"), whileAlive(this, [this](const Ids& ids) {
            Log::i("call showInviteGameInterfaceAction with params usersIds:" + Page::joined(ids),
                   LogTag::SOCIAL);
            trackInvited(ids);
        }));
}

void FBSocialWrapper::showRequestBox(const Ids& uids, const std::string& message, const std::string&,
                                     const std::string&, const OnIds& onPost, const OnError& onError) {
    Page::leaveFullScreen();
    Log::i("FB showRequestBox", LogTag::SOCIAL);
    // The wall type is read now and kept by value, so that the answer is tracked under the type
    // the request was opened with.
    const auto take = [onPost, onError, type = wallType().value_or("")](const Ids& sent) {
        Analytics::trackWallAds(type, sent.empty() ? "request_post_reject" : "request_post_send",
                                static_cast<int>(sent.size()));
        // No ids means that nothing was sent: it is tracked as a reject and answered through
        // onError. Otherwise onPost gets the ids, and their number goes to the analytics.
        sent.empty() ? answerTo(onError, "Post request doesn't sent") : answerTo(onPost, sent);
    };
    FBJsApi::sendFBRequest(uids, message, keyForRequest(), take);
}

void FBSocialWrapper::wallPost(const WallPost& post, const OnComplete& onComplete, const OnError& onError) {
    Log::i("wall post execute", LogTag::SOCIAL);
    Page::leaveFullScreen();
    // The caller's post is const, so the wall type is set on a copy.
    WallPost own = post;
    own.wallType = wallType().value_or("");
    FBJsApi::instance().feedDialogPost(own, playerMarker(), onComplete, onError);
}

SocialApiWrapper::Text FBSocialWrapper::wallPostUrl(const tessel::Json& params) const {
    return FBJsApi::instance().wallPostUrl(params);
}

// ---- Payments ----

void FBPaymentsWrapper::start(const OnComplete& onComplete, const OnError&) {
    // Nothing is awaited here, so onComplete is called at once. The balance event is joined first,
    // so that no change after it is missed.
    Log::i("Initializing FB Payments API", LogTag::PAYMENTS);
    forwardBalanceOf(FBJsApi::instance().onBalanceChanged);
    onComplete();
}

void FBPaymentsWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                const OnError& onError) {
    FBJsApi::instance().showPaymentBox(order.productType, onComplete, onError);
}

float FBPaymentsWrapper::currencyExchangeInverse() const {
    return static_cast<float>(FBJsApi::instance().usdExchangeInverse);
}

float FBPaymentsWrapper::currencyOffset() const {
    return static_cast<float>(FBJsApi::instance().currencyOffset);
}

std::array<std::string, 3> FBPaymentsWrapper::currencyForms() const {
    const std::string code = tessel::upperCase(FBJsApi::instance().userCurrency);
    return {code, code, code};
}

// A currency without small change costs 1 at least.
float FBPaymentsWrapper::getExchangedCurrency(const std::string& costName, int count) const {
    // The base price is in US cents. At a rate of 0.9, 199 cents give 179.1, cut to 179, so 1.79.
    // With an offset of 1 and a rate of 0.5, 100 cents give 0.5, which is raised to 1. A cost of 0
    // stays 0.
    const double cents = PaymentsApiWrapper::getExchangedCurrency(costName, count);
    const auto price = static_cast<float>(std::floor(FBJsApi::instance().usdExchangeInverse * cents) / 100);
    return cents > 0 && currencyOffset() <= 1 ? std::max(price, 1.0f) : price;
}

}  // namespace wrenholt
