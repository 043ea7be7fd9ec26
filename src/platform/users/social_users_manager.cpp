/*
 * Keeps the friends in three lists of plain pointers: the loader fills one of the two partial
 * lists and the full one through the add methods. The profiles belong to the cache of
 * SocialProfile. The tutorial character is prepared here as well, as a user with a profile of its
 * own.
 */
#include "platform/users/social_users_manager.h"

#include "core/startup/game_context.h"
#include "guidance/dialogs/characters_helper.h"
#include "objects/model/item_meta.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

static void addOnce(std::vector<SocialProfile*>& profiles, SocialProfile& profile) {
    // Comparing addresses is enough, as SocialProfile::get gives one object for each person and
    // network.
    if (std::ranges::count(profiles, &profile) == 0) profiles.push_back(&profile);
}

void SocialUsersManager::beginSocialFriendsLoad() {
    // A new loader starts with fresh counts of tries, while the lists stay.
    loader_ = std::make_unique<SocialUsersLoader>(*this);
    loader_->beginFriendsLoading();
}

SocialProfile* SocialUsersManager::appUserByID(std::string_view socialUID) const {
    const auto found = std::ranges::find(appAllUsers_, socialUID, &SocialProfile::socialUID);
    return found == appAllUsers_.end() ? nullptr : *found;
}

void SocialUsersManager::addAppInstalledUser(SocialProfile& profile) {
    profile.appInstalled = true;
    addOnce(appInstalledUsers_, profile);
    addOnce(appAllUsers_, profile);
}

void SocialUsersManager::addAppNotInstalledProfile(SocialProfile& profile) {
    profile.appInstalled = false;
    addOnce(appNotInstalledUsers_, profile);
    addOnce(appAllUsers_, profile);
}

SocialUsersManager::Profiles SocialUsersManager::getUnInvitedFriends() const {
    // Filters a copy, so the kept list and its order don't change.
    Profiles friends = appNotInstalledUsers_;
    std::erase_if(friends, [](const SocialProfile* profile) { return profile->inInvitedWithCurrentSession; });
    return friends;
}

GameUser& SocialUsersManager::getTutorUser() {
    const std::string id(GameUser::TUTOR_USER_ID);
    GameUser& user = GameUser::get(id, id);
    const CharactersHelper& characters = CharactersHelper::instance();
    // Done at each call, so name and picture follow the present supplier. Without a supplier they
    // stay as they were.
    if (const ItemMeta* supplier = characters.taskSupplier()) {
        user.profile().setFirstName(supplier->description);
        user.profile().setLastName("");
        user.profile().setPhotoUrl(characters.getCharacterIconURL(*supplier, IconType::TaskPanel));
    }
    // Makes loadXml leave this profile alone, so a server element can't overwrite the name set
    // above.
    user.profile().isProcessedByUserLoader = true;
    return user;
}

bool SocialUsersManager::tutorUserLoaded() const {
    return !GameContext::apiManager->social()->checkTutorialUser() ||
           GameUser::check(GameUser::TUTOR_USER_ID);
}

}  // namespace wrenholt
