/*
 * Does for the portals' social wrappers what doesn't depend on the network: it keeps the launch
 * parameters, hands over the credentials, finds the player's profile and counts invitations.
 * initInternal stores the parameters and lets the network log in, and the network ends with
 * handOver, directly or when its script is ready. The player's profile is settled once, by the
 * page or by a timer, and kept in profile_. Ids from the page become profiles through one reader
 * that leaves out what has no id.
 */
#include "platform/portals/portal_social_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/string_helper.h"
#include "core/data/url_variables.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

using tessel::Json;

// ---- The login ----

void PortalSocialWrapper::initInternal(PlatformApiWrapper& platform, OnCredentials onComplete,
                                       OnError onError) {
    // Stored before the login, so that logIn already finds them.
    parameters_ = platform.launchParams;
    logIn(onComplete, onError);
}

void PortalSocialWrapper::handOver(AuthMethod method, const std::string& token,
                                   const OnCredentials& onComplete, const OnError& onError) const {
    // Without an id or a token the server couldn't log anyone in, so this ends as an error. Both
    // callbacks are called unchecked and must be there.
    if (viewerID().empty() || token.empty()) return onError("the page doesn't tell who the player is");
    onComplete({viewerID(), token, method, socialPlatform()});
}

SocialApiWrapper::OnComplete PortalSocialWrapper::handOverLater(std::string className, AuthMethod method,
                                                                std::string token, OnCredentials onComplete,
                                                                OnError onError) {
    // The token is fixed when this is called, but handOver reads viewerID() when the page is
    // ready. A network may therefore learn the id in between.
    return whileAlive(this, [=, this] {
        Log::i(className + " initialized successfully", LogTag::SOCIAL);
        handOver(method, token, onComplete, onError);
    });
}

// ---- The launch parameters ----

Json PortalSocialWrapper::variablesIn(const Json& hash) {
    // The hash separates its variables with "::". Turned into "&" it is an ordinary query:
    // "a=1::b=2" gives a = 1 and b = 2. A hash that isn't text counts as empty.
    return URLVariables::fromQuery(StringHelper::replaceAll(Page::textOf(hash).value_or(""), "::", "&"))
        .toJson();
}

void PortalSocialWrapper::readPlainHash() {
    const std::string text = parameter("hash").value_or("");
    Log::i("parsing url params: " + text, LogTag::SOCIAL);
    hash_ = Json::object();
    // Cuts off one piece at a time. From "a=1::b::c=x=y::d=" it keeps a = "1" and an empty d; "b"
    // has no "=" and "c=x=y" has two, so both are logged and skipped. Values are taken as they
    // stand, without going through URLVariables as in variablesIn.
    for (std::string_view left = text; !left.empty();) {
        const std::string_view piece = left.substr(0, left.find("::"));
        // Skips the piece and the "::" after it. The last piece has no separator, so the length is
        // limited to what is left: for "d=" that is 2, not 4.
        left.remove_prefix(std::min(piece.size() + 2, left.size()));
        if (std::ranges::count(piece, '=') == 1) {
            const std::string_view name = piece.substr(0, piece.find('='));
            const std::string_view value = piece.substr(name.size() + 1);
            Log::i(fmt::format("saving url param: '{}' -> '{}'", name, value), LogTag::SOCIAL);
            hash_.set(name, value);
        } else if (!piece.empty()) {
            Log::w(fmt::format("cant parse url param {}", piece), LogTag::SOCIAL);
        }
    }
}

SocialApiWrapper::Text PortalSocialWrapper::invitingReferer() const {
    const Text place = parameter("refplace");
    // The referer counts as an inviter for these two places. With another place or none the result
    // is empty, even if there is a referer.
    return place == "friend_invitation" || place == "passive_friend_invitation" ? parameter("referer")
                                                                                : Text();
}

// ---- Profiles ----

void PortalSocialWrapper::getPlayerData(std::function<void(SocialProfile&)> onProfile) {
    // Once settled, the profile is given at once and the page isn't asked again. Until then, a
    // further call loads it anew.
    if (profile_) return onProfile(*profile_);
    // The page and the timer use copies of the same callback and share this flag. Whoever comes
    // second is ignored, so the game starts once and profile_ isn't replaced under it.
    const auto isAnswered = std::make_shared<bool>(false);
    const OnOwnProfile take = whileAlive(this, [=, this](SocialProfile* told) {
        if (std::exchange(*isAnswered, true)) return;
        // With nothing from the page, the profile under the player's own id serves. A first name
        // it may already have is kept; otherwise it gets the name for unknown characters.
        profile_ = told ? told : &SocialProfile::get(viewerID(), socialPlatform());
        if (!told && profile_->rawFirstName().empty())
            profile_->setFullName(GameContext::text->getUnknownCharacterName());
        onProfile(*profile_);
    });
    // Set before loading, so that a page which stays silent can't hold up the start.
    Page::afterPatience([take] { take(nullptr); });
    loadOwnProfile(take);
}

void PortalSocialWrapper::loadOwnProfile(const OnOwnProfile& onProfile) {
    getProfilesWithDefaultFields({viewerID()}, [onProfile](const Profiles& profiles) {
        // Exactly one profile is taken as the player's. None or several count as no answer.
        onProfile(profiles.size() == 1 ? profiles[0] : nullptr);
    });
}

SocialProfile* PortalSocialWrapper::profileOf(const Json& id, SocialPlatform network) {
    const std::string text = Page::textOf(id).value_or("");
    // The pointer leads to the profile that SocialProfile::get keeps for this id and network, so
    // what is written through it shows wherever that profile is used.
    return text.empty() ? nullptr : &SocialProfile::get(text, network);
}

PortalSocialWrapper::Profiles PortalSocialWrapper::profilesOf(const Ids& ids, SocialPlatform network) {
    return profilesIn(Json::array(ids), [network](const Json& id) { return profileOf(id, network); });
}

PortalSocialWrapper::Profiles PortalSocialWrapper::profilesIn(
    const Json& users, const std::function<SocialProfile*(const Json&)>& read) {
    Profiles profiles;
    // Users for whom read gives null are left out, so positions in the result needn't match those
    // in the list.
    for (const Json& user : users)
        if (SocialProfile* profile = read(user)) profiles.push_back(profile);
    return profiles;
}

SocialApiWrapper::Ids PortalSocialWrapper::idsOf(const Profiles& profiles) {
    Ids ids;
    for (const SocialProfile* profile : profiles)
        ids.push_back(profile->socialUID);
    return ids;
}

// Finds the ids whose profiles still have to be loaded, in the order given.
SocialApiWrapper::Ids PortalSocialWrapper::idsOfEmpty(const Profiles& profiles) {
    Profiles empty;
    std::ranges::copy_if(profiles, std::back_inserter(empty), &SocialProfile::isEmpty);
    return idsOf(empty);
}

// ---- Requests and invitations ----

std::string PortalSocialWrapper::publicPageLink() {
    const LoaderParams& params = StaticConfig::instance().LOADER_PARAMS;
    // An empty link stays empty and doesn't become a bare protocol, so callers can test for it.
    return params.publicLink.empty() ? "" : params.httpProtocol + params.publicLink;
}

std::string PortalSocialWrapper::playerMarker() {
    const GameUser* user = UserManager::instance().player();
    // Before there is a player the marker is empty, and keyForRequest then leaves it out.
    return user ? user->advMarker : "";
}

std::string PortalSocialWrapper::keyForRequest() const {
    // Holds just the parts that exist: with the wall type "gift" and the marker "ab" the key is
    // "wall_type:gift,userm:ab", and with neither it is empty.
    Ids pieces;
    if (const Text type = wallType()) pieces.push_back("wall_type:" + *type);
    if (!playerMarker().empty()) pieces.push_back("userm:" + playerMarker());
    return Page::joined(pieces);
}

void PortalSocialWrapper::trackInvited(const Ids& ids) const {
    // An empty list means that the player closed the box without choosing, and that is counted as
    // one cancellation.
    if (ids.empty()) return Analytics::trackInvite("cancel_from_request_box", 1);
    // Empty ids aren't counted: "5" and "" make one invitation. The same number goes to the source
    // and to the total.
    const int count = static_cast<int>(profilesOf(ids, socialPlatform()).size());
    Analytics::trackInvite("invite_source_" + currentInviteType(), count);
    Analytics::trackInvite("send_from_request_box", count);
}

}  // namespace wrenholt
