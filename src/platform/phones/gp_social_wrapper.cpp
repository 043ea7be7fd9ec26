/*
 * Signs the player in to Google Play Games and loads his friends once for all who ask. A
 * successful list is kept for later calls, while callers who come during a request wait in a queue
 * that its answer empties.
 */
#include "platform/phones/gp_social_wrapper.h"

#include "core/data/log.h"
#include "platform/users/social_profile.h"

namespace wrenholt {

void GPSocialWrapper::initInternal(PlatformApiWrapper&, OnCredentials onComplete, OnError onError) {
    Log::i("Activating PlayGames plugin", LogTag::PLAY_GAMES);
    if (!account_.activate()) {
        Log::e("Failed to activate play games: the plugin refuses", LogTag::PLAY_GAMES);
        return onError("Failed to activate play games");
    }
    Log::i("Initializing GP api...", LogTag::PLAY_GAMES);
    authenticate(
        [=, this] {
            onComplete({viewerID(), account_.token(), AuthMethod::gpg_id, SocialPlatform::GP});
        },
        onError);
}

void GPSocialWrapper::loadFriends(FriendState, std::function<void(const Ids&)> onIds,
                                  const OnError& onError) {
    if (friends_) return onIds(*friends_);
    // Queued before the request starts, so that even an immediate answer finds the caller. Only
    // the first in the queue sends a request; a second and third just wait.
    waiting_.emplace_back(std::move(onIds), onError);
    if (waiting_.size() == 1)
        account_.loadFriends(firstAnswer(this, [this](const auto& users) { onFriendsAnswer(users); }));
}

void GPSocialWrapper::onFriendsAnswer(const std::optional<std::vector<NetworkAccount::User>>& users) {
    Log::i(users ? "Friends loaded successfully" : "Friends loading failed", LogTag::PLAY_GAMES);
    if (users) {
        // Set even for a player without friends, so an empty list is remembered too. After a
        // failure it stays unset, and the next call asks again.
        friends_ = Ids();
        for (const NetworkAccount::User& user : *users)
            if (!user.id.empty()) friends_->push_back(loadProfileInfo(user).socialUID);
    }
    // The queue is emptied before anyone is called. A callback that asks again after a failure
    // thus starts a new request instead of joining a finished one.
    for (const auto& [onIds, onError] : std::exchange(waiting_, {})) {
        if (users && onIds) onIds(*friends_);
        if (!users && onError) onError("Friends loading failed");
    }
}

}  // namespace wrenholt
