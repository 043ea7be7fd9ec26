/*
 * Carries out the game's Facebook calls through functions of the surrounding page: reading people,
 * posting to the wall, sending requests, paying and asking for permissions. The constructor takes
 * the viewer's data from the launch parameters, and later answers update the currency, the locale
 * and the granted permissions. The calls to the page go through callForObject, which turns a
 * failure into an empty answer. The handlers therefore look at the answer itself to tell success
 * from failure.
 */
#include "platform/portals/networks/fb_js_api.h"

#include <random>

#include "core/config/static_config.h"
#include "core/data/string_helper.h"
#include "core/data/url_variables.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

// A missing parameter becomes empty text, so afterwards it cannot be told from one that was sent
// empty.
std::string launchText(std::string_view key) {
    return Page::textOf(Page::launchParams()[key]).value_or("");
}

void logFb(const std::string& line) {
    Log::i(line, LogTag::FB);
}

// onAnswer runs for success and failure alike and must be set. An error is logged and then looks
// the same as an answer of the wrong kind, such as an array or a plain true: both arrive as an
// empty Json.
void callForObject(const std::string& function, const Json& arguments, Page::OnResult onAnswer) {
    Page::call(
        function, arguments,
        [onAnswer](const Json& answer) { onAnswer(answer.isObject() ? answer : Json()); },
        [onAnswer](const std::string& error) {
            Log::e("Call fail " + error, LogTag::FB);
            onAnswer({});
        });
}

// Makes an address one that no cache knows.
unsigned freshNumber() {
    // The remainder lies between 0 and 9999999, so a repeated number is unlikely but possible.
    return std::random_device()() % 10'000'000;
}

// "03/15/1990". The year may be kept secret.
std::optional<int64_t> birthdayIn(const std::string& text) {
    tessel::DateTime date;
    // All three numbers have to be read: "03/15/1990" gives 3 and so a date, while "03/15" stops
    // at 2 and gives nothing.
    if (std::sscanf(text.c_str(), "%2d/%2d/%4d", &date.month, &date.day, &date.year) != 3) return {};
    return tessel::fromLocalDate(date);
}

}  // namespace

// The members are filled from the launch parameters before the body logs them. The access token is
// read as well but does not appear in the log.
FBJsApi::FBJsApi()
    : userId(launchText("viewer_id")),
      apiId(launchText("app_id")),
      accessToken(launchText("access_token")),
      goHomeUrl(launchText("go_home_url")),
      canvasName(launchText("canvas_name")),
      grantedPermissions(launchText("permissions")) {
    logFb("reading data from launchParams");
    logFb("userId = " + userId);
    logFb("apiId = " + apiId);
    logFb("goHomeUrl = " + goHomeUrl);
    logFb("grantedPermissions = " + grantedPermissions);
    logFb("canvasName = " + canvasName);
}

void FBJsApi::callGraphApi(const std::string& path, const Json& parameters, const std::string& method,
                           Page::OnResult onAnswer) {
    // The page's function takes its arguments by position, so the order of path, parameters and
    // method must stay.
    callForObject("Game.FBApiGraphCall2", Json::array({path, parameters, method}), std::move(onAnswer));
}

void FBJsApi::callUIApi(const Json& data, Page::OnResult onAnswer) {
    callForObject("Game.FBApiUICall2", Json::array({data}), std::move(onAnswer));
}

// ---- People ----

void FBJsApi::getProfiles(const Ids& ids, const Ids& fields, const SocialApiWrapper::OnProfiles& onProfiles) {
    // Only a list that consists of just the viewer's own id is asked of the page. Any other, even
    // one with that id among several, is answered at once through profilesOf, and the fields are
    // not used.
    if (ids == Ids{userId}) return getMyProfile(fields, onProfiles);
    onProfiles(PortalSocialWrapper::profilesOf(ids, SocialPlatform::FB));
}

// The currency and the locale are set before onProfiles runs, so the caller can already read them
// there. If no profile can be made from the answer, both keep their former values and the caller
// gets an empty list.
void FBJsApi::getMyProfile(const Ids& fields, const SocialApiWrapper::OnProfiles& onProfiles) {
    callGraphApi("/me", Json::object({{"fields", Page::joined(fields)}}), "GET", [=, this](const Json& user) {
        logFb(user.exists() ? "Request Graph Me" : "Request Graph Me failed");
        SocialProfile* profile = loadProfile(user);
        if (!profile) return onProfiles({});
        readCurrency(user["currency"]);
        userLocale = Page::textOf(user["locale"]).value_or("en_US");
        onProfiles({profile});
    });
}

// The three values change together, so that a rate is never paired with another currency. A rate
// of 0.9 with "eur" and an offset of 100 gives "EUR", 0.9 and 100; without a rate above 0 the
// default currency is taken, with 1 for both numbers.
void FBJsApi::readCurrency(const Json& currency) {
    const bool isKnown = currency["usd_exchange_inverse"].asDouble() > 0;
    userCurrency = isKnown ? tessel::upperCase(currency["user_currency"].asText())
                           : std::string(DEFAULT_PAYMENT_CURRENCY);
    usdExchangeInverse = isKnown ? currency["usd_exchange_inverse"].asDouble() : 1;
    currencyOffset = isKnown ? currency["currency_offset"].asInt() : 1;
}

SocialProfile* FBJsApi::loadProfile(const Json& user) {
    SocialProfile* profile = PortalSocialWrapper::profileOf(user["id"], SocialPlatform::FB);
    // The result is null if there is no profile for the id, and callers have to expect that, as
    // getMyProfile does.
    if (!profile) return nullptr;
    // A missing picture sets an empty address. The names and the mail below are replaced only if
    // the answer has them, so a poorer answer does not wipe out what is known.
    const std::string photo = Page::textOf(user["picture"]["data"]["url"]).value_or("");
    profile->setPhotoUrl(photo);
    profile->sex = user["gender"] == Json("male") ? SocialProfile::SEX_MALE : SocialProfile::SEX_FEMALE;
    if (const auto name = Page::textOf(user["name"])) profile->setFullName(*name);
    if (const auto name = Page::textOf(user["first_name"])) profile->setFirstName(*name);
    if (const auto name = Page::textOf(user["last_name"])) profile->setLastName(*name);
    if (const auto mail = Page::textOf(user["email"])) profile->userMail = *mail;
    if (const auto birthday = Page::textOf(user["birthday"])) profile->birthdate = birthdayIn(*birthday);
    logFb(fmt::format("Profile data loaded: photoUrl:{}, firstName:{}, lastName:{}, socialUID:{}", photo,
                      profile->firstName(), profile->lastName(), profile->socialUID));
    return profile;
}

void FBJsApi::loadFriends(FriendState state, const Ids& fields, OnIds onIds, Page::OnError onError) {
    // There is a single request and no walk through further pages, so the limit caps the result:
    // 2000 for friends who play, 1000 for those who can be invited.
    const bool play = state == FriendState::PLAYING;
    const auto take = [=](const Json& answer) {
        if (!answer.exists()) {
            logFb(play ? "Request Graph getAppFriends failed" : "Request Graph getInvitableFriends failed");
            return answerTo(onError, "");
        }
        // loadProfile fills the profiles on the way, though only their ids are passed on; the
        // caller finds the rest in the profiles themselves.
        const Ids ids =
            PortalSocialWrapper::idsOf(PortalSocialWrapper::profilesIn(answer["data"], loadProfile));
        logFb(play ? fmt::format("{0} friend profiles loaded", ids.size())
                   : "Request Graph getInvitableFriends successed");
        onIds(ids);
    };
    callGraphApi(play ? "/me/friends" : "/me/invitable_friends",
                 Json::object({{"fields", Page::joined(fields)}, {"limit", play ? "2000" : "1000"}}), "GET",
                 take);
}

// ---- The wall ----

std::string FBJsApi::wallPostUrl(const Json& variables) const {
    // Without variables the home address is given as it is, with no question mark at its end.
    return variables.empty() ? goHomeUrl : goHomeUrl + "?" + URLVariables(variables).toString();
}

// The wall type is always among the variables, so the link always has a question mark.
// feedGraphDialogPost counts on this when it appends more variables with an ampersand.
std::string FBJsApi::linkOf(const SocialApiWrapper::WallPost& post, const std::string& marker) const {
    Json variables = Json::object({{"wall_type", post.wallType}});
    if (!marker.empty()) variables.set("userm", marker);
    return wallPostUrl(variables);
}

void FBJsApi::feedDialogPost(const SocialApiWrapper::WallPost& post, const std::string& marker, OnDone onDone,
                             Page::OnError onError) const {
    // Each line break in the title and the text becomes two characters, a backslash and an n. The
    // story is later written out as JSON text, because action_properties is passed as text and not
    // as an object.
    const Json story = Json::object({{"og:url", linkOf(post, marker)},
                                     {"og:title", StringHelper::replaceAll(post.title, "\n", "\\n")},
                                     {"og:description", StringHelper::replaceAll(post.text, "\n", "\\n")},
                                     {"og:image", post.imagePath}});
    const auto take = [=](const Json& answer) {
        // An empty answer, which is what a failed call leaves, counts as rejected, just like one
        // with an error message.
        const bool isSent = answer.exists() && !answer.has("error_message");
        logFb(isSent ? "FB feedDialogPost result" : "FB feedDialogPost error");
        Analytics::trackWallAds(post.wallType, isSent ? "post_feed_dialog_send" : "post_feed_dialog_reject",
                                1);
        isSent ? answerTo(onDone) : answerTo(onError, answer["error"].asText());
    };
    callUIApi(Json::object({{"method", "share_open_graph"},
                            {"action_type", "og.shares"},
                            {"action_properties", Json::object({{"object", story}}).write()}}),
              take);
}

void FBJsApi::feedGraphDialogPost(const SocialApiWrapper::WallPost& post, const std::string& marker,
                                  const OnDone& onDone) const {
    const std::string link = linkOf(post, marker);
    const Json action = Json::object(
        {{"name", "Corvanel"}, {"link", fmt::format("{}&ad=play_button&rnd={}", link, freshNumber())}});
    const Json story = Json::object({{"name", post.title},
                                     {"description", post.text},
                                     {"picture", post.imagePath},
                                     {"link", link},
                                     {"ref", post.wallType},
                                     {"action", Json::array({action.write()})}});
    // The answer serves only the log and the analytics. The handler copies the wall type alone,
    // which is all it needs of the post.
    callGraphApi("/me/feed", story, "POST", [type = post.wallType](const Json& answer) {
        logFb(answer.exists() ? "FB feedGraphDialogPost result" : "FB feedGraphDialogPost error");
        Analytics::trackWallAds(
            type, answer.exists() ? "post_graph_feed_dialog_send" : "post_graph_feed_dialog_reject", 1);
    });
    // Runs whatever becomes of the request above, so for the caller it means that the post was
    // handed over, not that it was published.
    answerTo(onDone);
}

// ---- Dialogs ----

void FBJsApi::sendFBRequest(Ids ids, const std::string& text, const std::string& key, OnIds onSent,
                            Ids sent) {
    // The ids go out in batches of at most 25, one after the other, as the handler of each batch
    // calls this again with the rest. 60 ids make batches of 25, 25 and 10, and the call with none
    // left hands over what was collected. An empty list is therefore answered at once, without a
    // dialog.
    if (ids.empty()) return onSent(sent);
    const auto end = ids.begin() + std::min<ptrdiff_t>(std::ssize(ids), 25);
    // Copied before the erase, which takes these ids out of the list and makes the iterator end
    // invalid.
    const std::string batch = Page::joined(Ids(ids.begin(), end));
    ids.erase(ids.begin(), end);
    const auto take = [=](const Json& answer) mutable {
        const bool isSent = answer.exists() && !answer["error_message"].asBool();
        logFb(isSent ? "FB fbApiUICallResult result" : "FB fbApiUICallResult error");
        // The answer may name a single receiver without a list; wrapped in an array, it can be
        // read in the same way.
        const Json to = answer["to"].isArray() ? answer["to"] : Json::array({answer["to"]});
        if (isSent)
            std::ranges::copy(Page::idsIn(to), std::back_inserter(sent));
        else
            Analytics::trackWallAds(key, "post_error", 1);
        // A failed batch does not stop the others: it is counted in the analytics, and its ids are
        // missing from those given to onSent.
        sendFBRequest(ids, text, key, onSent, sent);
    };
    logFb("FB fbApiUICallResult");
    callUIApi(Json::object({{"method", "apprequests"},
                            {"message", text},
                            {"data", "request_key=" + key},
                            {"display", "iframe"},
                            {"ref", "request_key=" + key},
                            {"to", batch}}),
              take);
}

void FBJsApi::showInviteWindow(const std::string& message, OnIds onInvited) {
    logFb("call showInviteWindow in FBJsApi message:" + message);
    // No receivers are given, so the viewer picks them in Facebook's own dialog. A failure has no
    // separate path: the ids are then read from an empty answer.
    callUIApi(Json::object({{"method", "apprequests"}, {"message", message}}),
              [onInvited](const Json& answer) {
                  logFb("call showInviteWindowAction completed");
                  onInvited(Page::idsIn(answer["to"]));
              });
}

void FBJsApi::showPaymentBox(const std::string& productID, OnDone onDone, Page::OnError onError) {
    logFb("Invoking payment box for prodictID=" + productID);
    // The product is named by an address that carries the ids of the product and the viewer. The
    // random number at its end makes each purchase use a new address.
    const std::string product =
        fmt::format("{}{}/?og_request=1&og_object=payment&product_id={}&user_id={}&payver={}",
                    StaticConfig::instance().MAIN_FB_PAGE, canvasName, productID, userId, freshNumber());
    logFb("showPaymentBox product url " + product);
    const auto take = [=, this](const Json& answer) {
        logFb("showPaymentBox => " + Page::masked(answer));
        // Every status but "completed" is an error for the caller, and so is the empty answer of a
        // failed call.
        if (answer["status"].asText() != "completed") return answerTo(onError, "payment is not completed");
        // The caller is told before the balance event is raised, so onDone must not count on its
        // listeners having run.
        answerTo(onDone);
        onBalanceChanged.raise(answer);
    };
    callUIApi(Json::object({{"method", "pay"}, {"action", "purchaseitem"}, {"product", product}}), take);
}

void FBJsApi::askFBPermission(const std::string& permission, OnDone onSuccess, OnDone onFail) {
    callForObject("Game.FBLogin", Json::array({permission}), [=, this](const Json& answer) {
        logFb("fbApiLoginResult");
        // Without an authResponse there was no login, and the permissions known so far are kept.
        if (!answer["authResponse"].asBool()) return answerTo(onFail);
        const Json scopes = answer["authResponse"]["grantedScopes"];
        // The new list replaces the old one and is not merged with it.
        grantedPermissions = scopes.asText();
        // The permission is searched for as text within the list: with "email,user_friends"
        // granted, "email" succeeds and "user_birthday" fails. An answer that has no list of
        // scopes counts as success.
        answerTo(scopes.exists() && grantedPermissions.find(permission) == std::string::npos ? onFail
                                                                                             : onSuccess);
    });
}

}  // namespace wrenholt
