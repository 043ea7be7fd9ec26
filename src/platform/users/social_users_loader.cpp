/*
 * Walks through a chain of steps, each started by a timer: the list of friends who play, their
 * profiles in batches, an event, then the same for those who don't play. Finished profiles go to
 * the manager, which keeps the lists. The place in a list isn't stored; each round looks for
 * people whose profile isn't marked as processed yet.
 */
#include "platform/users/social_users_loader.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/timer_helper.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/social_users_manager.h"
#include "platform/wrappers/social_api_wrapper.h"

namespace wrenholt {

void SocialUsersLoader::later(Step step) {
    // The callbacks that use this are wrapped in whileAlive, as the manager replaces its loader at
    // a new start while a timer or request may still be pending.
    TimerHelper::setTimeout(whileAlive(this, [this, step] { (this->*step)(); }), 1);
}

void SocialUsersLoader::beginFriendsLoading() {
    later(&SocialUsersLoader::askForGameFriends);
}

void SocialUsersLoader::askForGameFriends() {
    const auto take = [this](const Ids& ids) {
        appFriendsIds_ = ids;
        later(&SocialUsersLoader::nextGameFriendsBatch);
    };
    GameContext::apiManager->social()->loadFriendsIfEnabled(FriendState::PLAYING, whileAlive(this, take),
                                                            onLoadError);
}

void SocialUsersLoader::nextGameFriendsBatch() {
    loadFriendsProfilesBatch(appFriendsIds_, &SocialUsersManager::addAppInstalledUser,
                             &SocialUsersLoader::nextGameFriendsBatch,
                             &SocialUsersLoader::onGameFriendsLoaded);
}

void SocialUsersLoader::onGameFriendsLoaded() {
    Ids ids;
    // Taken from the manager and not from the received ids, so friends of an earlier load are told
    // of too, and those without a profile are not.
    for (const SocialProfile* profile : manager_.appInstalledUsers())
        ids.push_back(profile->socialUID);
    GameContext::eventManager->onAppInstalledFriendsLoaded.raise(ids);

    const auto take = [this](const Ids& ids) {
        userFriendsIds_ = ids;
        later(&SocialUsersLoader::nextUserFriendsBatch);
    };
    GameContext::apiManager->social()->loadFriendsIfEnabled(FriendState::NOT_PLAYING, whileAlive(this, take),
                                                            onLoadError);
}

void SocialUsersLoader::nextUserFriendsBatch() {
    loadFriendsProfilesBatch(userFriendsIds_, &SocialUsersManager::addAppNotInstalledProfile,
                             &SocialUsersLoader::nextUserFriendsBatch,
                             &SocialUsersLoader::onAllFriendsLoaded);
}

void SocialUsersLoader::onAllFriendsLoaded() {
    GameContext::eventManager->onAllSocialFriednsLoaded.raise();
}

void SocialUsersLoader::loadFriendsProfilesBatch(const Ids& ids,
                                                 void (SocialUsersManager::*add)(SocialProfile&), Step next,
                                                 Step onFinish) {
    const Ids batch = takeBatch(ids);
    // An empty batch is the only end of a list. With 250 new friends who are all answered, the
    // batches are 100, 100 and 50, and the fourth round goes on to onFinish.
    if (batch.empty()) return later(onFinish);
    const auto take = [this, add, next](const std::vector<SocialProfile*>& profiles) {
        for (SocialProfile* profile : profiles) {
            // This mark is what makes takeBatch pass over the person; without it the same people
            // would be asked for again.
            profile->isProcessedByUserLoader = true;
            (manager_.*add)(*profile);
        }
        later(next);
    };
    GameContext::apiManager->social()->getProfilesWithDefaultFields(batch, whileAlive(this, take));
}

// Those who aren't loaded yet, the first ones first.
SocialUsersLoader::Ids SocialUsersLoader::takeBatch(const Ids& ids) {
    Ids batch;
    for (const std::string& id : ids) {
        if (batch.size() == LOAD_BATCH_SIZE) break;
        // The test for an empty id has to come first, as existsWithSocialProfile throws for one.
        // Counts start at 0 and 5 still passes, so somebody who never comes back is asked for six
        // times.
        if (id.empty() || SocialProfile::existsWithSocialProfile(id) || userTries_[id] > MAX_TRIES) continue;
        userTries_[id]++;
        batch.push_back(id);
    }
    return batch;
}

// Only reports: no further step is started from here.
void SocialUsersLoader::onLoadError(const std::string& message) {
    Analytics::trackClientException("Load friends error. " + message);
    Log::e("Load friends error: " + message, LogTag::SOCIAL);
}

}  // namespace wrenholt
