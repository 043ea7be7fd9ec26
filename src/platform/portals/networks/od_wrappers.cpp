/*
 * Talks to OD through two functions of its page, one for data requests and one for dialogs. Each
 * request first passes through OdJsApi::initialize, so it may be made before the page is ready.
 * The answers are checked for their shape and turned into profiles, ids or plain callbacks. The
 * social wrapper adds launch parameters, texts and the player's marker, and the payments wrapper
 * forwards the balance event that a paid order raises.
 */
#include "platform/portals/networks/od_wrappers.h"

#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "tessel/data/dates.h"

namespace wrenholt {

using tessel::Json;

// ---- The page ----

void OdJsApi::initialize(std::function<void()> onInit, Page::OnError onError) {
    start_.whenReady(std::move(onInit), std::move(onError));
}

// The lambda copies its arguments, as it may run after this call has returned. onError serves both
// stages: a failed start and a failed request reach the caller in the same way.
void OdJsApi::send(const std::string& function, const Json& arguments, Page::OnResult onSuccess,
                   Page::OnError onError) {
    initialize([=] { Page::call(function, arguments, onSuccess, onError); }, onError);
}

// The page gets a list of two, the method and its parameters, such as ["friends.get", {}].
void OdJsApi::invoke(const std::string& method, const Json& parameters, Page::OnResult onSuccess,
                     Page::OnError onError) {
    send("EnqueueFApiClientCall", Json::array({method, parameters}), std::move(onSuccess),
         std::move(onError));
}

void OdJsApi::uiInvoke(const std::string& method, const Json& parameters, Page::OnResult onSuccess,
                       Page::OnError onError) {
    send("FApiUiCall", Json::array({method, parameters}), std::move(onSuccess), std::move(onError));
}

// The caller is always answered: a failed request or an answer that is not an array is logged and
// gives an empty list.
void OdJsApi::getProfiles(const Page::Ids& ids, const Page::Ids& fields,
                          SocialApiWrapper::OnProfiles onProfiles) {
    const auto fail = [onProfiles](const std::string& error) {
        Log::e("Profile loading failed: " + error, LogTag::OD);
        onProfiles({});
    };
    const auto take = [onProfiles, fail](const Json& users) {
        if (!users.isArray()) return fail("invalid format (" + Page::masked(users) + ")");
        onProfiles(PortalSocialWrapper::profilesIn(users, loadProfile));
    };
    invoke("users.getInfo", Json::object({{"uids", Page::joined(ids)}, {"fields", Page::joined(fields)}}),
           take, fail);
}

// Fields that are missing keep the profile's earlier values, and so does the sex when the gender
// is neither "male" nor "female". Null when there is no profile for the uid.
SocialProfile* OdJsApi::loadProfile(const Json& user) {
    SocialProfile* profile = PortalSocialWrapper::profileOf(user["uid"], SocialPlatform::OD);
    if (!profile) return nullptr;
    if (user["gender"] == Json("male")) profile->sex = SocialProfile::SEX_MALE;
    if (user["gender"] == Json("female")) profile->sex = SocialProfile::SEX_FEMALE;
    const std::string birthday = user["birthday"].asText();
    // The date is written out again and compared with the text, so only a full yyyy-MM-dd is
    // taken. "1990-05-07" passes; "05-07", which has no year, cannot match and leaves the
    // birthdate alone.
    if (const auto day = tessel::readDate(birthday);
        day && tessel::dateText(day->date, "yyyy-MM-dd") == birthday)
        profile->birthdate = day->time();
    if (const auto name = Page::textOf(user["first_name"])) profile->setFirstName(*name);
    if (const auto name = Page::textOf(user["last_name"])) profile->setLastName(*name);
    if (const auto url = Page::textOf(user["url_profile"])) profile->profileUrl = *url;
    if (const auto url = Page::textOf(user["pic128x128"])) profile->setPhotoUrl(*url);
    Log::i(fmt::format("Profile data loaded: firstName:{}, lastName:{}, socialUID:{}, photoUrl:{}",
                       profile->firstName(), profile->lastName(), profile->socialUID,
                       user["pic128x128"].asText()),
           LogTag::OD);
    return profile;
}

// Two methods with answers of two shapes: friends who play come as an object with a list under
// "uids", all friends as the bare list. Anything else goes to onError with the method's name.
void OdJsApi::loadFriends(FriendState state, PortalSocialWrapper::OnIds onIds, Page::OnError onError) {
    const bool play = state == FriendState::PLAYING;
    const std::string method = play ? "friends.getAppUsers" : "friends.get";
    const auto take = [=](const Json& answer) {
        const Json list = play ? answer["uids"] : answer;
        if (list.isArray()) return onIds(Page::idsIn(list));
        answerTo(onError, fmt::format("invalid response format ({}): {}", method, Page::masked(answer)));
    };
    invoke(method, Json::object(), take, onError);
}

void OdJsApi::showInviteWindow(const std::string& text, const std::string& arguments,
                               std::function<void()> onDone, Page::OnError onError) {
    const auto take = [onDone](const Json& answer) {
        Log::i("invitation success: " + Page::masked(answer), LogTag::OD);
        answerTo(onDone);
    };
    uiInvoke("showInvite", Json::object({{"text", trimText(text)}, {"args", arguments}}), take,
             [onError](const std::string& error) {
                 Log::i("invitation failed: " + error, LogTag::OD);
                 // The page's reason is only logged; the caller gets an empty text and so has
                 // nothing to show.
                 answerTo(onError, "");
             });
}

void OdJsApi::showPaymentBox(const std::string& name, const std::string& description, const std::string& code,
                             double price, std::function<void()> onSuccess, Page::OnError onError) {
    // The price is sent as a whole number, with the fraction cut off: 15.0 goes as 15 without a
    // word, 15.5 also as 15 but with a warning.
    const auto whole = static_cast<int64_t>(price);
    if (whole != price)
        Log::w(fmt::format("Invoking payment with fractional cost price={0}, name={1}", price, name),
               LogTag::OD);
    // The order's own callback comes before the balance event, so the order is already answered
    // when listeners hear of the new balance.
    const auto take = [this, onSuccess](const Json&) {
        answerTo(onSuccess);
        onBalanceChanged.raise();
    };
    uiInvoke("showPayment",
             Json::object({{"name", name}, {"description", description}, {"code", code}, {"price", whole}}),
             take, std::move(onError));
}

// ---- The network ----

void OdSocialApiWrapper::logIn(const OnCredentials& onComplete, const OnError& onError) {
    // All three are needed. The check comes before the two values are dereferenced below, and a
    // failure is answered at once, without starting the page.
    const Text authSig = parameter("auth_sig"), sessionKey = parameter("session_key");
    if (!authSig || !sessionKey || viewerID().empty())
        return onError(fmt::format(
            "OdSocialApiWrapper initialization failed: authSig='{}', sessionKey='{}', viewerID='{}'",
            markOf(authSig), markOf(sessionKey), viewerID()));
    // The credential is the session key and the signature joined by "|", in that order. It is put
    // together now and handed over once the page is ready.
    OdJsApi::instance().initialize(handOverLater("OdSocialApiWrapper", AuthMethod::od_key,
                                                 *sessionKey + "|" + *authSig, onComplete, onError),
                                   onError);
}

// The caller's fields are ignored in favour of the default ones.
void OdSocialApiWrapper::getProfiles(const Ids& uids, const Ids&, const OnProfiles& onProfiles) {
    OdJsApi::instance().getProfiles(uids, defaultSocialUserfields(), onProfiles);
}

void OdSocialApiWrapper::loadFriends(FriendState state, OnIds onIds, const OnError& onError) {
    OdJsApi::instance().loadFriends(state, std::move(onIds), onError);
}

// The selected ids go to the base class only; the dialog is opened without them.
void OdSocialApiWrapper::showInviteGameInterface(const Ids& selectedIds, const std::string& inviteType) {
    SocialApiWrapper::showInviteGameInterface(selectedIds, inviteType);
    showInviteBox({}, {}, {});
}

void OdSocialApiWrapper::showInviteBox(const Ids& selectedIds, const OnComplete& onComplete,
                                       const OnError& onError) {
    Log::i(fmt::format("call showInviteGameInterface with params selectedIds:{0}, type:{1}",
                       Page::joined(selectedIds), currentInviteType()),
           LogTag::SOCIAL);
    Page::leaveFullScreen();
    // Builds the text that goes along with the invitation, "wall_type=" and the invite key, then
    // ",userm=" and the marker. Without a marker the second part is left out, so that no empty
    // `userm` is sent.
    std::string arguments = fmt::format("wall_type={}", ApiManager::INVITE_KEY);
    if (!playerMarker().empty()) arguments += ",userm=" + playerMarker();
    OdJsApi::instance().showInviteWindow(localized("invitation_post"), arguments, onComplete, onError);
}

// ---- Payments ----

void OdPaymentsApiWrapper::start(const OnComplete& onComplete, const OnError& onError) {
    Log::i("Initializing OD Payments API", LogTag::PAYMENTS);
    forwardBalanceOf(OdJsApi::instance().onBalanceChanged);
    // onComplete waits for the page to be ready, and a failed start goes to onError.
    OdJsApi::instance().initialize(onComplete, onError);
}

void OdPaymentsApiWrapper::showBox(const PaymentOrder& order, const OnComplete& onComplete,
                                   const OnError& onError) {
    // The price is the order's votes, and the product type goes as the `code` of the payment. The
    // description is left empty.
    OdJsApi::instance().showPaymentBox(order.message, "", order.productType, order.votes, onComplete,
                                       onError);
}

}  // namespace wrenholt
