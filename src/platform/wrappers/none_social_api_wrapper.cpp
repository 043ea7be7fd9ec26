/*
 * Logs the player in by the device alone. The platform has to be kept before anything else, since
 * both the login id and the profile's id are asked of it. Other profiles and friends are answered
 * with empty lists.
 */
#include "platform/wrappers/none_social_api_wrapper.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/storage/local_storage_provider.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

void NoneSocialApiWrapper::initInternal(PlatformApiWrapper& platform,
                                        std::function<void(Credentials)> onComplete, OnError) {
    platform_ = &platform;
    const std::string id = viewerID();
    // The same id serves as user id and as key.
    onComplete({id, id, AuthMethod::device_id, SocialPlatform::NONE});
}

// If "A" was stored and the device now calls itself "B", the answer stays "A", and with it the
// player's login. The first call stores the id, though the method is const.
std::string NoneSocialApiWrapper::viewerID() const {
    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    if (const auto known = storage.lastDeviceID()) return *known;
    storage.setLastDeviceID(platform_->deviceID());
    return platform_->deviceID();
}

// The profile's id is shown, stored and sent like those of others, so it is not the secret one.
void NoneSocialApiWrapper::getPlayerData(std::function<void(SocialProfile&)> onProfile) {
    SocialProfile& profile = SocialProfile::get(platform_->analyticsID(), SocialPlatform::NONE);
    // Only a profile without a name gets the default one.
    if (profile.rawFirstName().empty()) profile.setFullName(GameContext::text->getUnknownCharacterName());
    onProfile(profile);
}

void NoneSocialApiWrapper::getProfiles(const Ids&, const Ids&, const OnProfiles& onProfiles) {
    onProfiles({});
}

void NoneSocialApiWrapper::loadFriends(FriendState, std::function<void(const Ids&)> onIds, const OnError&) {
    onIds({});
}

}  // namespace wrenholt
