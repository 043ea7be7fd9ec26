/*
 * Reaches the portal DR in two ways: dialogs are opened through functions of the page, while data
 * requests go as forms to the game server. The launch parameters are parsed into a plain struct,
 * and the ids and keys in it accompany the data requests. Answers come back as JSON through
 * handlers. Friends are fetched page by page, and profiles are kept after their first load, so
 * that later queries can be answered from memory.
 */
#include "platform/portals/networks/dr_api.h"

#include "core/data/http_request_helper.h"
#include "core/data/url_variables.h"
#include "core/startup/shortcuts.h"
#include "platform/users/social_profile.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Takes only values that are text, and treats a number as missing: if viewer_id comes as 42 and
// not as "42", userId stays unset and callApi sends no api_user_id.
std::optional<std::string> strictText(const Json& value) {
    return value.isText() ? std::optional(value.asText()) : std::nullopt;
}

// A list may be an array of entries or an object keyed by id, so both shapes have to pass.
bool isDrList(const Json& value) {
    return value.isArray() || value.isObject();
}

// Gives whether there were any new ones.
bool addDrIds(Page::Ids& ids, const Json& list) {
    // Ids are gathered for both shapes of list: from the uid of the entries, and from the names of
    // the members.
    Page::Ids told = Page::idsIn(list, "uid");
    for (const auto& [id, user] : list.members())
        told.push_back(id);
    // Ids held from earlier pages are dropped before the rest is appended. With 1 and 2 held and 2
    // and 3 told, only 3 is added. A page that repeats known ids leaves nothing and gives false,
    // which ends the walk in queryFriends.
    std::erase_if(told, [&](const std::string& id) { return std::ranges::count(ids, id) > 0; });
    ids.insert(ids.end(), told.begin(), told.end());
    return !told.empty();
}

}  // namespace

DrPlatformParams DrPlatformParams::parse(const Json& launchParams) {
    // The wall type, group bonus and user return are not launch parameters of their own but
    // variables packed into the hash, so that is unpacked first.
    const Json variables = PortalSocialWrapper::variablesIn(launchParams["hash"]);
    // Whatever is missing stays unset and does not fail the parse. The mobile flag needs the text
    // "true" in any letter case: "True" sets it, while "1", a JSON true or no value at all leaves
    // it false.
    return {.appId = strictText(launchParams["app_id"]),
            .userId = strictText(launchParams["viewer_id"]),
            .userApiKey = strictText(launchParams["user_api_key"]),
            .authKey = strictText(launchParams["auth_key"]),
            .requestKey = strictText(launchParams["request_key"]),
            .goHomeUrl = strictText(launchParams["go_home_url"]),
            .inviterId = strictText(launchParams["inviter_id"]),
            .wallType = strictText(variables["wall_type"]),
            .groupBonus = strictText(variables["group_bonus"]),
            .userReturn = strictText(variables["user_return"]),
            .isMobileVersion = tessel::lowerCase(strictText(launchParams["mob"]).value_or("")) == "true"};
}

// ---- Dialogs ----

void DrJsApi::callUiApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                        Page::OnError onFail) {
    // The page's function gets its arguments by position: first the method's name, then the object
    // with its parameters.
    Page::call("callUiDrApi", Json::array({method, parameters}), std::move(onComplete), std::move(onFail));
}

void DrJsApi::callJobApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                         Page::OnError onFail) {
    Page::call("callJobDrApi", Json::array({method, parameters}), std::move(onComplete), std::move(onFail));
}

void DrJsApi::showInviteBox(const std::string& text, const Page::Ids& userIds, Page::OnResult onComplete,
                            Page::OnError onFail) {
    Json parameters = Json::object({{"text", text}, {"extra", ""}});
    // With nobody chosen beforehand the field is left out, not sent empty.
    if (!userIds.empty()) parameters.set("fid", Page::joined(userIds));
    callUiApi("invite", parameters, std::move(onComplete), std::move(onFail));
}

void DrJsApi::sendMessage(const std::string& text, const std::string& url, const std::string& userId,
                          Page::OnResult onComplete, Page::OnError onFail) {
    // There is no separate field for the link, so it goes into the text on a line of its own.
    callUiApi(
        "sendmessage",
        Json::object({{"text", text + "\n" + url}, {"topic", localized("uiGameName")}, {"uid", userId}}),
        std::move(onComplete), std::move(onFail));
}

void DrJsApi::postUserEventOnWall(const std::string& text, const std::string& postUrl,
                                  const std::string& imageUrl, Page::OnResult onComplete,
                                  Page::OnError onFail) {
    const Json story = Json::object({{"text", text},
                                     {"picUrl", imageUrl},
                                     {"titlePrefix", localized("uiGameName")},
                                     {"title", localized("uiWallPlayText")},
                                     {"link", postUrl}});
    callUiApi("say", story, std::move(onComplete), std::move(onFail));
}

void DrJsApi::makePayment(const std::string& paymentUrl, int width, int height, Page::OnResult onComplete,
                          Page::OnError onFail) {
    // The balance event is raised before the caller is told of the success. This handler touches
    // the object and may run long after the dialog was opened, so it is wrapped in whileAlive;
    // onFail is passed on as given.
    const auto take = [this, onComplete](const Json& answer) {
        onBalanceChanged.raise(answer);
        answerTo(onComplete, answer);
    };
    callUiApi("infobox", Json::object({{"url", paymentUrl}, {"width", width}, {"height", height}}),
              whileAlive(this, take), std::move(onFail));
}

// ---- Data ----

void DrRestApi::callApi(const std::string& method, const Json& parameters, Page::OnResult onComplete,
                        Page::OnError onFail) const {
    URLVariables form{{"invoke_dr_api", "true"}, {"method", method}, {"format", "json"}};
    // Unset launch parameters are left out of the form, not sent as empty text.
    if (params_.appId) form.set("app_id", *params_.appId);
    if (params_.userApiKey) form.set("api_key", *params_.userApiKey);
    if (params_.authKey) form.set("auth_key", *params_.authKey);
    if (params_.userId) form.set("api_user_id", *params_.userId);
    // The method's own parameters become fields of the same form, so their names must not clash
    // with those set above.
    for (const auto& [name, value] : parameters.members())
        form.set(name, value);
    // Both handlers are tied to this object, which is why queryProfiles and queryFriends can
    // capture it in theirs.
    HttpRequestHelper::makeRequestToGameServer(REST_API_ENDPOINT, form,
                                               whileAlive(this, std::move(onComplete)),
                                               whileAlive(this, std::move(onFail)), 10);
}

void DrRestApi::queryProfiles(const Page::Ids& userIds, const SocialApiWrapper::OnProfiles& onComplete) {
    PortalSocialWrapper::Profiles known;
    // The loop asks contains first, because operator[] on an unknown id would insert a null
    // profile.
    Page::Ids missing;
    for (const std::string& id : userIds)
        loadedUserProfiles_.contains(id) ? known.push_back(loadedUserProfiles_[id]) : missing.push_back(id);
    // If all are known, or none were asked for, onComplete runs before this returns. Otherwise it
    // runs when the answer comes, so callers must cope with both.
    if (missing.empty()) return onComplete(known);
    const auto take = [=, this](const Json& answer) mutable {
        Log::i(fmt::format("Received user profiles data: '{0}'", Page::masked(answer)), LogTag::DR);
        if (!isDrList(answer["users"]))
            Log::w("Unable to parse user profiles data. No 'users' root entry found.", LogTag::DR);
        // New profiles go behind the known ones, so the order can differ from that of userIds: for
        // 1, 2, 3 with 2 known, an answer in the order asked gives 2, 1, 3. An id that the answer
        // lacks is not remembered, and the next query asks for it again.
        for (const Json& user : answer["users"])
            known.push_back(parseUserProfile(user));
        onComplete(known);
    };
    callApi("userdata", Json::object({{"ids", Page::joined(missing)}}), take, [=](const std::string& error) {
        Log::w("Unable to fetch a list of user profiles: " + error, LogTag::DR);
        onComplete(known);
    });
}

SocialProfile* DrRestApi::parseUserProfile(const Json& user) {
    // The number becomes text again because the map is searched with the textual ids given to
    // queryProfiles.
    const std::string uid = std::to_string(user["uid"].asLong());
    // This is a reference into the map: a new uid gets a null entry here, which the assignment
    // below fills. An entry that is already filled is returned as it is, so the first answer about
    // a user wins.
    SocialProfile*& profile = loadedUserProfiles_[uid];
    if (profile) return profile;
    profile = &SocialProfile::get(uid, SocialPlatform::DR);
    profile->setFirstName(strictText(user["name"]).value_or(""));
    profile->setLastName(strictText(user["surname"]).value_or(""));
    profile->profileUrl = strictText(user["url"]).value_or("");
    profile->setPhotoUrl(strictText(user["imgi"]).value_or(""));
    // Letter case does not matter, and whatever is neither M nor F gives SEX_UNDEFINED.
    const std::string sex = tessel::upperCase(user["sex"].asText());
    profile->sex = sex == "M"   ? SocialProfile::SEX_MALE
                   : sex == "F" ? SocialProfile::SEX_FEMALE
                                : SocialProfile::SEX_UNDEFINED;
    return profile;
}

// A page that brings nobody new is the last, whatever the total promises.
void DrRestApi::queryFriends(FriendState state, OnIds onComplete, Page::OnError onFail, int page,
                             Page::Ids ids) {
    // One walk serves both kinds of friends: the state picks the method, the name of the list in
    // the answer and the wording of the log.
    const bool play = state == FriendState::PLAYING;
    const std::string who = play ? "user in-game friends" : "all user friends";
    const std::string list = play ? "userids" : "users";
    // The handler owns a copy of the ids found so far; it has to be mutable to add this page's ids
    // before passing them on.
    const auto take = [=, this](const Json& answer) mutable {
        const int total = answer["total"].asInt();
        Log::i(fmt::format("Received {} data: '{}'", who, Page::masked(answer)), LogTag::DR);
        Log::i(fmt::format("Total user {}friends found: {}", play ? "in-game " : "", total), LogTag::DR);
        // An unreadable page ends the whole query with an error, and the ids from earlier pages
        // are not handed out.
        if (!isDrList(answer[list]))
            return answerTo(onFail, "Unable to parse user friends data. No '" + list + "' root entry found.");
        // With a total of 450 and full pages of 199, three requests are made, bringing the count
        // to 199, 398 and 450. addDrIds has to come first because it also fills ids: the other way
        // round, the total would be compared with the count before this page.
        if (!addDrIds(ids, answer[list]) || std::ssize(ids) >= total) return onComplete(ids);
        queryFriends(state, onComplete, onFail, page + 1, ids);
    };
    callApi(
        play ? "app_friends" : "app_all_friends", Json::object({{"page", page}, {"limit", 199}}), take,
        [=](const std::string& error) { answerTo(onFail, "Unable to fetch " + who + " data: " + error); });
}

void DrRestApi::createPaymentTransaction(const std::string& productId, const std::string& productServiceId,
                                         const std::string& productType, bool useLowPrice,
                                         OnTransaction onComplete, Page::OnError onFail) const {
    // Serves both a failed request and an unusable answer, so both reach the caller with the same
    // opening words. Both onFail and onComplete are called directly and must be set, as an empty
    // std::function throws.
    const auto fail = [onFail](const std::string& error) {
        onFail("Unable to create payment transaction: " + error);
    };
    const auto take = [onComplete, fail](const Json& answer) {
        Log::i(fmt::format("Received payment transaction create response: '{0}'", Page::masked(answer)),
               LogTag::DR);
        // The link decides whether a transaction counts as created, since without it there is no
        // page to open for paying. The id is not checked.
        if (const auto link = strictText(answer["transaction"]["link"]))
            return onComplete({answer["transaction"]["id"].asText(), *link});
        Log::w("Unable to parse payment transaction data. No 'transaction' root entry found.", LogTag::DR);
        fail("there is none in the answer");
    };
    callApi("transactions/create",
            Json::object({{"product_id", productId},
                          {"product_service_id", productServiceId},
                          {"product_type", productType},
                          {"use_low_price", useLowPrice}}),
            take, fail);
}

}  // namespace wrenholt
