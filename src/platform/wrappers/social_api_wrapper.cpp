/*
 * Carries what networks have in common: a login that keeps the credentials which initInternal()
 * brings, and default answers built on virtual getters that a network may override. init() comes
 * first, since credentials() holds nothing from the login until initInternal() has answered. Where
 * a default can't do what was asked, it answers through a callback, another window or the log.
 */
#include "platform/wrappers/social_api_wrapper.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/login/social_networks_helper.h"
#include "tessel/base/errors.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void SocialApiWrapper::init(PlatformApiWrapper& platform, OnComplete onComplete, OnError onError) {
    const auto take = [this, onComplete = std::move(onComplete)](Credentials credentials) {
        // Stored before onComplete runs, because whoever waits may read credentials() at once.
        credentials_ = std::move(credentials);
        onComplete();
    };
    initInternal(platform, whileAlive(this, take), std::move(onError));
}

// There is nothing to leave.
void SocialApiWrapper::logout(const OnComplete& onComplete, const OnError&) {
    if (onComplete) onComplete();
}

std::string SocialApiWrapper::getLocalizedName(SocialPlatform platform) {
    return GameContext::text->get("sn_" + tessel::lowerCase(tessel::enumText(platform)));
}

std::string SocialApiWrapper::marker() const {
    // The order decides which one counts. A getter that returns an empty string still counts as
    // known and ends the search; only one without a value is passed over.
    for (const Text& known : {userWallMarker(), advID(), advSource()})
        if (known) return *known;
    return "unknown";
}

// Takes the key apart piece by piece; the first piece with the right name wins. With "a:1|b:2",
// the name "b" and '|', the piece "a:1" is skipped and "2" returned. A piece without a colon is
// ignored, and a missing key gives no value.
SocialApiWrapper::Text SocialApiWrapper::getRequestKeyAttr(std::string_view attrName, char delimiter) const {
    const std::string key = requestKey().value_or("");
    std::string_view left = key;
    while (!left.empty()) {
        const std::string_view piece = left.substr(0, left.find(delimiter));
        // The last piece has no delimiter behind it, so its size plus one would reach past the
        // end; remove_prefix() mustn't be given more than is left.
        left.remove_prefix(std::min(piece.size() + 1, left.size()));
        const size_t sign = piece.find(':');
        if (sign == piece.npos || piece.substr(0, sign) != attrName) continue;
        const std::string_view value = piece.substr(sign + 1);
        // The value ends at a second colon: "a:1:x" gives "1".
        return std::string(value.substr(0, value.find(':')));
    }
    return {};
}

void SocialApiWrapper::getPlayerData(std::function<void(SocialProfile&)> onProfile) {
    getProfilesWithDefaultFields({viewerID()}, [onProfile](const std::vector<SocialProfile*>& profiles) {
        // People whom the network doesn't know are left out of the list, so it may be empty here.
        // The exception rises from the callback, in whoever delivers the profiles.
        if (profiles.size() != 1) throw tessel::ApplicationError("The network doesn't know the player");
        onProfile(*profiles[0]);
    });
}

void SocialApiWrapper::loadFriendsIfEnabled(FriendState state, std::function<void(const Ids&)> onIds,
                                            const OnError& onError) {
    if (SocialNetworksHelper::isDisabledOnNetworks(
            GameContext::dynamicConfig->friendsLoadingDisabledNetworks()))
        return Log::i("Loading friends is disabled on the network.", LogTag::SOCIAL);
    loadFriends(state, std::move(onIds), onError);
}

// Nothing else sets currentInviteType_, which is private, so an override that wants the type kept
// has to call this. Without invitations the former type stays.
void SocialApiWrapper::showInviteGameInterface(const Ids&, const std::string& inviteType) {
    if (!supportsFriendInvitations()) return WindowProvider::showWindow(Windows::NeighboursWindow);
    currentInviteType_ = inviteType;
}

void SocialApiWrapper::showRequestBox(const Ids&, const std::string&, const std::string&, const std::string&,
                                      const std::function<void(const Ids&)>&, const OnError& onError) {
    // onPost is never called here, so a caller learns of the refusal only if it passes an onError.
    if (onError) onError("not implemented");
}

std::string SocialApiWrapper::shareText() const {
    return GameContext::text->get("btnSocialShare");
}

std::string SocialApiWrapper::shareTextLowerCase() const {
    return GameContext::text->get("btnSocialShareLowCase");
}

std::string SocialApiWrapper::groupID() const {
    return GameContext::dynamicConfig->socialGroupID();
}

void SocialApiWrapper::isGroupMember(const std::string&, const std::string&,
                                     const std::function<void(bool)>& onAnswer) {
    onAnswer(false);
}

}  // namespace wrenholt
